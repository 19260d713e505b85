/*
 * Puts chat records into words: what a player has sent, what the game reports, a shared piece of
 * equipment and the time of sending. The functions build their strings anew from the given record,
 * the static tables and the localized texts, and keep nothing between calls. Times are judged
 * against the clock at the moment of the call, so the same message can be worded differently a day
 * later.
 */
#include "screens/social/chat/chat_text.h"
#include <fmt/printf.h>
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "records/alliance/data_corps.h"
#include "records/equipment/data_equip.h"
#include "records/equipment/equip_quality.h"
#include "tables/ct_corps_tech.h"
#include "tables/ct_hero_equipment.h"

namespace game {
namespace {

std::string GetTechName(const PlayerText& rowId) {
  const ct_corps_tech* row = Table<ct_corps_tech>().row(ToNumber(rowId.raw));
  return row ? tr(row->name) : "";
}

}  // namespace

// Equipment or a rally goes before the text, which is then not looked at. Without either of them
// message.text has to be set.
std::string GetChatBubbleText(const ChatMsg& message) {
  if (message.equip) return tr("loc_hero_equipment_share_word", GetChatEquipName(*message.equip));
  if (message.rally) return TextOf(message.rally->msg);
  const std::string text = TextOf(message.text->content);
  return message.content2.empty() ? text : text + "{N}{N}{N}" + TextOf(message.content2);
}

std::string GetChatSystemText(const ChatSystemLine& line) {
  const std::string& key = line.cfgId;
  // A line with fewer parameters than its key asks for is still worded, with an empty text in the
  // gap.
  const auto param = [&](size_t index) { return index < line.params.size() ? line.params[index] : PlayerText(); };
  if (key == "loc_chat_corps_notice_4") return tr(key, param(0), GetTechName(param(1)));
  if (key == "loc_chat_corps_notice_5") return tr(key, GetTechName(param(0)));
  if (key == "loc_chat_corps_notice_6" || key == "loc_chat_corps_notice_7")
    return tr(key, param(0), GetCorpsJobName(ToNumber(param(1).raw)));
  return tr(key, line.params);
}

std::string GetChatEquipName(const EquipRecord& equip) {
  if (!IsEquipInTables(equip)) return "";
  return GetEquipNameQualityRichColor(ExtendEquipData(equip).quality) + "[" +
         tr(Table<ct_hero_equipment>().at(equip.cfgId).name) + "]";
}

std::string GetSendTimeStr(milliseconds sendTime) {
  const auto startOfDay = [](seconds time) {
    const timeutils::Date date = timeutils::TimeStampToDate(time);
    return timeutils::DateToTimeStamp({.year = date.year, .month = date.month, .day = date.day});
  };
  const seconds today = startOfDay(timeutils::Now());
  const timeutils::Date date = timeutils::TimeStampToDate(floor<seconds>(sendTime));
  // These four texts are formats such as "%02d:%02d".
  if (sendTime >= today) return fmt::sprintf(tr("loc_chat_time_show1"), date.hour, date.min);
  // An hour before midnight is still yesterday, and the start of that day is the limit: on 10
  // March this takes in all from 00:00 on 9 March.
  if (sendTime >= startOfDay(today - 1h)) return fmt::sprintf(tr("loc_chat_time_show2"), date.hour, date.min);
  if (date.year == timeutils::TimeStampToDate(today).year)
    return fmt::sprintf(tr("loc_chat_time_show3"), date.month, date.day, date.hour, date.min);
  return fmt::sprintf(tr("loc_chat_time_show4"), date.year, date.month, date.day, date.hour, date.min);
}

}  // namespace game
