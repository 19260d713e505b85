/*
 * Tests the alliance and chat records against the demo's server, with no windows involved. A login
 * fills the records, requests change them, and the checks read them back through the same
 * functions and globals. Logging in as someone else has to replace everything the player before
 * had. The expected counts follow from the demo's own data, so a change there has to be made here
 * too.
 */
#include "records/alliance/data_corps_gift.h"
#include "records/alliance/data_corps_notice.h"
#include "records/social/data_chat.h"
#include "records/tasks/data_rank.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(DemoGame, "Alice's login brings her alliance and her chats, and Bob inherits none of it") {
  CHECK(gCorpsData.corpsInfo.name == "The Iron Brotherhood");
  CHECK(GetAuthorityByType(CORPS_AUTHORITY_TYPE::dismiss));
  CHECK(GetUnReadCorpsNoticeNum() == 1);
  CHECK(GetCanReceiveCorpsGiftNum() == 1);
  CHECK(GetChatMsgListByType({CHAT_TYPE::world}).size() == 4);  // of five: she has blocked one sender
  CHECK(GetChatMsgListByType({CHAT_TYPE::alliance}).size() == 7);
  CHECK(GetPrivateChatRedPointNum() == 1);
  CHECK(CountRankRewards() == 2);

  Login("Bob");
  CHECK_FALSE(IsHasCorps());
  CHECK(gCorpsData.noticeList.empty());
  // Bob has blocked nobody, so he sees all five messages.
  CHECK(GetChatMsgListByType({CHAT_TYPE::world}).size() == 5);
  CHECK(GetChatMsgListByType({CHAT_TYPE::previewAlliance}).empty());
  CHECK(gChatData.privateChatList.empty());
}

TEST_CASE_FIXTURE(DemoGame, "what Alice writes and sends comes back from the demo's server") {
  RequestSendChatMsg({CHAT_TYPE::private_, 1003}, "Tomorrow.");
  RequestCorpsOperation({.send = "Rally at eight."});
  RequestCorpsOperation({.untop = 33});
  RequestCorpsOperation({.delete_ = 31});
  RequestSendCorpsGift(1);
  // Keeps hold of the message itself, so that the translation arriving later can be read through
  // the same handle.
  const auto inSpanish = GetChatMsgListByType({CHAT_TYPE::world})[1].message;
  RequestTranslateChatMsg(*inSpanish);
  // The requests above only start things off. Their replies have to be in before the records are
  // checked.
  Settle();
  CHECK(GetPrivateChatByPlayerId(1003)->lastMsg->text->content == "Tomorrow.");
  CHECK(GetTopCorpsNoticeData()->content == "Rally at eight.");
  CHECK(gCorpsData.noticeList.size() == 3);
  // The gift she sent counts for her too: the one that was there at login has become two.
  CHECK(GetCanReceiveCorpsGiftNum() == 2);
  CHECK_FALSE(inSpanish->content2.empty());
}

}  // namespace
}  // namespace game
