/*
 * Explains the shield that protects a player's rank and lets him give it up. Opening turns the
 * remaining shield time of the params into a fixed end, and each redraw counts down to that end
 * and names the protection time of the player's own tier. Removal goes through a confirm dialog,
 * then a server request, and the window closes on the reply.
 */
#include "screens/arena/season/window_605_pvp_battle_shield.h"
#include "core/text/localization.h"
#include "core/window_201_confirm_dialog.h"
#include "host/data_player.h"
#include "records/battle/data_battle.h"
#include "records/player/data_player_profile.h"
#include "tables/ct_new_rank.h"
#include "ui/controls/countdown.h"
#include "ui/window.h"

namespace game {
namespace {

class WindowPvpBattleShield final : public Window<PvpBattleShieldParams> {
 public:
  WindowPvpBattleShield() : Window("popup_explain_shield_competition_season.ani") {
    SetCloseableMask(true);
    Title("loc_protect_rules_title");
    Text("rules_content_label", tr("loc_protect_rules_content_1"));
    Text("remove_btn_anim/btn_label", tr("loc_pop_button_clean"));
    ClosesOn("guanbi");
    OnButton("yichu", [this] { RemoveShield(); });
  }

 private:
  /// A second less, as the season's window shows it.
  void OnOpen() override { end_ = timeutils::Now() + params.shieldTime - 1s; }

  void UpdateUI() override {
    const ct_new_rank& tier = *GetPlayerRankData(host::DataPlayer::GetBadge()).cfg;
    Text("rules_get_time_label", tr("loc_protect_rules_get_time", tier.protect_get));
    ShowTimeLeft(*this, At("protect_time_label"), {.end = end_, .format = timeutils::FormatTimePeriod});
  }

  void RemoveShield() {
    // Two guards, since two waits follow each other: the outer covers the time the dialog is open,
    // the inner the time until the server replies.
    const Action remove = WhileOpen([this] { RequestPvpRemoveShield(WhileOpen([this] { GoBack(); })); });
    OpenWindow(ConfirmDialogParams{
        .content = tr("loc_seasons_tips_2"), .onOK = remove, .title = tr("loc_title_tips"), .isClosedByEvent = true});
  }

  seconds end_{};
};

}  // namespace
REGISTER_WINDOW(PvpBattleShield, WindowPvpBattleShield);

}  // namespace game
