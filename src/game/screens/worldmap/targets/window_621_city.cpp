/*
 * Builds the card for a tapped player city in one of three variants, chosen by how the owner
 * stands to the player: his own city, an ally's, or anyone else's. The common base draws owner,
 * alliance, power, defenders and the defence bar, while each variant wires its own buttons in its
 * constructor and names the animation that shows them. Marches and rallies leave through the page
 * base, which opens the troop list and then closes the card.
 */
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/window_201_confirm_dialog.h"
#include "records/player/data_player.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/slg_openers.h"
#include "screens/worldmap/targets/window_621_page.h"
#include "shared/players/player_icons.h"
#include "shared/players/profile_openers.h"

namespace game {
namespace {

/// The owner, and how well his city is defended.
class CityPage : public TargetPage {
 protected:
  explicit CityPage(const TargetCard& card) : TargetPage(card) {
    OnButton("morale", [](const Button& bar) { ShowSLGDefTips(bar.view.Parent()); });
  }

  // The ally and enemy layouts keep this button at different paths, so the caller passes the path
  // for the label, while the name of the click is the same in both.
  void OffersProfile(std::string_view button) {
    At(button).Text("btn_label", tr("loc_slg_map_button_details"));
    OnButton("xiangqing", [this] { OpenOtherPlayerInfoWindow(unit.city->pid); });
  }

 private:
  void UpdateUI() override {
    const PlayerSummary* known = GetSLGPlayerById(unit.city->pid);
    // An owner who is not found is drawn from a default PlayerSummary, so the lines below need no
    // null test for him. The alliance is looked up separately and may be missing too, which
    // empties its label.
    const PlayerSummary owner = known ? *known : PlayerSummary{};
    const AllianceSummary* alliance = GetSLGUnionById(owner.alliId);
    Text("name_label", owner.name);
    DrawPower("loc_slg_power", owner.power);
    Text("corps_label2", alliance ? TextOf(alliance->name) : "");
    Text("queue_label", "x" + TextOf(unit.city->defendCount));
    UpdateDefenseBar();
    UpdatePlayerHeadAndFrame(At("player_anim"), owner, "world_chat");
  }

  void UpdateDefenseBar() const {
    constexpr int64_t mostDefenseRow = 413, fullWidth = 150;
    const int64_t defense = unit.city->defense, most = ToCount(GetSLGCfgById(mostDefenseRow));
    // Multiplies before dividing so that the integer division loses little: a defence of 500 out
    // of 2000 gives 500 * 150 / 2000, which is 37 after rounding down. The clamp keeps the bar
    // within its 150, and a maximum of zero or less gives an empty bar instead of a division by
    // zero.
    const int64_t width = most > 0 ? std::clamp<int64_t>(FloorDiv(defense * fullWidth, most), 0, fullWidth) : 0;
    Text("morale_anim/morale_label2", fmt::format("{}/{}", defense, most));
    Width("morale_anim/bar", static_cast<double>(width));
    Height("morale_anim/bar", 12);
  }
};

class OwnCityPage final : public CityPage {
 public:
  explicit OwnCityPage(const TargetCard& card) : CityPage(card) {
    Text("player_btn_anim1/btn_label", tr("loc_slg_back"));
    OnButton("jidi", [] { QuitSLGMap(); });
    OffersSupportList();
  }

 private:
  std::string Animation() const override { return "player"; }
};

class AllyCityPage final : public CityPage {
 public:
  explicit AllyCityPage(const TargetCard& card) : CityPage(card) {
    // Label and action test the same id, so they agree: nonzero recalls that march, zero sends a
    // reinforcement. The id is copied because the card is gone by the time the button is pressed.
    const int64_t marchId = card.params.marchId;
    Text("ally_btn_anim2/btn_label", tr(marchId != 0 ? "loc_slg_recall" : "loc_slg_map_button_reinforce"));
    OnButton("yuanzhu", [this, marchId] { marchId != 0 ? Recall(marchId) : AttackMarch(SLGAtkType::reinforce); });
    OffersProfile("ally_btn_anim1");
    OffersSupportList();
  }

  void Unfold() override {
    CityPage::Unfold();
    // Pushed right after the animation is started, not from the callback at its end.
    PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_slg_ally_ui);
  }

 private:
  std::string Animation() const override { return "ally"; }

  void Recall(int64_t marchId) const {
    // The march turns back only after the player agrees. The callback holds nothing but the id,
    // because this card closes as soon as the question is open.
    OpenWindow(ConfirmDialogParams{.content = tr("loc_activity_slg_king_war_tips_5"),
                                   .onOK = [marchId] { RequestSLGRetreat(marchId); }});
    Close();
  }
};

class EnemyCityPage final : public CityPage {
 public:
  explicit EnemyCityPage(const TargetCard& card) : CityPage(card) {
    Text("enemy_btn_anim2/btn_label", tr("loc_guild_gather"));
    Text("enemy_btn_anim3/btn_label", tr("loc_corps_table_button_attack"));
    // The check runs at the press, so the button stays visible outside the king war and answers
    // with a warning.
    OnButton("jijie", [this] {
      if (CheckMayAttack()) Rally();
    });
    OnButton("jingong", [this] {
      if (CheckMayAttack()) AttackMarch(SLGAtkType::attack);
    });
    OffersProfile("enemy_btn_anim1");
    OffersRallyTime();
  }

 private:
  std::string Animation() const override { return "enemy"; }

  /// Players fight each other only where the king war is.
  bool CheckMayAttack() const {
    // Both the tile of the city and the check without a tile have to pass. On a failure the
    // warning is shown here, so callers just do nothing.
    const bool mayAttack = CheckKingWarMap(*unit.point) && CheckKingWarMap();
    if (!mayAttack) Warn("loc_activity_slg_king_war_tips_3");
    return mayAttack;
  }
};

}  // namespace

std::shared_ptr<TargetPage> MakeCityPage(const TargetCard& card) {
  const SLGTargetState state = GetTargetState(GetSLGPlayerById(card.params.unit.city->pid));
  if (state == SLGTargetState::Self) return std::make_shared<OwnCityPage>(card);
  if (state == SLGTargetState::Ally) return std::make_shared<AllyCityPage>(card);
  // Whatever is neither Self nor Ally ends up here, so a further state would get the attack
  // buttons until it has a line of its own.
  return std::make_shared<EnemyCityPage>(card);
}

}  // namespace game
