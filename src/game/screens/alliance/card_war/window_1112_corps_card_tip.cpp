/*
 * Shows the owner of one city of the card war and offers to look at the city or to attack it. The
 * skin of the window decides between three cases: the player's own city, that of an ally and that
 * of an enemy. The attack is checked here for a fallen city and for attempts left before the
 * request goes out.
 */
#include "screens/alliance/card_war/window_1112_corps_card_tip.h"
#include "core/own_player.h"
#include "core/text/localization.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_card.h"
#include "records/player/data_visit.h"
#include "shared/players/player_icons.h"
#include "ui/board.h"
#include "ui/buttons.h"
#include "ui/window.h"

namespace game {
namespace {

/// A board beside the city. A touch anywhere closes it.
class WindowCorpsCardTip final : public Window<CorpsCardTipParams> {
 public:
  WindowCorpsCardTip() : Window("corps_rockover_battle_build_details_tips.ani") {
    SetZOrderLayer(2);
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
    Text("attack_anim/btn_label", tr("loc_corps_table_button_attack"));
    OnButtonShownBy(*this, "view_anim", "zhencha",
                    [this] { RequestVisitOtherCity(Owner().playerId, WindowId::CorpsCardMap); });
    OnButtonShownBy(*this, "attack_anim", "gongji", [this] { Attack(); });
  }

 private:
  const PlayerSummary& Owner() const { return *params.city.player; }
  bool IsDead() const { return params.city.currScore <= 0; }

  void OnOpen() override {
    OpenBoardAt(*this, params.position);
    Play("", "Animation");
  }

  void UpdateUI() override {
    const View allianceName = At("corps_name");
    UpdatePlayerHeadAndFrame(At("player_head_anim"), Owner());
    UpdateAllianceIconAndName(At("badge_corps"), &params.alliance, &allianceName);
    Text("player_name", Owner().name);
    Text("player_fighting", fmt::format("{{T=rich/icon_fighting_capacity_12.png}} {}", Owner().power));
    Skin("attack_anim", IsDead() ? "grey_xc1" : "red_xc1");
    // Comes before the test for an ally, because the player belongs to his own alliance and would
    // otherwise count as one.
    if (IsOwnPlayer(Owner().playerId)) return Skin("", "btn0");
    const bool isAlly = Owner().alliId == gCorpsData.corpsId;
    Skin("", isAlly ? "btn1" : "btn2");
    Text("view_anim/btn_label", tr(isAlly ? "loc_corps_table_button_visit" : "loc_corps_table_button_detection"));
  }

  void Attack() {
    // The button is grey then but can still be pressed, so the press has to be ignored here.
    if (IsDead()) return;
    if (gCorpsCard.atkCount <= 0) return Warn("loc_h3o_times_left_none");
    // The city is copied into the callback, which therefore does not depend on the params of a
    // window that is closing.
    CloseAfter([city = params.city] { RequestCorpsCardBattle(city); });
  }
};

}  // namespace
REGISTER_WINDOW(CorpsCardTip, WindowCorpsCardTip);

}  // namespace game
