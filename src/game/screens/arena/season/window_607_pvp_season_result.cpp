#include "core/text/localization.h"
#include "records/battle/data_battle.h"
#include "screens/arena/season/season.h"
#include "ui/window.h"

namespace game {
namespace {

/// The tier in which the player has ended the last season, and the one that he takes into the new one.
class WindowPvpSeasonResult final : public WindowBase {
 public:
  WindowPvpSeasonResult() : WindowBase("ui_military_rank_settle_accounts_pvp.ani") {
    SetCloseableMask(true);
    Text("tips_label", "继承上赛季段位");
    Text("btn_anim/btn_label", "开启新赛季");
    ClosesOn("kaiqi");
  }

  void GoBack() override {
    WindowBase::GoBack();
    OpenWindow(WindowId::PvpNewReward);
  }

 private:
  void UpdateUI() override {
    Text("name_label", Local::GetRankName(gBattleData.pvpFromSeasonTier) + "赛季段位继承");
    ShowTier(*this, gBattleData.pvpFromSeasonTier, {.icon = "last_rank_icon", .name = "rank_label1"});
    ShowTier(*this, gBattleData.pvpToSeasonTier, {.icon = "rank_icon", .name = "rank_label2"});
  }
};

}  // namespace
REGISTER_WINDOW(PvpSeasonResult, WindowPvpSeasonResult);

}  // namespace game
