/// The parts of an award as icons of their own kinds. Where there are only items and resources, ui/reward_icons.h does.
#pragma once
#include "protocol/common.h"
#include "ui/view.h"

namespace game {

struct AwardEntry {
  enum Kind { Hero, Item, Resource, Exp, BattlePassExp } kind;
  int64_t id = 0;     // of the hero's model, the item or the resource's icon
  int64_t count = 0;  // a hero's stars
};
/// Those of these kinds, kind after kind. Resources and experience of 0 are left out.
std::vector<AwardEntry> ListAward(const Award& award, std::initializer_list<AwardEntry::Kind> kinds);

/// Loads the layout of its kind into the node. Returns its name.
std::string DrawAwardIcon(const View& icon, const AwardEntry& entry);
void ShowAwardTip(const View& icon, const AwardEntry& entry);

}  // namespace game
