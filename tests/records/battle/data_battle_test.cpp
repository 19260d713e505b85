/*
 * Checks when the arena season is fetched, when its red dot shows, and that rewards, season
 * results and tier changes are handled once. A case starts a request through the record's
 * functions, plays the server with Answer, Refuse or ServerSends, and then reads the outcome from
 * gBattleData, the windows and the waiting requests. The reply has to come after its request, and
 * the state left by one step is often the starting point of the next. Attempts limited by VIP
 * level, sweeps and the warlord icon are tested at the end in the same way.
 */
#include "records/battle/data_battle.h"
#include "core/timeutils.h"
#include "records/battle/data_battle_finish.h"
#include "records/player/data_item.h"
#include "records/player/data_player.h"
#include "screens/arena/season/season_openers.h"
#include "screens/arena/season/window_603_pvp_battle_report_list.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_instance_config.h"
#include "tables/ct_item.h"
#include "tables/ct_new_rank.h"
#include "tables/ct_seasons_active_reward.h"
#include "tables/ct_vip_level.h"
#include "tests/support/battles.h"
#include "tests/support/screens.h"

namespace game {
namespace {

// Opens the arena and allows three attacks at rank 1. Season 1 has rewards 11 at 5 stars and 12 at
// 9 stars. The reward of season 2 needs no stars at all, so it would light the dot at once if
// other seasons were counted.
struct Season : Game {
  Season() {
    GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::pvp, .unlock = 1, .unlock_para = 1, .open = 1}});
    GivenRows<ct_new_rank>({{.id = 1, .pvp_times = 3}});
    GivenRows<ct_seasons_active_reward>(
        {{.season_id = 1, .star = 5, .id = 11}, {.season_id = 1, .star = 9, .id = 12}, {.season_id = 2, .id = 21}});
  }
  static void Fetch(const PvpSeason& season) {
    RequestPvpSeasonInfo();
    Answer<Protocol1505>({.season = season});
  }
};

TEST_CASE_FIXTURE(Season, "the season is fetched for its dot once, and again after a refusal") {
  FetchSeasonForDot();
  FetchSeasonForDot();
  // One refusal leaves nothing waiting, so the two calls sent a single request. The refusal must
  // also release the fetch, or the call below would be ignored.
  Refuse<Protocol1505>();
  CHECK(WaitingRequests().empty());

  FetchSeasonForDot();
  CHECK_FALSE(IsShowPVPRedPoint());
  // Two of three attacks are used. The one that is left lights the dot.
  Answer<Protocol1505>({.season = PvpSeason{.attacked = 2}});
  CHECK(CountEvents(EVENT_TYPE::e_event_type_expedition_wipe_success) == 1);
  CHECK(IsShowPVPRedPoint());
}

TEST_CASE_FIXTURE(Season, "without attacks left, the dot stands for a reward that was reached and not seen") {
  // All three attacks are used from here on, so only rewards can light the dot. Four stars fall
  // short of reward 11, and five reach it.
  Fetch({.active = 4, .attacked = 3});
  CHECK_FALSE(IsShowPVPRedPoint());
  Fetch({.active = 5, .attacked = 3});
  CHECK(IsShowPVPRedPoint());
  // An entry with the value false means seen but not claimed, which is enough to put the dot out;
  // a claimed reward has the value true.
  gBattleData.pvpRewardState[11] = false;
  CHECK_FALSE(IsShowPVPRedPoint());
  Fetch({.claimed = {12}, .active = 9, .attacked = 3});
  CHECK_FALSE(IsShowPVPRedPoint());
  // Reward 12 was recorded as claimed by the fetch before. The message makes the record start
  // afresh, so that 12, reached with 9 stars, counts again.
  ServerSends(11100, Message11100{});
  Fetch({.claimed = {11}, .active = 9, .attacked = 3});
  CHECK(IsShowPVPRedPoint());
}

TEST_CASE_FIXTURE(Season, "a reward of the season is claimed once") {
  GivenRows<ct_item>({{.ID = 1001}});
  RequestPvpReward(11);
  RequestPvpReward(11);
  Answer<Protocol1508>({.award = Award{.items = {{.itemId = 1001, .count = 2}}}});
  CHECK(WaitingRequests().empty());
  CHECK(GetItemNum(1001) == 2);
  CHECK(gBattleData.pvpRewardState.at(11));
}

TEST_CASE_FIXTURE(Game, "a reward of the wooden stake is claimed once, without blocking the screen") {
  GivenRows<ct_item>({{.ID = 1001}});
  RequestBattleStanceReward(0);
  // As the screen stays open to touches, a second press can really get here. The request itself
  // has to drop it.
  RequestBattleStanceReward(0);
  CHECK_FALSE(IsScreenBlocked());
  Answer<Protocol3802>({.award = Award{.items = {{.itemId = 1001, .count = 2}}}});
  CHECK(WaitingRequests().empty());
  CHECK(GetItemNum(1001) == 2);
  CHECK(IsWindowShow(WindowId::CustomReward));
}

TEST_CASE_FIXTURE(Season, "the result of a season waits for a player who has gone elsewhere meanwhile") {
  StandInFor(WindowId::Mail);
  gBattleData.pvpSeasonResult = true;
  OpenPvpUI();
  // By the time the reply comes, its deadline has passed and another window is open. The flag must
  // stay set, so that the result can still be shown at the next visit.
  Wait(requestTimeout);
  OpenWindow(WindowId::Mail);
  Answer<Protocol1505>({.season = PvpSeason{}});
  CHECK(gBattleData.pvpSeasonResult);
}

