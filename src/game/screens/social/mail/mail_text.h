/// What a mail says: the texts of its template, a row of ct_mail, filled with the mail's own arguments. What the tables
/// lack is logged and reads as "", so that such a mail can still be collected and deleted.
#pragma once
#include "records/social/data_mail.h"

namespace game {

/// What a mail shows beside its text.
namespace MailKind {
inline constexpr int64_t Text = 1, Reward = 2, Player = 3, Technology = 4;
}
int64_t GetMailKind(const Mail& mail);

struct MailText {
  std::string title;
  std::string sender;
  std::string content;  // rich text
};
MailText DescribeMail(const Mail& mail);
/// The title in a list, where some templates have another title than in the open mail.
std::string GetMailListTitle(const Mail& mail);
/// The local day on which it was sent.
std::string GetMailDate(const Mail& mail);
/// Whether somebody has written it freely, perhaps in another language.
bool IsMailTranslatable(const Mail& mail);

struct MailTechnology {
  std::string text;  // its name and level
  std::string icon;
};
/// The alliance's technology that a mail of that kind is about.
MailTechnology GetMailTechnology(const Mail& mail);

}  // namespace game
