/*
 * Checks the tip that opens on a point of the battlefield. The fixture opens it with a point, a
 * place on the screen and a list of defenders, and counts how often it reports its closing. The
 * tests set the stage and the point's state in the shared battle record first, then open the tip
 * and read its layout, its buttons and the requests they send. Further tests let protection run
 * out, and touch the screen inside and beside the board.
 */
#include "screens/alliance/war/window_761_corps_battle_point_info.h"
#include "host/anim_node.h"
#include "host/small/screen/display.h"
#include "screens/alliance/war/window_760_corps_battle_flag.h"
#include "tables/ct_corps_war_npc.h"
#include "tests/screens/alliance/war/war_screens_game.h"

namespace game {
namespace {

using namespace CorpsBattleStage;
using enum CorpsPointState;

struct PointTipGame : WarScreensGame {
  int64_t closings = 0;

  // The callback holds a pointer to the fixture. Opening the tip while it is already shown does
  // not count as a closing, which the tests rely on when they expect exactly one.
  Seen Open(int64_t pointId, const Protocol4213Reply& defenders = {}, Offset at = GetScreenCenter()) {
    OpenWindow(CorpsBattlePointInfoParams{pointId, at, defenders, [this] { ++closings; }});
    return Seen(WindowId::CorpsBattlePointInfo);
  }
  // The window must be gone before `closings` is, since its callback writes to it.
  ~PointTipGame() { CloseWindow(WindowId::CorpsBattlePointInfo); }

