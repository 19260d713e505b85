/*
 * Opens the windows that follow a battle and checks what they show, what they pay out and where
 * their buttons lead. Each kind of battle keeps its reply in a global record; a test fills that
 * record, opens the window with the kind and the stars, and reads the result. Results adds one
 * item and two owned heroes, so any other hero id in a test stands for one the player does not
 * have. Some windows book the award as they open, which is why several tests also look at the
 * player's stock.
 */
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_battle4.h"
#include "records/alliance/data_corps_card.h"
#include "records/arena/data_hero_arena.h"
#include "records/army/data_embattle.h"
#include "records/modes/data_expedition.h"
#include "records/modes/data_ore.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "screens/alliance/windows_war_result.h"
#include "screens/battle/results/window_911_battle_result.h"
#include "screens/battle/results/window_915_boss_battle_result.h"
#include "screens/modes/expedition/windows_expedition.h"
#include "tables/ct_expedition_information.h"
#include "tables/ct_item.h"
#include "tests/screens/battle/hud/battle_hud_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum BattleMode;
using enum host::SCENE_TYPE;

constexpr int64_t parts = 1001;
constexpr BattleKind match{PVP, BattlePvpType::Match}, warlord{PVE, BattlePveType::WarLord};
const Award loot{.items = {{.itemId = parts, .count = 2}}, .resources = {{ZULResourceType::WOOD, 1500}}};

struct Results : BattleHudGame {
  Results() {
    GivenRows<ct_item>({{.ID = parts}});
    gHeroData.heroes.Put(Hero{{.heroId = 11, .modelId = 401}});
    gHeroData.heroes.Put(Hero{{.heroId = 12, .modelId = 402}});
  }
  // Places are measured from the middle of the row, so a centred row gives values symmetrical
  // about 0.
  static std::vector<double> CardPlaces(const Seen& result) {
    std::vector<double> places;
    const host::NEAnimNode& row = result.Node("slider_army");
    for (const auto& card : row.getChildren()) places.push_back(card->getPosition().x - row.getContentSize().width / 2);
    return places;
  }
};

// The body runs anew for each subcase, and that subcase decides which window open shows. The loot
// lies in both records because the windows draw on different ones.
TEST_CASE_FIXTURE(Results, "the award of a finish is given once, however often its window opens") {
  gBattleData.battleResultData.winAward = loot;
  gExpeditionData.battleResultData.award = loot;
  Action open;
  SUBCASE("911") {
    open = [] { OpenWindow(BattleResultParams{warlord, 1}); };
  }
  SUBCASE("911 of an expedition") {
    open = [] { OpenWindow(BattleResultParams{{PVP, BattlePvpType::Expedition_Hero}, 1}); };
  }
  SUBCASE("915") {
    open = [] { OpenWindow(BossBattleResultParams{BattlePveType::BossBattle, 480}); };
  }
  // Zero stars is a defeat and must leave the stock at 0 before the win is tried.
  SUBCASE("488, and not for a defeat") {
    OpenWindow(ExpeditionBattleResultParams{0});
    CHECK(GetItemNum(parts) == 0);
    open = [] { OpenWindow(ExpeditionBattleResultParams{2}); };
  }
  // Opened twice, the window must still leave 2 parts and 1500 wood, not 4 and 3000.
  open();
  open();
  CHECK(GetItemNum(parts) == 2);
  CHECK(small::player.wood == 1500);
}

TEST_CASE_FIXTURE(Results, "against the computer the result rounds up, and says that there was more to get") {
  gBattleData.battleResultData.winAward = loot;
  // The rate is rounded up, so 0.123 is shown as 13%.
  const Seen result = Open(BattleResultParams{warlord, 2, 0.123});
  CHECK(result.Animation() == "win_star2");
  CHECK(small::sounds.music == host::ENUM_SOUND_INDEX::MUSIC_WIN_BATTLE);
  CHECK(result.Text("completeness_label") == "loc_battle_destruction_rate{S=18}13%");
  CHECK(result.Skin("res_anim/res1") == "wood");
  CHECK(result.Skin("prop_anim") == "prop1");
  CHECK(result.Shows("award_desc_label"));
  // In floating point 0.07 * 100 comes out slightly above 7, and simply rounding that up would
  // show 8%.
  CHECK(Open(BattleResultParams{warlord, 2, 0.07}).Says("}7%"));
  // With three stars there is nothing more to gain, so the hint about the award goes away.
  CHECK_FALSE(Open(BattleResultParams{warlord, 3, 1}).Shows("award_desc_label"));
  // The back key must not close this window.
  PressBackKey();
  CHECK(IsWindowShow(WindowId::BattleResult));
}

