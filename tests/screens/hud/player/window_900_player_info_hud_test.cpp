/*
 * Drives the player panel of the HUD through a simulated game and checks its labels, its reports,
 * its server requests and the popups it brings up. The tests fill global records such as
 * small::player and gPromptData, enter a scene, then push events, send server messages or let time
 * pass, and read the outcome from the windows and the recorded commands. Many of them concern a
 * queue: popups that fall due wait behind an open window and then come one at a time, while
 * ClosePopups plays the player who closes them. Records that matter on arrival have to be set
 * before Enter.
 */
#include "core/jump_func.h"
#include "core/timeutils.h"
#include "host/event_classes.h"
#include "host/small/platform.h"
#include "records/alliance/data_corps_rally.h"
#include "records/arena/data_hero_arena.h"
#include "records/battle/data_battle.h"
#include "records/events/data_offers.h"
#include "records/modes/data_expedition.h"
#include "records/player/data_player.h"
#include "records/player/data_prompt.h"
#include "records/tasks/data_task.h"
#include "records/worldmap/data_slg.h"
#include "records/worldmap/slg_warning.h"
#include "screens/player/progress/window_906_player_level_up.h"
#include "screens/player/progress/window_907_function_unlock.h"
#include "tables/ct_activity.h"
#include "tables/ct_activity_config.h"
#include "tables/ct_jump.h"
#include "tables/ct_recharge_first.h"
#include "tables/ct_recharge_super.h"
#include "tests/records/events/event_game.h"
#include "tests/screens/hud/hud_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum EVENT_TYPE;
using HostEvent = host::EVENT_TYPE;
using host::SCENE_TYPE;

constexpr WindowId Panel = WindowId::PlayerInfoHud;

// Stands in for the popups most tests meet, so that they can be opened and closed without their
// own contents. The experience starts at 90 of 100, which gives the pipe 360 of its full width of
// 400.
struct PanelGame : HudGame {
  PanelGame() {
    StandInForAll({WindowId::PlayerLevelUp, WindowId::FunctionUnlock, WindowId::Mail, WindowId::PvpAttackedList,
                   WindowId::Appointment, WindowId::SwitchSceneCloud, WindowId::BattleHeroArmy, WindowId::PayRebate});
    small::player.exp = 90;
    small::player.maxExp = 100;
  }

  // Writes the new values first and then reports the landing, because the event carries just the
  // kind of resource and the panel has to find level and experience in the player's record.
  static void FlyInExperience(int64_t level, int64_t exp) {
    small::player.level = level;
    small::player.exp = exp;
    PushEvent(host::event_fly_resource_item_move_end{host::resourceFlyItemType::kResourceFlyItemType_exp});
  }

  /// Closes the popups as they come, and answers their numbers; of a function's popup, that of the function.
  static Numbers ClosePopups() {
    Numbers seen;
    // Waits before each look, since the next popup needs a moment to open after the last was
    // closed. The loop ends when the window on top is one that is shown by default, so a window
    // the test itself opened, such as the mail, is closed and listed too.
    for (Wait(50ms); !small::AllOpenWindows().back()->IsDefaultShow(); Wait(50ms)) {
      const auto window = static_cast<WindowId>(small::AllOpenWindows().back()->GetWindowID());
      // Function popups share one window, so its number could not tell them apart: two of them
      // give 52 and 51 where the window's number would appear twice.
      seen.push_back(window == WindowId::FunctionUnlock ? ParamsOf<FunctionUnlockParams>().funcUnlock
                                                        : static_cast<int64_t>(window));
      // As these two do themselves.
      if (window == WindowId::CorpsGVEFind) gGVEData.rallyPointList.front().rallyId = RallyOfPoint::None;
      if (window == WindowId::HeroArenaGoto) gHeroArenaData.newGroupInfo = {};
      CloseWindow(window);
    }
    return seen;
  }

  // Counts the reports of the player's state by the command they leave behind, from the start of
  // the test.
  static size_t CountReports() { return small::commands.Named("GameLoginRole").size(); }
};

