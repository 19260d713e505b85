/*
 * Draws the cities of both alliances on the map of the card war, one slot for each point from 1 to
 * 50 on either side. Each half refers to the live record in gCorpsCard and keeps a copy of what it
 * has drawn; UpdateCity compares the two and touches a slot only where they differ. The replies of
 * the server arrive as an event, which leads back into UpdateMap. A touch on a city opens its tip
 * with the data of that moment.
 */
#include <array>
#include "core/guard.h"
#include "core/own_player.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/enums.h"
#include "records/alliance/data_corps_card.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_login.h"
#include "records/player/data_player_profile.h"
#include "screens/alliance/card_war/window_1112_corps_card_tip.h"
#include "shared/icons/config_show_model.h"
#include "tables/ct_skin_castle.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t pointsOfSide = 50;

bool IsDead(const CardWarCity& city) { return city.currScore <= 0; }

/// The owner's castle skin, or else the headquarters of his nation and level.
void DressBuilding(const View& building, const PlayerSummary& owner) {
  constexpr int64_t headquarters = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base;
  const int64_t skinId = GetWornSkin(*owner.curSkins, CosmeticKind::CastleSkin).cfgId;
  const ct_skin_castle* skin = skinId == defaultSkinId ? nullptr : Table<ct_skin_castle>().row(skinId);
  // Reached for the default skin and also for a skin id that has no row in the table.
  if (!skin)
    return ShowEntity(building, headquarters, GetBuildingOutfit({headquarters, owner.nation, owner.baseLevel}));
  if (!skin->res_city.empty()) building.Load("", skin->res_city);
}

void DrawCity(const View& slot, const CardWarCity& city, bool showsFall) {
  slot.Text("build_name_label", city.player->name);
  slot.Text("integral_label", tr("loc_corps_table_score", fmt::format("{}/{}", city.currScore, city.maxScore)));
  slot.Text("number_label", city.pointId);
  slot.Show("war_symbol", city.attackedBy != 0);
  DressBuilding(slot.At("build_anim"), *city.player);
  if (!IsDead(city)) return slot.Play("build_anim", "idle");
  // The fall is played once, when it happens; a city that was already down is just held in the
  // fallen pose.
  showsFall ? slot.Play("build_anim", "dead") : slot.Hold("build_anim", "dead");
}

/// The half of the map on which one alliance stands.
struct Half {
  const char* slot;  // followed by the point
  // A reference to the global record, so a new message is seen here without being handed over.
  const CorpsCardSide& side;
  bool isOwn;
  // What each slot shows now, at index point - 1; empty where no city stands.
  std::array<std::optional<CardWarCity>, pointsOfSide> shown = {};

  std::string_view SkinOf(const CardWarCity* city) const {
    if (!city) return "empty";
    if (!isOwn) return "red";
    return IsOwnPlayer(city->player->playerId) ? "green" : "blue";
  }
};

/// The cities of both alliances. A message redraws only those that it has changed, so it cuts no other's fall short.
class WindowCorpCardMap final : public WindowBase, public FillsScene {
 public:
  WindowCorpCardMap() : WindowBase("corps_rockover_battle_map.ani") {
    OnEvent(EVENT_TYPE::e_event_type_corps_card_update_map, [this] { UpdateMap(/*isFirst=*/false); });
  }

 private:
  void OnOpen() override {
    // Draws every slot without comparing, and shows fallen cities as fallen instead of letting
    // them fall again.
    UpdateMap(/*isFirst=*/true);
    if (!gConnectionData.isCardWarKnown) Fetch();  // the connection was lost during a replay
  }

  void Fetch() override {
    RequestCorpsCardMap([] { PushEvent(EVENT_TYPE::e_event_type_corps_card_update_map); });  // for the HUD, too
  }

  void UpdateMap(bool isFirst) {
    for (Half& half : halves_) {
      for (int64_t point = 1; point <= pointsOfSide; ++point)
        RunGuarded("a city of the card war", [&] { UpdateCity(half, point, isFirst); });
    }
  }

  void UpdateCity(Half& half, int64_t point, bool isFirst) {
    const CardWarCity* city = FindOrNull(half.side.cities, point);
    std::optional<CardWarCity>& shown = half.shown[point - 1];
    // Unchanged means equal to the copy or, where there is no city, that there was none before
    // either.
    if (!isFirst && (city ? shown == *city : !shown)) return;
    // Must be worked out before the copy is replaced. A city going from 20 to 0 falls; one that
    // was at 0 and changes in some other field does not fall a second time.
    const bool showsFall = !isFirst && !(shown && IsDead(*shown));
    shown = city ? std::optional(*city) : std::nullopt;

    const Row slot(At(half.slot, point), *this);
    slot.Skin("", half.SkinOf(city));
    if (!city) return;
    // Keeps the side and the point, not the city, whose entry may be gone or replaced by the time
    // of the touch; OpenTip looks it up again and does nothing if it is missing.
    slot.OnButton("build", [&side = half.side, point](const Button& button) { OpenTip(side, point, button.view); });
    DrawCity(slot, *city, showsFall);
  }

  static void OpenTip(const CorpsCardSide& side, int64_t point, const View& button) {
    if (const CardWarCity* city = FindOrNull(side.cities, point))
      OpenWindow(CorpsCardTipParams{*city, *side.simple, button.OnScreen("", {40, 30})});
  }

  std::array<Half, 2> halves_{{{"build_state_blue", gCorpsCard.mineAlliance, /*isOwn=*/true},
                               {"build_state_red", gCorpsCard.otherAlliance, /*isOwn=*/false}}};
};

}  // namespace
REGISTER_WINDOW(CorpsCardMap, WindowCorpCardMap);

}  // namespace game
