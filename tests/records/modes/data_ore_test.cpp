#include "records/modes/data_ore.h"
#include "core/timeutils.h"
#include "protocol/module_11_player.h"
#include "records/army/window_899_player_info_embattle.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_mine.h"
#include "tables/ct_mine_craze.h"
#include "tables/ct_mine_task.h"
#include "tests/support/battles.h"
#include "tests/support/screens.h"

namespace game {
namespace {

namespace small = host::small;
using enum EVENT_TYPE;

// The player stands exactly at the unlocking level, so one level less is enough to see the mine
// locked. The counter grows through a whole case, and later checks on it include the earlier
// callbacks.
struct Mine : Game {
  static constexpr int64_t unlockLevel = 16, rival = 2002;
  int64_t continued = 0;
  // It captures this, so a callback that is kept somewhere must not run after the fixture of its
  // case is gone.
  const Action onDone = [this] { ++continued; };

  Mine() {
    GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::ore, .unlock = 1, .unlock_para = unlockLevel, .open = 1}});
    small::player.level = unlockLevel;
    for (const WindowId window : {WindowId::OreMain, WindowId::PlayerInfoEmbattle, WindowId::CustomReward}) {
      StandInFor(window);
    }
  }
  // The hour starts at the server time of the call, so a case that moves the clock has to build
  // its points first. Without a named holder the point is the player's own. The stash of 7 is
  // recognisable when an amount is taken from the server's word instead of being computed.
  static MinePoint Held(int64_t land, int64_t id, int64_t holder = playerId) {
    const MineOccupier occupier{.player = PlayerWithAlliance{.player = PlayerSummary{.playerId = holder}},
                                .timing = TimingRecord{timeutils::ServerTime(), 1h},
                                .stash = 7};
    return {.type = land, .id = id, .occupier = occupier};
  }
  static void Open(const Protocol4310Reply& reply = {}) {
    OpenOreMainWindow();
    Answer<Protocol4310>(reply);
    Answer<Protocol4300>();
  }
  static void Enter(const Protocol4302Reply& reply) {
    RequestEnterOreData({.type = 1});
    Answer<Protocol4302>(reply);
  }
  static Numbers IdsOf(const std::vector<ZULMineRecord>& reports) {
    Numbers ids;
    for (const ZULMineRecord& report : reports) ids.push_back(report.recordId);
    return ids;
  }
};

TEST_CASE_FIXTURE(Mine, "the mine opens with its counters and formations, where it was left") {
  // One level short, the call sends nothing and its callback never runs: continued is 1 at the end
  // of the first visit, not 2.
  small::player.level = unlockLevel - 1;
  OpenOreMainWindow(onDone);
  CHECK(WaitingRequests().empty());

  small::player.level = unlockLevel;
  // The reply below names no gatherCount, so this 2 has to survive it, while the refresh count of
  // -1 is raised to 0.
  gOreData.gather.remain = 2;
  gOreData.lastLand = 3;
  OpenOreMainWindow(onDone);
  CHECK_FALSE(IsScreenBlocked());
  Answer<Protocol4310>({.gather = Held(3, 8), .refreshCount = MineCounter{-1, 5s}, .atkCount = MineCounter{4}});
  CHECK_FALSE(IsWindowShow(WindowId::OreMain));
  Answer<Protocol4300>({.attack = {{4, 1}}});
  CHECK(IsWindowShow(WindowId::OreMain));
  CHECK(CountEvents(e_event_type_ore_detail_window) == 1);
  CHECK(continued == 1);
  CHECK(Numbers{gOreData.refresh.remain, gOreData.gather.remain, gOreData.challenge.remain} == Numbers{0, 2, 4});
  CHECK(gOreData.attackList.size() == 1);
  // No land's points have been requested yet; the point is found because the opening reply names
  // it as the player's own.
  CHECK(GetOrePointData(3, 8));

  // A reply without a held point clears the one from the last visit, and the lookup no longer
  // finds it either.
  Open();
  CHECK_FALSE(gOreData.ownPointData);
  CHECK_FALSE(GetOrePointData(3, 8));
}

