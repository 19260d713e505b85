#include "screens/heroes/recruit/hero_choice.h"
#include "screens/heroes/recruit/windows_hero_choice.h"

namespace game {
namespace {

class WindowCommonHeroSure final : public HeroSureWindow<CommonHeroSureParams> {
  void Confirm() override {
    const auto handOver = params.callBack;  // a copy, as it may open the window anew
    if (handOver) handOver(params.modelId, WhileOpen([this] { GoBack(); }));
  }
};

}  // namespace
REGISTER_WINDOW(CommonHeroSure, WindowCommonHeroSure);

}  // namespace game
