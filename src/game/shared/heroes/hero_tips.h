/// Tips about heroes: their card, what their numbers are made of, their skills. Each stands beside the node that it is
/// given first.
#pragma once
#include "records/heroes/data_hero_attributes.h"
#include "ui/tip.h"

namespace game {

struct HeroTips {
  std::optional<int64_t> star = {};        // the model's first one when absent
  const BattleHero* reportHero = nullptr;  // of a battle report: its star, and the pieces that it wore
  bool isRight = false;                    // in a report, the card stands to the right of a piece's tip
  Offset offsetPos = {};
  std::optional<Offset> bgAnchorPoint = {};
};
void ShowHeroTips(const View& parent, int64_t heroModelId, const HeroTips& tips = {});

/// Five numbers of the hero, each with a tip of its own.
void ShowHeroAttrDetailTips(const View& parent, const HeroState& hero, Offset offsetPos = {});
/// What the level, the star, the equipment and all the others add to one number, a HeroAttribute.
void ShowHeroAttrTips(const View& parent, const HeroState& hero, int64_t attributeId, Offset offsetPos = {});
/// Skill 1 or 2 at the hero's level.
void ShowHeroSkillTips(const View& parent, const HeroState& hero, int64_t skillIdx, Offset offsetPos = {});

}  // namespace game