TEST_CASE_FIXTURE(Mine, "the player's point follows what happens to it, and not what happens on another land") {
  const MinePoint own = Held(3, 2), free{.type = 3, .id = 2}, ownPlace{.type = 1, .id = ownOrePlaceId};
  // Each row holds the player's point, the point that the server pushes, and the point the player
  // has afterwards. A point is matched by land and id together: with point 2 of land 3 held, news
  // of point 2 of land 1 changes nothing. A rival on the held point leaves the player with none,
  // but a point that merely falls free is kept without its occupier.
  const struct {
    MinePoint before, changed;
    std::optional<MinePoint> after;
  } cases[] = {
      {own, Held(3, 2, rival), std::nullopt},
      {own, free, free},
      {own, Held(3, 5), Held(3, 5)},
      {own, Held(3, 5, rival), own},
      {own, Held(1, 2, rival), own},
      {own, {.type = 1, .id = 2}, own},
      {own, ownPlace, own},
      {own, Held(1, ownOrePlaceId), Held(1, ownOrePlaceId)},
      {Held(1, ownOrePlaceId), ownPlace, ownPlace},
  };
  // Reopening with the row's first point resets the state, so no row depends on the one before it.
  for (const auto& change : cases) {
    CAPTURE(&change - cases);
    Open({.gather = change.before});
    ServerSends(24300, Message24300{change.changed});
    CHECK(gOreData.ownPointData == change.after);
    // The event goes out for the pushed point even where the player's own stays the same.
    CHECK(LastEvent<OrePointRefresh>()->pointId == change.changed.id);
  }
  // The player's own place was pushed several times, yet it is not found among the points of land
  // 1.
  CHECK_FALSE(GetOrePointData(1, ownOrePlaceId));

  // The last row left ownPlace as the player's point. With the window closed the push of another
  // held point is ignored, so ownPlace must still be there.
  CloseWindow(WindowId::OreMain);
  ServerSends(24300, Message24300{own});
  CHECK(gOreData.ownPointData == ownPlace);
}

TEST_CASE_FIXTURE(Mine, "a land's points replace all others, and a refresh is spent once") {
  // Land 1 is requested but the points carry type 3, and they are found under their own type, not
  // under the requested one.
  Enter({.point = {Held(3, 7, rival), Held(3, 8)}, .currCrazePage = 4, .nextCrazePage = 9});
  CHECK(GetOrePointData(3, 7));
  CHECK_FALSE(GetOrePointData(1, 7));
  CHECK(gOreData.curDoublePage == 4);

  RequestEnterOreData({.type = 1, .refresh = true}, onDone);
  // The second request is dropped while the first waits: a single answer leaves nothing waiting,
  // and onDone runs once.
  RequestEnterOreData({.type = 1, .refresh = true}, onDone);
  Answer<Protocol4302>({.refreshCount = MineCounter{2}});
  CHECK(WaitingRequests().empty());
  CHECK_FALSE(GetOrePointData(3, 7));
  // Point 8 came as the player's own in the first reply. The empty second reply removes the land's
  // points but not this record, while the raised page falls back from 4 to 1.
  CHECK(gOreData.ownPointData->id == 8);
  CHECK(gOreData.curDoublePage == 1);
  CHECK(gOreData.refresh.remain == 2);
  CHECK(continued == 1);
}

TEST_CASE_FIXTURE(Mine, "gathering begins and ends without a change of the points") {
  RequestStartGather(3, 8);
  // A second tap before the answer sends nothing, or a request would still be waiting at the end.
  RequestStartGather(3, 8);
  CHECK(Answer<Protocol4303>({.gatherCount = MineCounter{1}, .atkCount = MineCounter{6}}) == Protocol4303{3, 8});
  CHECK(Numbers{gOreData.gather.remain, gOreData.challenge.remain} == Numbers{1, 6});
  RequestFinishGather(onDone);
  Answer<Protocol4306>();
  CHECK(WaitingRequests().empty());
  CHECK_FALSE(gOreData.ownPointData);
  CHECK(continued == 1);
}

