/*
 * Turns a mail record into the texts that the player reads: title, sender, content, date and
 * technology. The template id picks a row of `ct_mail` with the text keys, and `ParamsOf` tells
 * what the mail's parameters mean for that template. `ContentArguments` and `TitleArguments` turn
 * them into the arguments for those keys, looking up names in other tables where a parameter is an
 * id. A translation, where the mail has one, takes the place of the content and of the title in
 * the list.
 */
#include "screens/social/mail/mail_text.h"
#include "core/config_data_model.h"
#include "core/enums.h"
#include "core/logger.h"
#include "core/tables.h"
#include "core/text/dates.h"
#include "core/text/localization.h"
#include "core/text/player_lines.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "records/events/config_activity_model.h"
#include "tables/ct_activity.h"
#include "tables/ct_activity_zero.h"
#include "tables/ct_corps_h3o.h"
#include "tables/ct_corps_tech.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_mail.h"
#include "tables/ct_recharge_card.h"

namespace game {
namespace {

using Arguments = std::vector<std::string>;

/// What the `param` of a template holds.
enum class Params {
  Text,                // one text
  Message,             // one text that the operators have written
  RallyTarget,         // row of ct_corps_h3o
  TextAndRallyTarget,  // a text, row of ct_corps_h3o
  Rank,                // military rank
  Activity,            // row of ct_activity
  ActivityAndText,     // row of ct_activity, a text
  Purchase,            // 0, row of ct_activity, row of ct_recharge_card: for a month card
  ZeroCostPack,        // unused, row of ct_activity_zero, a text
  Function,            // row of ct_function_unlock
};

// A template that isn't listed is taken to hold one text. A new template whose parameters are ids
// needs a case here, or its content would show the bare number.
Params ParamsOf(const Mail& mail) {
  // clang-format off
  switch (mail.templateId) {
    case 5: case 9: case 11: return Params::RallyTarget;
    case 6: case 10: case 12: return Params::TextAndRallyTarget;
    case 18: return Params::Rank;
    case 19: return Params::Activity;
    case 20: case 21: return Params::Message;
    case 33: case 34: return Params::ActivityAndText;
    case 41: return Params::Purchase;
    case 43: return Params::ZeroCostPack;
    case 46: return Params::Function;
    default: return Params::Text;
  }
  // clang-format on
}

/// From 1; "" for one that the mail lacks.
PlayerText ParamOf(const Mail& mail, size_t number) {
  // Numbers count from 1, so 2 reads `param[1]`. The test covers only numbers that are too high;
  // callers must not pass 0.
  return number <= mail.param.size() ? mail.param[number - 1] : PlayerText();
}
/// Whole messages keep their line breaks and colours. No other mark works, as nothing says who has written them.
std::string WrittenIn(const Mail& mail, const PlayerText& text) {
  if (ParamsOf(mail) != Params::Message) return TextOf(text);
  std::string written = BreakMarksByLine(text);
  // Finds out what `TextOf` makes of a lone brace, so that the search below doesn't depend on how
  // marks are disabled.
  const std::string broken = TextOf(PlayerText("{"));
  // Gives the brace back only where `N}` or `C=` follows: a line break {N} works again, while {X}
  // stays disabled. The search goes on one character later, behind a restored brace. `rest` looks
  // into `written`, so it must not be read after the replacement and is made anew each time round.
  for (size_t mark = written.find(broken); mark != written.npos; mark = written.find(broken, mark + 1)) {
    const std::string_view rest = std::string_view(written).substr(mark + broken.size());
    if (rest.starts_with("N}") || rest.starts_with("C=")) written.replace(mark, broken.size(), "{");
  }
  return written;
}
std::string Param(const Mail& mail, size_t number) { return WrittenIn(mail, ParamOf(mail, number)); }
// Reads the raw parameter, not the text prepared for display, since ids and counts are needed as
// they came.
int64_t NumberParam(const Mail& mail, size_t number) { return ToCount(ParamOf(mail, number).raw); }

/// The text whose key stands in that column.
template <class Row> std::string TextIn(const Row* row, std::string Row::* column, const Arguments& arguments = {}) {
  if (row) return tr(row->*column, arguments);
  // A missing row costs only this one text and a warning, so the rest of the mail can still be
  // shown.
  logger::warn("a mail names a row that {} lacks", Row::kTable.name);
  return "";
}

// What mails name

const ct_mail* TemplateOf(const Mail& mail) { return Table<ct_mail>().row(mail.templateId); }

std::string ActivityName(int64_t activityId, const Arguments& arguments = {}) {
  return TextIn(GetActivityCfgById(activityId), &ct_activity::name_mail, arguments);
}

std::string FunctionName(const Mail& mail) {
  return TextIn(GetFuncUnlockCfg(NumberParam(mail, 1)), &ct_function_unlock::func_name_mail);
}

std::string ZeroCostPackName(int64_t packId) {
  const ct_activity_zero* pack = Table<ct_activity_zero>().row(packId);
  // The argument is worked out before `TextIn` tests the row, so a missing pack has to be caught
  // here as well.
  return TextIn(pack, &ct_activity_zero::tab_name, {pack ? Local::GetCommanderName(pack->hero_bg) : ""});
}

/// The arguments and then the target's name; none at all for a target that the table lacks.
Arguments WithRallyTarget(Arguments arguments, int64_t targetId) {
  const ct_corps_h3o* target = Table<ct_corps_h3o>().row(targetId);
  if (!target) return {};
  arguments.push_back(tr("loc_level_num", target->h3o_level) + tr("loc_war_factory_1"));
  return arguments;
}

// Says yes only for a purchase whose first parameter is 0 and whose activity exists and is of the
// month card module. The titles and the content use this one test and so agree on which mails get
// the special texts.
bool IsAboutMonthCard(const Mail& mail) {
  if (ParamsOf(mail) != Params::Purchase || NumberParam(mail, 1) != 0) return false;
  const ct_activity* activity = GetActivityCfgById(NumberParam(mail, 2));
  return activity && activity->module_id == ActivityType::monthCard;
}

// The third parameter is a card id only in purchase mails, so callers ask `IsAboutMonthCard`
// first. The result may still be null, which `DaysOf` and `TextIn` accept.
const ct_recharge_card* MonthCardOf(const Mail& mail) { return Table<ct_recharge_card>().row(NumberParam(mail, 3)); }

std::string DaysOf(const ct_recharge_card* card) {
  // Only whole days count: 2592000 seconds give 30, and 100000 seconds give 1.
  return card ? TextOf(floor<std::chrono::days>(seconds(card->duration_time)).count()) : "";
}

// The arguments of a template's texts

Arguments ContentArguments(const Mail& mail) {
  // The mail's kind goes before its template's parameters: mails of these two kinds never reach
  // the switch.
  if (GetMailKind(mail) == MailKind::Player) return {Param(mail, 2), Param(mail, 3)};
  if (GetMailKind(mail) == MailKind::Technology) return {GetMailTechnology(mail).text};
  // Has no `default`, so that a compiler can warn when a new kind of `Params` lacks a case. The
  // two text kinds leave the switch and get the first parameter as their only argument.
  switch (ParamsOf(mail)) {
    case Params::Text:
    case Params::Message: break;
    case Params::RallyTarget: return WithRallyTarget({}, NumberParam(mail, 1));
    case Params::TextAndRallyTarget: return WithRallyTarget({Param(mail, 1)}, NumberParam(mail, 2));
    case Params::Rank: return {Local::GetRankName(NumberParam(mail, 1))};
    case Params::Activity: return {ActivityName(NumberParam(mail, 1))};
    case Params::ActivityAndText: return {ActivityName(NumberParam(mail, 1)), Param(mail, 2)};
    case Params::Purchase: return IsAboutMonthCard(mail) ? Arguments{ActivityName(NumberParam(mail, 2))} : Arguments{};
    case Params::ZeroCostPack: return {ZeroCostPackName(NumberParam(mail, 2)), Param(mail, 3)};
    case Params::Function: return {FunctionName(mail)};
  }
  return {Param(mail, 1)};
}

Arguments TitleArguments(const Mail& mail) {
  // Title texts that came with the mail win over anything derived from the parameters.
  if (!mail.title.empty()) {
    Arguments title;
    for (const PlayerText& text : mail.title) title.push_back(WrittenIn(mail, text));
    return title;
  }
  // The days go into the activity's name, and that name goes into the title.
  if (IsAboutMonthCard(mail)) return {ActivityName(NumberParam(mail, 2), {DaysOf(MonthCardOf(mail))})};
  switch (ParamsOf(mail)) {
    case Params::Activity:
    case Params::ActivityAndText: return {ActivityName(NumberParam(mail, 1))};
    case Params::Function: return {FunctionName(mail)};
    default: return {};
  }
}

// The opened mail differs from the list in two cases. A function mail is headed by the function's
// name alone, and a month card mail names the card instead of the activity. All others share the
// list's title, and with it the translation.
std::string TitleOfOpenMail(const Mail& mail) {
  if (!mail.title.empty()) return GetMailListTitle(mail);
  if (ParamsOf(mail) == Params::Function) return FunctionName(mail);
  if (!IsAboutMonthCard(mail)) return GetMailListTitle(mail);
  const ct_recharge_card* card = MonthCardOf(mail);
  // Filled from the inside out: for a card of 30 days, "30" goes into the card's name and that
  // name into the template's title.
  return TextIn(TemplateOf(mail), &ct_mail::title, {TextIn(card, &ct_recharge_card::name, {DaysOf(card)})});
}

}  // namespace

int64_t GetMailKind(const Mail& mail) {
  const ct_mail* row = TemplateOf(mail);
  // A template without a row counts as plain text, and a type below `Text` is raised to it, so
  // callers never see a lower kind.
  return row ? std::max(row->type, MailKind::Text) : MailKind::Text;
}

// With an unknown template the row is null; the sender and an untranslated content then come out
// empty. The content's arguments are worked out only if there is no translation.
MailText DescribeMail(const Mail& mail) {
  const ct_mail* row = TemplateOf(mail);
  return {.title = TitleOfOpenMail(mail),
          .sender = TextIn(row, &ct_mail::sender),
          .content = mail.translation ? WrittenIn(mail, mail.translation->text)
                                      : TextIn(row, &ct_mail::content, ContentArguments(mail))};
}

std::string GetMailListTitle(const Mail& mail) {
  // The translated title passes through `WrittenIn` as well, so line breaks and colours work there
  // by the same rules as in the original.
  return mail.translation ? WrittenIn(mail, mail.translation->title)
                          : TextIn(TemplateOf(mail), &ct_mail::title, TitleArguments(mail));
}

std::string GetMailDate(const Mail& mail) {
  return FormatDay(timeutils::TimeStampToDate(floor<seconds>(mail.createTime)), '-');
}

// Moving a template to `Message` therefore does two things: it offers the translation and lets
// line breaks and colours through in `WrittenIn`.
bool IsMailTranslatable(const Mail& mail) { return ParamsOf(mail) == Params::Message; }

MailTechnology GetMailTechnology(const Mail& mail) {
  const int64_t level = NumberParam(mail, 2);
  // The row's id is the first parameter plus the level: 1200 at level 3 reads row 1203. If there
  // is no such row, the level text stands alone and the icon stays empty.
  const ct_corps_tech* row = Table<ct_corps_tech>().row(NumberParam(mail, 1) + level);
  return {.text = TextIn(row, &ct_corps_tech::name) + tr("loc_hero_level", level),
          .icon = row ? row->icon + ".png" : ""};
}

}  // namespace game
