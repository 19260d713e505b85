/// The fixture of the alliance's tests.
#pragma once
#include "records/alliance/data_corps.h"
#include "tables/ct_corps_config.h"
#include "tests/support/screens.h"

namespace game {

/// A player without an alliance, with 1000 gold and 1000 diamonds.
struct CorpsGame : Game {
  // These ids must differ from each other and from playerId, since members and marches are told
  // apart by them.
  static constexpr int64_t corpsId = 7, carol = 2, dmitri = 3;

  CorpsGame() {
    using namespace CORPS_CONST_KEY;
    // Values are text, and lists are split by commas. The prices are set against the purse below:
    // 1000 gold pays one donation of 600 but not two, and no rebuilding at 1200. Diamonds may be
    // donated four times, but only three prices are listed, so the fourth has none of its own.
    GivenRows<ct_corps_config>({{rebuild_cost_gold, "1200"},
                                {rebuild_base_level, "5"},
                                {create_cost_diamond, "500"},
                                {join_cup_need, "0,100,300"},
                                {donate_gold_max, "5"},
                                {donate_gold_cost, "600"},
                                {donate_diamond_max, "4"},
                                {donate_diamond_cost, "20,40,80"},
                                {help_number_of_people_max, "2"},
                                {leader_replace_cost_diamond, "300"},
                                {modify_flag_cost_diamond, "100"},
                                {receive_gift_num_everyday, "2"}});
    host::small::player.name = "Alice";
    host::small::player.gold = host::small::player.diamond = 1000;
  }

  // The entry holds its title as a plain number, hence the cast from the enum.
  static AllianceMember Member(int64_t id, CORPS_JOB_TYPE title, PlayerText name = "") {
    return {.memberId = id, .memberName = std::move(name), .title = static_cast<int64_t>(title)};
  }
};

/// An elite of an alliance that Carol leads. The server has listed all three dots, each with 1.
struct CorpsMemberGame : CorpsGame {
  // The player has to be in the member list under playerId, because his own title stands there.
  CorpsMemberGame() {
    using enum CORPS_JOB_TYPE;
    using namespace CORPS_RED_POINT_TYPE;
    // ownerId names the same member who is listed as leader below. Keep the two in step when
    // changing either.
    SetCorpsInfo({.id = corpsId, .name = "Iron", .materialNum = 100, .ownerId = carol, .ownerName = "Carol"});
    SetCorpsMembers({Member(carol, leader, "Carol"), Member(playerId, elite, "Alice"), Member(dmitri, member)});
    SetCorpsRedPointInfo({{help, 1}, {donate, 1}, {apply, 1}});
  }
};

}  // namespace game
