/*
 * Covers the profile of the player and of others, the window of heads and frames, and the change
 * of name. The tests set the shared player and cosmetic records, open a window on them, and then
 * press buttons or send server messages and events to see what the open window takes over.
 * Requests are answered by hand, so a test can look at the state before the reply, press twice, or
 * let a visit begin meanwhile. The name tests share a price, a table of names and a helper that
 * types, confirms and waits.
 */
#include "core/timeutils.h"
#include "host/scroll_slider.h"
#include "host/small/platform.h"
#include "host/small/screen/display.h"
#include "protocol/module_37_alliance.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_visit.h"
#include "screens/heroes/roster/window_430_hero_garrison_list.h"
#include "screens/player/profile/window_341_skin_active.h"
#include "screens/player/profile/window_902_player_info_head_list.h"
#include "shared/players/profile_openers.h"
#include "tables/ct_hero.h"
#include "tables/ct_skin_buff.h"
#include "tests/screens/hud/hud_game.h"

namespace game {
namespace {

namespace small = host::small;

constexpr WindowId Profile = WindowId::PlayerInfoMain, Cosmetics = WindowId::PlayerInfoHeadList,
                   Rename = WindowId::PlayerInfoChangeName;

// The profile

TEST_CASE_FIXTURE(HudGame, "the own profile shows the experience and leads to the camps that are there") {
  using namespace host::BUILDING_STATE;
  StandInFor(WindowId::HeroGarrisonList);
  small::player.exp = 1'000;
  small::player.maxExp = 3'000;
  constexpr int64_t camp = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_MarshalCenter;
  small::city.buildings = {{.id = 4, .modelId = camp},
                           {.id = 5, .modelId = camp, .state = kBuildingState_Levelup},
                           {.id = 6, .modelId = camp, .state = kBuildingState_Build}};
  gHeroCampData.garrisonListCache = {{4, {.bid = 4}}, {5, {.bid = 5}}};
  const Seen profile = Open(Profile);
  CHECK(profile.Says("1,000/3,000"));
  CHECK(profile.Node("exp_anim/pipe").getContentSize().width == 44);
  CHECK(Texts{profile.Skin("hero_anim1"), profile.Skin("hero_anim2")} == Texts{"to_activated", "unlocked"});

  profile.Press("zhenrong", {.id = 2});
  // Slot 2 is camp 5, which opens although it is being upgraded. Slot 3 is camp 6, still being
  // built, and slot 4 has no camp: these two give the two toasts below, in this order.
  for (const int64_t slot : {2, 3, 4}) profile.Press("hero", {.id = slot});
  CHECK(ParamsOf<HeroGarrisonListParams>().buildId == 5);
  CHECK(ParamsOf<HeroGarrisonListParams>().selectTabIndex == FormationSide::Defend);
  CHECK(small::toasts.Texts() ==
        Texts{"loc_troops_setting_in_build_tips(loc_herobase)", "loc_click_unlock_hero_base_tips"});

  ServerSends(13765, Message13765{.result = true, .alliance = AllianceInfo{.id = 7, .name = "Iron"}});
  CHECK(profile.Says("Iron"));
  ServerSends(11181, Message11181{.power = 4'000});
  CHECK(profile.Says("loc_player_ce(4,000)"));
  // The record alone does not redraw the window; the event pushed next makes it read the
  // experience again.
  small::player.exp = 2'000;
  PushEvent(host::EVENT_TYPE::e_event_ctype_refresh_maincity_ui);
  CHECK(profile.Says("2,000/3,000"));
}

TEST_CASE_FIXTURE(HudGame, "overseas the account's buttons close up") {
  small::build.isOverSeas = true;
  // Places the five buttons at 10 to 50 before the window is opened from this layout. Without the
  // missing button, the fourth moves from 40 to 30 and the fifth from 50 to 40.
  for (int64_t number = 1; number <= 5; ++number) {
    small::LayoutNode("popup_personal_information_player.ani", fmt::format("account/btn_anim{}", number)).position =
        host::Point{10.0 * static_cast<double>(number), 0};
  }
  OpenWindow(Profile);
  CHECK_FALSE(Seen(Profile).HasButton("yinsi"));
  CHECK(Seen(Profile).Node("account/btn_anim4").getPosition().x == 30);
  CHECK(Seen(Profile).Node("account/btn_anim5").getPosition().x == 40);
}

TEST_CASE_FIXTURE(HudGame, "another's profile is his alone, and is kept only for a visit") {
  GivenRows<ct_hero>({{.hero_id = 1}});
  const auto open = [] {
    OpenOtherPlayerInfoWindow(7);
    // The camps come out of order: bid 3 with stage 5 has to be shown first, before bid 9 with
    // stage 2. The power is left out and shows as 0.
    Answer<Protocol1121>({.playerId = 7,
                          .name = "Carol",
                          .attack = {{.bid = 9, .modelId = 1, .stage = 2}, {.bid = 3, .modelId = 1, .stage = 5}}});
  };
  open();
  const Seen profile(Profile);
  // This event is about the player's own head and must not put the own data in place of Carol's.
  PushEvent(EVENT_TYPE::e_event_type_player_head_update);
  CHECK(profile.Says("Carol"));
  CHECK(profile.Says("loc_player_ce(0)"));
  CHECK(profile.Text("hero_anim1/name_label").ends_with("+{C=#83F735}5"));
  CHECK(profile.Skin("hero_anim3") == "to_activated");
  CHECK(profile.Skin("hero_anim3/card_bottom") == "grey");
  // In another's profile neither the head nor a hero leads anywhere, not even to a toast.
  profile.Press("touxiang");
  profile.Press("hero", {.id = 1});
  CHECK_FALSE(IsWindowShow(Cosmetics));
  CHECK(small::toasts.empty());

  // Either way of visiting must close the profile, and the owner must be the one whose city was
  // asked for. The test case runs from its start for each subcase, so both begin with Carol's
  // profile open.
  const auto checkVisits = [](std::string_view owner) {
    Wait(1s);
    CHECK_FALSE(IsWindowShow(Profile));
    CHECK(gVisitData.owner->name == owner);
  };
  SUBCASE("a visit from the profile") {
    profile.Press("canguan");
    checkVisits("Carol");
  }
  SUBCASE("a visit that begins elsewhere, above the profile") {
    RequestVisitOtherCity(77);
    // The visit uses the same request as the profile, so this reply must become the visit's owner
    // and not a new profile.
    Answer<Protocol1121>({.playerId = 77, .name = "Dora"});
    checkVisits("Dora");
  }
}

// Cosmetics

void Choose(int64_t cell) { Seen(Cosmetics).Press("kuang", {.id = cell, .row = 0}); }

// Joins the button's look and its text, so that one comparison covers both.
std::string UseButton() { return Seen(Cosmetics).Skin("use_btn") + " " + Seen(Cosmetics).Text("use_btn/btn_label"); }

TEST_CASE_FIXTURE(HudGame, "owned heads come first and can be put on; of the others the player is told the source") {
  AddRows<ct_player_head>({{.id = 102, .icon = "b", .is_new = 1}, {.id = 103, .icon = "c"}});
  // The default head and 103 are owned and take cells 1 and 2; the new head 102 is not owned and
  // comes after them in cell 3.
  UpdateCosmeticData(CosmeticKind::Head, {.cfgId = defaultHeadId});
  UpdateCosmeticData(CosmeticKind::Head, {.cfgId = 103, .expireAt = 1s});
  const Seen window = Open(Cosmetics);
  CHECK(UseButton() == "ues loc_in_use");
  CHECK(window.Shows("tag_anim1/reddot"));

  // Looking at the new head a second time must not report the red point again, hence one event for
  // two rounds.
  for (int time = 0; time < 2; ++time) {
    Choose(2);
    Choose(3);
  }
  CHECK(CountEvents(EVENT_TYPE::e_event_type_player_skin_red_point_update) == 1);
  CHECK_FALSE(window.Shows("tag_anim1/reddot"));
  // Cell 3 is still chosen, so the button tells the source of head 102 and sends nothing.
  window.Press("queren");
  CHECK(LastToast() == "loc_head_desc_102");

  Choose(2);
  window.Press("queren");
  CHECK(Answer<Protocol1116>({.ok = true}).cfgId == 103);
  CHECK(window.Row(0).Skin("res_anim2/icon_anim") == "use");
  CHECK(UseButton() == "ordinary loc_use");  // as it has an end
}

TEST_CASE_FIXTURE(HudGame,
                  "a frame loses its time when that is over, and one that is not owned shows what it would add") {
  StandInFor(WindowId::SkinActive);
  AddRows<ct_player_frame>({{.id = 10001, .star = 1}, {.id = 10002, .star = 3}});
  // The three stars of frame 10002 lead from row 2 to row 5, and the window shows the difference:
  // 0.4 - 0.1 = 0.3 for the heroes, and 2 - 0 = 2 for the row that has no earlier value.
  GivenRows<ct_skin_buff>({{.id = 2, .hero_hp = 0.1}, {.id = 5, .hero_hp = 0.4, .elite_atk = 2}});
  UpdateCosmeticData(CosmeticKind::Frame, {.cfgId = 10001, .expireAt = timeutils::Now() + 5s});
  const Seen window = Open(PlayerInfoHeadListParams{CosmeticKind::Frame});
  Choose(3);
  window.Press("xingji");
  CHECK(Seen(WindowId::FloatingLayer).Says("0.3%"));
  CHECK(Seen(WindowId::FloatingLayer).Says("2%"));
  window.Press("queren");
  CHECK(ParamsOf<SkinActiveParams>().skinId == 10002);

  Choose(1);
  CHECK_FALSE(window.HasButton("xingji"));
  CHECK(window.Says("loc_overtime"));
  // The frame ends five seconds after it was given, and the open window must drop the time by
  // itself.
  Wait(5s);
  CHECK_FALSE(window.Says("loc_overtime"));

  CHECK(window.Shows("star_anim"));
  gCosmeticData.useFrame.cfgId = 999;  // which the table lacks
  // Opened again with an unknown frame in use, the window must hide the stars left from the frame
  // before.
  OpenWindow(PlayerInfoHeadListParams{CosmeticKind::Frame});
  CHECK_FALSE(window.Shows("star_anim"));
}

TEST_CASE_FIXTURE(HudGame, "a long list opens two rows above the one in use") {
  for (int64_t id = 102; id <= 160; ++id) AddRows<ct_player_head>({{.id = id}});
  // With four heads in a row and 101 at place 0, this head is at place 32, which is row 8; two
  // rows above it is row 6.
  gCosmeticData.useHead.cfgId = 101 + 8 * 4;
  OpenWindow(Cosmetics);
  const auto& list = dynamic_cast<host::GUIScrollSlider&>(*Seen(Cosmetics).Node("slider").getChildren().front());
  CHECK(list.getRowsOnScreen().front().number == 6);
}

// The name

struct RenameGame : HudGame {
  // A paid change costs 200, and the "-" of row 268 joins the two parts of a proposed name, as in
  // Al-Son.
  RenameGame() {
    GivenRows<ct_battle_config>({{host::ENUM_BATTLE_CONFIG_KEY::BATTLE_CONFIG_RENAME_COST_DIAMOND, "200"}, {268, "-"}});
    GivenTable("ct_player_name", "male_en,female_en,surname_male_en,surname_female_en\nAl,Bea,Son,Dottir\n");
  }

  // The wait lets a request and its reply run through before the next name is typed.
  static void Try(std::string_view name) {
    Seen(Rename).Type(name);
    Seen(Rename).Press("queren");
    Wait(1s);
  }
};

TEST_CASE_FIXTURE(RenameGame, "a name is checked before anything is sent, and the free change is confirmed") {
  small::wordFilter.invalidWords = {"rude"};
  small::player.diamond = 200;
  OpenWindow(Rename);
  // Each name fails for a reason of its own, and the toasts below stand in the same order. "Rude"
  // is caught by "rude", so case does not matter.
  for (const char* name : {"Alice", "", "一二三四五六七八", "a{b", "Rude"}) Try(name);
  CHECK(small::toasts.Texts() == Texts{"loc_playername_error_same", "loc_playername_error_empty",
                                       "loc_playername_too_long", "loc_illegal_words", "loc_playername_error_illegal"});
  // This name has eight characters, just like the one refused as too long, so the length is not a
  // plain count of characters: the Latin letters take less room.
  Try("ab一二三四五六");
  CHECK(small::player.name == "Alice");
  const Seen question(WindowId::PlayerInfoConfirmBox);
  question.Press("confirm");
  Seen(Rename).Press("queren");  // before the reply
  Wait(1s);
  CHECK(small::player.name == "ab一二三四五六");
  CHECK_FALSE(IsWindowShow(Rename));
  // The free change is used up by now, so a question left from the second press must not turn into
  // a change for 200 diamonds.
  question.Press("confirm");
  Wait(1s);
  CHECK(small::player.diamond == 200);
}

TEST_CASE_FIXTURE(RenameGame, "a later change takes diamonds") {
  small::player.hasRenamed = true;
  small::player.diamond = 199;
  OpenWindow(Rename);
  CHECK(Seen(Rename).Says("{C=#ff0000}200"));
  Try("Alicia");
  CHECK(small::player.name == "Alice");
  // Enough for two changes, so that a second charge would show: after the two presses below 200
  // must be left, not 0.
  small::player.diamond = 400;
  PushEvent(EVENT_TYPE::e_event_type_items_updated);  // as after a purchase
  CHECK(Seen(Rename).Says("{C=#ffffff}200"));
  Seen(Rename).Type("Alicia");
  Seen(Rename).Press("queren");
  Seen(Rename).Press("queren");
  Wait(1s);
  CHECK(small::player.name == "Alicia");
  CHECK(small::player.diamond == 200);
}

TEST_CASE_FIXTURE(RenameGame, "the tutorial proposes names in turn, and lets nobody leave without one") {
  small::player.isInGuide = true;
  OpenWindow(Rename);
  // While the guide runs, neither the button, a touch outside nor the back key may close the
  // window.
  Seen(Rename).Press("guanbi");
  TouchOutside();
  PressBackKey();
  // Moves on from the first proposal, Al-Son, to the next, Bea-Dottir.
  Seen(Rename).Press("xiugai");
  Seen(Rename).Press("queren");
  Wait(1s);
  CHECK(small::player.name == "Bea-Dottir");
  // A new opening starts again with the first proposal, and its log name is set by the press
  // itself, without a wait.
  OpenWindow(Rename);
  Seen(Rename).Press("queren");
  CHECK(small::player.logName == "Al-Son");
}

}  // namespace
}  // namespace game
