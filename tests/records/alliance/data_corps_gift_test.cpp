/*
 * Follows alliance gifts from the list that the server sends to the claim that pays out. Most
 * cases fill gCorpsData with SetCorpsGiftList or a reply, then claim or receive gifts and compare
 * the list of claimable ids, the red dot, the events and the detail window. Who has claimed a gift
 * is known only from its logs, text entries separated by commas, so many expectations rest on how
 * these are read.
 */
#include "records/alliance/data_corps_gift.h"
#include "core/timeutils.h"
#include "records/alliance/window_742_corps_gift_detail.h"
#include "records/player/data_item.h"
#include "tables/ct_item.h"
#include "tests/records/alliance/corps_game.h"

namespace game {
namespace {

using enum EVENT_TYPE;

/// A gift has two shares, and the player may claim two gifts a day.
struct Gifts : CorpsMemberGame {
  static constexpr int64_t pack = 501;
  Gifts() {
    // The number of shares comes from item_para2 with its fraction cut off: 2.9 gives two shares,
    // not three.
    GivenRows<ct_item>({{.ID = pack, .item_para2 = 2.9}});
    StandInFor(WindowId::CorpsGiftDetail);
  }
  // By default a gift is claimable: sent, from somebody else, with an hour left and no claims. A
  // case changes only what it is about.
  static AllianceGift Gift(int64_t id, Texts logs = {}, milliseconds timeLeft = 1h) {
    return {.giftId = id,
            .isSend = true,
            .senderId = carol,
            .itemId = pack,
            .expireTime = timeutils::Now() + timeLeft,
            .logs = std::move(logs)};
  }
};

TEST_CASE_FIXTURE(Gifts, "a gift can be claimed while it is sent and unexpired, has a share left and is new to one") {
  AllianceGift unsent = Gift(7), timeless = Gift(8);
  unsent.isSend = false;
  // An expiry of zero does not mean that the gift lasts forever; it cannot be claimed.
  timeless.expireTime = 0s;
  RequestCorpsGiftData();
  // Eve's id 10010 begins with the player's 1001, so ids must be compared whole. Gift 3 has both
  // shares taken, and gift 4 is his already, though its entry holds nothing but the id. Time
  // counts in whole seconds: 999ms is none left, 1s is enough.
  Answer<Protocol3723>({.gifts = {Gift(1), Gift(2, {"10010,Eve,0,5"}), Gift(3, {"2,a,0,5", "3,b,0,5"}),
                                  Gift(4, {"1001"}), Gift(5, {}, 999ms), Gift(6, {}, 1s), unsent, timeless}});
  CHECK(gCorpsData.canReceiveGiftIdList == Numbers{1, 2, 6});
  CHECK(GetCorpsGiftDataByGiftId(3));
  CHECK_FALSE(GetCorpsGiftDataByGiftId(7));
  CHECK(CountEvents(e_event_type_corps_update_red_point) == 1);
}

TEST_CASE_FIXTURE(Gifts, "the dot counts the packs to send and the claims left today, which are never below 0") {
  const milliseconds now = timeutils::Now();
  gItemData.corpsItems = {{.id = 1}, {.id = 2, .expireTime = now}, {.id = 3, .expireTime = now + 1s}};
  SetCorpsGiftList({Gift(1), Gift(2), Gift(3)});
  // Three gifts are claimable but two a day are allowed, and one pack counts: 2 + 1 = 3. With five
  // claimed the rest would be -3, which counts as 0 and leaves the pack.
  for (const auto& [claimed, dot] : {std::pair{0, 3}, {1, 2}, {2, 1}, {5, 1}}) {
    gCorpsData.todayHasReceiveGiftNum = claimed;
    CHECK(GetCorpsGiftRedPointNum() == dot);
  }
  gCorpsData.todayHasReceiveGiftNum = 0;
  // Two claims are left today but there is one gift, so the smaller number counts.
  SetCorpsGiftList({Gift(1)});
  CHECK(GetCanReceiveCorpsGiftNum() == 1);
}

TEST_CASE_FIXTURE(Gifts, "a sent pack leaves the player's items and becomes one gift that he can claim") {
  gItemData.corpsItems = {{.id = 30}, {.id = 31}};
  AllianceGift own = Gift(1), ofCarol = Gift(2);
  own.senderId = playerId;
  own.corpsItemId = 30;
  ofCarol.corpsItemId = 31;
  // The second entry has the sender and item of the gift to come, so the push must replace it. The
  // first has the same item but another sender, and stays.
  SetCorpsGiftList({{.senderId = carol, .corpsItemId = 30}, {.senderId = playerId, .corpsItemId = 30}});

  // The repeated gift must be listed once. Carol's gift must not take item 31 from the player, as
  // he did not send it. Gift 3 stays out of the list, yet each of the four messages fires the
  // event.
  for (const AllianceGift& gift : {own, own, ofCarol, AllianceGift{.giftId = 3}})
    ServerSends(23769, Message23769{gift});
  CHECK(gItemData.corpsItems == std::vector<AllianceItemRecord>{{.id = 31}});
  CHECK(gCorpsData.giftList == std::vector<AllianceGift>{{.senderId = carol, .corpsItemId = 30}, own, ofCarol});
  CHECK(gCorpsData.canReceiveGiftIdList == Numbers{1, 2});
  CHECK(CountEvents(e_event_type_corps_gift_send) == 4);
}

TEST_CASE_FIXTURE(Gifts, "a claim opens the gift's window, but counts only when it has given a share") {
  SetCorpsGiftList({Gift(1), Gift(2)});
  // A second claim of gift 1 is dropped while the first waits, but gift 2 has a request of its
  // own.
  for (const int64_t giftId : {1, 1, 2}) RequestReceiveCorpsGift(giftId);
  CHECK(WaitingRequests() == Numbers{3725, 3725});

  Answer<Protocol3725>({.gift = Gift(1, {"1001,Alice,0,7"}),
                        .isSuccess = true,
                        .award = Award{.resources = {{ZULResourceType::DIAMOND, 7}}}});
  CHECK(ParamsOf<CorpsGiftDetailParams>().giftId == 1);
  // There is no success here, as both shares went to others. The window still opens and the record
  // takes over the new logs, but neither the diamonds nor today's count move.
  Answer<Protocol3725>({.gift = Gift(2, {"2,a,0,5", "3,b,0,5"})});
  CHECK(ParamsOf<CorpsGiftDetailParams>().giftId == 2);

  CHECK(Numbers{host::small::player.diamond, gCorpsData.todayHasReceiveGiftNum} == Numbers{1007, 1});
  CHECK(gCorpsData.canReceiveGiftIdList.empty());
  CHECK(gCorpsData.giftList.size() == 2);
  CHECK(GetCorpsGiftDataByGiftId(2)->logs.size() == 2);
  CHECK(CountEvents(e_event_type_corps_gift_receive_success) == 1);
}

TEST_CASE_FIXTURE(Gifts, "a claim that came too late makes room for the next gift, and is told to the HUD") {
  SetCorpsGiftList({Gift(1), Gift(2), Gift(3)});
  // Setting the list may not count, so the two events below belong to the two failed claims.
  ForgetEvents();
  RequestReceiveCorpsGift(1);
  Answer<Protocol3725>({.gift = Gift(1, {"2,a,0,5", "3,b,0,5"})});
  RequestReceiveCorpsGift(2);
  // With no gift in the reply, the window has to show gift 2 as the record had it, and the id must
  // still leave the claimable list.
  Answer<Protocol3725>();  // it is gone altogether
  CHECK(ParamsOf<CorpsGiftDetailParams>().giftId == 2);
  CHECK(gCorpsData.canReceiveGiftIdList == Numbers{3});
  CHECK(CountEvents(e_event_type_corps_update_red_point) == 2);
}

TEST_CASE_FIXTURE(Gifts, "a gift of an item that the tables lack costs no other one its place") {
  // The gift with the unknown item comes first, so stopping at it would lose gift 2.
  AllianceGift unknown = Gift(1);
  unknown.itemId = pack + 1;
  SetCorpsGiftList({unknown, Gift(2)});
  CHECK(gCorpsData.canReceiveGiftIdList == Numbers{2});
}

TEST_CASE_FIXTURE(Gifts, "a claim of a gift that nobody knows opens no window") {
  RequestReceiveCorpsGift(1);
  SUBCASE("none is") { Answer<Protocol3725>({.isSuccess = true}); }
  SUBCASE("another one is") { Answer<Protocol3725>({.gift = Gift(2)}); }
  CHECK_FALSE(IsWindowShow(WindowId::CorpsGiftDetail));
}

TEST_CASE_FIXTURE(Gifts, "the claims of a gift leave out the entries that are cut short") {
  // An entry is read from both ends: the id is the first field, the diamonds are the last, and the
  // name is what lies between, without the field before the diamonds. Counting from the front
  // alone would take 99999 from the name as the sum. The first two entries have fewer than four
  // fields and are skipped.
  const std::vector<CorpsGiftClaim> claims = GetCorpsGiftClaims(Gift(1, {"", "2,Carol,0", "3,Dmitri,9,99999,1,40"}));
  REQUIRE(claims.size() == 1);
  CHECK(Numbers{claims[0].playerId, claims[0].diamonds} == Numbers{3, 40});
  CHECK_MESSAGE(claims[0].playerName == "Dmitri,9,99999", "he may call himself so, and it earns him nothing");
}

}  // namespace
}  // namespace game