// Point 7 lies on page 2 and point 6 does not, so the two differ only by the factor 3 of that
// page. After 15 minutes they have 15 * 10 = 150 and 150 * 3 = 450, and the own place has 15 * 5 =
// 75. After two hours only the 60 minutes of the holding count: 300, 600 and 1800.
TEST_CASE_FIXTURE(Mine, "a point produces by whole minutes, more on the raised page, until its time is over") {
  GivenRows<ct_mine>({{.production = 5, .id = 1}, {.production = 10, .id = 3}});
  GivenRows<ct_mine_craze>({{.production_magnification = 3, .id = 2}});
  const milliseconds start = timeutils::ServerTime();
  const MinePoint ownPlace = Held(1, ownOrePlaceId), plain = Held(3, 6), raised = Held(3, 7);
  const auto amountsAfter = [&](seconds time) {
    // The clock also goes backwards between calls, so amounts must be worked out from the current
    // time and not added up from call to call.
    small::SetServerTime(start + time);
    return Numbers{GetOreGatheredAmount(ownPlace), GetOreGatheredAmount(plain), GetOreGatheredAmount(raised)};
  };
  CHECK(amountsAfter(1min) == Numbers{5, 7, 7});  // as the server has said, while nobody knows the raised page
  gOreData.isDoublePageKnown = true;
  gOreData.curDoublePage = 2;
  // A minute that has not ended gives nothing, so one second less than a minute still yields 0.
  CHECK(amountsAfter(59s) == Numbers{0, 0, 0});
  CHECK(amountsAfter(60s) == Numbers{5, 10, 30});
  CHECK(amountsAfter(15min) == Numbers{75, 150, 450});
  CHECK(GetOreHoldingProgress(*plain.occupier) == 0.25);
  CHECK(amountsAfter(2h) == Numbers{300, 600, 1800});
  CHECK(GetOreHoldingProgress(*plain.occupier) == 1);
  // Opening the mine forgets which page is raised, and the amount is the stash of 7 again.
  Open();  // by the next visit another page may have taken over
  CHECK(GetOreGatheredAmount(raised) == 7);

  // Pages form a ring from 1 to 24: one step back from 1 gives 24, one step on from 24 gives 1.
  CHECK(Numbers{TurnOrePage(1, -1), TurnOrePage(24, +1), TurnOrePage(23, +1)} == Numbers{24, 1, 24});
}

TEST_CASE_FIXTURE(Mine, "refreshes come back one by one up to their maximum, gatherings never") {
  GivenRows<ct_battle_config>({{.id = 249, .value = "3"}, {.id = 250, .value = "30"}, {.id = 254, .value = "3"}});
  const milliseconds start = timeutils::ServerTime();
  Open({.refreshCount = MineCounter{1, start + 1min}, .gatherCount = MineCounter{0}});
  // Each call works on the counters that the call before it left, so the times have to be asked in
  // rising order.
  const auto remainAfter = [&](seconds time) {
    small::SetServerTime(start + time);
    RegainOreTimes(gOreData.refresh);
    RegainOreTimes(gOreData.gather);
    return gOreData.refresh.remain;
  };
  // A braced list is evaluated from left to right, which keeps the clock steps in order. The first
  // refresh is due after 1 minute, so 59 seconds still give 1 and 2 minutes give 2; the third is
  // there at 32 minutes but not at 31. Nine hours add nothing above the maximum of 3.
  CHECK(Numbers{remainAfter(59s), remainAfter(2min), remainAfter(31min), remainAfter(32min), remainAfter(9h)} ==
        Numbers{1, 2, 2, 3, 3});
  CHECK(gOreData.gather.remain == 0);
}

