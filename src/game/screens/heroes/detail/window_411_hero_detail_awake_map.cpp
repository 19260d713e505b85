/*
 * Draws the talent map and moves it, by itself to a selected node or along with a finger. Learned
 * levels come from the hero's data on each draw, and the page hands in the selection. The map's
 * position is the only thing that moving changes, and both ways of moving pass through
 * KeepWithinLimits. A drag has to begin with BeginDrag, which stores the position that FollowDrag
 * adds the distance to.
 */
#include "screens/heroes/detail/window_411_hero_detail_awake_map.h"
#include <array>
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "shared/heroes/hero_icon.h"
#include "tables/ct_hero_skill.h"
#include "ui/motion.h"

namespace game {
namespace {

constexpr std::string_view talentIcons = "equip_prop_icon";
// In the order of the roads: road 1 takes the first key. There must be a key for each road up to
// AwakeRoad::LastTalents.
constexpr std::array roadNameKeys{"loc_hero_waken_road_name_def", "loc_hero_waken_road_name_atk",
                                  "loc_hero_waken_road_name_ass"};

}  // namespace

int64_t GetLearnedLevel(const HeroState& hero, int64_t road) {
  if (hero.heroData) return GetHeroAwakeLevelByType(hero.heroData->heroId, road);
  // Without data the hero stands for a model at its best: the skill's road ends at 1, a talent
  // road at MaxLevel.
  return road == AwakeRoad::Skill ? 1 : AwakeRoad::MaxLevel;
}

int64_t CountCompleteRoads(const HeroState& hero) {
  int64_t count = 0;
  for (int64_t road = 1; road <= AwakeRoad::LastTalents; ++road) {
    if (GetLearnedLevel(hero, road) >= AwakeRoad::MaxLevel) ++count;
  }
  return count;
}

void DrawTalentIcon(const View& icon, const HeroState& hero, const AwakeNode& talent, std::string_view skin) {
  icon.Skin("", skin);
  const ct_hero_awake* row = GetHeroAwakeCfg(hero.heroConfig->hero_id, talent.road, talent.level);
  // Without a row the skin is still set and the picture stays as it was.
  if (row) icon.Picture("icon", row->icon);
}

void DrawAwakeSkillIcon(const View& icon, const HeroState& hero) {
  icon.Skin("", GetLearnedLevel(hero, AwakeRoad::Skill) > 0 ? "eff" : "eff_grey");
  if (const ct_hero_skill* skill = Table<ct_hero_skill>().row(hero.heroConfig->skill1_id)) {
    icon.Picture("icon", skill->icon);
  }
}

AwakeMap::AwakeMap(Screen& screen, const View& area)
    : screen_(screen), map_(area, "popup_411_awake_map.ani"), center_(area.FromScreen("", GetScreenCenter())) {
  // Paired with the release in the destructor, so the icons' frames are held as long as the map
  // exists.
  host::NEAnimManager::useSpriteframesFromPath(talentIcons);
  map_.Place("", center_);
}

AwakeMap::~AwakeMap() { host::NEAnimManager::unuseSpriteframesFromPath(talentIcons); }

View AwakeMap::IconOf(const AwakeNode& node) const {
  return node.IsSkill() ? map_.At("skill") : map_.At(GetHeroAwakeTalentColor(node.road), node.level);
}

void AwakeMap::Draw(const HeroState& hero, std::optional<AwakeNode> selected) const {
  for (int64_t road = 1; road <= AwakeRoad::LastTalents; ++road) {
    const std::string color = GetHeroAwakeTalentColor(road);
    const int64_t learned = GetLearnedLevel(hero, road);
    map_.Text(color + "_label", tr(roadNameKeys[road - 1]));
    for (int64_t level = 1; level <= AwakeRoad::MaxLevel; ++level) {
      const AwakeNode talent{road, level};
      map_.At(color + "_line", level).Skin("", level <= learned + 1 ? color : "white");
      // An empty selection equals no talent, so nothing is marked then.
      DrawTalentIcon(IconOf(talent), hero, talent,
                     GetHeroAwakeTalentIconSkin({road, level, level <= learned, talent == selected}));
    }
  }
  DrawAwakeSkillIcon(map_.At("skill"), hero);
  map_.Text("skill/number_label", fmt::format("{}/{}", CountCompleteRoads(hero), AwakeRoad::LastTalents));
}

void AwakeMap::MoveTo(const AwakeNode& node) {
  // Shifts the map by the distance from the icon to the middle of the screen. With the map at x
  // 500, the icon at 900 and the middle at 640, the target is 240, before the limits are applied.
  const Offset map = map_.PositionOf(), icon = IconOf(node).OnScreen(), center = GetScreenCenter();
  Motion(screen_, map_).MoveTo(KeepWithinLimits({map.x + center.x - icon.x, map.y + center.y - icon.y}), 200ms);
}

void AwakeMap::FollowDrag(const Drag& drag) {
  constexpr double tapSlack = 10;
  // A press that wavers by a few units stays a tap: it neither moves the map nor stops a motion
  // under way.
  if (!drag.IsBeyond(tapSlack)) return;
  Motion(screen_, map_).Stop();
  // Reckoned from the start of the drag, not from the last position, so the limits cutting off a
  // step do not make the map drift from the finger.
  map_.Place("", KeepWithinLimits({dragStart_.x + drag.Distance().x, dragStart_.y + drag.Distance().y}));
}

Offset AwakeMap::KeepWithinLimits(Offset position) const {
  const auto keep = [scale = map_.Node().getScale()](double value, double center, double size, double screen) {
    // How far the map may go to either side of the middle. A width of 2000 on a screen of 1200
    // leaves 400 each way, so a middle of 600 allows 200 to 1000. A map smaller than the screen
    // gets 0 and stays centred, and the range given to clamp never turns round.
    const double room = std::max((size * scale - screen) / 2, 0.0);
    return std::clamp(value, center - room, center + room);
  };
  const Size size = map_.SizeOf(), screen = GetScreenSize();
  return {keep(position.x, center_.x, size.width, screen.width),
          keep(position.y, center_.y, size.height, screen.height)};
}

}  // namespace game
