/*
 * Decides which orders a point offers and carries out the one chosen. GetPointOrders gathers the
 * holder, the presence of the player's troop and the protection into a Situation, and passes it to
 * the rules of the preparation or of the battle. An empty list means that the point has no menu.
 * GivePointOrder runs later, when the player touches an entry, and therefore tests conditions of
 * its own before it sends a request or opens a window.
 */
#include "screens/alliance/war/window_752_corps_battle_map_menu.h"
#include "core/toast.h"
#include "core/windows.h"
#include "records/alliance/data_corps_battle_field.h"
#include "screens/alliance/war/window_756_corps_battle_march.h"
#include "screens/alliance/war/window_757_corps_battle_garrison.h"

namespace game {
namespace {

using enum PointOrder;
using enum CorpsPointState;

struct Situation {
  CorpsPointState state;
  bool isThere;  // the player's troop
  bool isProtected;
};

// Two entries come about in one case: a leader whose troop is not at a point of his own side gets
// March and Defenders. If his troop is there, Defenders is left alone.
std::vector<PointOrder> OrdersInPreparation(const Situation& point) {
  if (point.isProtected) return {};
  std::vector<PointOrder> orders;
  if (!point.isThere) orders.push_back(March);
  if (point.isThere && point.state != Own) orders.push_back(point.state == Free ? Occupy : Return);
  if (point.state == Own && IsCorpsBattleLeader()) orders.push_back(Defenders);
  return orders;
}

std::vector<PointOrder> OrdersInBattle(const Situation& point, int64_t pointId) {
  if (point.state == Enemy && point.isProtected) return {};
  if (!point.isThere) return {March};
  if (point.state == Own) return {pointId == gCorpsBattleData.garrisonPointId ? CancelGarrison : Garrison};
  // The point's data can be read without a test, as GetPointOrders has already returned for a
  // point that has none.
  if (point.state == Enemy && GetPointData(pointId)->memberCount > 0) return {};  // he has to beat them first
  // Reached with the troop at a point that is not its own side's. A protected one cannot be taken,
  // so going back is all that is offered.
  return {point.isProtected ? Return : Occupy};
}

void OfferMarch(int64_t pointId, const std::optional<Protocol4213Reply>& detail) {
  if (IsGarrisoningPoint(gCorpsBattleData.stayPointId)) return Warn("loc_corps_war_error_tips_4");
  // Only a known count of zero or less refuses the march. Without a reply the window opens with 0
  // points and no duration.
  if (detail && detail->marchPoints <= 0) return Warn("loc_corps_war_error_tips_5");
  OpenWindow(CorpsBattleMarchParams{.targetPointId = pointId,
                                    .marchPoints = detail ? detail->marchPoints : 0,
                                    .marchDuration = detail ? detail->marchDuration : 0s});
}

void ChooseDefenders(int64_t pointId) {
  RequestPointGarrisonList([pointId](const Protocol4215Reply& members) {
    // The reply comes later, when the player may have left the map.
    if (IsWindowShow(WindowId::CorpsBattleMap)) OpenWindow(CorpsBattleGarrisonParams{pointId, members});
  });
}

}  // namespace

std::vector<PointOrder> GetPointOrders(int64_t pointId) {
  if (!CheckShowPointMenu(pointId) || !GetPointData(pointId)) return {};
  const Situation point{GetPointState(pointId), CheckStayInPoint(pointId), GetPointProtectionEnd(pointId).has_value()};
  // Every stage other than the preparation follows the rules of the battle.
  return gCorpsBattleData.stage == CorpsBattleStage::Prepare ? OrdersInPreparation(point)
                                                             : OrdersInBattle(point, pointId);
}

std::string_view GetPointOrderSkin(PointOrder order) {
  // Must keep the sequence of PointOrder, which counts from 1: March is 3 and takes skins[2],
  // "march".
  constexpr std::string_view skins[] = {"occupy", "arraying", "march", "defend", "back_city", "cancel"};
  return skins[static_cast<int>(order) - 1];
}

void GivePointOrder(PointOrder order, int64_t pointId, const std::optional<Protocol4213Reply>& detail) {
  switch (order) {
    case Occupy: return RequestPointOccupyOrGarrison(pointId, PointAction::Occupy);
    case Garrison: return RequestPointOccupyOrGarrison(pointId, PointAction::Garrison);
    case March: return OfferMarch(pointId, detail);
    case Defenders: return ChooseDefenders(pointId);
    case Return: return RequestCancelMarch(/*back=*/true);
    case CancelGarrison:
      if (IsAttackedInGarrison(pointId)) return Inform("loc_corps_war_error_tips_24");
      return RequestPointOccupyOrGarrison(pointId, PointAction::CancelGarrison);
  }
}

}  // namespace game
