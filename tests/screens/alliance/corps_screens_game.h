/// The fixture of the alliance's windows.
#pragma once
#include "host/small/commands.h"
#include "host/small/globle_func.h"
#include "tables/ct_corps.h"
#include "tables/ct_corps_authority.h"
#include "tests/records/alliance/corps_game.h"
#include "tests/support/screens.h"

namespace game {

/// A player without an alliance, until he becomes a member. Every title but the lowest has the authority `promote`.
struct CorpsScreensGame : CorpsGame {
  CorpsScreensGame() {
    using namespace CORPS_CONST_KEY;
    // The tests count with these values: a name may have 6 units, where a letter such as "a" takes
    // one and "龍" two, and leader_replace_time is in minutes.
    AddRows<ct_corps_config>({{name_max_length, "6"},
                              {notice_max_length, "30"},
                              {leader_replace_time, "60"},
                              {donate_gold_get_score, "20"},
                              {donate_diamond_get_score, "50"},
                              {donate_gold_get_personal_score, "10"},
                              {donate_diamond_get_personal_score, "25,30,40"},
                              {donate_daily_progress_max, "1000"}});
    // The ids stand for the titles, with the leader as 1. A right that a row does not name stays 0
    // and is denied.
    GivenRows<ct_corps_authority>({{.id = 1, .dismiss = 1, .verify = 1, .upgrade = 1, .promote = 1, .notice = 1},
                                   {.id = 2, .verify = 1, .promote = 1},
                                   {.id = 3, .promote = 1},
                                   {.id = 4}});
    // The ids match flagBack and flagFront in Alliance, so that its badge finds its pictures.
    GivenRows<ct_corps>({{"Middle", "back.png", 101}, {"Foreground", "front.png", 201}});
  }

  static AllianceInfo Alliance(int64_t id = corpsId) {
    return {.id = id, .name = "Iron", .flagBack = 101, .flagFront = 201, .curNum = 3, .materialNum = 100};
  }
  // Writes the alliance and the title straight into the records, without a login. It can be called
  // again to change the title within a test.
  static void BecomeMember(CORPS_JOB_TYPE title) {
    SetCorpsInfo(Alliance());
    gCorpsData.selfTitle = title;
  }
  /// The label of every row of the first list.
  static Texts Column(const Seen& seen, std::string_view label) {
    Texts texts;
    for (int64_t row = 0; row < seen.RowCount(); ++row) texts.push_back(seen.Row(row).Text(label));
    return texts;
  }
  // Looks through all the commands recorded so far, so an offer made earlier in the same test
  // counts as well.
  static bool WasOfferedDiamonds() { return host::small::commands.Contains("askPlayerWhetherBuyDiamond()"); }
};

}  // namespace game
