/*
 * Covers the settings window and the two windows it leads to, for the language and for the
 * notifications. Some choices act at once and are stored, such as the music; others wait for a
 * later step: a new resolution offers to quit when the window is left, a language counts when the
 * server has replied, and the notification switches are sent on leaving. The tests therefore check
 * the state both before and after that step.
 */
#include "core/settings.h"
#include "host/event_classes.h"
#include "host/small/platform.h"
#include "host/small/screen/input.h"
#include "host/small/sound.h"
#include "records/player/data_player.h"
#include "records/player/data_prompt.h"
#include "records/worldmap/data_slg.h"
#include "tables/ct_local_title.h"
#include "tables/ct_push.h"
#include "tests/screens/hud/hud_game.h"

namespace game {
namespace {

namespace small = host::small;

constexpr WindowId Setting = WindowId::PlayerInfoSetting;

TEST_CASE_FIXTURE(Game, "a switch acts at once and is kept for its player") {
  OpenWindow(Setting);
  Seen(Setting).Press("duigou", {.id = 1});
  Seen(Setting).Press("duigou", {.id = 4});
  CHECK_FALSE(small::sounds.isMusicOn);
  // The keys end in the player's id, 1001. The default of true makes the check fail when nothing
  // was stored.
  CHECK_FALSE(Settings::getBool("isWarning1001", true));
  CHECK_FALSE(Settings::getBool("music1001", true));
  CHECK(CountEvents(EVENT_TYPE::e_event_type_slg_warning_remove) == 1);
  CHECK(Seen(Setting).Skin("switch_anim1/tick_anim") == "not_activation");
  small::player.id = playerId + 1;
  OpenWindow(Setting);
  CHECK(Seen(Setting).Skin("switch_anim1/tick_anim") == "activation");
  CHECK_FALSE(Seen(Setting).HasButton("resolution_left"));
  // Message 11101 applies the stored choice of the current player: music on for the second player,
  // who has stored none, then off again for the first.
  for (const int64_t id : {playerId + 1, playerId}) {
    small::player.id = id;
    ServerSends(11101, Message11101{});
    CHECK(small::sounds.isMusicOn == (id != playerId));
  }
}

TEST_CASE_FIXTURE(Game, "the resolutions go round, and any change offers to quit, once") {
  small::build.operatingSystem = "win32";
  // The index 14 shows the entry of 1600. One step to the left goes round to a width of 1024, and
  // one to the right comes back and is stored as 1, not 14.
  Settings::setInteger("user_resolution_idx", 14);
  OpenWindow(Setting);
  CHECK(Seen(Setting).Says("(1600"));
  Seen(Setting).Press("resolution_left");
  CHECK(Settings::getInteger("game_resolution_w") == 1024);
  Seen(Setting).Press("resolution_right");
  CHECK(Settings::getInteger("user_resolution_idx") == 1);
  TouchOutside();
  Seen(WindowId::ConfirmDialog).Press("confirm");
  CHECK(small::device.exits == 1);
  // Leaving without a change must not ask again, although the resolution was changed in the
  // opening before.
  OpenWindow(Setting);
  TouchOutside();
  CHECK_FALSE(IsWindowShow(WindowId::ConfirmDialog));
}

TEST_CASE_FIXTURE(Game,
                  "a release of the home market has no language and no tools, and one publisher no notifications") {
  small::build.publishVersion = 2;
  small::build.publisherName = "morvak";
  OpenWindow(Setting);
  for (const char* button : {"yuyan", "huifang", "id", "tuisong"}) CHECK_FALSE(Seen(Setting).HasButton(button));
  Seen(Setting).Press("agreement", {.id = 2});
  CHECK(small::device.openedUrls.back().ends_with("privacy.html"));
}

TEST_CASE_FIXTURE(Game, "a link is answered also where its button lies beside its look") {
  OpenWindow(Setting);
  CHECK(small::PressButton(Seen(Setting).Node(), "yuyan"));
  CHECK(IsWindowShow(WindowId::ChangeLanguage));
}

TEST_CASE_FIXTURE(Game, "a language counts when the server has it, and then the game is loaded anew") {
  // French is not open, so two rows remain, sorted by order: English in row 0 and German in row 1,
  // against the order given here.
  GivenRows<ct_local_title>({{.type = "de", .name = "Deutsch", .is_open = 1, .order = 2},
                             {.type = "fr", .name = "Français"},
                             {.type = "en", .name = "English", .is_open = 1, .order = 1}});
  GivenTable("ct_local_de", "key,value\n");
  const Seen window = Open(WindowId::ChangeLanguage);
  REQUIRE(window.RowCount() == 2);
  window.Row(1).Press("duigou");
  // Opened again without a confirmation, the window must forget German and mark English, the
  // language in use.
  OpenWindow(WindowId::ChangeLanguage);
  CHECK(window.Row(0).Skin("tick_anim") == "activation");

  window.Row(1).Press("duigou");
  window.Press("queren");
  // The request runs out and the window is closed before the reply comes, so that reply must not
  // load the game anew.
  Wait(requestTimeout);
  CloseWindow(WindowId::ChangeLanguage);
  Answer<Protocol1109>();  // too late: the player may be in a battle
  Wait();
  CHECK_FALSE(LastEvent<host::event_reload_game>());

  OpenWindow(WindowId::ChangeLanguage);
  window.Row(1).Press("duigou");
  window.Press("queren");
  // Confirming alone changes nothing: the code stays "en" until the reply has been handled.
  CHECK(GetLanguageCode() == "en");
  CHECK(Answer<Protocol1109>().language == "de");
  Wait();
  CHECK(GetLanguageCode() == "de");
  CHECK(LastEvent<host::event_reload_game>()->loadNow);
}

TEST_CASE_FIXTURE(Game, "the switches of the notifications are sent on leaving, with those that the table lacks") {
  GivenRows<ct_push>({{.id = 1, .type_team = 1}, {.id = 2, .type_team = 1}, {.id = 3, .type_team = 3}});
  OpenWindow(Setting);
  Seen(Setting).Press("tuisong");
  // False means off. Switch 2 is off by this reply, while 1 is missing from it and starts as on;
  // id 9 has no row in the table.
  Answer<Protocol1124>({.closed = {{2, false}, {9, true}}});
  const Seen window(WindowId::PushSetting);
  CHECK(window.RowCount() == 10);
  CHECK(Texts{window.Row(1).Animation(), window.Row(2).Animation(), window.Row(3).Animation()} ==
        Texts{"convey1", "convey2", "title"});
  CHECK(window.Row(2).Skin("switch_anim") == "off");
  window.Row(1).Press("kaiguan");
  CHECK(window.Row(1).Skin("switch_anim") == "off");
  TouchOutside();
  // Switch 1 was turned off here, 2 and 9 go back as they came, and 3 is left out, being neither
  // in the reply nor touched.
  CHECK(Answer<Protocol1125>() == Protocol1125{.all = {{1, false}, {2, false}, {9, true}}});
}

}  // namespace
}  // namespace game
