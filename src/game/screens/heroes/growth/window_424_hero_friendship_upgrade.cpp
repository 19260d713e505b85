/*
 * Compares what a bond gives at its present level with what it gave one level earlier. Both
 * numbers come from the bond's own list of levels, read after the rise, so the parameters need to
 * name just the hero and the bond.
 */
#include "host/sound.h"
#include "screens/heroes/growth/hero_friendship.h"
#include "screens/heroes/growth/windows_hero_success.h"
#include "ui/window.h"

namespace game {
namespace {

/// Shows what a bond has given before its new level, and what it gives now.
class WindowHeroFriendshipUpgrade final : public Window<HeroFriendshipUpgradeParams> {
 public:
  WindowHeroFriendshipUpgrade() : Window("ui_fetters_activation_success_hero.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override {
    Play("", "appear");
    host::SoundManager::PlayEffect(ENUM_SOUND_INDEX::sound_hero_friendship_level_up);
  }

  void UpdateUI() override {
    const Hero* hero = GetHeroDataByHeroId(params.heroId);
    const std::optional<HeroBond> bond = hero ? GetHeroBond(ToHeroState(*hero), params.friendshipIdx) : std::nullopt;
    // Nothing is drawn for a missing hero or bond, or for one not yet active, because the lines
    // below read the present level and the one before.
    if (!bond || !bond->IsActive()) return;
    const bool isNew = bond->level == 1;
    Text("name_label", tr(isNew ? "loc_friendship_active_succ" : "loc_friendship_levelup_succ"));
    ShowHeroCardIcon(At("card1_icon"), {.heroModelId = hero->modelId,
                                        .level = hero->level,
                                        .stage = hero->stage,
                                        .star = hero->star,
                                        .skinName = "card"});
    Show("card1_icon/lock", hero->isLock);

    const BondAddition now = GetBondAddition(bond->At(bond->level));
    // A bond now at level 3 compares levels 3 and 2. At level 1 it gave nothing before, so 0 is
    // used and level 0 is not looked up.
    const double before = isNew ? 0 : GetBondAddition(bond->At(bond->level - 1)).value;
    Text("desc_label1", GetBondAdditionText(now.isHp, TextOf(before)));
    Text("desc_label2", TextOf(now.value));
  }
};

}  // namespace
REGISTER_WINDOW(HeroFriendshipUpgrade, WindowHeroFriendshipUpgrade);

}  // namespace game
