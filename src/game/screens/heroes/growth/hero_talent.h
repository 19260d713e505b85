/// What a talent of the awakening raises, as screens list it.
#pragma once
#include "records/heroes/data_hero_attributes.h"

namespace game {

struct TalentAttribute {
  int64_t attrType;       // a HeroAttribute, or one that only battles know
  std::string attrDesc;   // the key of its name
  int64_t attrValueType;  // how it is written
  std::string attrValue;

  std::string_view Unit() const;  // "%" or ""
  /// "+120", "-2%"
  std::string SignedValue() const;
};
/// The attributes of which the row has all four parts, in its order.
std::vector<TalentAttribute> GetTalentAttributes(const ct_hero_awake& talent);

/// What the hero has now of each that the talent raises: its health, its attack, and of any other the sum of its
/// talents.
std::map<int64_t, double> GetTalentAttributeValues(const HeroState& hero, const ct_hero_awake& talent);

}  // namespace game