TEST_CASE_FIXTURE(PanelGame, "the pipe runs full before the new level is shown, reported and celebrated") {
  const Seen panel = Enter({Panel}).At("left_top");
  const auto width = [&] { return panel.Node("exp_pipe").getContentSize().width; };
  CHECK(width() == 360);
  CHECK(ClosePopups().empty());

  FlyInExperience(14, 25);
  // At 130 ms the pipe is still filling up for the old level, so neither label nor report may have
  // changed. The turn comes before 150 ms.
  Wait(130ms);
  CHECK(panel.Text("lv_label") == "loc_hero_level(12)");
  CHECK(CountReports() == 0);
  Wait(20ms);
  CHECK(panel.Text("lv_label") == "loc_hero_level(14)");
  // Going from 12 to 14 in one step gives a single popup, with the level reached at the end.
  CHECK(ParamsOf<PlayerLevelUpParams>().newLevel == 14);
  Wait(350ms);
  // After the turn the pipe grows again from the new level's experience: 25 of 100 is 100 of 400.
  CHECK(width() == 100);
  // The refresh finds the same level 14 again and must neither queue a second popup nor send a
  // second report.
  PushEvent(HostEvent::e_event_ctype_refresh_maincity_ui);
  CHECK(ClosePopups() == Numbers{906});
  CHECK(CountReports() == 1);
  CHECK(CountEvents(e_event_type_player_level_up) == 1);

  small::player.level = 15;  // while the connection was lost
  // No experience flew in here, so the label has to follow the record at once when the loading is
  // over.
  PushEvent(loadingQueueFinished);
  CHECK(panel.Text("lv_label") == "loc_hero_level(15)");
}

TEST_CASE_FIXTURE(PanelGame, "what has waited behind a window comes one by one and in its order") {
  // The player starts at level 12, so function 53 counts as already open and is not announced. The
  // last two rows leave out unlock_view and get no popup of this kind, but the expedition still
  // sets isFirstUnlock.
  GivenFunctions({{.ID = 51, .unlock_para = 14, .unlock_view = 1},
                  {.ID = 52, .unlock_para = 13, .unlock_view = 1},
                  {.ID = 53, .unlock_para = 12, .unlock_view = 1},
                  {.ID = FUNC_UNLOCK_TYPE::expedition, .unlock_para = 14},
                  {.ID = FUNC_UNLOCK_TYPE::payRebate}});
  Enter({Panel});
  OpenWindow(WindowId::Mail);
  gBattleData.showPvpAttackedListUI = gPromptData.offersAppointmentReward = true;
  for (const int64_t level : {13, 14, 14}) {  // a later refresh loses none of it
    small::player.level = level;
    PushEvent(HostEvent::e_event_ctype_refresh_maincity_ui);
  }
  // 210 is the mail itself. The two level-ups share one 906, then the functions follow in the
  // order of their levels, 52 for 13 before 51 for 14, whatever their order in the table.
  CHECK(ClosePopups() == Numbers{210, 906, 52, 51, 953, 604, 977});
  CHECK(gPromptData.offersAppointmentReward);  // the HUD keeps its icon
  CHECK(gExpeditionData.isFirstUnlock);
}

TEST_CASE_FIXTURE(PanelGame, "what has waited behind a window comes also while an attack colours the screen") {
  Enter({Panel});
  // The warning is a view of its own that stays open here. If the queue took it for a window to
  // wait behind, the level-up would not come until the attack was over.
  OpenWarningTipsView(SLGWarning::Attack);
  OpenWindow(WindowId::Mail);
  FlyInExperience(13, 0);
  // Long enough for the pipe to run full, so that the level-up is already waiting when the mail
  // closes.
  Wait(1s);
  CloseWindow(WindowId::Mail);
  Wait(1s);
  Wait(50ms);
  CHECK(IsWindowShow(WindowId::PlayerLevelUp));
}

TEST_CASE_FIXTURE(PanelGame, "the offers and the news of the alliance and the arena each come once, in their places") {
  StandInForAll({WindowId::FirstPayActivity, WindowId::SuperGiftFace, WindowId::CorpsGVEFind, WindowId::ConditionGift,
                 WindowId::HeroArenaGoto});
  GivenFunctions({{.ID = FUNC_UNLOCK_TYPE::payRebate}});
  // The player reaches this level below, so the packs fall due in the same refresh as the
  // level-up.
  GivenRows<ct_activity_config>({{.para = "13", .id = 9}});  // the level of the packs
  GivenRows<ct_recharge_super>({{.id = 1, .buy_nums = 1}});
  GivenRows<ct_recharge_first>({{.id = 1, .activity_id = 7}});
  GivenRows<ct_recharge_condition_gift>({{.id = 7}});
  EventGame::Announce({.activity_id = 7, .module_id = ActivityType::firstpay});
  gActivityData.faceSuperGift[1] = {.id = 1, .endTime = small::ServerTime() + 1h};
  UpdateConditionGiftData({.id = 1, .giftId = 7, .startAt = small::ServerTime(), .duration = 1h, .maxNum = 1});
  const seconds now = timeutils::Now();
  gGVEData.rallyPointList.resize(1);
  // A point not yet looked at, and with time left, is what calls for the popup. ClosePopups sets
  // it to None, so it does not call again.
  gGVEData.rallyPointList[0].rallyId = RallyOfPoint::NotLooked;
  gGVEData.rallyPointList[0].endAt = now + 1h;
  // Two servers make a group worth announcing; the end of the test shows that one does not.
  gHeroArenaData.newGroupInfo.server.resize(2);
  gBattleData.showPvpAttackedListUI = true;

  Enter({Panel});
  OpenWindow(WindowId::Mail);
  small::player.level = 13;
  PushEvent(HostEvent::e_event_ctype_refresh_maincity_ui);
  // The order is the point here: two of the offers come before the level-up 906, the rest after
  // it, and the list of attacks, 604, comes last.
  CHECK(ClosePopups() == Numbers{210, 931, 944, 906, 730, 945, 953, 462, 604});

  gHeroArenaData.newGroupInfo.server.resize(1);  // no new group
  // This event starts the queue again. An empty answer shows that the offers above, whose records
  // are still there, are not repeated.
  PushEvent(HostEvent::e_event_close_view_back_first_scene_view);
  CHECK(ClosePopups().empty());
}

