/// Every text that the player reads, in the player's language.
#pragma once
#include <fmt/format.h>
#include <concepts>
#include "core/core.h"

namespace game {

/// Makes what a player has written safe inside a text of ours: no label finds a mark in it, and a line break becomes a
/// space (player_lines.h keeps those). Text, tr and fmt::format do it by themselves.
std::string BreakMarks(const PlayerText& text);
std::vector<std::string> BreakMarks(const std::vector<PlayerText>& texts);

std::string tr(std::string_view key, const std::vector<std::string>& arguments);
std::string tr(std::string_view key, const std::vector<PlayerText>& arguments);
inline std::string TextOf(std::string_view text) { return std::string(text); }
inline std::string TextOf(std::integral auto number) { return std::to_string(number); }
std::string TextOf(double number);  // a whole one without a fraction
std::string TextOf(const std::same_as<PlayerText> auto& text) { return BreakMarks(text); }
/// The text of a key with the arguments put in: `tr("loc_hero_level", hero.level)`.
template <class... Arguments> std::string tr(std::string_view key, const Arguments&... arguments) {
  return tr(key, std::vector<std::string>{TextOf(arguments)...});
}

/// Hundredths of a percent: 250 gives "2.50%".
std::string FormatProbability(int64_t hundredths);

/// The names and descriptions of what the tables number.
namespace Local {
std::string GetItemName(int64_t itemId);
std::string GetItemDesc(int64_t itemId, const std::vector<std::string>& arguments = {});
std::string GetCommanderName(int64_t heroModelId);  // of a hero, too
std::string GetCommanderDesc(int64_t heroModelId);
std::string GetCommanderAlias(int64_t heroModelId);
std::string GetCommanderRecruitPoolName(int64_t poolId);
std::string GetCommanderAttributeName(int64_t attributeId);
std::string GetCommanderSkillName(int64_t skillId);  // of a hero's skill, too
std::string GetCommanderSkillDesc(int64_t skillId);
std::string GetHeroSkillDesc(int64_t skillId);  // a description script: core/text/description_script.h
std::string GetRankName(int64_t rankId);        // military rank
std::string GetQualityName(int64_t quality);
/// The resource is given by the number of its icon: diamonds are 11.
std::string GetResourceNameByIcon(int64_t iconId);

/// The smallest unit that is written: at MIN, 90 seconds are 1 minute, but 30 seconds are 0 seconds.
enum class TIME_PRECISION { DAY = 1, HOUR = 2, MIN = 3, SEC = 4 };
enum class TIME_FORMAT { SHORT = 1, LONG = 2 };
/// The largest unit that is not 0 and the one below it, unless that is 0.
std::string FormatRestTime(seconds rest, TIME_PRECISION precision = TIME_PRECISION::SEC,
                           TIME_FORMAT format = TIME_FORMAT::SHORT);
}  // namespace Local

}  // namespace game

template <> struct fmt::formatter<game::PlayerText> : fmt::formatter<std::string_view> {
  template <class Context> auto format(const game::PlayerText& text, Context& context) const {
    return fmt::formatter<std::string_view>::format(game::BreakMarks(text), context);
  }
};
