/*
 * Asks for confirmation of a pool's featured hero and sends the choice.
 */
#include "records/heroes/data_hero_recruit.h"
#include "screens/heroes/recruit/hero_choice.h"
#include "screens/heroes/recruit/windows_hero_choice.h"

namespace game {
namespace {

class WindowChangeHeroSureLayer2 final : public HeroSureWindow<ChangeHeroSure2Params> {
  void Confirm() override {
    // The reply announces the choice even if this window has gone by then; closing it and running
    // the opener's callback are left to WhileOpen.
    RequestSRecruitHero(params.selectPoolId, params.modelId,
                        [close = WhileOpen([this] { CloseAfter(params.callBack); })] {
                          AnnounceHeroChoice();
                          close();
                        });
  }
};

}  // namespace
REGISTER_WINDOW(ChangeHeroSure2, WindowChangeHeroSureLayer2);

}  // namespace game