TEST_CASE_FIXTURE(PanelGame, "only a build for recording hides the panel and the resource bar by its switch") {
  const Seen panel = Enter({Panel, WindowId::ResourcesBar});
  struct Case {
    bool isForRecorder, switchIsOn, isShown;
  };
  // The panel is hidden in one case alone, when the build is for recording and the switch is off.
  // In the first case the switch is off as well, but an ordinary build ignores it.
  for (const Case& each : {Case{false, false, true}, Case{true, false, false}, Case{true, true, true}}) {
    small::build.isForRecorder = each.isForRecorder;
    small::build.isShowRecorderUI = each.switchIsOn;
    PushEvent(HostEvent::e_event_switch_recorder_mode);
    CHECK(panel.Shows("left_top") == each.isShown);
    CHECK(Seen(WindowId::ResourcesBar).Shows("right_top") == each.isShown);
  }
}

TEST_CASE_FIXTURE(PanelGame, "the tutorial swallows a level's popup and keeps the others for later") {
  small::player.isInGuide = true;
  gBattleData.showPvpAttackedListUI = gPromptData.offersAppointmentReward = true;
  Enter({Panel});
  FlyInExperience(13, 0);
  Wait(1s);
  // The level itself still counts during the tutorial and its event goes out; it is the popup that
  // is dropped.
  CHECK(CountEvents(e_event_type_player_level_up) == 1);
  CHECK(ClosePopups().empty());
  small::player.isInGuide = false;
  PushEvent(HostEvent::e_event_close_view_back_first_scene_view);
  // There is no 906 in the list: the level-up is not made up for later, while the other two waited
  // in their records.
  CHECK(ClosePopups() == Numbers{604, 977});
}

TEST_CASE_FIXTURE(PanelGame, "the notice of the playing time comes back in the next scene, until it is confirmed") {
  // Sent before the scene is entered, so the panel has to remember the warning until it can open
  // the window.
  ServerSends(21182, Message21182{.warning = true});
  Enter({Panel});
  Wait(1s);
  Seen(WindowId::Addiction).Press("queren");
  Wait(1s);
  CHECK_FALSE(IsWindowShow(WindowId::Addiction));

  // This message leaves the warning unset, so after the login and a new arrival there is nothing
  // to show.
  ServerSends(21182, Message21182{});
  ServerSends(11100, Message11100{});  // a new login, perhaps on another day
  Enter({Panel});
  Wait(1s);
  CHECK_FALSE(IsWindowShow(WindowId::Addiction));
}

TEST_CASE_FIXTURE(PanelGame, "where a rating may be asked for, the queue ends there") {
  // With openPanel set on iOS the queue stops before the appointment, even though no rating window
  // opens here. On Android the same records let it through.
  gPromptData.openPanel = gPromptData.offersAppointmentReward = true;
  small::build.operatingSystem = "ios";
  Enter({Panel});
  CHECK(ClosePopups().empty());
  small::build.operatingSystem = "android";
  PushEvent(HostEvent::e_event_close_view_back_first_scene_view);
  CHECK(ClosePopups() == Numbers{977});
}

TEST_CASE_FIXTURE(PanelGame, "a rating that was declined is not asked for again, whatever becomes of the answer") {
  // Unlike the test before, playerComment and a daily score are set too, and now the window does
  // open.
  gPromptData.openPanel = gPromptData.playerComment = true;
  gTaskData.dailyTask.totalScore = 100;
  small::build.operatingSystem = "ios";
  Enter({Panel});
  Wait(50ms);
  Seen(WindowId::PlayerComment).Press("guanbi");
  Wait(50ms);
  CHECK_FALSE(IsWindowShow(WindowId::PlayerComment));
  // The server turns down the request that carries the answer. The refusal must not bring the
  // question back, neither in the city nor on the map.
  Refuse<Protocol1162>();
  CHECK_FALSE(OpenPlayerComment(CommentStage::InCity));
  CHECK_FALSE(OpenPlayerComment(CommentStage::OnWorldMap));
}

