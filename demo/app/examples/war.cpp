// The popups of the battlefield have content only once it was fetched.
#include "demo/app/battles.h"
#include "demo/app/examples.h"
#include "records/alliance/data_corps_battle_field.h"
#include "screens/alliance/war/window_756_corps_battle_march.h"
#include "screens/alliance/war/window_757_corps_battle_garrison.h"
#include "screens/alliance/war/window_761_corps_battle_point_info.h"
#include "screens/alliance/war/window_764_corps_battle_buy_mobility.h"

namespace demo {
namespace {

using namespace game;

// The data of the battle is requested first, and the map opens as its continuation.
void EnterBattlefield() { RequestCorpsBattleData(OpenCorpsBattleMap); }

// Runs the given action only after two steps in order: the battle's data, then entering the
// battle. The action is copied into both lambdas so that it lasts until the second continuation.
Action WithField(Action open) {
  return [open] { RequestCorpsBattleData([open] { RequestEnterCorpsBattle(open); }); };
}

// Adds a third request inside WithField, for the members at the point. Its reply is passed to the
// popup in the params, so the popup cannot be opened earlier.
Example TipOf(const char* name, int64_t pointId) {
  return {WindowId::CorpsBattlePointInfo, name, WithField([pointId] {
            RequestPointMemberList(pointId, [pointId](const Protocol4213Reply& defenders) {
              OpenWindow(CorpsBattlePointInfoParams{pointId, GetScreenCenter(), defenders});
            });
          })};
}

// To be run through WithField, like OfferMarch; it then requests the garrison list itself and
// passes the reply on.
void ChooseDefenders() {
  RequestPointGarrisonList([](const Protocol4215Reply& members) {
    OpenWindow(CorpsBattleGarrisonParams{.curPointId = 10, .members = members});
  });
}

void OfferMarch() { OpenWindow(CorpsBattleMarchParams{.targetPointId = 11, .marchPoints = 2, .marchDuration = 20s}); }

// The map and its hud share one action, since entering the battlefield brings up both.
const Examples examples = {
    {WindowId::CorpsBattle, [] { OpenCorpsBattleMainWindow(); }},
    {WindowId::CorpsBattleMap, EnterBattlefield},
    {WindowId::CorpsBattleHud, EnterBattlefield},
    {WindowId::CorpsBattleTask,
     [] {
       // The handler is set before entering, so that it is in place when the scene is entered.
       OnEnteringScene([] { OpenWindow(WindowId::CorpsBattleTask); });
       EnterBattlefield();
     }},
    {WindowId::CorpsBattleMarch, WithField(OfferMarch)},
    {WindowId::CorpsBattleGarrison, WithField(ChooseDefenders)},
    TipOf("", 10),
    TipOf("enemy", 16),
    TipOf("computer", 13),
    TipOf("protected", 15),
    TipOf("headquarters", 1),
    {WindowId::CorpsBattleBuyMobility, WithField(OpenBuyMarchWindow)},
};

}  // namespace
}  // namespace demo
