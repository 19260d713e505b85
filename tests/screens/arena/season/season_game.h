#pragma once
#include "core/timeutils.h"
#include "host/small/runtime.h"
#include "records/battle/data_battle.h"
#include "records/player/data_login.h"
#include "tables/ct_new_rank.h"
#include "tables/ct_seasons_config.h"
#include "tests/support/screens.h"

namespace game {

/// Season 1 ends in two days, at midnight, and its settlement a day later. Tier n begins at 100 (n - 1) badges, and
/// each has five attacks.
struct SeasonGame : Game {
  static constexpr int64_t prize = 500, otherPrize = 400, hero = 401;
  PvpSeason& season = gBattleData.pvpSeasonInfo.emplace();
  bool& isSeasonKnown = gConnectionData.isSeasonKnown = true;

  SeasonGame() {
    std::vector<ct_new_rank> tiers;
    for (int64_t id = 1; id <= 26; ++id)
      tiers.push_back({.id = id, .badge = 100 * (id - 1), .icon_name = fmt::format("{}.png", id), .pvp_times = 5});
    GivenRows<ct_new_rank>(tiers);
    GivenRows<ct_seasons_config>({{"2026-01-10 00:00:00", "2026-01-11 00:00:00", hero, 900, 1}});
    GivenTable("ct_hero", "hero_id,type,nation,quality,init_star\n401,1,2,4,7\n");
    GivenTable("ct_item", "ID\n400\n500\n");
    SetTime("2026-01-08 00:00:00");
    StandInFor(WindowId::PlayerInfoEmbattle);
  }
  static void SetTime(const char* date) { host::small::SetServerTime(timeutils::ToUnixTimeStamp(date)); }
};

}  // namespace game
