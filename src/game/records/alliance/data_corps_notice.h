/// The notices that the alliance's officers post. The chat shows them.
#pragma once
#include "records/alliance/data_corps.h"

namespace game {

/// How many notices of other members are newer than the read mark.
int64_t GetUnReadCorpsNoticeNum();
/// The newest notice, which is pinned until somebody unpins it; null without a pinned one.
const CorpsNotice* GetTopCorpsNoticeData();
/// The newest notice's id; absent when there is none.
std::optional<int64_t> GetLastCorpsNoticeId();

/// Fetches the notices, which keep their translations. `markRead` is for the player's own look at the list.
void RequestCorpsNoticeList(bool markRead, Action onDone = {});
/// Posts, deletes or unpins a notice, or marks all up to one as read: `{.send = text}`, `{.delete_ = id}`,
/// `{.untop = id}` or `{.read = id}`. New and deleted notices reach the record by a message.
void RequestCorpsOperation(const Protocol3730& operation, Action onDone = {});

// Changes

void SetCorpsNoticeTranslation(int64_t noticeId, const PlayerText& translation);
void AddOneNewCorpsNotice(const AllianceNotice& notice);
void DeleteOneCorpsNotice(int64_t noticeId);

}  // namespace game