TEST_CASE_FIXTURE(Results, "against a player the medals or the munitions stand in the cup") {
  // Type 1 goes to the player's gold and type 21 into the cup. The three entries together may
  // announce the changed player data just once.
  gBattleData.battleResultData.propVector = {
      {.type = 1, .value = 70}, {.type = 21, .value = 30}, {.type = 2, .value = 9}};
  const Seen result = Open(BattleResultParams{match, 1});
  CHECK(result.Skin("res_anim") == "res2");
  CHECK(result.Text("cup/cup_label") == "30");
  CHECK(small::player.gold == 70);
  CHECK(CountEvents(host::EVENT_TYPE::e_event_player_data_modify) == 1);

  gOreData.battleResultData.award = Award{.resources = {{ZULResourceType{12}, 40}}};
  CHECK(Open(BattleResultParams{{PVP, BattlePvpType::Ore}, 1}).Skin() == "munition");
  // The handle from the first opening is used again and reads the window as it is now, with the
  // munitions of the ore battle.
  CHECK(result.Text("cup/cup_label") == "40");
  CHECK(gResourceData.munitionNum == 40);
}

TEST_CASE_FIXTURE(Results, "the losses stand in a centred row, and a defeat shows the ways to grow first") {
  // Bound by reference, so that later changes to the reply reach the next window that opens.
  BattleResult& reply = gBattleData.battleResultData;
  // Hero 11 has no hp left and counts as lost, 12 survived, and 99 is not among the player's
  // heroes. The elite has no modelId yet, and of the troops just 101 has dead.
  reply.mineHeroes = {{.heroId = 11}, {.heroId = 12, .currHp = 1}, {.heroId = 99}};
  reply.mineElite = FinishEliteEntry{.lostCount = 2};
  reply.mineTroops = {{.ctId = 101, .deadCount = 4}, {.ctId = 102}};
  const Seen result = Open(BattleResultParams{match, 0});
  CHECK(result.Text("loss_label") == "loc_stronger_title");
  CHECK_FALSE(result.Says("-4"));
  // After a defeat the advice comes first, and this button switches to the losses.
  result.Press("qiehuan");
  CHECK(result.Says("-4"));
  // Two cards, hero 11 and troop 101, stand 53 apart and so at 26.5 on either side of the middle.
  CHECK(CardPlaces(result) == std::vector{-26.5, 26.5});

  // A model makes the elite a third card, and the row is centred anew.
  reply.mineElite->modelId = 510;
  CHECK(CardPlaces(Open(BattleResultParams{match, 1})) == std::vector{-53.0, 0.0, 53.0});
  CHECK_FALSE(result.Says("loc_goodgame"));
  reply = {};
  CHECK(Open(BattleResultParams{match, 1}).Says("loc_goodgame"));
}

TEST_CASE_FIXTURE(Results, "an expedition offers the next level after a win, unless it was the last") {
  // Level 102 is the last by order, so a win there leaves nextAttackLevelId at 0, while a win at
  // 101 leads to 102.
  GivenRows<ct_expedition_information>({{.type = 1, .order = 1, .id = 101}, {.type = 1, .order = 2, .id = 102}});
  gExpeditionData.curExpeditionType = 1;
  const auto end = [](int64_t level, int64_t stars) {
    gExpeditionData.curAttackLevelId = level;
    return Open(BattleResultParams{{PVP, BattlePvpType::Expedition_Hero}, stars});
  };
  CHECK(end(102, 3).Skin() == "expedition1");
  CHECK(gExpeditionData.nextAttackLevelId == 0);
  // A defeat offers no next level, even where one exists.
  CHECK(end(101, 0).Skin() == "expedition1");
  CHECK(end(101, 1).Skin() == "expedition2");
  CHECK(gExpeditionData.nextAttackLevelId == 102);
  Seen(WindowId::BattleResult).Press("jixu");
  CHECK(gExpeditionData.isOpenNextArraying);
}

TEST_CASE_FIXTURE(Results, "a message for the defender is checked, sent, and shown again until the next battle") {
  GivenVipBuff(ENUM_BUFFER_TYPE::BUFFER_TYPE_LEAVE_MESSAGE);
  gBattleData.battleResultData.reportId = 8;
  // A battle against oneself has no button for a message, even with the buff and a report.
  CHECK(Open(BattleResultParams{{PVP, BattlePvpType::BeatSelf}, 1}).Skin() == "common");
  const Seen result = Open(BattleResultParams{match, 1});
  CHECK(result.Skin() == "common_message");
  result.Press("liuyan");
  const Seen dialog(WindowId::BattleLeaveMessage);
  // The length is counted with a Chinese character as two: eleven make 22, over the limit of 20.
  // In the last text the broken byte becomes one replacement character, so nine characters and
  // that one make 18 + 1 = 19.
  for (const char* text : {"", "一二三四五六七八九十一", "一二三四五六七八九\xFF"}) {
    dialog.Type(text);
    dialog.Press("queren");
  }
  CHECK(small::toasts.Texts() == Texts{"loc_massage_too_short", "loc_massage_too_long"});
  CHECK(Answer<Protocol1517>() == Protocol1517{.pvpType = 1, .reportId = 8, .content = "一二三四五六七八九\uFFFD"});
  CHECK_FALSE(IsWindowShow(WindowId::BattleLeaveMessage));

  // The sent text is still there when the dialog is opened from the same result, and a newly
  // opened result starts it empty.
  result.Press("liuyan");
  CHECK(dialog.Text("number_label") == "19/20");
  CloseWindow(WindowId::BattleLeaveMessage);
  Open(BattleResultParams{match, 1}).Press("liuyan");
  CHECK(dialog.Text("number_label") == "0/20");
}

