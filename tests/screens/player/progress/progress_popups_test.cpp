/*
 * Checks the popups that tell of progress: a new level, an unlocked function, a VIP level and a
 * change of power. They are opened with parameters and then run on animations, touches and time,
 * so the tests move frames or seconds on and look at the popup between the steps. Closing can
 * matter as much as showing, since it may raise events or open the next popup.
 */
#include <tuple>
#include "host/event_classes.h"
#include "host/small/screen/display.h"
#include "host/small/sound.h"
#include "records/player/data_player.h"
#include "records/player/window_1104_vip_up.h"
#include "records/player/window_948_update_player_fight.h"
#include "screens/player/progress/window_906_player_level_up.h"
#include "screens/player/progress/window_907_function_unlock.h"
#include "tests/screens/hud/hud_game.h"

namespace game {
namespace {

namespace small = host::small;

TEST_CASE_FIXTURE(HudGame, "a new level lists what it opens and what comes next, or stands alone") {
  // At level 13 function 52 has just opened and comes first, and 51 follows with its level 15. At
  // 16 nothing opens and nothing is ahead, so the plain form is shown.
  GivenFunctions({{.ID = 51, .unlock_para = 15, .levelup_show = 1}, {.ID = 52, .unlock_para = 13, .levelup_show = 1}});
  const Seen popup = Open(PlayerLevelUpParams{.newLevel = 13});
  CHECK(popup.Animation("unlock/list") == "res2");
  CHECK(popup.Text("unlock/list/res1/state_label") == "loc_base_status_unlocked");
  CHECK(popup.Text("unlock/list/res2/state_label") == "loc_function_unlock_player_level(15)");
  CHECK_FALSE(popup.Shows("plain"));
  OpenWindow(PlayerLevelUpParams{.newLevel = 16});
  CHECK(popup.At("plain").Says("16"));
  CHECK_FALSE(popup.Shows("unlock"));
  CHECK(std::ranges::count(small::sounds.effects, host::ENUM_SOUND_INDEX::MUSIC_GRADE_UP) == 2);

  popup.Node("plain").playAnimation("over");
  // The event must not start the animation again when it has already reached "over".
  PushEvent(loadingQueueFinished);  // a lost connection is back
  CHECK(popup.Animation("plain") == "over");
}

TEST_CASE_FIXTURE(HudGame, "the popup of a function first turns into its spark, where there is a button for it") {
  GivenFunctions({{.ID = 51, .eff_target = "200,1,button"}, {.ID = 52}});
  using enum host::SCENE_TYPE;
  // A spark needs both a target and the scene it lies in: 52 has no target, and the target of 51
  // is not on the world map.
  for (const auto& [scene, function, hasSpark] :
       {std::tuple(SCENE_MAIN_CITY, 51, true), {SCENE_MAIN_CITY, 52, false}, {SCENE_WORLD_MAP, 51, false}}) {
    small::EnterScene(scene);
    // The counts below are for one pass, so the events of the scene and of the passes before have
    // to go.
    ForgetEvents();
    OpenWindow(FunctionUnlockParams{function});
    small::TouchScreen({GetScreenCenter().x, GetScreenCenter().y});
    // Without a spark the touch closes the popup at once; with one it stays until the spark has
    // run. Both ways end in the same record and a single event.
    CHECK(IsWindowShow(WindowId::FunctionUnlock) == hasSpark);
    Wait(1s);
    CHECK_FALSE(IsWindowShow(WindowId::FunctionUnlock));
    CHECK(gPlayerData.funcUnlockEff == function);
    CHECK(CountEvents(EVENT_TYPE::e_event_type_function_unlock_update) == 1);
    CHECK(LastEvent<host::event_trigger_event_close_function_unlock_ui>()->m_unlockFunctionId == function);
  }
}

TEST_CASE_FIXTURE(HudGame, "what follows a VIP level may be the next one") {
  // The callback opens the same window while it is being left, and that closing must not take the
  // new opening with it.
  OpenWindow(VipUpParams{.vipLv = 2, .callback = [] { OpenWindow(VipUpParams{.vipLv = 3}); }});
  TouchOutside();
  CHECK(Seen(WindowId::VipUp).Text("lv_label") == "3");
  TouchOutside();
  CHECK_FALSE(IsWindowShow(WindowId::VipUp));
}

TEST_CASE_FIXTURE(HudGame, "a change of power is counted from the animation's cue on, and then goes") {
  // The counting starts at this cue, so the layout must have it for both the rise and the fall.
  small::LayoutNode("popup_948.ani").cues = {{"upgrade", {"start_fight"}}, {"decline", {"start_fight"}}};
  struct Case {
    int64_t change;
    const char *label, *first, *second, *last;
  };
  // Both counts take 22 steps: 2,200 in steps of 100, and 44 in steps of 2. No change at all uses
  // the label of a decrease and shows a plain 0.
  for (const Case& each : {Case{2'200, "increase_label", "+100", "+200", "+2,200"},
                           Case{-44, "decrease_label", "-2", "-4", "-44"}, Case{0, "decrease_label", "0", "0", "0"}}) {
    const Seen popup = Open(UpdatePlayerFightParams{.oldFight = 5'000, .changeFight = each.change});
    CHECK(popup.Says("loc_player_ce(5,000)"));
    // Goes frame by frame to catch the first number, and gives up after 30 frames if the cue never
    // comes.
    for (int frame = 0; frame < 30 && popup.Text(each.label).empty(); ++frame) small::AdvanceFrames(1);
    CHECK(popup.Text(each.label) == each.first);
    small::AdvanceFrames(1);
    CHECK(popup.Text(each.label) == each.second);
    Wait(1s);
    CHECK(popup.Text(each.label) == each.last);
    CHECK_FALSE(IsWindowShow(WindowId::UpdatePlayerFight));
  }
}

}  // namespace
}  // namespace game