TEST_CASE_FIXTURE(Season, "a new season and a new tier are each told once") {
  for (const WindowId window : {WindowId::PvpSeason, WindowId::PvpSeasonResult, WindowId::PvpTierChange})
    StandInFor(window);
  // Neither this message nor the next may set a flag: the first changes nothing, and the second
  // reports a failure through its code.
  ServerSends(21561, Message21561{.fromSeasonId = 1, .toSeasonId = 1, .fromTier = 2, .toTier = 2});
  ServerSends(21561, Message21561{.fromTier = 1, .toTier = 2}, /*code=*/1);
  CHECK_FALSE(gBattleData.pvpSeasonResult);
  CHECK_FALSE(gBattleData.pvpIsTier);
  // The tier falls from 4 to 3 because the season changes. That belongs to the season's result and
  // is not told as a change of tier.
  ServerSends(21561, Message21561{.fromSeasonId = 1, .toSeasonId = 2, .fromTier = 4, .toTier = 3});
  CHECK_FALSE(gBattleData.pvpIsTier);
  CHECK(gBattleData.pvpToSeasonTier == 3);
  ServerSends(21561, Message21561{.toSeasonId = 2, .fromTier = 3, .toTier = 4});

  OpenPvpUI();
  Answer<Protocol1505>({.season = PvpSeason{}});
  CHECK(IsWindowShow(WindowId::PvpSeason));
  CHECK(IsWindowShow(WindowId::PvpSeasonResult));
  CHECK_FALSE(gBattleData.pvpSeasonResult);

  // During the guide the window is held back and the flag is kept, so the same call shows it once
  // the guide is over.
  host::small::player.isInGuide = true;
  OpenPvpTierChangeUI();
  CHECK(gBattleData.pvpIsTier);
  host::small::player.isInGuide = false;
  OpenPvpTierChangeUI();
  CHECK(IsWindowShow(WindowId::PvpTierChange));
  CHECK_FALSE(gBattleData.pvpIsTier);
}

TEST_CASE_FIXTURE(Season, "the reports open also when there are none") {
  OpenPvpBattleReportUI(PvpReportTab::Defences);
  Answer<Protocol1509>();
  CHECK(IsWindowShow(WindowId::PvpBattleReportList));
}

TEST_CASE_FIXTURE(Season, "each login fetches the season anew for its dot, which the record shows until then") {
  Fetch({.attacked = 0});
  // The value is remembered and not assumed, because the point is that a new login leaves the dot
  // as it was until the fresh reply arrives.
  const bool isShown = IsShowPVPRedPoint();
  FetchSeasonForDot();
  CHECK(WaitingRequests().empty());
  ServerSends(11100, Message11100{});
  FetchSeasonForDot();
  CHECK(IsShowPVPRedPoint() == isShown);
  Answer<Protocol1505>({.season = PvpSeason{}});
  FetchSeasonForDot();
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(Season, "a battle may have changed the season, which the dot then fetches anew") {
  Fetch({.attacked = 0});
  EnterBattle({BattleMode::PVP, BattlePvpType::Match});
  // Leaving the battle makes the fetched season stale. Without that, the next call would send
  // nothing and there would be no request to answer.
  LeaveBattle([] {});
  FetchSeasonForDot();
  Answer<Protocol1505>({.season = PvpSeason{.attacked = 2}});
  CHECK(IsShowPVPRedPoint());
}

TEST_CASE_FIXTURE(Game, "the VIP level adds attempts where they are limited") {
  // The buff adds 2 attempts at VIP level 3, so instance 1 goes from 3 to 5. Instance 2 has a
  // limit of 0, which the bonus must leave alone.
  GivenRows<ct_vip_level>({{.vip = 3, .buff = "1087,2"}});
  GivenRows<ct_instance_config>({{.id = 1, .para = 3}, {.id = 2, .para = 0}});
  CHECK(GetInstanceMaxCount(1) == 3);
  gPlayerData.vipLv = 3;
  CHECK(GetInstanceMaxCount(1) == 5);
  CHECK(GetInstanceMaxCount(2) == 0);
}

TEST_CASE_FIXTURE(Game, "what a sweep wins is applied and shown") {
  GivenRows<ct_item>({{.ID = 1001}});
  RequestSweep({.pveType = BattlePveType::WarLord, .passId = 1});
  Answer<Protocol1516>({.winAward = Award{.items = {{.itemId = 1001, .count = 2}}}});
  CHECK(GetItemNum(1001) == 2);
  CHECK(IsWindowShow(WindowId::CustomReward));
}

TEST_CASE_FIXTURE(Game, "the warlord's icon shows while attempts are left") {
  gBattleData.WarLordCount = 3;  // as it was read in this second
  gBattleData.spaceTime = timeutils::Now();
  // Three attempts a day are known here, but not yet how many were used, so the icon stays hidden.
  CHECK_FALSE(CheckIconShowByWarLord());
  RequestWarlordData();
  Answer<Protocol3800>({.count = 2, .passId = {4}});
  CHECK(CheckWarLordIsPass(4));
  CHECK_FALSE(CheckWarLordIsPass(5));

  CHECK(CheckIconShowByWarLord());
  // The reply counted two attempts of three. This third one uses up the last, and the icon goes.
  ++gBattleData.warLordData->attackTimes;
  CHECK_FALSE(CheckIconShowByWarLord());
}

}  // namespace
}  // namespace game
