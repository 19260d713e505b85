#include "shared/tips/tips.h"
#include "core/timeutils.h"
#include "host/small/platform.h"
#include "protocol/module_11_player.h"
#include "records/alliance/data_corps_battle.h"
#include "tables/ct_corps_config.h"
#include "tables/ct_corps_war_addition.h"
#include "tables/ct_corps_war_stage.h"
#include "tables/ct_tips.h"
#include "tests/shared/tips/tips_game.h"

namespace game {
namespace {

using host::small::LayoutNode;

// Texts

TEST_CASE_FIXTURE(TipsGame, "a description wraps inside its background, which becomes as high as it needs") {
  LayoutNode("tips_item_specifics_popup.ani", "descLabel").anchor = host::Point{0.5, 0.5};
  const std::string twoLines(40, 'x');
  ShowDescTips(IconAt(40, 350), {.desc = twoLines, .bgWidth = 208, .bgAnchorPoint = Offset{1, 0}});
  CHECK(Shown().Node("descLabel").getWidth() == 186);
  CHECK(ToPair(TipIn().SizeOf("tips_bg")) == Pair{208, 24 + 32});
  CHECK(ToPair(TipIn().PositionOf("descLabel")) == Pair{-104, 28});
  CHECK(PointOf() == Pair{208, 360 - 56});

  ShowDescTips(Icon(), {.desc = twoLines, .addWidth = 10, .addHeight = 8, .offsetPos = {5, -5}});
  CHECK(Shown(second).Node("descLabel").getWidth() == 390);
  CHECK(ToPair(TipIn(second).SizeOf("tips_bg")) == Pair{400, 12 + 8});
  CHECK(PointOf(second) == Pair{505, 195});
}

TEST_CASE_FIXTURE(TipsGame, "the box of an arrow tip stands on the side that its row names") {
  const std::tuple<int64_t, Pair, Pair> cases[] = {// the arrow is 300 high
                                                   {0, {510, 70}, {0.25, 1}},
                                                   {1, {510, 70}, {1, 0.25}},
                                                   {2, {510, 370}, {0.25, 0}},
                                                   {3, {660, 220}, {0, 0.25}}};
  for (const auto& [direction, point, anchor] : cases) {
    GivenRows<ct_tips>({{.id = 1,
                         .tips_key = "text",
                         .ui_width = 120,
                         .arrow_top_x = 10,
                         .arrow_top_y = 20,
                         .arrow_direction = direction,
                         .arrow_deviation = 0.25}});
    showGameTips(Icon(), 1);
    CHECK(PointOf() == point);
    CHECK(ToPair(TipIn().AnchorOf("node")) == anchor);
    CHECK(Shown().Node("arrow").getRotation() == 90 * direction);
    CHECK(ToPair(TipIn().SizeOf("node")) == Pair{120, 12 + 40});
    const Offset corner = TipIn().PositionOf("tips_label");
    CHECK(Pair{corner.x + 120 * anchor.first, corner.y + 52 * anchor.second} == Pair{63, 42});
  }
  CloseTips();
  showGameTips(Icon(), 2);
  CHECK_FALSE(IsWindowShow(first));
}

TEST_CASE_FIXTURE(TipsGame, "the mobility tip says why nothing recovers, or when it does") {
  GivenRows<ct_tips>({{.id = 11007, .tips_key = "next"}});
  GivenRows<ct_corps_config>({{.id = CORPS_CONST_KEY::corps_battle_mobility_max, .value = "20"}});
  GivenRows<ct_corps_war_stage>({{.id = CorpsBattleStage::Battle, .recovery_act = 60, .recovery_num = 2}});
  const auto textAt = [&](int64_t stage, int64_t mobility) {
    gCorpsBattleData.stage = stage;
    gCorpsBattleData.player.actValue = mobility;
    showGameTips(Icon(), 11007, RecoverTimeType::corps_battle_march);
    return Shown().Text("tips_label");
  };
  CHECK(textAt(CorpsBattleStage::Prepare, 20) == "next(loc_corps_war_battle_act_tips_no_recovery,0)");
  CHECK(textAt(CorpsBattleStage::Battle, 19) == "next(loc_corps_war_battle_act_tips_no_recovery,0)");
  CHECK(textAt(CorpsBattleStage::Battle, 20) == "next(loc_corps_war_battle_act_tips_max,0)");
  gCorpsBattleData.player.actRecoverAt = timeutils::Now();
  CHECK(textAt(CorpsBattleStage::Battle, 19) == "next(00:01:00,2)");
}

TEST_CASE_FIXTURE(TipsGame, "the defence bonus shows its level, and the next one while that can be reached") {
  GivenRows<ct_corps_war_addition>({{1, 3, 10}, {2, 6, 20}, {3, 9, 30}});
  gCorpsBattleData.isCombatant = true;
  const auto describe = [&](int64_t stage, int64_t points) {
    gCorpsBattleData.stage = stage;
    gCorpsBattleData.mineAlliance.preparedPoints = points;
    ShowBenefitsTips(Icon());
    std::string text = Shown().Skin();
    for (const char* label : {"name_label", "condition_label", "result_label", "upgrade_lable"}) {
      text += " | " + Shown().Text(label);
    }
    constexpr std::string_view prefix = "loc_corps_war_buff_";
    while (text.find(prefix) != text.npos) text.erase(text.find(prefix), prefix.size());
    return text;
  };
  CHECK(describe(CorpsBattleStage::Truce, 9) ==
        "unlocked | name_level1 {C=#A4A4A4}unactivated2 | active_request(9,3) | active_effection(10) | ");
  CHECK(describe(CorpsBattleStage::Prepare, 6) ==
        "upgrade | name_level2 {C=#84E662}activated | name_level3 upgradeable2{N}active_request(6,9) | "
        "active_effection(20) | active_effection(30)");
  CHECK(describe(CorpsBattleStage::Battle, 8) == "max | name_level2 {C=#84E662}activated |  | active_effection(20) | ");
  CHECK(describe(CorpsBattleStage::Prepare, 9) ==
        "max | {C=#FE465B}name_level3 {C=#84E662}maxlevel2 |  | active_effection(30) | ");
}

// Players

TEST_CASE_FIXTURE(TipsGame, "a button of the player's bubble closes it and asks for that player") {
  auto& layout = LayoutNode("popup_bubble_battle_log_player_specifics.ani");
  layout.size = host::Size{200, 100};
  layout.anchor = host::Point{1, 0};
  for (const char* button : {"xinxi", "canguan"}) {
    ShowPlayerBubble(IconAt(40, 100), {.player = {.playerId = 77, .name = "Bob", .alliId = 5}});
    CHECK(Shown().Skin() == "corps");
    CHECK(Shown().Text("name_label") == "Bob");
    CHECK(PointOf() == Pair{0, 100});  // of its left edge
    Shown().Press(button);
    CHECK_FALSE(IsWindowShow(first));
    CHECK(Refuse<Protocol1121>().playerId == 77);
  }
  ShowPlayerBubble(Icon(), {.player = {.playerId = 77}});
  CHECK(Shown().Skin() == "not_corps");
  ShowDescTips(Icon(), {.desc = "above the bubble"});
  Seen(first).Press("juntuan");
  CHECK_FALSE(IsWindowShow(first));
  CHECK(WaitingRequests().empty());
  CHECK(TakeErrors().empty());
}

TEST_CASE_FIXTURE(TipsGame, "an attacker's message can be translated only where the build offers it") {
  for (const bool isOverSeas : {false, true}) {
    host::small::build.isOverSeas = isOverSeas;
    ShowBattleLeaveMessageTips(IconAt(40, 300), {.message = "Too easy", .pvpType = 2, .reportId = 9});
    CHECK(Shown().Node().getFile() ==
          (isOverSeas ? "tips_leave_word_overseas_common.ani" : "tips_leave_word_common.ani"));
    CHECK(Shown().Skin() == (isOverSeas ? "translate" : ""));
    CHECK(Shown().HasButton("fanyi") == isOverSeas);
    CHECK(Shown().Text("word_label") == "Too easy");
    CHECK(PointOf() == Pair{400, 360 - 150});  // the board is 400 by 300
    Shown().Press("jubao");
    CHECK(IsWindowShow(first));
  }
}

TEST_CASE_FIXTURE(TipsGame, "the vote on a transfer closes its list before it reports the choice") {
  std::vector<bool> votes;
  const auto vote = [&](bool isAgreed) {
    CHECK_FALSE(IsWindowShow(first));
    votes.push_back(isAgreed);
  };
  for (const int64_t id : {2, 1}) {
    ShowTransferServerAgree(Icon(), {.skin = "up", .callback = vote, .offsetPos = {0, 18}});
    CHECK(Shown().Skin() == "up");
    CHECK(PointOf() == Pair{500, 218});
    Shown().Press("sort", {.id = id});
  }
  ShowTransferServerAgree(Icon(), {.skin = "down", .callback = vote});
  TouchOutside();
  CHECK(votes == std::vector{false, true});

  ShowTransferServerAgree(Icon(), {.skin = "down", .callback = {}});
  Shown().Press("sort", {.id = 1});
  CHECK_FALSE(IsWindowShow(first));
}

}  // namespace
}  // namespace game
