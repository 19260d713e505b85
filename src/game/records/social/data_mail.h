/// The player's mail. What a mail says is in screens/social/mail/mail_text.h; the reports of the shared world map,
/// which the mailbox also lists, are in records/worldmap/data_slg_report.h.
///
/// e_event_mail_data_modify follows every change. e_event_type_mail_update comes just before it when the change is the
/// player's own doing.
#pragma once
#include "protocol/module_22_email.h"
#include "records/social/translation.h"

namespace game {

struct Protocol1121Reply;

namespace MailType {
inline constexpr int64_t System = 1, Alliance = 2;
}
namespace MailStatus {
inline constexpr int64_t Unread = 0, Read = 1;
}
namespace MailAwardStatus {
inline constexpr int64_t None = 0, ToCollect = 1, Collected = 2;
}

struct Mail : MailRecord {
  std::optional<Translation> translation = {};  // once the player has asked for one

  bool IsUnread() const { return status == MailStatus::Unread; }
  bool HasAwardToCollect() const { return awardStatus == MailAwardStatus::ToCollect; }
  bool IsAwardCollected() const { return awardStatus == MailAwardStatus::Collected; }
  bool NeedsAttention() const { return IsUnread() || HasAwardToCollect(); }
  bool HasUnopenedLink() const { return !linkUrl.empty() && !linkUrlClicked; }
};

struct MailStore {
  std::map<int64_t, std::vector<Mail>> mailDataCache;  // by MailType, in order of arrival
};
extern MailStore& gMailData;
/// For the login of another player. A reconnection keeps the mail, as nothing fetches it again then.
void ClearMailData();

// Questions

/// The newest first.
std::vector<Mail> GetMailList(int64_t mailType);
/// Null when there is none. Good until the record changes.
const Mail* FindMail(int64_t mailType, int64_t mailId);
/// How many need attention.
int64_t GetMailRedDotNum(int64_t mailType);
/// How many have an award to collect.
int64_t GetMailRewardNum(int64_t mailType);
/// Whether some mail needs attention, so that the host marks its icon. Never while the player rearranges the city.
bool CheckMailIconShow();

// Requests

/// A reply without any group of mails leaves the record as it is.
void RequestAllMailData(Action onDone = {});

enum class MailOperation {
  Read = 0,
  CollectAll = 1,
  Delete = 2,
  DeleteAll = 3,  // keeps what needs attention
  Collect = 4,
  OpenLink = 5,  // the link was opened, which some awards wait for
};
/// Does that to one mail, or to all of the type. Shows the award.
void OptMail(int64_t mailType, MailOperation operation, int64_t mailId = 0);

/// The profile of the player whom a mail is about. No record keeps it.
void RequestMailPlayer(const Mail& mail, std::function<void(const Protocol1121Reply&)> onReply);
/// Keeps a translation, until the server sends that mail anew.
void SetMailTranslation(int64_t mailType, int64_t mailId, const Translation& translation);

// Messages

/// New and changed mail.
void MailPushHandler(const ServerMessage& message);

}  // namespace game
