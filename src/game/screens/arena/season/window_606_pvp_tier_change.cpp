/*
 * Announces a change of tier with an animation, a sound and a text, while showing the old tier's
 * icon beside the new tier. Both tiers are read from gBattleData, so they have to be set before
 * the window opens.
 */
#include "core/text/localization.h"
#include "host/enums.h"
#include "host/sound.h"
#include "records/battle/data_battle.h"
#include "screens/arena/season/season.h"
#include "ui/window.h"

namespace game {
namespace {

// A higher number is a higher tier: from 5 to 4 is a demotion, from 4 to 5 a promotion. Equal
// tiers count as a promotion.
bool IsDemotion() { return gBattleData.pvpFromTier > gBattleData.pvpToTier; }

/// The notice of a promotion or a demotion. Any touch closes it.
class WindowPvpTierChange final : public WindowBase {
 public:
  WindowPvpTierChange() : WindowBase("ui_junxianshengji.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
  }

 private:
  void OnOpen() override {
    using namespace host::ENUM_SOUND_INDEX;
    Play("", IsDemotion() ? "rankdown" : "rankup");
    host::SoundManager::PlayEffect(IsDemotion() ? MUSIC_RANK_DOWN : MUSIC_RANK_UP);
  }

  void UpdateUI() override {
    Text("titleLabel", tr(IsDemotion() ? "loc_military_rank_demote_desc" : "loc_military_rank_promote_desc"));
    ShowTierIcon(At("lastRankIcon"), gBattleData.pvpFromTier);
    ShowTier(*this, gBattleData.pvpToTier, {.icon = "rankIcon", .name = "contentLabel"});
  }
};

}  // namespace
REGISTER_WINDOW(PvpTierChange, WindowPvpTierChange);

}  // namespace game
