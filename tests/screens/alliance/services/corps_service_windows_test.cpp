/*
 * Runs the windows for help, donations, building shapes and gifts as an ordinary member of an
 * alliance. A case fills the records and tables first, because a window draws from them when it
 * opens, then presses buttons, answers the requests this sends and reads the same window again.
 * Answers and events have to change a window that is already open, so several cases never reopen
 * it. A Seen can be kept across openings, as it reads whatever its window shows at the moment.
 */
#include "core/timeutils.h"
#include "host/anim_node.h"
#include "host/enums.h"
#include "host/small/player.h"
#include "host/small/world/city.h"
#include "protocol/module_12_building.h"
#include "protocol/module_39_recharge.h"
#include "records/alliance/data_corps_donate.h"
#include "records/alliance/data_corps_gift.h"
#include "records/alliance/data_corps_help.h"
#include "records/alliance/window_742_corps_gift_detail.h"
#include "records/player/data_item.h"
#include "screens/alliance/members/window_701_corps_create.h"
#include "screens/alliance/members/window_702_corps_select_badge.h"
#include "screens/alliance/services/window_715_corps_donate_bubble.h"
#include "tables/ct_corps_donate.h"
#include "tables/ct_corps_tech.h"
#include "tables/ct_item.h"
#include "tables/ct_trans.h"
#include "tests/screens/alliance/corps_screens_game.h"

