/*
 * Keeps the alliance's notices and two marks in gCorpsData. A notice is unread if its id is above
 * readNoticeId and pinned if it is above unTopNoticeId, so larger ids must be newer ones, and the
 * end of the list counts as the newest. Replies to operations move the marks, while notices come
 * and go by a fetch or through the functions for changes.
 */
#include "records/alliance/data_corps_notice.h"
#include "core/network.h"
#include "core/own_player.h"

namespace game {
namespace {

auto FindNotice(int64_t noticeId) { return std::ranges::find(gCorpsData.noticeList, noticeId, &CorpsNotice::id); }

void StoreNotices(const Protocol3731Reply& reply) {
  // The reply has no translations, so the old ones are set aside by id before the list is cleared.
  // A notice that was not held before gets an empty one from the map.
  std::map<int64_t, PlayerText> translations;
  for (CorpsNotice& notice : gCorpsData.noticeList) translations[notice.id] = std::move(notice.content2);
  gCorpsData.noticeList.clear();
  for (const AllianceNotice& notice : reply.announce)
    gCorpsData.noticeList.push_back({notice, translations[notice.id]});
  gCorpsData.unTopNoticeId = reply.lastUnTop;
  gCorpsData.readNoticeId = reply.read;
}

void MarkNoticesRead() {
  const std::optional<int64_t> lastId = GetLastCorpsNoticeId();
  // Sent only if it raises the mark: with a last id of 9 and a mark of 9, there is nothing to tell
  // the server.
  if (lastId && *lastId > gCorpsData.readNoticeId) RequestCorpsOperation({.read = lastId});
}

}  // namespace

int64_t GetUnReadCorpsNoticeNum() {
  return std::ranges::count_if(gCorpsData.noticeList, [](const CorpsNotice& notice) {
    return notice.id > gCorpsData.readNoticeId && !IsOwnPlayer(notice.sender->playerId);
  });
}

const CorpsNotice* GetTopCorpsNoticeData() {
  const std::vector<CorpsNotice>& notices = gCorpsData.noticeList;
  // Searches from the end. With ids 3, 5 and 8, a mark of 5 gives 8, and a mark of 8 gives null.
  // The pointer holds only until the list changes.
  const auto pinned = std::find_if(notices.rbegin(), notices.rend(),
                                   [](const CorpsNotice& notice) { return notice.id > gCorpsData.unTopNoticeId; });
  return pinned == notices.rend() ? nullptr : &*pinned;
}

std::optional<int64_t> GetLastCorpsNoticeId() {
  if (gCorpsData.noticeList.empty()) return std::nullopt;
  return gCorpsData.noticeList.back().id;
}

// Requests

void RequestCorpsNoticeList(bool markRead, Action onDone) {
  SendRequest(Protocol3731{}, [markRead, onDone](const Protocol3731Reply& reply) {
    StoreNotices(reply);
    PushEvent(EVENT_TYPE::e_event_type_update_corps_notice);
    if (markRead && !IsReplyTooLate()) MarkNoticesRead();  // or he does not see them
    if (onDone) onDone();
  });
}

void RequestCorpsOperation(const Protocol3730& operation, Action onDone) {
  SendRequest(operation, [operation, onDone] {
    // The mark is taken from the operation as it was sent. After posting or deleting, neither
    // branch applies, and the list waits for the server's message.
    if (operation.untop) {
      gCorpsData.unTopNoticeId = *operation.untop;
    } else if (operation.read) {
      gCorpsData.readNoticeId = *operation.read;
      PushEvent(EVENT_TYPE::e_event_type_update_corps_notice);
    }
    if (onDone) onDone();
  });
}

// Changes

void SetCorpsNoticeTranslation(int64_t noticeId, const PlayerText& translation) {
  // The notice may have been deleted before its translation arrives; then the translation is
  // dropped.
  if (const auto notice = FindNotice(noticeId); notice != gCorpsData.noticeList.end()) notice->content2 = translation;
}

// Must go to the end, where GetLastCorpsNoticeId and GetTopCorpsNoticeData look for the newest.
void AddOneNewCorpsNotice(const AllianceNotice& notice) { gCorpsData.noticeList.push_back({notice, ""}); }

void DeleteOneCorpsNotice(int64_t noticeId) {
  if (const auto notice = FindNotice(noticeId); notice != gCorpsData.noticeList.end())
    gCorpsData.noticeList.erase(notice);
}

}  // namespace game