TEST_CASE_FIXTURE(PanelGame, "the first level of a building announces what it unlocks") {
  GivenFunctions(
      {{.ID = 51, .unlock = 3, .unlock_para = 1039, .unlock_view = 1}, {.ID = 52, .unlock = 3, .unlock_para = 1039}});
  Enter({Panel});
  // Building 1039 is named by unlock_para. Level 1 announces function 51, level 2 adds nothing,
  // and 52 has no unlock_view and stays silent.
  for (const int64_t level : {1, 2}) PushEvent(host::event_trigger_event_building_up_to_level{1039, level});
  CHECK(ClosePopups() == Numbers{51});
}

TEST_CASE_FIXTURE(PanelGame, "a link goes on in both scenes, and the clouds clear at every arrival but the first") {
  GivenTable("ct_jump", "id,function_id,activity_id\n1,1,-1\n");  // to a function that is closed, so it goes no further
  Enter({Panel});
  CHECK_FALSE(IsWindowShow(WindowId::SwitchSceneCloud));
  for (const SCENE_TYPE scene : {SCENE_TYPE::SCENE_WORLD_MAP, SCENE_TYPE::SCENE_MAIN_CITY}) {
    gJumpData.jumpId = 1;
    Enter({Panel}, scene);
    // The link is used up on arrival; were it left standing, it would be followed again in the
    // next scene.
    CHECK(gJumpData.jumpId == -1);
    CHECK(IsWindowShow(WindowId::SwitchSceneCloud));
  }
}

TEST_CASE_FIXTURE(PanelGame, "a frame whose time is over gives way to a good one, without a flood of requests") {
  // The default frame is not among the player's frames yet, so when this one runs out after 2 s
  // there is nothing to change to and no request may go out.
  AddRows<ct_player_frame>({{.id = 10001, .icon = "timed"}});
  gCosmeticData.useFrame = {.cfgId = 10001};
  UpdateCosmeticData(CosmeticKind::Frame, {.cfgId = 10001, .expireAt = timeutils::Now() + 2s});
  const Seen panel = Enter({Panel});
  Wait(3s);
  CHECK(WaitingRequests().empty());  // he has no other

  UpdateCosmeticData(CosmeticKind::Frame, {.cfgId = defaultSkinId});
  for (int second = 0; second < 5; ++second) Wait(1s);
  CHECK(Refuse<Protocol1116>().cfgId == defaultSkinId);
  Wait(1s);
  // The refusal leaves the frame still expired, so the need remains, but the next try has to wait.
  // It comes within 20 s of the refusal, and then as a single request.
  CHECK(WaitingRequests().empty());
  for (int second = 0; second < 19; ++second) Wait(1s);
  CHECK(WaitingRequests() == Numbers{1116});
  Answer<Protocol1116>({.ok = true});
  CHECK(panel.Picture("left_top/head_anim/frame_below") == "frame");
}

TEST_CASE_FIXTURE(PanelGame, "a frame that was put on elsewhere while the connection was lost stays on") {
  AddRows<ct_player_frame>({{.id = 10001}, {.id = 10002}});
  UpdateCosmeticData(CosmeticKind::Frame, {.cfgId = 10001});
  Enter({Panel});
  ServerSends(11100, Message11100{});
  // The login names frame 10002 while the client last knew of 10001. A request now would override
  // the choice made elsewhere.
  ServerSends(11101, Message11101{.playerInfo = PlayerInfo{.headFrame = CosmeticRecord{.cfgId = 10002}}});
  Wait(2s);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(PanelGame, "on the map the panel shows the energy as it comes back, and a place within the map") {
  gSLGData.energyData = {.value = 5, .maxValue = 10, .recoverAt = small::ServerTime() - 150s};
  const Seen panel = Enter({Panel}, SCENE_TYPE::SCENE_SLG_UNION);
  Wait(1s);
  // The record says 5, and the 150 s since recoverAt have brought back 3 more, which the panel
  // adds by the clock without a message from the server.
  CHECK(panel.Says("8/10"));
  // Both coordinates lie off the map and are drawn to its edge: 300 becomes 289 and -4 becomes 0.
  gSLGData.centerTile = MapTile{300, -4};
  PushEvent(e_event_type_slg_update_center_tile_pos);
  CHECK(panel.Says("X:289  Y:0"));
  CHECK(panel.Says("loc_mapname_union"));
}

}  // namespace
}  // namespace game