  // Without an argument the protection ends at this very moment, so she can be attacked at once.
  static AvaPlayerDefender Ingrid(seconds safeFor = {}) {
    return {.player = PlayerSummary{.playerId = ingrid, .name = "Ingrid"},
            .defense = 150,
            .atkProtectEndAt = timeutils::Now() + safeFor};
  }
};

TEST_CASE_FIXTURE(PointTipGame, "the tip of a point by its stage, holder, defenders and protection") {
  const std::string nobody = "loc_guild_none", enemy = "loc_corps_war_enemy_corps(9)";
  struct Case {
    int64_t stage;
    AvaPoint point;
    std::string layoutState, icon, holder;
  };
  // The layout depends on defenders and protection together: an own point with both is
  // "defend_protected", with protection alone "symbol". Points 1 and 25 count as the two sides'
  // homes although their state is Free, but at Settle 25 has no holder. During Match the stored
  // holder is ignored: an enemy's point looks like nobody's.
  const Case cases[] = {
      {Battle, PointOf(1, Free), "corps", "blue", "Iron"},
      {Battle, PointOf(25, Free), "corps", "red", enemy},
      {Settle, PointOf(25, Free), "name", "red", nobody},
      {Battle, PointOf(5, Own), "defend", "blue", "Iron"},
      {Battle, PointOf(5, Own, 1, 60s), "defend_protected", "blue", "Iron"},
      {Battle, PointOf(5, Own, 0, 60s), "symbol", "blue", "Iron"},
      {Battle, PointOf(5, Enemy, 1), "defend", "red", enemy},
      {Battle, PointOf(5, Enemy), "protected", "red", enemy},
      {Battle, PointOf(5, Npc), "defend", "red", nobody},
      {Battle, PointOf(5, Free), "protected", "yellow", nobody},
      {Battle, PointOf(5, Free, 1, 60s), "symbol", "yellow", nobody},
      {Match, PointOf(5, Enemy, 1), "protected", "yellow", nobody},
      {Crazy, PointOf(5, Npc, 2, 60s), "defend_protected", "red", nobody},
  };
  for (const Case& one : cases) {
    // Prints the index of the failing case, as the checks are the same for each.
    CAPTURE(&one - cases);
    GivenField(one.stage);
    Tell(one.point);
    const Seen tip = Open(one.point.id);
    CHECK(tip.Animation() == one.layoutState);
    CHECK(tip.Skin("stronghold_icon") == one.icon);
    CHECK(tip.Text("corps_name") == one.holder);
    // A point is worth 300 in each stage of the table but Crazy, where it is four times that.
    CHECK(tip.Text("integral_label") == fmt::format("loc_corps_war_point_score({})", one.stage == Crazy ? 1200 : 300));
  }
}

TEST_CASE_FIXTURE(PointTipGame, "a defender is attacked from the point itself, once his protection is over") {
  GivenField(Battle);
  Tell(PointOf(5, Enemy, 1));
  CHECK(Open(5, {.player = {Ingrid()}}).Row(0).Skin() == "ordinary");

  // Only a troop that stands at this point gets the attack button; the same defender was
  // "ordinary" before.
  war.stayPointId = 5;
  const Seen row = Open(5, {.player = {Ingrid(3s)}}).Row(0, "slider1");
  CHECK(row.Skin() == "attack");
  CHECK(row.Node("exp_progress").getContentSize().width == 315);
  CHECK(row.Text("attack_anim/btn_label") == "{S=8}00:00:03");
  row.Press("gongji");
  // During the protection the press gives a message and no request, and the tip stays open.
  CHECK(LastToast() == "loc_corps_war_error_tips_25");
  Wait(3s);
  CHECK(row.Text("attack_anim/btn_label") == "loc_hero_type_atk");
  row.Press("gongji");
  CHECK(closings == 1);
  // The attack does not start directly: the tip closes and 4203 is asked for first.
  CHECK(WaitingRequests() == Numbers{4203});
}

TEST_CASE_FIXTURE(PointTipGame, "the computer's defenders come alone, and a protected point's tip closes by itself") {
  GivenRows<ct_corps_war_npc>({{"loc_militia", 1}});
  GivenField(Battle);
  Tell(PointOf(5, Npc, 2, 5s));
  // Both kinds of defenders are passed, but the point is held by Npc, so Ingrid must be left out
  // and one row remains.
  const Seen tip = Open(5, {.player = {Ingrid()}, .npc = {{.npcId = 1, .beAttacked = true}}});
  CHECK(tip.RowCount("slider2") == 1);
  CHECK(tip.Row(0).Text("army_name") == "loc_militia");
  CHECK(tip.Row(0).Skin() == "under_attack");
  Wait(4s);
  CHECK(tip.Text("defend_label") == "loc_corps_war_point_protect_time(00:00:01)");
  Wait(1s);
  CHECK(closings == 1);
}

TEST_CASE_FIXTURE(PointTipGame, "the leader marks up to ten points, and can always remove a mark") {
  StandInFor(WindowId::CorpsBattleFlag);
  GivenField(Prepare);
  CHECK_FALSE(Open(5).Shows("btn_symbol_anim"));
  BeLeader();
  // Sets nine marks, on points 11 to 19, so that point 5 may still become the tenth.
  for (int64_t id = 11; id < 20; ++id) war.flagList[id] = {.flag = 1};
  Open(5).Press("biaoji");
  CHECK(ParamsOf<CorpsBattleFlagParams>().curPointId == 5);

  // With the tenth mark set, point 6 is refused, while point 5 offers removal, which the limit
  // must not block.
  war.flagList[5] = {.flag = 1};
  Open(6).Press("biaoji");
  CHECK(LastToast() == "loc_corps_war_mark_over_10_tips");
  CHECK(Open(5).Skin("btn_symbol_anim") == "cancel");
  Open(5).Press("biaoji");
  CHECK(Answer<Protocol4212>().cancel);
}

TEST_CASE_FIXTURE(PointTipGame, "the tip stays on the screen, and a touch beside it only closes it") {
  // The limits checked below are worked out from this size, so it has to be set before the tip is
  // opened.
  host::small::LayoutNode("tips_build_symbol_corps_battle.ani", "board_node").size = host::Size{200, 100};
  const Size screen = GetScreenSize();
  const Offset center = GetScreenCenter();
  // The reference is read again after the later calls of Open, so it relies on the window keeping
  // this node.
  const host::NEAnimNode& board = Open(1).Node("board_node");
  CHECK(board.getPosition().x == -30);
  CHECK(board.getAnchorPoint().x == 1);
  // Positions are relative to the centre. The board's right edge is at -30 and it is 200 wide, so
  // it covers -230 to -30: -220 is inside, while -20 below is beside it and closes the tip.
  host::small::TouchScreen({center.x - 220, center.y + 90});
  CHECK(closings == 0);
  CHECK_FALSE(host::small::TouchScreen({center.x - 20, center.y + 90}).isScene);
  CHECK(closings == 1);

  Open(1, {}, {100, screen.height - 10});
  // Near the left edge the board changes sides: its left edge is 30 to the right of the touched
  // 100. Its lower edge is held 100 below the top of the screen, so that its whole height fits.
  CHECK(board.getPosition().x == 130 - center.x);
  CHECK(board.getPosition().y == center.y - 100);
  CHECK(board.getAnchorPoint().x == 0);
  host::small::TouchScreen({320, screen.height - 10});
  CHECK(closings == 1);

  Open(1, {}, {9 * screen.width, -screen.height});  // where the player does not look
  // A point outside the screen is first moved to its border, here the lower right corner, and the
  // board is then placed 30 to the left of it.
  CHECK(board.getPosition().x == center.x - 30);
  CHECK(board.getPosition().y == -center.y);
}

}  // namespace
}  // namespace game