TEST_CASE_FIXTURE(Results, "the alliance war's result shows what is left of the defence") {
  gBattleData.battleData.enemyPlayer = PlayerSummary{.name = "Ingrid"};
  const struct {
    Protocol4211Reply reply;
    std::string skin, change;
    // The full bar is 76 wide. A value of 50 fills half of it, as with a maximum of 100, and 400
    // of 300 is held at the full width.
    double width;
  } cases[] = {{{.defValue = 50, .changeDefValue = 30}, "part", "-30", 38},
               {{.defValue = 400, .maxDefValue = 300}, "zero", "0", 76},
               {{.changeDefValue = 5}, "all", "loc_corps_war_battle_defender_lose", 0}};
  // The skin follows the loss: "part" when some defence is left, "zero" when nothing was taken,
  // and "all" when the value is down to 0.
  for (const auto& [reply, skin, change, width] : cases) {
    gCorpsBattleData.battleResultData = reply;
    const Seen panel = Open(CorpsBattleResultParams{1, 0.451}).At("player_anim");
    CHECK(panel.Skin() == skin);
    CHECK(panel.Text("number_label") == change);
    CHECK(panel.Node("remainder_progress").getContentSize().width == width);
  }

  // Without an enemy player there is no panel, but the player's own losses are still listed.
  gBattleData.battleData.enemyPlayer.reset();  // the computer defends
  gCorpsBattleData.battleResultData.mineTroops = {{.ctId = 101, .deadCount = 4}};
  const Seen result = Open(CorpsBattleResultParams{1, 0.451});
  CHECK_FALSE(result.Shows("player_anim"));
  CHECK(result.Says("-4"));
}

TEST_CASE_FIXTURE(Results, "the card war shows its score and the destruction, the scuffle its score twice") {
  gCorpsCard.battleResultData.score = 120;
  gCorpsCard.battleResultData.mineTroops = {{.ctId = 101, .deadCount = 4}};
  const Seen cardWar = Open(CorpsCardBattleResultParams{0, 0.123});
  CHECK(cardWar.Skin() == "rockover");
  CHECK(cardWar.Animation() == "fail");
  CHECK(small::sounds.music == host::ENUM_SOUND_INDEX::MUSIC_LOSE_BATTLE);
  CHECK(cardWar.Text("cup/cup_label") == "120");
  CHECK(cardWar.Text("completeness_label") == "loc_battle_destruction_rate{S=18}13%");
  // Here the losses are visible at once even after a defeat, without the switch that the match
  // result has.
  CHECK(cardWar.Says("-4"));
  CHECK_FALSE(cardWar.Shows("prop_anim"));
  cardWar.Press("fanhui");
  // The second press must not send 4605 again.
  cardWar.Press("fanhui");
  CHECK(CountWaiting(4605) == 1);

  gCorpsBattle4Data.battleResultData.score = 45;
  const Seen scuffle = Open(CorpsCard4BattleResultParams{2});
  CHECK(scuffle.Skin() == "destroy");
  CHECK(scuffle.Text("cup/cup_label") == "45");
  CHECK(scuffle.Text("completeness_label") == "45");
  CHECK(scuffle.Says("loc_goodgame"));
}

