/*
 * Turns keys and numbers into the texts that the player reads: lookups end in the tr that takes
 * strings, which asks the script handler. Names and descriptions build their key from a family and
 * a number, while resources find theirs in a small table. What players wrote goes through
 * BreakMarks before it becomes an argument, so that it cannot act as a mark in the label around
 * it. The rest time is split, stripped of what is finer than the precision, and only then put into
 * words.
 */
#include "core/text/localization.h"
#include "core/tables.h"
#include "core/text/player_lines.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/game_script_handler.h"
#include "host/utf8.h"
#include "tables/ct_commander_skill.h"

namespace game {
namespace {

// The number is appended as it is: "loc_item_name_" and 7 ask for "loc_item_name_7".
std::string Numbered(std::string_view family, int64_t id, const std::vector<std::string>& arguments = {}) {
  return tr(fmt::format("{}{}", family, id), arguments);
}

struct ResourceName {
  int64_t iconId;
  std::string_view key;
};
// Searched from the top by icon number, so the numbers may have gaps, and two icons may share a
// key.
constexpr ResourceName resourceNames[] = {
    {1, "loc_gold"},
    {2, "loc_wood"},
    {3, "loc_petroleum"},
    {4, "loc_steel"},
    {6, "loc_corps_contribution"},
    {11, "loc_diamond"},
    {12, "loc_diamond"},
    {21, "loc_medal"},
    {22, "loc_reputation"},
    {30, "loc_h3omedal"},
    {100, "loc_provide_energy"},
    {101, "loc_exp"},
};

/// Some control characters begin a new line, as a mark does.
bool IsControl(char32_t character) {
  constexpr host::utf8::Range controls[] = {{0, 0x1F}, {0x7F, 0x9F}, {0x2028, 0x2029}};
  return std::ranges::any_of(controls, [=](const auto& range) { return range.contains(character); });
}

}  // namespace

// Breaks every brace, as one alone may begin a mark with what comes behind the text.
std::string BreakMarks(const PlayerText& text) {
  constexpr std::string_view zeroWidthSpace = "\u200B";
  // Repaired first, so that each step below takes a whole character and copies valid bytes.
  const std::string valid = ToValidUtf8(text.raw);
  std::string broken;
  for (std::string_view rest = valid; !rest.empty();) {
    const std::string_view before = rest;
    const bool isControl = IsControl(host::utf8::TakeCharacter(rest));
    // What TakeCharacter took off the front is the difference in size between before and rest.
    broken += isControl ? " " : before.substr(0, before.size() - rest.size());
    // In valid UTF-8 this byte is never part of a longer character, so looking at the last byte
    // finds real braces only.
    if (broken.back() == '{') broken += zeroWidthSpace;
  }
  return broken;
}

std::string BreakMarksByLine(const PlayerText& text) {
  std::vector<std::string> lines;
  // Split first, as BreakMarks would turn the line feeds into spaces. A carriage return still
  // becomes one: "a\r\nb" gives "a \nb".
  for (const std::string& line : split(text.raw, "\n")) lines.push_back(BreakMarks(PlayerText(line)));
  return fmt::to_string(fmt::join(lines, "\n"));
}

std::vector<std::string> BreakMarks(const std::vector<PlayerText>& texts) {
  std::vector<std::string> broken;
  for (const PlayerText& text : texts) broken.push_back(BreakMarks(text));
  return broken;
}

std::string tr(std::string_view key, const std::vector<std::string>& arguments) {
  return host::GameScriptHandler::translate(key, arguments);
}

std::string tr(std::string_view key, const std::vector<PlayerText>& arguments) {
  // The broken texts are plain strings, so this reaches the overload above and not itself.
  return tr(key, BreakMarks(arguments));
}

// Fourteen digits hide what rounding adds: 0.1 + 0.2 reads as 0.3.
std::string TextOf(double number) { return number == 0 ? "0" : fmt::format("{:.14g}", number); }

std::string FormatProbability(int64_t hundredths) {
  return fmt::format("{:.2f}%", static_cast<double>(hundredths) / 100);
}

namespace Local {

std::string GetItemName(int64_t itemId) { return Numbered("loc_item_name_", itemId); }
std::string GetItemDesc(int64_t itemId, const std::vector<std::string>& arguments) {
  return Numbered("loc_item_desc_", itemId, arguments);
}
std::string GetCommanderName(int64_t heroModelId) { return Numbered("loc_hero_name_", heroModelId); }
std::string GetCommanderDesc(int64_t heroModelId) { return Numbered("loc_commander_desc_", heroModelId); }
std::string GetCommanderAlias(int64_t heroModelId) { return Numbered("loc_hero_alias_", heroModelId); }
std::string GetCommanderRecruitPoolName(int64_t poolId) { return Numbered("loc_commander_recruit_pool_", poolId); }
std::string GetCommanderAttributeName(int64_t attributeId) { return Numbered("loc_commander_attribute_", attributeId); }
std::string GetCommanderSkillName(int64_t skillId) { return Numbered("loc_hero_skill_name_", skillId); }
std::string GetCommanderSkillDesc(int64_t skillId) {
  const ct_commander_skill& skill = Table<ct_commander_skill>().at(skillId);
  // The arguments stand in the skill's own row: "10|20" gives two. An empty cell still gives one,
  // which is empty.
  return Numbered("loc_commander_skill_desc_", skillId, split(skill.skill_desc_params, "|"));
}
std::string GetHeroSkillDesc(int64_t skillId) { return Numbered("loc_hero_skill_desc_", skillId); }
std::string GetRankName(int64_t rankId) { return Numbered("loc_military_rank_", rankId); }
std::string GetQualityName(int64_t quality) { return Numbered("loc_quality_", quality); }

std::string GetResourceNameByIcon(int64_t iconId) {
  const auto found = std::ranges::find(resourceNames, iconId, &ResourceName::iconId);
  // An icon that is not listed asks for the empty key, so the caller gets whatever translate
  // returns for that.
  return tr(found == std::end(resourceNames) ? "" : found->key);
}

std::string FormatRestTime(seconds rest, TIME_PRECISION precision, TIME_FORMAT format) {
  timeutils::Period period = timeutils::SplitPeriod(rest);
  // Finer units are cut off, not rounded: at MIN, 119 seconds are 1 minute. This relies on the
  // precisions being numbered from coarse to fine.
  if (precision < TIME_PRECISION::SEC) period.sec = 0;
  if (precision < TIME_PRECISION::MIN) period.min = 0;
  if (precision < TIME_PRECISION::HOUR) period.hour = 0;

  const auto unit = [format](int64_t count, const std::string& key) {
    return TextOf(count) + tr(format == TIME_FORMAT::LONG ? key + "_long" : key);
  };
  const auto unlessZero = [&unit](int64_t count, const std::string& key) { return count > 0 ? unit(count, key) : ""; };
  // Only the unit directly below is looked at: 1 day and 5 minutes is written as 1 day, since its
  // hours are 0.
  if (period.day > 0) return unit(period.day, "loc_day") + unlessZero(period.hour, "loc_hour");
  if (period.hour > 0) return unit(period.hour, "loc_hour") + unlessZero(period.min, "loc_minute");
  if (period.min > 0) return unit(period.min, "loc_minute") + unlessZero(period.sec, "loc_second");
  // Also reached when the precision has cleared everything: 5 hours at DAY are written as 0
  // seconds.
  return unit(period.sec, "loc_second");
}

}  // namespace Local
}  // namespace game
