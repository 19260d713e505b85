/// The parts of an award as icons of their own kinds. Where there are only items and resources,
/// shared/icons/reward_icons.h does.
#pragma once
#include "protocol/common.h"
#include "ui/lists/list.h"

namespace game {

struct AwardEntry {
  enum Kind { Hero, Item, Resource, Exp, BattlePassExp } kind;
  int64_t id = 0;  // of the hero's model, the item or the resource's icon
  int64_t count = 1;
  int64_t star = 0;  // of a hero
};
/// What the award has of these kinds, kind after kind. Resources and experience of 0 are left out.
std::vector<AwardEntry> ListAward(const Award& award, std::initializer_list<AwardEntry::Kind> kinds);

struct AwardIconLook {
  std::string_view icon = "item1";   // the node that takes the layout of the entry's kind
  std::string_view button = "item";  // the type of the button that shows its tip
};
/// As ShowRewardIcon does for a reward. Returns its name.
std::string ShowAwardIcon(const Row& place, const AwardEntry& entry, const AwardIconLook& look = {});

}  // namespace game