TEST_CASE_FIXTURE(Mine, "reports are listed newest first") {
  ServerSends(24301, Message24301{.reportId = {3}});
  RequestOreIntelligence(onDone);
  // The third value of a record decides its list: 0 goes to the attacks, 3 to the gatherings.
  // Attacks are sorted by falling time, and the two records of 1s by rising id, hence 5, 3, 4.
  Answer<Protocol4307>({.record = {{4, 1s, 0}, {3, 1s, 0}, {2, 2s, 3}, {5, 9s, 0}}});
  CHECK(gOreData.announcedReports.empty());
  // One event comes from the push and one from the reply that clears the announced report.
  CHECK(CountEvents(e_event_type_ore_red_point_refresh) == 2);
  CHECK(IdsOf(gOreData.attackLogList) == Numbers{5, 3, 4});
  CHECK(IdsOf(gOreData.gatherLogList) == Numbers{2});
  RequestOreIntelligence(onDone);
  // A reply replaces the lists, so an empty one empties them.
  Answer<Protocol4307>();
  CHECK(gOreData.attackLogList.empty());
  CHECK(continued == 2);
}

TEST_CASE_FIXTURE(Mine, "a claimed task stops asking for attention") {
  GivenRows<ct_mine_task>({{.id = 1}, {.id = 2}, {.id = 3}, {.id = 4}});
  small::player.gold = 0;
  ServerSends(24301, Message24301{.taskId = {3, 4}});
  // A push that names nothing still sends its event.
  ServerSends(24301, Message24301{});
  CHECK(CountEvents(e_event_type_ore_red_point_refresh) == 2);
  RequestOreTaskList();
  // States 1 and 7 both count as claimable here. Claimable tasks are listed first, then those in
  // progress, then the claimed ones, which gives 3, 4, 2, 1.
  Answer<Protocol4309>({.task = {{1, TaskState::Claimed}, {2, TaskState::InProgress}, {3, 1}, {4, 7}}});
  Numbers order;
  for (const auto& task : GetOreTaskList()) order.push_back(task.cfg->id);
  CHECK(order == Numbers{3, 4, 2, 1});

  RequestOreTaskReward(3, onDone);
  Answer<Protocol4311>({.award = Award{.resources = {{.type = ZULResourceType::GOLD, .count = 500}}}});
  CHECK(small::player.gold == 500);
  CHECK(IsWindowShow(WindowId::CustomReward));
  CHECK(GetOreTaskRewardNum() == 1);
  CHECK(gOreData.announcedTasks == Numbers{4});
  CHECK(IsShowOreRedPoint());

  // Id 0 claims whatever is still claimable. Task 4 is settled, task 2 stays in progress, and the
  // callback runs although the reply holds no award.
  RequestOreTaskReward(0, onDone);
  Answer<Protocol4311>();
  CHECK(GetOreTaskRewardNum() == 0);
  CHECK(gOreData.announcedTasks.empty());
  CHECK(gOreData.taskList.at(2).state == TaskState::InProgress);
  CHECK(continued == 2);
}

TEST_CASE_FIXTURE(Mine, "an announced task that can no longer be claimed is no news any more") {
  ServerSends(24301, Message24301{.taskId = {3}});
  CHECK(IsShowOreRedPoint());
  RequestOreTaskList();
  // Drops the event of the push, so the count below belongs to the reply alone.
  ForgetEvents();
  Answer<Protocol4309>({.task = {{3, TaskState::InProgress}}});
  CHECK_FALSE(IsShowOreRedPoint());
  CHECK(CountEvents(e_event_type_ore_red_point_refresh) == 1);
}

TEST_CASE_FIXTURE(Mine, "a task that a reply leaves out stays, unless the list is older than the connection") {
  StandInFor(WindowId::OreTask);
  // Replies are merged by task id into the list that is already there; the returned size shows
  // whether an omitted task has survived.
  const auto countAfter = [](const std::vector<ServerTask>& tasks) {
    RequestOreTaskList();
    Answer<Protocol4309>({.task = tasks});
    return gOreData.taskList.size();
  };
  countAfter({{1, TaskState::Claimable}, {2, TaskState::InProgress}});
  CHECK(countAfter({{2, TaskState::Claimed}}) == 2);
  CHECK(gOreData.taskList.at(1).state == TaskState::Claimable);

  OpenWindow(WindowId::OreTask);
  // The new connection only marks the list as old. It is kept for the open window, and the next
  // reply replaces it: 2 tasks become 1. The reply after that is merged again, giving 2.
  ServerSends(11100, Message11100{});
  CHECK_MESSAGE(gOreData.taskList.size() == 2, "the window goes on showing them");
  CHECK(countAfter({{2, TaskState::Claimed}}) == 1);
  CHECK(countAfter({{3, TaskState::InProgress}}) == 2);
}

