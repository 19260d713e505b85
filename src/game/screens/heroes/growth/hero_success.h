/// What the celebrations of windows_hero_success.h have in common.
#pragma once
#include "screens/heroes/growth/hero_material.h"
#include "screens/heroes/growth/windows_hero_success.h"
#include "ui/window.h"

namespace game {

/// A celebration. When the player has left it, he is shown the `returnAward` of its parameters.
template <class Params> class HeroSuccessWindow : public Window<Params> {
 public:
  void GoBack() override {
    this->CloseAfter([this] {
      ShowReturnedGoods(this->params.returnAward);
      OnLeave();
    });
  }

 protected:
  /// It cannot be left before the animation has ended.
  HeroSuccessWindow(const char* layout, const char* animation) : Window<Params>(layout), animation_(animation) {}

  void OnOpen() override { this->PlayOpening(animation_); }
  /// Called after the award was shown, and before the window closes.
  virtual void OnLeave() {}

  /// For a celebration that lies over a dimmed screen.
  void CloseAtAnyTouch() {
    this->SetNeedMask(true);
    this->SetCloseableMask(true);
    this->SetClickBoundBoxEmpty();
  }

 private:
  const char* const animation_;
};

/// The layout of the windows that show a skill before and after.
inline constexpr const char* skillUpgradeLayout = "ui_skill_upgrade_eff_hero.ani";

struct ShownSkill {
  int64_t skillId;
  int64_t level;
  std::string afterName = {};
};
/// The nodes of these names followed by 1 or 2: "skill_icon", "lv_label" and "name_label".
void ShowSkillSide(const View& pair, int64_t side, const ShownSkill& skill);
/// Both sides, for a skill of the model.
void ShowSkillRaise(const View& pair, int64_t modelId, const HeroSkillRaise& raise);
int64_t GetHeroSkillId(int64_t modelId, int64_t skillIdx);

}  // namespace game