namespace game {
namespace {

// The job is plain member, so no case here can depend on the rights of a higher one.
struct ServicesGame : CorpsScreensGame {
  ServicesGame() { BecomeMember(CORPS_JOB_TYPE::member); }
};

TEST_CASE_FIXTURE(ServicesGame, "the player's own requests for help come first, and stay when he helps all") {
  const auto request = [](int64_t sender, const char* name, int64_t time) {
    return AllianceHelpRequest{
        .sender = AllianceHelpSender{.senderId = sender, .name = name}, .helpCount = 3, .createTime = time};
  };
  // The own request is the newest and stands in the middle, so neither the given order nor the
  // time alone would put it first. The others follow from oldest to newest.
  SetCorpsHelpInfo({request(carol, "later", 2), request(playerId, "own", 3), request(dmitri, "earlier", 1)});
  const Seen window = Open(WindowId::CorpsHelp);
  CHECK(Column(window, "res_btn/name_label") == Texts{"own", "earlier", "later"});
  // The label shows the count as it is, even where 3 goes beyond the 2 it is set against.
  CHECK(window.Row(0).Text("res_btn/number_label") == "3/2");
  CHECK(window.Row(0).Node("res_btn/exp_progress").getContentSize().width == 135);

  window.Press("bangzhu");
  Answer<Protocol3727>();
  // The own request is still listed, so the note about an empty list stays hidden although nobody
  // is left to help.
  CHECK(window.RowCount() == 1);
  CHECK_FALSE(window.HasButton("bangzhu"));
  CHECK_FALSE(window.Shows("no_help_label"));
}

TEST_CASE_FIXTURE(ServicesGame, "a donation of diamonds tells its own gain, and the last one ends the day") {
  // One donation is already made, so the button offers the second at 40 and shows 1/4.
  SetCorpsMemberDonateInfo({.seniorDonate = 1});
  const Seen window = Open(WindowId::CorpsDonate);
  CHECK(window.Text("diamond_btn/btn_label") ==
        "loc_guild_donate (1/4){T=rich/btn_consume_12_diamond.png}{C=#ffffff}40");
  window.Press("zuanshi");
  // A factor of 1.55 raises the gain told in the toast but does not bring up the critical text;
  // the factor 2 below does.
  Answer<Protocol3709>({.memberDonate = MemberDonation{.seniorDonate = 2}, .critical = 1.55});
  CHECK(LastToast() == "loc_guild_donate_succ_tips(46,77)");
  CHECK_FALSE(window.Says("loc_guild_donate_critical"));

  window.Press("zuanshi");
  // The answer takes the count from 2 to 4, and the server's number is the one that holds: the
  // fourth donation costs 80 and ends the day. A further press must stop at the toast without
  // sending a request.
  Answer<Protocol3709>({.memberDonate = MemberDonation{.seniorDonate = 4}, .critical = 2});
  CHECK(window.Says("loc_guild_donate_critical"));
  CHECK(host::small::player.diamond == 1000 - 40 - 80);
  CHECK(window.Skin("diamond_btn") == "grey_kc1");
  window.Press("zuanshi");
  CHECK(LastToast() == "loc_guild_donate_failed_tips");
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(ServicesGame, "prices are red until the player has bought the diamonds that he lacks") {
  host::small::player.diamond = 0;
  // All three windows are opened before the diamonds arrive and are not opened again, so each of
  // them has to recolour its price by itself.
  const std::pair<Seen, const char*> prices[] = {
      {Open(CorpsCreateParams{.isCreate = true}), "found_btn/btn_label"},
      {Open(CorpsSelectBadgeParams{}), "confirm_btn/btn_label"},
      {Open(WindowId::CorpsDonate), "diamond_btn/btn_label"},
  };
  const auto countRed = [&] {
    return std::ranges::count_if(prices, [](const auto& price) {
      return price.first.Text(price.second).find("{C=#ff0000}") != std::string::npos;
    });
  };
  CHECK(countRed() == 3);
  ServerSends(13990, Message13990{Award{.resources = {{ZULResourceType::DIAMOND, 1000}}}});
  CHECK(countRed() == 0);
}

TEST_CASE_FIXTURE(ServicesGame, "a new day gives the donations back") {
  SetCorpsMemberDonateInfo({.ordinaryDonate = 5});
  const Seen window = Open(WindowId::CorpsDonate);
  CHECK(window.Skin("personal_btn") == "grey_kc1");
  // The event by itself gives nothing back. It makes the open window ask for the donations again,
  // and the answer with no donations turns the button green.
  PushEvent(EVENT_TYPE::e_event_type_span_day_time_stamp);
  Answer<Protocol3708>({.memberDonate = MemberDonation{}});
  CHECK(window.Skin("personal_btn") == "green_kc1");
}

TEST_CASE_FIXTURE(ServicesGame, "only a chest that is reached and not claimed is asked for, and only it opens") {
  GivenRows<ct_corps_donate>({{1, 333, "1,5"}, {2, 1000, "1,6"}, {3, 1500, "1,7|2,8"}});
  // With 1000 given today, chests 1 and 2 are reached and 3 is not. Chest 1 is already claimed,
  // which leaves 2 as the one that can be asked for.
  SetCorpsAllianceDonateInfo({.todayMaterialNum = 1000});
  SetCorpsMemberDonateInfo({.rewardId = {1}});
  StandInFor(WindowId::CustomReward);
  const Seen window = Open(WindowId::CorpsDonate);
  const auto distanceOf = [&](const char* chest) {
    return window.Node(chest).getPosition().x - window.Node("exp_progress").getPosition().x;
  };
  // The chests do not stand in proportion to their amounts: from 333 to 1000 the distance grows by
  // 247, from 1000 to 1500 by just 20.
  CHECK(std::vector{distanceOf("reward1"), distanceOf("reward2"), distanceOf("reward3")} ==
        std::vector<double>{133, 380, 400});

  for (const int64_t chest : {1, 3}) window.Press("jiangli", {.id = chest});
  CHECK(WaitingRequests().empty());
  // The bubble belongs to chest 3, pressed last, whose two rewards make two lines of 32 each.
  CHECK(Seen(WindowId::CorpsDonateBubble).Node("bubble_bg").getContentSize().height == 14 + 2 * 32);
  CHECK(Open(CorpsDonateBubbleParams{.position = {GetScreenSize().width - 124, 0}}).Skin() == "left");

  window.Press("jiangli", {.id = 2});
  CHECK(Answer<Protocol3710>().boxId == 2);
  CHECK(IsWindowShow(WindowId::CustomReward));
  CHECK(window.Animation("reward2") == "received");
  // The chest just claimed plays its animation, while the one claimed before the window opened is
  // held still.
  CHECK_FALSE(window.Node("reward2").getAnimation().isHeld);
  CHECK(window.Node("reward1").getAnimation().isHeld);
}

TEST_CASE_FIXTURE(ServicesGame, "a shape is drawn by its technology, and a change checks the contribution") {
  GivenRows<ct_corps_tech>({{.id = 200, .name = "guns"}});
  // A tech_level joins technology and level: 101 is level 1 of technology 100, and 201 is level 1
  // of 200. With the levels answered below, shape 0 is open and shape 1 is locked. Both rows are
  // for level 2, the level of the building.
  GivenRows<ct_trans>({{.id = 1, .type = 0, .level = 2, .tech_level = 101, .tans_contribute_cost = 70},
                       {.id = 2, .type = 1, .level = 2, .tech_level = 201, .tans_contribute_cost = 10}});
  host::small::city.buildings.push_back(
      {.id = 1, .modelId = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_ArmyGroup, .level = 2, .jsonExtData = "{"});
  // The technologies are answered before the members, in the order the window asks for them. Until
  // the members are known the contribution must stay blank and not show a number.
  const auto openWith = [](const AllianceMember& member) {
    const Seen window = Open(WindowId::CorpsChangeBuild);
    Answer<Protocol3720>({.list = {{.techId = 100, .level = 1}, {.techId = 200}}});
    CHECK(window.Text("number_label").empty());
    Answer<Protocol3705>({.members = {member}});
    return window;
  };

  // The 500 belong to carol, and the player is not among the members. His contribution must not be
  // taken from another's, so the change ends in a toast.
  const Seen window = openWith({.memberId = carol, .contributionNum = 500});
  CHECK(window.Row(0).Skin() == "upgrade");  // the building's data name no shape
  CHECK(window.Row(0).Text("up_level_tip").empty());
  CHECK(window.Row(1).Text("up_level_tip") == "loc_guild_tech_unlock_tips(guns)");
  window.Press("queren", {.row = 0});
  CHECK(LastToast() == "loc_server_guild_manage_msg_20020");

  // Exactly the price is enough: 70 less 70 leaves 0.
  openWith({.memberId = playerId, .contributionNum = 70});
  window.Press("queren", {.row = 0});
  Answer<Protocol1212>();
  CHECK(window.Text("number_label").ends_with("}0"));

  // Whether a locked shape offers the button is up to the layout.
  openWith({.memberId = playerId, .contributionNum = 15});
  // Shape 1 costs 10, so 15 leaves 5.
  window.Press("queren", {.row = 1});
  Answer<Protocol1212>();
  CHECK(window.Text("number_label").ends_with("}5"));
}

// Adds a gift item worth 10 diamonds in all, and a builder for gifts made from it.
struct GiftsGame : ServicesGame {
  static constexpr int64_t pack = 500;  // of two shares
  GiftsGame() { GivenRows<ct_item>({{.ID = pack, .item_para1 = 10, .item_para2 = 2}}); }
  // The giver's name is the gift's id, so the order of a list can be read from its names. A log
  // entry begins with the id and name of the taker and ends with the amount taken.
  static AllianceGift Sent(int64_t id, Texts logs, seconds left = 1h) {
    return {.giftId = id,
            .isSend = true,
            .providerName = PlayerText(std::to_string(id)),
            .itemId = pack,
            .expireTime = timeutils::Now() + left,
            .logs = std::move(logs)};
  }
};

TEST_CASE_FIXTURE(GiftsGame, "gifts are listed by what the player can do with them, in sections that fold") {
  const seconds now = timeutils::Now();
  // Neither item can be given: the first expires this very second, and the second has no row in
  // the item table.
  gItemData.corpsItems = {{1, pack, now}, {2, 999, now + 1h}};
  AllianceGift unsent = Sent(2, {}, 65s);
  unsent.isSend = false;
  SetCorpsGiftList(
      {Sent(1, {"1001,Alice,1,4"}), unsent, Sent(3, {}, 2h), Sent(4, {}), Sent(5, {"2,a,1,1", "3,b,2,9"}, 2h)});
  const Seen window = Open(WindowId::CorpsGift);
  CHECK(window.Row(1).Says("loc_guild_gift_no_gift_self"));
  AddOneCorpsItem({3, pack, now + 1h});  // comes with a purchase
  CHECK_FALSE(window.Row(1).Says("loc_guild_gift_no_gift_self"));
  Texts givers;
  for (const int64_t slot : {1, 2, 3, 4})
    givers.push_back(window.Row(3).Text(fmt::format("res_anim{}/name_label", slot)));
  // Gifts 4 and 3 can still be taken, and the one that expires sooner leads. Then come 2, which is
  // not sent yet, and 1, from which the player has had his share. Gift 5 has no share left and is
  // not among these four.
  CHECK(givers == Texts{"4", "3", "2", "1"});
  CHECK_FALSE(window.Row(4).Shows("res_anim2"));
  Wait(5s);
  // Slot 3 holds the unsent gift; 65 seconds less the 5 waited leave one minute.
  CHECK(window.Row(3).Text("res_anim3/time_label") == "loc_guild_gift_auto_send(00:01:00)");

  gCorpsData.todayHasReceiveGiftNum = 2;
  // Two presses may give just one toast, and neither may send a request.
  for (const int64_t slot : {1, 3}) window.Press("queren", {.id = slot, .row = 3});
  CHECK(host::small::toasts.Texts() == Texts{"loc_guild_gift_no_times"});
  CHECK(WaitingRequests().empty());
  PushEvent(EVENT_TYPE::e_event_type_corps_gift_send);
  RequestCorpsRedPointInfo();  // as at midnight
  Answer<Protocol3728>();
  CHECK(window.Text("remainder_label") == "loc_guild_gift_get_times2");

  window.Press("sanjiao", {.row = 2});
  // Folding the section headed by row 2 takes away the two rows beneath it. The fold is not
  // remembered, so a new opening has all five again.
  CHECK(window.RowCount() == 3);
  CHECK(Open(WindowId::CorpsGift).RowCount() == 5);
}

TEST_CASE_FIXTURE(GiftsGame, "the best shares of a gift are shown once all are taken") {
  // In gift 1 both shares are 5, and a tie marks both as best. In gift 2 the broken entry must be
  // skipped and not counted as a share, so 1 of 2 shares and 5 of 10 diamonds are gone. With a
  // share left, no best one is marked yet.
  SetCorpsGiftList({Sent(1, {"2,a,1,5", "3,b,2,5"}), Sent(2, {"1001,Alice,1,5", "cut short"})});
  const Seen window = Open(CorpsGiftDetailParams{1});
  CHECK(window.Text("diamond_label") == "loc_guild_gift_finished");
  CHECK(window.Row(0).Shows("best_label"));
  CHECK(window.Row(1).Shows("best_label"));

  Open(CorpsGiftDetailParams{2});
  CHECK(window.Text("receive_label") == "loc_guild_gift_get_info(1,2){T=rich/diamond_12.png}5/10");
  CHECK(window.Row(0).Skin() == "own");
  CHECK_FALSE(window.Row(0).Shows("best_label"));

  // No gift has this id, so the window must not stay open with the previous gift in it.
  OpenWindow(CorpsGiftDetailParams{3});
  CHECK_FALSE(IsWindowShow(WindowId::CorpsGiftDetail));
}

TEST_CASE_FIXTURE(GiftsGame, "a gift of an item that the tables lack still tells who has had how much") {
  // Without a row the number of shares and the total are unknown, but the amounts come from the
  // log and can still be listed.
  AllianceGift unknown = Sent(1, {"1001,Alice,1,5"});
  unknown.itemId = 999;
  SetCorpsGiftList({unknown});
  CHECK(Open(CorpsGiftDetailParams{1}).Row(0).Text("number_label") == "5");
}

}  // namespace
}  // namespace game
