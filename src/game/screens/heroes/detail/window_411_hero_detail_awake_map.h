/// The map of a hero's awakening: three roads of talents that lead to a skill. It is larger than the screen.
#pragma once
#include "records/heroes/data_hero_attributes.h"
#include "ui/drag.h"
#include "ui/placed.h"

namespace game {

/// A talent or, on AwakeRoad::Skill, the skill.
struct AwakeNode {
  int64_t road;
  int64_t level;

  bool operator==(const AwakeNode&) const = default;
  bool IsSkill() const { return road == AwakeRoad::Skill; }
};

/// The level that the hero has reached on a road: the last one for a model at its best.
int64_t GetLearnedLevel(const HeroState& hero, int64_t road);
int64_t CountCompleteRoads(const HeroState& hero);
void DrawTalentIcon(const View& icon, const HeroState& hero, const AwakeNode& talent, std::string_view skin);
void DrawAwakeSkillIcon(const View& icon, const HeroState& hero);

/// A member of its page. It starts in the middle of the screen, and never shows what lies beyond its edges.
class AwakeMap {
 public:
  AwakeMap(Screen& screen, const View& area);
  ~AwakeMap();

  void Draw(const HeroState& hero, std::optional<AwakeNode> selected) const;
  void MoveTo(const AwakeNode& node);
  void BeginDrag() { dragStart_ = map_.PositionOf(); }
  void FollowDrag(const Drag& drag);

 private:
  View IconOf(const AwakeNode& node) const;
  Offset KeepWithinLimits(Offset position) const;

  Screen& screen_;
  const Placed map_;
  const Offset center_;  // of the screen, as the map's position
  Offset dragStart_;
};

}  // namespace game