TEST_CASE_FIXTURE(Results, "each star sounds as it lands, in the results that have stars") {
  // Plays the cues of the layout's animation by hand. The list of effects is cleared after the
  // window has opened, so sounds from the opening are not counted, and of the four cues three are
  // expected to give a star's sound.
  const auto countSounds = [](const Seen& result) {
    host::NEAnimNode& layout = result.Node();
    small::sounds.effects.clear();
    for (const char* cue : {"se1", "se2", "se3", "se4"}) {
      if (layout.callbackAnimEvent) layout.callbackAnimEvent(layout, "", cue);
    }
    return std::ranges::count(small::sounds.effects, ENUM_SOUND_INDEX::sound_battle_get_star);
  };
  CHECK(countSounds(Open(BattleResultParams{match, 3})) == 3);
  CHECK(countSounds(Open(BossBattleResultParams{BattlePveType::BossBattle, 1})) == 3);
  CHECK(countSounds(Open(ExpeditionBattleResultParams{3})) == 3);
  CHECK(countSounds(Open(CorpsBattleResultParams{3, 1})) == 3);
  CHECK(countSounds(Open(CorpsCardBattleResultParams{3, 1})) == 3);
  // The arena's result has no stars, so the cues must stay without their sound, whether or not a
  // callback is set.
  OpenWindow(WindowId::HeroArenaBattleResult);
  CHECK(countSounds(Seen(WindowId::HeroArenaBattleResult)) == 0);
}

TEST_CASE_FIXTURE(Results, "the arena's rivals face each other until their battle is loaded") {
  small::player.name = "Alice";
  gHeroArenaData.selfInfo.score = 1100;
  // The player's own strength is worked out from the line-up: hero 11 has model 401, whose row
  // gives 5200. The rival's 4800 is taken as given in its record.
  GivenRows<ct_hero>({{.hero_id = 401, .hp = 5200, .hp_para = 1}});
  gEmbattleData.attackList = {{1, 11}};
  gHeroArenaData.challengedRival.player = PlayerSummary{.name = "Ingrid", .power = 4800};
  gHeroArenaData.challengedRival.score = 990;
  const Seen splash = Open(WindowId::HeroArenaVS);
  CHECK(small::sounds.HasPlayed(ENUM_SOUND_INDEX::sound_hero_arena_vs));
  CHECK(splash.Text("name_label1") == "Alice");
  CHECK(splash.Text("integral_label1") == "loc_commander_battle_score_icon(1100)");
  CHECK(splash.Text("fighting_label1") == "loc_player_ce(5200)");
  CHECK(splash.Text("name_label2") == "Ingrid");
  CHECK(splash.Text("integral_label2") == "loc_commander_battle_score_icon(990)");
  CHECK(splash.Text("fighting_label2") == "loc_player_ce(4800)");
  PushEvent(host::EVENT_TYPE::e_event_loading_window_close);
  CHECK_FALSE(IsWindowShow(WindowId::HeroArenaVS));
}

TEST_CASE_FIXTURE(Results, "a result whose map is gone still leads to the city") {
  Fight({PVP, BattlePvpType::Corps4Battle});
  Open(CorpsCard4BattleResultParams{1}).Press("fanhui");
  CHECK(LastToast() == "loc_slg_unlock_union");
  // Nothing answers here. Once the request timeout has passed, the player must still end up in the
  // city.
  Wait(requestTimeout + 1s);
  CHECK(IsInScene(SCENE_MAIN_CITY));
}

TEST_CASE_FIXTURE(Results, "the arena's result says nothing of the battle before") {
  // A win, a defeat and a win again: each opening has to empty the label that the one before had
  // filled.
  for (const bool isWin : {true, false, true}) {
    gHeroArenaData.battleResult = isWin;
    OpenWindow(WindowId::HeroArenaBattleResult);
    const Seen result(WindowId::HeroArenaBattleResult);
    CHECK(result.Text("win_label") == (isWin ? "loc_commander_battle_atk_win" : ""));
    CHECK(result.Text("fail_label") == (isWin ? "" : "loc_commander_battle_atk_lose"));
  }
}

TEST_CASE_FIXTURE(Results, "the arena's result shows the score, six items at most and the heroes who fought") {
  // Hero 99 is not owned, so two cards remain for "card2".
  gEmbattleData.attackList = {{1, 12}, {3, 99}, {4, 11}};
  gHeroArenaData.battleAward = {.items = std::vector(8, ItemRecord{.itemId = parts, .count = 1})};
  // A gain gets a plus sign, while zero and a loss are shown as they are.
  for (const auto& [change, text] : {std::pair(12, "+12"), {0, "0"}, {-5, "-5"}}) {
    gHeroArenaData.battleAward.exp = change;
    OpenWindow(WindowId::HeroArenaBattleResult);
    CHECK(Seen(WindowId::HeroArenaBattleResult).Text("integral_label") == text);
  }
  const Seen result(WindowId::HeroArenaBattleResult);
  CHECK(result.Skin("prop_anim") == "prop6");
  CHECK(result.Skin("hero_anim") == "card2");
  // The window shows the award without booking it, so the stock stays at 0.
  CHECK(GetItemNum(parts) == 0);
  // The back key must leave the window open, since the button pressed next belongs to it.
  PressBackKey();
  result.Press("jixu");
  Wait(requestTimeout + 1s);
  CHECK(LastEvent<HeroArenaBattleBack>()->isContinueChallenge);
}

}  // namespace
}  // namespace game
