/*
 * Builds the card for a front of the king war. The stage is worked out once, from the state of the
 * event and whether the front is occupied, and then decides the animation, whether rewards or an
 * occupation bar are drawn, and whether the clock runs. A held, contested front is redrawn each
 * second until the occupation is over, which closes the card. All four orders go through one
 * handler that makes the checks before anything is opened.
 */
#include "core/rounding.h"
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "records/events/data_activity.h"
#include "screens/worldmap/slg_openers.h"
#include "screens/worldmap/slg_unit_clocks.h"
#include "screens/worldmap/targets/window_621_page.h"
#include "tables/ct_slg_map_building.h"

namespace game {
namespace {

/// The ids of the buttons.
enum class Order { Rally = 1, Attack, Reinforce, Recall };
// Stands in the order of the enum above, whose values start at 1: the first key labels button 1,
// Rally. The number of buttons is taken from this array, so a new order has to be added at the
// same place in both.
constexpr const char* orderKeys[] = {"loc_slg_map_intro_label_3", "loc_slg_map_button_attack", "loc_activity_slg_go",
                                     "loc_slg_recall"};
constexpr int64_t mostFronts = 2;  // of one alliance

enum class Stage { Before, Contested, Taken, Over };

const FrontScrambleDetail& WarOf(const SLGUnitFront& front) {
  // The activity that the front names must carry its frontScramble details.
  return *ReadOpenActivity(front.activityId).frontScramble;
}

Stage StageOf(const SLGUnitFront& front) {
  const std::string& state = WarOf(front).state;
  // Occupation counts only during the fight. A state other than "fight" and "settle" is taken as
  // Before.
  if (state == "fight") return front.occupied ? Stage::Taken : Stage::Contested;
  return state == "settle" ? Stage::Over : Stage::Before;
}

/// A front of the king war: who holds it and, while it is contested, for how long he has.
class FrontPage final : public TargetPage {
 public:
  explicit FrontPage(const TargetCard& card)
      : TargetPage(card),
        building_(RowOrBlank<ct_slg_map_building>(unit.front->cfgId)),
        stage_(StageOf(*unit.front)),
        isReinforced_(card.params.marchId != 0) {
    Text("corps_label1", tr("loc_activity_slg_king_war_sheet1_tips_2"));
    // The id is raised before its use, so the nodes count from 1 and the id of a pressed button
    // can be cast straight to an Order.
    for (int64_t id = 0; const char* key : orderKeys) At("fortrees_btn_anim", ++id).Text("btn_label", tr(key));
    OnButton("fortrees", {.count = std::ssize(orderKeys), .node = "fortrees_btn_anim"},
             [this](const Button& button) { Give(static_cast<Order>(button.id)); });
    OnButton("chakan", [this] { OpenSLGBuildOccupyTimeView(unit); });
    OffersRallyTime();
    OffersSupportList();
    OffersHelp([this] {
      const char* key = building_.type == 1 ? "loc_slg_building_name_100_help" : "loc_slg_building_name_200_help";
      return Help{"fortrees_info", "fortrees_info", tr(key)};
    });
  }

 private:
  bool IsHeld() const { return unit.alliId > 0; }

  std::string Animation() const override {
    // Taken and Over share "fortrees4". While the front is contested, one that the player's own
    // alliance does not hold gets "fortrees2", and only on his alliance's front does it matter
    // whether he has a march there.
    if (stage_ != Stage::Contested) return stage_ == Stage::Before ? "fortrees1" : "fortrees4";
    if (!IsOwnSLGAlliance(unit.alliId)) return "fortrees2";
    return isReinforced_ ? "fortrees5" : "fortrees3";
  }

  // Plays the whole animation again instead of holding its layout as the base does; the click area
  // is then refitted when it ends.
  void LeaveHelp() override { Unfold(); }

  void UpdateUI() override {
    Text("name_label", tr(building_.name));
    Load("fortrees_anim", building_.res_ui);
    Text("corps_label2", NameOfHolder());
    DrawPower("loc_rank_corp_ce", IsHeld() ? unit.front->power : 0);
    if (stage_ == Stage::Contested) return DrawOccupation();
    Text("reward_label", tr("loc_activity_slg_building_1"));
    Text("unlocked_label", tr(stage_ == Stage::Before  ? "loc_activity_slg_building_2"
                              : stage_ == Stage::Taken ? "loc_activity_slg_king_war_progress_end"
                                                       : "loc_activity_slg_building_3"));
    DrawRewards(building_.reward);
  }

  std::string NameOfHolder() const {
    if (!IsHeld()) return tr("loc_activity_slg_king_war_sheet1_tips_3");
    const AllianceSummary* holder = GetSLGUnionById(unit.alliId);
    // A holder whose alliance is not found leaves the name blank, which differs from the text for
    // a front without a holder.
    return holder ? GetNameAddServerID(holder->zoneId, holder->name) : "";
  }

  void DrawOccupation() const {
    const SLGOccupation occupation(*unit.front, building_);
    Text("exp_label", IsHeld() ? occupation.Text() : NameOfHolder());
    // The full bar is 180 wide, so a share of 0.25 gives 45. Without a holder it stays empty and
    // the label repeats the text for nobody.
    Width("exp_progress", IsHeld() ? RoundDown(occupation.Share() * 180) : 0);
    Height("exp_progress", 12);
  }

  void OnSecond() override {
    if (stage_ != Stage::Contested || !IsHeld()) return;
    // The occupation is built anew each time from the record taken at the tap, so only the time
    // moves on.
    SLGOccupation(*unit.front, building_).IsOver() ? Close() : DrawOccupation();
  }

  void Give(Order order) {
    // The order of the checks matters. The map check holds for all four orders; reinforcing and
    // recalling then leave before the limit, as they take no further front. With two fronts
    // occupied, a rally or an attack is refused while a reinforcement still goes out. Recall sends
    // no retreat itself but opens the support list.
    if (!CheckKingWarMap()) return Warn("loc_activity_slg_king_war_tips_3");
    if (order == Order::Reinforce) return AttackMarch(SLGAtkType::reinforce);
    if (order == Order::Recall) return OpenSupportList();
    if (KingWarOccupyBuildNum(WarOf(*unit.front)) >= mostFronts) return Warn("loc_activity_slg_king_war_1_tips_1");
    order == Order::Rally ? Rally() : AttackMarch(SLGAtkType::attack);
  }

  const ct_slg_map_building& building_;
  // Fixed when the card is made, so a later change in the event does not switch an open card to
  // another layout.
  const Stage stage_;
  const bool isReinforced_;  // by the player himself
};

}  // namespace

std::shared_ptr<TargetPage> MakeFrontPage(const TargetCard& card) { return std::make_shared<FrontPage>(card); }

}  // namespace game