TEST_CASE_FIXTURE(Mine, "the rankings are there when the world's has come") {
  RequestOreRankList(onDone);
  // The request for the server's ranking goes out first and the one for the world's after it. The
  // callback waits for the second, and the ranks 3 and 40 must not overwrite each other.
  CHECK_FALSE(Answer<Protocol4308>({.self = RankEntry{.rank = 3}}).global);
  CHECK(continued == 0);
  CHECK(Answer<Protocol4308>({.self = RankEntry{.rank = 40}}).global);
  CHECK(continued == 1);
  CHECK(gOreData.rankList.at(RankRange::Server).self->rank == 3);
  CHECK(gOreData.rankList.at(RankRange::World).self->rank == 40);
}

TEST_CASE_FIXTURE(Mine, "a formation is stored as it was sent, whatever the reply holds") {
  HeroFormationMap heroes{{4, 1}};
  RequestSaveOreBattleFormation(heroes, FormationSide::Defend, onDone);
  // The caller's map is emptied while the request is waiting, so the stored formation cannot be
  // read from it when the reply arrives.
  heroes.clear();
  small::DeliverReply(TakeRequest(4301), "\xff");
  CHECK(gOreData.defendList == HeroFormationMap{{4, 1}});
  CHECK(gOreData.attackList.empty());
  CHECK(CountEvents(e_event_type_ore_formation_refresh) == 1);
  CHECK(continued == 1);
}

TEST_CASE_FIXTURE(Mine, "an attack needs somebody who can fight, and leads to the holder's city") {
  const BattleJson granted = GivenBattle();
  RequestOreBattleStartFight({.oreType = 3, .pointId = 7, .occupy = true}, onDone);
  // The main window is not open, so the formations are received but the troop window must not
  // appear.
  Answer<Protocol4300>();
  CHECK_MESSAGE(FindStandInParams(WindowId::PlayerInfoEmbattle) == nullptr, "the player has left the mine");

  StandInFor(WindowId::OreMain);
  OpenWindow(WindowId::OreMain);
  RequestOreBattleStartFight({.oreType = 3, .pointId = 7, .occupy = true}, onDone);
  Answer<Protocol4300>();
  const auto troops = ParamsOf<PlayerInfoEmbattleParams>();
  CHECK(troops.emBattleType == EmBattleType::Ore);
  // With an empty attack formation the callback ends in a toast and sends no request.
  troops.callback();
  CHECK(LastToast() == "loc_no_army");
  CHECK(WaitingRequests().empty());

  gOreData.attackList = {{4, 1}};
  troops.callback();
  // A reply without a battle does not run onDone, and the troop window's callback can be used
  // again for another try.
  Answer<Protocol4304>();
  CHECK(continued == 0);
  troops.callback();
  const auto request = Answer<Protocol4304>(
      {.battle = MineBattleStart{
           .enemyPlayer = PlayerSummary{.nation = 5}, .battleJson = granted, .winResources = {{12, 60}}}});
  CHECK(std::tuple(request.type, request.id, request.occupy) == std::tuple(3, 7, true));
  CHECK(continued == 1);
  Wait(1s);
  CHECK(IsInScene(host::SCENE_TYPE::SCENE_BATTLE));
  CHECK(gBattleData.battleData.kind == BattleKind{BattleMode::PVP, BattlePvpType::Ore});
  // The level name ends in the enemy's nation, 5, taken from the battle reply.
  CHECK(gBattleData.battleData.levelName == "zhucheng_pvp_5");
  CHECK(gBattleData.battleData.winResources.size() == 1);

  RequestOrePvpBattleFinish({.destroy = 61}, onDone);
  CHECK(Answer<Protocol4305>({.response = MineFinishResult{.reportId = 8}}).request->destroy == 61);
  CHECK(gOreData.battleResultData.reportId == 8);
  CHECK(continued == 2);
}

}  // namespace
}  // namespace game
