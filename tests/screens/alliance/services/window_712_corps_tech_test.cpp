/*
 * Drives the technology tree and the detail window against a small rule table and the shared
 * gCorpsData. TechGame fills both, and the cases then change them through replies, pushed messages
 * or direct writes and read the open windows through Seen handles. Such a handle follows its
 * window, so the same one is read again after a message or a reopening. Time matters in the
 * research case, where requests have to be answered or refused in the order in which the passing
 * seconds produce them.
 */
#include "core/timeutils.h"
#include "records/alliance/data_corps_tech.h"
#include "screens/alliance/services/corps_tech_tree.h"
#include "screens/alliance/services/window_713_corps_tech_detail.h"
#include "tables/ct_corps_tech.h"
#include "tests/screens/alliance/corps_screens_game.h"

namespace game {
namespace {

// These are the ids of the level 0 rows. The row of level n has the id plus n, so 10101 is root at
// level 1, and preid refers to such level rows.
constexpr int64_t root = 10100, upper = 20100, lower = 20200, special = 30100;

/// Three tiers of one, two and one technology. The alliance has 100 material.
struct TechGame : CorpsScreensGame {
  TechGame() {
    // Root is at level 1, so upper, which asks for 10101, is unlocked, while lower, which asks for
    // 10102, is not. The bar in special's preid joins two conditions, and both belong to the tier
    // before it.
    GivenRows<ct_corps_tech>({{.level = 0, .id = root, .preid = "-1", .name = "root", .type = 1},
                              {.level = 1, .id = root + 1, .name = "root", .type = 1, .number = 1.5, .cost_goods = 50},
                              {.level = 2, .id = root + 2, .name = "root", .number = 3, .cost_goods = 101},
                              {.level = 0, .id = upper, .preid = "10101"},
                              {.level = 1, .id = upper + 1, .name = "upper", .cost_goods = 100},
                              {.level = 0, .id = lower, .preid = "10102"},
                              {.level = 1, .id = lower + 1, .name = "lower"},
                              {.level = 0, .id = special, .preid = "20101|20201", .ability_type = -1},
                              {.level = 1, .id = special + 1, .ability_type = -1}});
    BecomeMember(CORPS_JOB_TYPE::leader);
    SetCorpsTechList({{.techId = root, .level = 1}, {.techId = upper}});
  }
};

TEST_CASE_FIXTURE(TechGame, "lines join the tiers, and one that is not met covers no other") {
  using enum TechLine::Kind;
  const std::vector<TechColumn> tree = MakeCorpsTechTree();
  // Three tiers and the two gaps between them make five columns: technologies at the even indices,
  // lines at the odd ones.
  REQUIRE(tree.size() == 5);
  CHECK(tree[2].techIds == Numbers{upper, lower});
  CHECK(tree[4].isSpecial);
  // Root's line leaves at height 0. Each vertical piece is 68 long and centred at 34 or -34, so it
  // reaches from 0 to the successor at 68 or -68. The branch to upper is met and the one to lower
  // is not, and the shared outgoing line counts as met because one branch is.
  CHECK(tree[1].lines == std::vector<TechLine>{{Outgoing, 0, true},
                                               {Vertical, 34, true, 68},
                                               {Vertical, -34, false, 68},
                                               {Incoming, 68, true},
                                               {Incoming, -68, false}});

  // One successor lies level with root, so no vertical piece is needed. It asks for level 2 while
  // root is at 1, which leaves both lines unmet.
  GivenRows<ct_corps_tech>({{.id = root}, {.level = 2, .id = root + 2}, {.id = upper, .preid = "10102"}});
  RefreshTables();
  CHECK(MakeCorpsTechTree().at(1).lines == std::vector<TechLine>{{Outgoing, 0, false}, {Incoming, 0, false}});
}

TEST_CASE_FIXTURE(TechGame, "the tree hints at what is affordable and marks the favourite, also without members") {
  // Two votes among three members are 66.67 percent, shown as 66.
  UpdateOneTech({.techId = upper, .memberIds = {carol, dmitri}});
  const Seen tree = Open(WindowId::CorpsTech);
  // The next level decides: root's level 2 costs 101, one more than the alliance has, while
  // upper's level 1 costs exactly the 100 at hand.
  CHECK_FALSE(tree.Row(0).Shows("icon_anim1/upgrade_icon"));
  CHECK_FALSE(tree.Row(0).Shows("icon_anim1/praise_anim"));
  CHECK(tree.Row(2).Shows("icon_anim1/upgrade_icon"));
  CHECK_FALSE(tree.Row(2).Shows("icon_anim2/upgrade_icon"));  // free, but locked
  CHECK(tree.Says("loc_guild_tech_someone_vote_update(66)"));
  ServerSends(13763, Message13763{AllianceDonation{.totalMaterialNum = 101}});
  CHECK(tree.Row(0).Shows("icon_anim1/upgrade_icon"));

  // The share of votes is divided by this number, so zero members must give 0 percent.
  gCorpsData.corpsInfo.curNum = 0;
  tree.Press("keji", {.id = 1, .row = 2});
  CHECK(Seen(WindowId::CorpsTechDetail).Says("loc_guild_tech_someone_vote_update(0)"));
}

TEST_CASE_FIXTURE(TechGame, "the end of a research is asked about until the server has come to it") {
  UpdateOneTech({.techId = root, .level = 1, .techUpEndTime = timeutils::ServerTime() + 90s});
  const Seen tree = Open(WindowId::CorpsTech);
  CHECK(tree.Row(0).Text("icon_anim1/tech_level_label") == "00:01:30");
  // One second past the end, the list of technologies is asked for, along with a second request
  // that the test refuses.
  Wait(91s);
  Answer<Protocol3720>({.list = gCorpsData.techList});  // the server is not done yet
  Refuse<Protocol3700>();
  // The unchanged answer does not lead to another request at once. None is out after five seconds,
  // but one is after eleven.
  Wait(5s);
  CHECK(WaitingRequests().empty());
  CHECK(tree.Row(0).Text("icon_anim1/tech_level_label") == "00:00:00");

  Wait(6s);
  // Level 2 is root's last row, so the label changes to the maximum and the asking stops.
  Answer<Protocol3720>({.list = {{.techId = root, .level = 2}}});
  Refuse<Protocol3700>();
  CHECK(tree.Row(0).Text("icon_anim1/tech_level_label") == "loc_guild_tech_level_max");
  Wait(10min);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(TechGame, "the details by state") {
  const Seen details = Open(CorpsTechDetailParams{special});
  CHECK(details.Text("unlock_prompt_label") == "loc_guild_tech_unlock_30100(upper,1,lower,1)");
  CHECK_FALSE(details.Shows("raise_label"));

  Open(CorpsTechDetailParams{root});
  // Both numbers take the format of the current level's row, whose type is 1, hence 3.0%. The list
  // of effects formats each level by its own row, and as level 2 has no type there, it reads +3.
  CHECK(details.Text("raise_label") == "loc_guild_tech_num_up(1.5%,+3.0%)");
  CHECK(details.Text("upgrade_btn/btn_label").starts_with("{C=#ff0000}"));
  ServerSends(13763, Message13763{AllianceDonation{.totalMaterialNum = 101}});
  CHECK(details.Text("upgrade_btn/btn_label").starts_with("{C=#ffffff}"));
  details.Press("jiacheng");
  CHECK(Column(Seen(WindowId::CorpsTechEffect), "addition_label") == Texts{"+1.5%", "+3"});

  details.Press("toupiao");
  // The reply replaces the whole technology. It has no voters, so the player's vote counts as
  // withdrawn, and its level 2 turns the open window to the maxed layout.
  Answer<Protocol3721>({.tech = {{.techId = root, .level = 2}}});
  CHECK(LastToast() == "loc_guild_tech_cancel_suggest_tips(root)");
  CHECK(details.Text("title/title_label") == "root");
  CHECK(details.Text("raise_label") == "3");
  CHECK(details.Skin() == "upgrading_maxed");
}

TEST_CASE_FIXTURE(TechGame, "a research is refused for the title, then for another one, then for the material") {
  // All three obstacles exist at first: the title, upper's running research and 100 material
  // against a cost of 101. Removing them one at a time shows the order of the checks.
  UpdateOneTech({.techId = upper, .techUpEndTime = timeutils::ServerTime() + 1h});
  gCorpsData.selfTitle = CORPS_JOB_TYPE::assistant;
  const Seen details = Open(CorpsTechDetailParams{root});
  details.Press("shengji");
  CHECK(details.Skin("upgrade_btn") == "grey_kc1");
  gCorpsData.selfTitle = CORPS_JOB_TYPE::leader;
  // Writing the title into the store does not redraw the window; this event does.
  PushEvent(EVENT_TYPE::e_event_type_corps_title_up_push);
  CHECK(details.Skin("upgrade_btn") == "green_kc1");
  details.Press("shengji");
  UpdateOneTech({.techId = upper});
  details.Press("shengji");
  CHECK(host::small::toasts.Texts() ==
        Texts{"loc_guild_tech_cant_update", "loc_guild_tech_update_only_one", "loc_server_guild_manage_msg_20022"});
  CHECK(WaitingRequests().empty());
}

}  // namespace
}  // namespace game
