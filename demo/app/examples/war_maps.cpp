// The card war and the scuffle are entered as from the pages of their events, which have fetched the stage.
#include "demo/app/battles.h"
#include "demo/app/examples.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_battle4.h"
#include "records/alliance/data_corps_card.h"
#include "records/events/data_activity.h"
#include "screens/alliance/card_war/window_1112_corps_card_tip.h"
#include "screens/alliance/scuffle/window_1202_corps_battle4_build_tips.h"
#include "screens/alliance/scuffle/window_1206_corps_battle4_flag.h"
#include "screens/alliance/war/window_760_corps_battle_flag.h"

namespace demo {
namespace {

using namespace game;

// Requests the event first and opens the scene only in the continuation.
void EnterCardWar() { RequestActivityById(ActivityType::rockoverBattle, OpenCorpsCardScene); }
void EnterScuffle() {
  RequestActivityById(ActivityType::corpsBattle4, [] { EnterCorpBattle4Map(); });
}

/// Only the way onto a map fetches what its popups show.
Action After(void (*enter)(), Action open) {
  // Both arguments are copied into the action. Entering is a plain function pointer, while the
  // opener may carry captured values such as a point id.
  return [=] {
    // Registered before enter() is called, as the scene might otherwise be entered with no handler
    // waiting.
    OnEnteringScene(open);
    enter();
  };
}

// The pointer to member picks which alliance of gCorpsCard the tip shows. It is resolved only when
// the tip opens, after the map was entered. The owner is captured as a copy, so the temporary in
// the list may go.
Example CityTip(const char* name, CorpsCardSide CorpsCardStore::* side, const PlayerSummary& owner) {
  return {WindowId::CorpsCardTip, name, After(EnterCardWar, [=] {
            // A sample city with 780 of 1000 points, made here instead of being taken from the
            // map.
            const CardWarCity city{.player = owner, .pointId = 1, .currScore = 780, .maxScore = 1000};
            // Dereferences simple without a check, so the side's data must have been filled by
            // then.
            OpenWindow(CorpsCardTipParams{city, *(gCorpsCard.*side).simple, GetScreenCenter()});
          })};
}

// Captures only the point id; the screen centre is read once the scuffle is entered.
Example PointTip(const char* name, int64_t pointId) {
  return {WindowId::CorpsBattle4BuildTips, name,
          After(EnterScuffle, [=] { OpenWindow(CorpsBattle4BuildTipsParams{pointId, GetScreenCenter()}); })};
}

// Needs no map: the overview is requested and the report opens in the continuation.
void OpenWarReport() {
  RequestCorpsBattleIntelligence(CorpsBattleInfo::Overview, [] { OpenWindow(WindowId::CorpsBattleReport); });
}

// The two flag windows open directly, without entering a map.
const Examples examples = {
    {WindowId::CorpsBattleReport, OpenWarReport},
    {WindowId::CorpsBattleFlag, [] { OpenWindow(CorpsBattleFlagParams{13}); }},

    {WindowId::CorpsCardMap, EnterCardWar},
    {WindowId::CorpsCardHud, EnterCardWar},
    CityTip("", &CorpsCardStore::otherAlliance, {.playerId = 1013, .name = "Karim", .power = 77200, .alliId = 503}),
    CityTip("ally", &CorpsCardStore::mineAlliance, {.playerId = 1003, .name = "Carol", .power = 91500, .alliId = 501}),
    {WindowId::CorpsCardTaskReward, After(EnterCardWar, [] { OpenWindow(WindowId::CorpsCardTaskReward); })},

    {WindowId::CorpsBattle4Map, EnterScuffle},
    {WindowId::CorpsBattle4Hud, EnterScuffle},
    PointTip("", 2),
    PointTip("factory", 11),
    {WindowId::CorpsBattle4Flag, [] { OpenWindow(CorpsBattle4FlagParams{13}); }},
};

}  // namespace
}  // namespace demo
