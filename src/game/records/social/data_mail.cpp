/*
 * Keeps the player's mails grouped by mail type and changes them as replies and pushes arrive. A
 * full fetch replaces the whole record, a push merges into it by mail id, and an operation of the
 * player is applied to the stored mails once its reply is there. Lookups hand out spans and
 * pointers into the stored vectors, which hold only until such a vector grows, shrinks or is
 * cleared. Dot counts and the icon are worked out from the stored mails at each call, so no
 * counter has to be kept in step.
 */
#include "records/social/data_mail.h"
#include <algorithm>
#include <span>
#include "core/among.h"
#include "core/events.h"
#include "core/network.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/windows.h"
#include "protocol/module_11_player.h"
#include "records/city/data_city_layout.h"
#include "records/player/data_award.h"
#include "records/player/data_resource.h"

namespace game {

MailStore& gMailData = NewRecord<MailStore>();

namespace {

constexpr int64_t newMailMessage = 12250;
constexpr int64_t everyMailType = 0;

std::span<Mail> MailsOf(int64_t mailType) {
  std::vector<Mail>* mails = FindOrNull(gMailData.mailDataCache, mailType);
  return mails ? *mails : std::span<Mail>();
}

Mail* FindToChange(int64_t mailType, int64_t mailId) {
  const std::span<Mail> mails = MailsOf(mailType);
  return FindAmong(mailId, mails, &Mail::mailId);
}

void AnnounceOwnChange() {
  PushEvent(EVENT_TYPE::e_event_type_mail_update);
  PushEvent(EVENT_TYPE::e_event_mail_data_modify);
}

// What the server sends

void InitMailListData(const std::vector<MailTypeList>& groups) {
  // Has to come before the clear, or an empty reply would wipe the stored mail. No event goes out
  // either, though RequestAllMailData still runs its `onDone`.
  if (groups.empty()) return;
  ClearMailData();
  for (const MailTypeList& group : groups) {
    std::vector<Mail>& mails = gMailData.mailDataCache[group.mailType];
    mails.reserve(group.mails.size());
    for (const MailRecord& mail : group.mails) mails.push_back({mail});
  }
  PushEvent(EVENT_TYPE::e_event_mail_data_modify);
}

void UpdateMailList(const MailTypeList& group) {
  for (const MailRecord& mail : group.mails) {
    // The whole entry is replaced, not only its record part, so a translation stored with the old
    // one is dropped. An unknown id is appended, which keeps the order of arrival.
    if (Mail* known = FindToChange(group.mailType, mail.mailId))
      *known = {mail};
    else
      gMailData.mailDataCache[group.mailType].push_back({mail});
  }
  PushEvent(EVENT_TYPE::e_event_mail_data_modify);
}

// What the player does

void MarkCollected(Mail& mail) {
  mail.status = MailStatus::Read;
  mail.awardStatus = MailAwardStatus::Collected;
}

void DeleteMails(int64_t mailType, const std::function<bool(const Mail&)>& isDeleted) {
  if (std::vector<Mail>* mails = FindOrNull(gMailData.mailDataCache, mailType)) std::erase_if(*mails, isDeleted);
}

/// The mail may have gone while the request was on its way.
void ApplyOperation(int64_t mailType, MailOperation operation, int64_t mailId) {
  Mail* mail = FindToChange(mailType, mailId);
  switch (operation) {
    case MailOperation::Read:
      if (mail) mail->status = MailStatus::Read;
      break;
    case MailOperation::OpenLink:
      if (mail) mail->linkUrlClicked = true;
      break;
    case MailOperation::Collect:
      if (mail) MarkCollected(*mail);
      break;
    // `mailId` plays no part here: each mail of the type becomes Read and Collected, so both
    // counts for that type drop to 0.
    case MailOperation::CollectAll: std::ranges::for_each(MailsOf(mailType), MarkCollected); break;
    case MailOperation::Delete: DeleteMails(mailType, [=](const Mail& each) { return each.mailId == mailId; }); break;
    // A mail with status 1 and awardStatus 2 is erased, while one with status 1 and awardStatus 1
    // stays for its award.
    case MailOperation::DeleteAll: DeleteMails(mailType, std::not_fn(&Mail::NeedsAttention)); break;
  }
  AnnounceOwnChange();
}

}  // namespace

// Pushes no event itself. InitMailListData pushes one after it has filled the record again.
void ClearMailData() { gMailData = {}; }

// Questions

std::vector<Mail> GetMailList(int64_t mailType) {
  const std::span<const Mail> stored = MailsOf(mailType);
  std::vector<Mail> mails(stored.begin(), stored.end());
  // Sorts a copy, so the stored order of arrival stays. The id settles equal times: (time 100, id
  // 7) comes before (100, 5), and both come after (101, 1).
  std::ranges::sort(mails, std::greater(), [](const Mail& mail) { return std::pair(mail.createTime, mail.mailId); });
  return mails;
}

const Mail* FindMail(int64_t mailType, int64_t mailId) { return FindToChange(mailType, mailId); }

int64_t GetMailRedDotNum(int64_t mailType) { return std::ranges::count_if(MailsOf(mailType), &Mail::NeedsAttention); }

int64_t GetMailRewardNum(int64_t mailType) {
  return std::ranges::count_if(MailsOf(mailType), &Mail::HasAwardToCollect);
}

bool CheckMailIconShow() {
  const auto needsAttention = [](const auto& group) { return GetMailRedDotNum(group.first) > 0; };
  return !IsCityLayoutScene() && std::ranges::any_of(gMailData.mailDataCache, needsAttention);
}

// Requests

void RequestAllMailData(Action onDone) {
  SendRequest(Protocol2200{.mailType = everyMailType}, [=](const Protocol2200Reply& reply) {
    InitMailListData(reply.mailList);
    if (onDone) onDone();
  });
}

void OptMail(int64_t mailType, MailOperation operation, int64_t mailId) {
  using enum MailOperation;
  const Protocol2201 request{.mailType = mailType, .optType = static_cast<int64_t>(operation), .mailId = mailId};
  const auto onReply = [=](const Protocol2201Reply& reply) {
    ApplyOperation(mailType, operation, mailId);
    // The operation has been applied by now, with or without an award. An award that comes with an
    // operation other than the two collecting ones is not handled.
    if (!reply.award || (operation != Collect && operation != CollectAll)) return;
    ShowAward(*reply.award);  // the popup is up before the counters rise
    HandleRewardData(*reply.award);
  };
  if (operation != Collect && operation != CollectAll) return SendRequest(request, onReply);
  SendOnce(request, onReply);
}

void RequestMailPlayer(const Mail& mail, std::function<void(const Protocol1121Reply&)> onReply) {
  // The first parameter holds the player's id as text. Without parameters nothing is sent and
  // `onReply` never runs.
  if (!mail.param.empty()) SendRequest(Protocol1121{.playerId = ToNumber(mail.param.front().raw)}, std::move(onReply));
}

void SetMailTranslation(int64_t mailType, int64_t mailId, const Translation& translation) {
  // The mail is looked up by its ids, as it may have been deleted while the translation was
  // fetched. Then the text is dropped, but the events still go out.
  if (Mail* mail = FindToChange(mailType, mailId)) mail->translation = translation;
  AnnounceOwnChange();
}

// Messages

void MailPushHandler(const ServerMessage& message) {
  if (message.id != newMailMessage) return;
  const auto arrived = message.As<Message12250>();
  if (arrived.mailList) UpdateMailList(*arrived.mailList);
}

}  // namespace game
