/*
 * Answers how a point of the alliance battlefield is named, placed, coloured and marked, for the
 * map, popups and reports. Position and model come from the point's table row, while names and
 * colours also depend on the current war and on the player's part in it.
 */
#include "screens/alliance/war/corps_battle_point.h"
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "records/alliance/data_corps_battle_field.h"
#include "screens/alliance/point_position.h"
#include "tables/ct_corps_war_point.h"

namespace game {
namespace {

// An id without a row gets a blank one, so the functions below read its fields without a check.
const ct_corps_war_point& GetPointRow(int64_t pointId) { return RowOrBlank<ct_corps_war_point>(pointId); }

}  // namespace

std::string GetCorpsPointNameInReport(int64_t pointId) {
  return tr(fmt::format("loc_corps_war_point_name_{}", pointId));
}

// The headquarters take the names of fixed ids: the own one is always named as the left, the
// enemy's as the right, even if the ids in the war are the other way round. Reports skip this and
// use the id as it is.
std::string GetCorpsPointName(int64_t pointId) {
  if (pointId == gCorpsBattleData.selfHQId) return GetCorpsPointNameInReport(CorpsBattleStore::leftHQId);
  if (pointId == gCorpsBattleData.enemyHQId) return GetCorpsPointNameInReport(CorpsBattleStore::rightHQId);
  return GetCorpsPointNameInReport(pointId);
}

std::string GetCorpsPointNameOnMap(int64_t pointId) {
  // For someone who cannot fight, neither headquarters is "own" or "enemy", so both get one
  // neutral name.
  const bool isNobodys = gCorpsBattleData.IsHeadquarters(pointId) && !CanFightInCorpsBattle();
  return isNobodys ? tr("loc_corps_war_point_base_name_preview") : GetCorpsPointName(pointId);
}

std::string GetCorpsPointCoordinates(int64_t pointId) {
  const auto [x, y] = SplitPosition(GetPointRow(pointId).show_pos);
  return tr("loc_corps_war_point_position", x, y);
}

Offset GetCorpsPointPos(int64_t pointId) { return ParsePosition(GetPointRow(pointId).pos); }

std::string_view GetCorpsPointColor(int64_t pointId) {
  const CorpsPointState state = GetPointState(pointId);
  // A garrison by the player only matters on an own point. Whatever is neither own nor free is
  // red.
  if (state == CorpsPointState::Own) return IsGarrisoningPoint(pointId) ? "green" : "blue";
  return state == CorpsPointState::Free ? "yellow" : "red";
}

const std::string& GetCorpsPointModel(int64_t pointId) { return GetPointRow(pointId).model; }

void ShowCorpsPoint(const View& popup, int64_t pointId) {
  popup.Skin("build", GetCorpsPointModel(pointId));
  popup.Text("stronghold_name", GetCorpsPointName(pointId));
  popup.Skin("stronghold_icon", GetCorpsPointColor(pointId));
}

std::string_view GetCorpsMarkSkin(int64_t flag) {
  constexpr std::string_view skins[corpsMarkCount] = {"point",  "boots", "shield", "triangle",
                                                      "square", "heart", "circle"};
  // Flags count from 1, so 1 gives "point" and 7 gives "circle". Zero, negative numbers and those
  // above corpsMarkCount give an empty name.
  return flag >= 1 && flag <= corpsMarkCount ? skins[flag - 1] : "";
}

}  // namespace game
