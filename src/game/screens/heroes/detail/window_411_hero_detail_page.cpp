/*
 * Holds the helpers that the detail pages share: the state to draw for the current choice, the way
 * to the headquarters, and small drawing aids.
 */
#include "screens/heroes/detail/window_411_hero_detail_page.h"
#include <array>
#include "core/events.h"
#include "core/row_or_blank.h"
#include "core/scenes.h"
#include "host/enums.h"
#include "shared/guide/guide_focus.h"
#include "shared/heroes/hero_tips.h"
#include "ui/controls/progress_bar.h"

namespace game {

HeroState HeroDetailChoice::State() const {
  const Hero* hero = Owned();
  return hero ? ToHeroState(*hero) : ToHeroState(RowOrBlank<ct_hero>(modelId));
}

void GoToHeadquarters(WindowBase& detail) {
  constexpr auto city = host::SCENE_TYPE::SCENE_MAIN_CITY;
  constexpr int64_t headquarters = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base;
  // Both windows close before the view moves. In another scene the focus has to wait, so it is
  // handed over with the change of scene.
  detail.GoBack();
  CloseWindow(WindowId::HeroList);
  if (IsInScene(city)) return FocusOneBuilding(headquarters);
  ReplaceScene(city, JumpSceneBack{[] { FocusOneBuilding(headquarters); }});
}

void ShowSkillTipsIfAny(const View& parent, const HeroState& hero, int64_t skillIdx) {
  if (GetHeroSkillState(hero, skillIdx).skillId != 0) ShowHeroSkillTips(parent, hero, skillIdx);
}

void ShowBar(const View& bar, int64_t reached, int64_t goal) {
  DrawProgressBar(bar, bar.Parent().SizeOf().width, reached, goal);
}

std::string_view GetGradeSkin(int64_t grade) {
  static constexpr std::array skins{"initial", "green", "blue", "purple", "orange", "red", "gold"};
  // Values out of range take the nearest end: -1 gives "initial" and 9 gives "gold".
  return skins[std::clamp<int64_t>(grade, 0, std::ssize(skins) - 1)];
}

}  // namespace game
