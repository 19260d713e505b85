/*
 * Draws the mark of a single scuffle point, which the window's parameters name: a skin by the
 * point's kind, its name, and an icon coloured by its holder.
 */
#include "screens/alliance/scuffle/window_1206_corps_battle4_flag.h"
#include "core/own_player.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/alliance/data_corps.h"
#include "screens/alliance/point_mark_window.h"
#include "screens/alliance/scuffle/scuffle_point.h"

namespace game {
namespace {

/// The colours mean what they do in the alliance war.
std::string_view GetPointColor(int64_t pointId) {
  const ScuffleOccupier* occupier = FindScuffleOccupier(pointId);
  // Must come first, as the lines below read the occupier. A holder from another alliance gives
  // red before the player is looked at, so green and blue are left for the own alliance.
  if (!occupier) return "yellow";
  if (occupier->alliId != gCorpsData.corpsId) return "red";
  return IsOwnPlayer(occupier->player->playerId) ? "green" : "blue";
}

class WindowCorpsBattle4Flag final : public PointMarkWindow<CorpsBattle4FlagParams> {
 private:
  void UpdateUI() override {
    const ct_activity_corps_scrum_map& cfg = Table<ct_activity_corps_scrum_map>().at(params.curPointId);
    Skin("build", GetScuffleKindName(GetScuffleKind(cfg)));
    Text("stronghold_name", tr(cfg.point_name));
    Skin("stronghold_icon", GetPointColor(cfg.id));
  }
};

}  // namespace
REGISTER_WINDOW(CorpsBattle4Flag, WindowCorpsBattle4Flag);

}  // namespace game
