// What stands between the phases of play: the opening film, the way out of the tutorial, the clouds.
#include "core/enums.h"
#include "core/settings.h"
#include "core/window_970_switch_scene_cloud.h"
#include "host/game_script_handler.h"
#include "host/small/commands.h"
#include "host/small/files.h"
#include "host/small/platform.h"
#include "host/small/screen/display.h"
#include "host/small/screen/node_tree.h"
#include "host/small/sound.h"
#include "screens/player/opening/window_70_select_nation.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "tests/support/screens.h"

namespace game {
namespace {

using host::engine::VideoPlayer;
namespace small = host::small;
constexpr WindowId film = WindowId::StartAnimation, clouds = WindowId::SwitchSceneCloud;

struct NewGame : Game {
  NewGame() {
    small::PutFile("cg.mp4", "film");
    StandInFor(WindowId::SelectNation);
  }
  // Both the window and its music are asked for, as either alone would not prove that the step was
  // completed.
  static bool IsChoosingNation() {
    return IsWindowShow(WindowId::SelectNation) && small::sounds.music == ENUM_SOUND_INDEX::select_nation_music;
  }
  // Requires exactly one player in the film's window. The shared pointer keeps the player alive
  // after that window has closed, which lets a test send it a late event.
  static std::shared_ptr<VideoPlayer> Player() {
    const auto players = small::FindAll<VideoPlayer>(Seen(film).Node());
    REQUIRE(players.size() == 1);
    return std::static_pointer_cast<VideoPlayer>(players.front()->shared_from_this());
  }
};

TEST_CASE("the film plays on a phone until this player has seen it") {
  // Each row has a system, a setting that is already true, and whether the film plays. On Android
  // the setting ending in 1001 stops it and the one ending in 1002 does not. On win32 the film is
  // left out whatever the setting.
  const std::tuple<const char*, const char*, bool> devices[] = {{"android", "Is_Look_Start_Animation1002", true},
                                                                {"ios", "Is_Look_Start_Animation", true},
                                                                {"android", "Is_Look_Start_Animation1001", false},
                                                                {"win32", "other", false}};
  for (const auto& [system, setting, plays] : devices) {
    // The game is built inside the loop, because a fixture would give one game to all the rows.
    const NewGame game;
    small::build.operatingSystem = system;
    Settings::setBool(setting, true);
    host::SoundManager::PlaySoundEffect(1);
    OpenWindow(WindowId::CGAnimation);
    // Nothing opens within the call itself. The film or the choice of the nation comes a moment
    // later.
    CHECK(small::AllOpenWindows().empty());
    Wait(10ms);
    CHECK(IsWindowShow(film) == plays);
    CHECK((small::sounds.music == 0) == plays);
    CHECK(game.IsChoosingNation() == !plays);
  }
}

TEST_CASE_FIXTURE(NewGame, "however the film ends, it leads to the choice of the nation once") {
  OpenWindow(film);
  // The back key is not taken by the film, which has to stay open for the subcases.
  CHECK_FALSE(PressBackKey());
  // Fetched before the film ends, since the search goes through a window that is closed
  // afterwards.
  const auto player = Player();
  SUBCASE("skipped") {
    Seen(film).Press("tiaoguo");
    CHECK(small::commands.Contains("GameLogAction(click_game_cg_skip_button, click_game_cg_skip_button)"));
  }
  SUBCASE("paused") { small::FinishVideo(*player, VideoPlayer::eventPaused); }
  // On iOS a pause leaves the film open and only completion ends it, while in the subcase above
  // the pause is enough.
  SUBCASE("paused on iOS, and then completed") {
    small::build.operatingSystem = "ios";
    small::FinishVideo(*player, VideoPlayer::eventPaused);
    CHECK(IsWindowShow(film));
    small::FinishVideo(*player);
  }
  CHECK(IsChoosingNation());
  CHECK_FALSE(IsWindowShow(film));
  CHECK_FALSE(player->getParent());

  // With the choice closed again, a second ending reported by the old player must not bring it
  // back.
  CloseWindow(WindowId::SelectNation);
  player->onEvent(VideoPlayer::eventCompleted);
  CHECK_FALSE(IsChoosingNation());
}

TEST_CASE_FIXTURE(NewGame, "the film covers every screen in its own proportions") {
  // Pairs of screen and expected player, which is always twice as wide as high. A screen of 960 by
  // 360 is filled by its width, giving 960 by 480. One of 480 by 360 is filled by its height,
  // giving 720 by 360, and the sides stand out.
  const std::pair<host::Size, host::Size> sizes[] = {
      {{720, 360}, {720, 360}}, {{960, 360}, {960, 480}}, {{480, 360}, {720, 360}}};
  for (const auto& [screen, player] : sizes) {
    small::display.visibleSize = screen;
    OpenWindow(film);
    CHECK(Player()->getContentSize() == player);
  }
}

TEST_CASE_FIXTURE(Game, "the clouds run their continuation once and stay, or clear and go") {
  int switches = 0;
  const SwitchSceneCloudParams covering{.callBack = [&] { ++switches; }};
  OpenWindow(covering);
  PressBackKey();  // does not call the switch off
  CHECK(switches == 0);
  Wait(5s);
  CHECK(switches == 1);
  // The animation is still the one of entering, so the clouds wait for somebody to clear them.
  CHECK(Seen(clouds).Animation() == "enter");

  OpenWindow(covering);
  // Opening without a continuation clears the clouds. It also drops the one given just before,
  // which is why the count is still 1 after five seconds.
  OpenWindow(clouds);
  CHECK(Seen(clouds).Animation() == "out");
  Wait(5s);
  CHECK(switches == 1);
  CHECK_FALSE(IsWindowShow(clouds));
}

TEST_CASE_FIXTURE(
    Game, "the tutorial's way out ends with it, lets touches through, and leads behind clouds into a new city") {
  small::player.isInGuide = true;
  OpenWindow(WindowId::SkipGuide);
  // The window notices the end of the tutorial by itself within a second, with no event sent.
  small::player.isInGuide = false;
  Wait(1s);
  CHECK_FALSE(IsWindowShow(WindowId::SkipGuide));

  OpenWindow(CustomRuleParams{});
  OpenWindow(WindowId::SkipGuide);
  // The touch has to pass through the upper window to close the rules below it.
  TouchOutside();
  CHECK_FALSE(IsWindowShow(WindowId::CustomRule));
  PressBackKey();  // leaves it there

  ForgetEvents();
  Seen(WindowId::SkipGuide).Press("skip");
  CHECK(small::player.guideValue == 200);
  CHECK_FALSE(IsWindowShow(WindowId::SkipGuide));
  CHECK(Seen(clouds).Animation() == "enter");
  // Right after the press the clouds are only coming in, and the scene must not be switched before
  // they cover it.
  CHECK(CountEvents(host::EVENT_TYPE::e_event_maincity_scene_switch_head) == 0);
  // The callback is cleared before the wait, and the event must still come exactly once.
  host::GameScriptHandler::callbackOnGameCityInit = nullptr;
  Wait(1s);
  CHECK(CountEvents(host::EVENT_TYPE::e_event_maincity_scene_switch_head) == 1);
}

}  // namespace
}  // namespace game
