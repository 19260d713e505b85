/*
 * Reads a talent's attributes out of four parallel table columns, whose parts are separated by
 * "|", and looks up what a hero has of each. The values are those of the moment of the call, so a
 * comparison needs one call before the raise and one after.
 */
#include "screens/heroes/growth/hero_talent.h"
#include <fmt/core.h>
#include "core/rounding.h"
#include "core/text/stringutils.h"

namespace game {
namespace {

std::vector<std::string> SplitColumn(const std::string& column) {
  // An empty column has no parts, which leaves the row without attributes.
  return column.empty() ? std::vector<std::string>() : split(column, "|");
}

double GetValue(const HeroState& hero, int64_t attrType) {
  if (attrType == HeroAttribute::Hp) return GetHeroHpValue(hero).total;
  if (attrType == HeroAttribute::Attack) return RoundUp(GetHeroBaseAttack(hero).total);
  return GetHeroAwakeAddAttr(hero, attrType);
}

}  // namespace

std::string_view TalentAttribute::Unit() const {
  constexpr int64_t inPercent = 1;
  // These two types are percentages whatever their value type says.
  const bool isAlwaysInPercent = attrType == 1106 || attrType == 1107;
  return attrValueType == inPercent || isAlwaysInPercent ? "%" : "";
}

std::string TalentAttribute::SignedValue() const {
  constexpr int64_t reduction = 1103;
  // Value type 1 with "5" gives "+5%"; value type 1103 with "2" gives "-2", or "-2%" if the
  // attribute is 1106 or 1107.
  return fmt::format("{}{}{}", attrValueType == reduction ? '-' : '+', attrValue, Unit());
}

std::vector<TalentAttribute> GetTalentAttributes(const ct_hero_awake& talent) {
  const auto types = SplitColumn(talent.attribute_type), keys = SplitColumn(talent.desc),
             shows = SplitColumn(talent.attribute_show), values = SplitColumn(talent.attribute_value);
  std::vector<TalentAttribute> attributes;
  // The shortest column sets the count: with three types but two values, the third type is left
  // out.
  for (size_t i = 0; i < std::min({types.size(), keys.size(), shows.size(), values.size()}); ++i) {
    attributes.push_back({ToNumber(types[i]), keys[i], ToNumber(shows[i]), values[i]});
  }
  return attributes;
}

std::map<int64_t, double> GetTalentAttributeValues(const HeroState& hero, const ct_hero_awake& talent) {
  std::map<int64_t, double> values;
  for (const TalentAttribute& raised : GetTalentAttributes(talent)) {
    // The map is ordered by type, not as in the row, and a type listed twice keeps a single entry.
    values[raised.attrType] = GetValue(hero, raised.attrType);
  }
  return values;
}

}  // namespace game
