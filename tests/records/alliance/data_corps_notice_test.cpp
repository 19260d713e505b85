/*
 * Checks the alliance's notices: which are unread, which one is pinned, how long a translation is
 * kept and what a push changes. Fetch asks for the list and answers at once, and with markRead it
 * may cause a second request, which moves the read mark on the server. The unread number follows
 * the mark that the server has confirmed, not the one that was asked for.
 */
#include "records/alliance/data_corps_notice.h"
#include "records/social/data_chat.h"
#include "tests/records/alliance/corps_game.h"

namespace game {
namespace {

using enum EVENT_TYPE;

AllianceNotice Notice(int64_t id, int64_t sender = CorpsGame::carol) {
  return {.id = id, .sender = PlayerSummary{.playerId = sender, .name = "Carol"}};
}

void Fetch(const Protocol3731Reply& reply, bool markRead = false) {
  RequestCorpsNoticeList(markRead);
  Answer<Protocol3731>(reply);
}

// Zero stands for no pinned notice, which works as the notices here have ids from 1.
int64_t PinnedId() { return GetTopCorpsNoticeData() ? GetTopCorpsNoticeData()->id : 0; }

TEST_CASE_FIXTURE(CorpsMemberGame, "the notices of others are unread until the server has moved the mark") {
  const std::vector notices{Notice(1), Notice(2), Notice(3, playerId), Notice(4)};
  Fetch({.announce = notices, .read = 1});
  CHECK(WaitingRequests().empty());
  Fetch({.announce = notices, .read = 1}, /*markRead=*/true);
  // With the mark at 1, notices 2 and 4 are unread, as 3 is the player's own. The number stays 2
  // until the server answers, although the new mark 4 is already on its way.
  CHECK(GetUnReadCorpsNoticeNum() == 2);
  CHECK(Answer<Protocol3730>() == Protocol3730{.read = 4});
  CHECK(GetUnReadCorpsNoticeNum() == 0);
  CHECK(CountEvents(e_event_type_update_corps_notice) == 3);

  // The mark is at the newest notice already, and the empty list below has none to mark, so
  // neither sends a request.
  Fetch({.announce = notices, .read = 4}, /*markRead=*/true);
  Fetch({}, /*markRead=*/true);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(CorpsMemberGame, "the newest notice is pinned until it is unpinned, and the next one again") {
  Fetch({.announce = {Notice(1), Notice(2)}});
  CHECK(PinnedId() == 2);
  RequestCorpsOperation({.untop = 2});
  Answer<Protocol3730>();
  // Notice 1 does not move up when 2 is unpinned; only a newer notice is pinned again.
  CHECK(PinnedId() == 0);
  ServerSends(23770, Message23770{.announce = Notice(3)});
  CHECK(PinnedId() == 3);
}

TEST_CASE_FIXTURE(CorpsMemberGame, "a translation stays with its notice for as long as that is listed") {
  Fetch({.announce = {Notice(1), Notice(2)}});
  SetCorpsNoticeTranslation(1, "one");
  SetCorpsNoticeTranslation(2, "two");
  // Notice 1 is missing here, so its translation is dropped and does not return when the notice
  // does.
  Fetch({.announce = {Notice(2)}});
  Fetch({.announce = {Notice(1), Notice(2)}});
  CHECK(gCorpsData.noticeList[0].content2.empty());
  CHECK(gCorpsData.noticeList[1].content2 == "two");
}

TEST_CASE_FIXTURE(CorpsMemberGame, "one message deletes a notice and then adds one, which the HUD's preview tells") {
  Fetch({.announce = {Notice(1), Notice(2)}});
  ServerSends(23770, Message23770{.delete_ = 1, .announce = Notice(3)});
  // Deleting comes before adding: 1 is gone from the front and 3 is at the end.
  CHECK(Numbers{gCorpsData.noticeList.front().id, *GetLastCorpsNoticeId()} == Numbers{2, 3});
  CHECK(EventsAmong({e_event_type_add_corps_notice, e_event_type_delete_corps_notice, e_event_type_chat_add_one_msg}) ==
        Events{e_event_type_delete_corps_notice, e_event_type_chat_add_one_msg, e_event_type_add_corps_notice});

  const std::vector<ChatLine> lines = GetChatMsgListByType({CHAT_TYPE::previewAlliance});
  REQUIRE(lines.size() == 1);
  CHECK(lines[0].message->room.channelType == CHAT_TYPE::allianceNotice);
  CHECK(lines[0].message->baseChat->senderName == "Carol");
  // The notice shows in the preview, but must not count as an unread message of the alliance's
  // chat.
  CHECK(GetChatChannelRedPointNumType(CHAT_TYPE::alliance) == 0);
}

}  // namespace
}  // namespace game
