/*
 * Builds two tips that stand beside a troop's row: one to send a formed troop out, one to set up
 * an empty one. Both use the same layout with different animations and can lead to the formation
 * window. In the first, the slider and the go button share one Attacks object, so the callback
 * gets the number last chosen and whether the energy covers it. The tip itself sends no order.
 */
#include "screens/worldmap/marches/window_622_tips.h"
#include "core/enums.h"
#include "core/events.h"
#include "core/rounding.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "core/windows.h"
#include "host/globle_func.h"
#include "records/heroes/data_hero.h"
#include "records/player/data_attribute_buff.h"
#include "records/worldmap/data_slg.h"
#include "screens/worldmap/marches/slg_formation.h"
#include "screens/worldmap/marches/window_623_slg_team_formation.h"
#include "shared/heroes/hero_icon.h"
#include "ui/drag.h"
#include "ui/tip.h"

namespace game {
namespace {

constexpr const char* tipLayout = "popup_622_tip.ani";
constexpr KnobLayout attacksKnob{.button = "tuodong", .knob = "slider_anim", .fill = "brawn_bar", .track = 190};

/// How often the troop is to attack, within the energy that the player had when the tip opened.
struct Attacks {
  int64_t energy;
  int64_t energyEach;
  int64_t count = 1;

  // At least 1, even when the energy does not cover it, so the troop can still be sent: energy 35
  // at 10 each gives 3, while energy 5 gives 1 at a cost of 10.
  int64_t Most() const { return energyEach > 0 ? std::max<int64_t>(energy / energyEach, 1) : 1; }
  int64_t Cost() const { return count * energyEach; }
};

void ChooseAttacks(const View& tip, Attacks& attacks, double share) {
  const int64_t most = attacks.Most();
  // The knob never rests below one attack: with 4 possible, a share of 0 becomes 0.25.
  share = std::max(share, 1 / static_cast<double>(most));
  const double count = RoundDown(share * static_cast<double>(most));
  // With 4 possible, a share of 0.6 gives 2.4 and so 2 attacks. A full share takes the most
  // directly, and the clamp catches a product that floating point leaves just under 1.
  attacks.count = share < 1 ? std::clamp<int64_t>(static_cast<int64_t>(count), 1, most) : most;
  ShowKnob(tip, attacksKnob, share);
  tip.Text("attack_number_label", tr("loc_slg_monster_vip", attacks.count, most));
  tip.Text("brawn_number_label", attacks.Cost());
}

const char* GetVerdictKey(int64_t power, int64_t targetPower) {
  // A target power of 0 counts as 1 to avoid dividing by zero. A power of 120 against 100 gives
  // 1.2 and the second verdict.
  const double ratio = static_cast<double>(power) / static_cast<double>(std::max<int64_t>(targetPower, 1));
  if (ratio < 1) return "loc_slg_monster_evaluation_1";
  if (ratio < 1.3) return "loc_slg_monster_evaluation_2";
  return ratio < 2 ? "loc_slg_monster_evaluation_3" : "loc_slg_monster_evaluation_4";
}

void DrawHeroes(const View& tip, const std::vector<int64_t>& heroIds) {
  for (int64_t slot = 1; slot <= slgHeroSlots; ++slot) {
    const View card = tip.At("hero_card/card", slot);
    const bool isTaken = slot <= std::ssize(heroIds);
    card.Show("", isTaken);
    const Hero* hero = isTaken ? GetHeroDataByHeroId(heroIds[slot - 1]) : nullptr;
    if (hero) ShowHeroHeadIcon(card, ToHeroIcon(*hero));
  }
}

void DrawTroop(const View& tip, const SLGTroopRecord& troop, int64_t targetPower) {
  constexpr double barWidth = 202;
  tip.Text("fighting_label1", tr("loc_slg_power"));
  tip.Text("fighting_label2", host::GlobleFunc::FormatThousand(troop.props->power));
  tip.Text("desc_label", tr(GetVerdictKey(troop.props->power, targetPower)));
  DrawHeroes(tip, troop.heroId);
  const double health = GetSLGTroopHp(troop).Share();
  tip.Width("exp_progress", health * barWidth);
  // Rounded down, so that 99.9 percent does not read as full health.
  tip.Text("exp_label", fmt::format("{}%", RoundDown(health * 100)));
}

Action OpensFormation(int64_t troopId) {
  return [troopId] {
    OpenWindow(SLGTeamFormationParams{.teamIdx = troopId});
    PushEvent(EVENT_TYPE::e_event_type_close_floating_window);
  };
}

void ShowLeftOf(const Tip& tip, const View& row) {
  constexpr double gap = 42;
  // Anchored at the middle of its right edge, the board ends 42 to the left of the row's origin.
  // Half its height is reserved above and below to keep it on the screen.
  tip.Anchor("board", {1, 0.5});
  const double half = tip.SizeOf("board").height / 2;
  const Offset origin = row.OnScreen();
  tip.ShowAt(KeepOnScreen({origin.x - gap, origin.y}, {.above = half, .below = half}),
             {.tipsBg = "board", .levels = 1});
}

}  // namespace

void ShowSLGTroopTip(const View& row, const SLGTroopTip& march) {
  const Tip tip(tipLayout);
  // The handlers below run after this function has returned, so they share the state through a
  // pointer.
  const auto attacks = std::make_shared<Attacks>(Attacks{gSLGData.energyData.value, march.target.energy});
  const bool hasSlider =
      march.target.allowsSeveralAttacks && IsVipFuncOpen(ENUM_BUFFER_TYPE::BUFFER_TYPE_SLG_NPC_ATTACK_TIMES);
  tip.Play("", hasSlider ? "attack_vip" : "attack");
  if (hasSlider) {
    ChooseAttacks(tip, *attacks, 0);
    OnKnobDrag(tip, attacksKnob, [view = View(tip), attacks](double share) { ChooseAttacks(view, *attacks, share); });
  }
  DrawTroop(tip, march.troop, march.target.power);
  // Without the slider ChooseAttacks has not run, so the cost of the single attack is written
  // here.
  tip.Text("brawn_number_label", attacks->Cost());
  tip.Text("attack_anim/btn_label", tr("loc_slg_map_button_go") + "{N}" + timeutils::FormatDaysAndTime(march.duration));

  tip.OnButton("shezhi", OpensFormation(march.troop.troopId));
  tip.OnButton("gongji", [attacks, onGo = march.onGo] {
    PushEvent(EVENT_TYPE::e_event_type_close_floating_window);
    // A lack of energy is reported, not refused; the caller decides what follows.
    onGo(attacks->count, attacks->Cost() <= attacks->energy);
  });
  ShowLeftOf(tip, row);
}

void ShowSLGCreateTroopTip(const View& row, int64_t troopId) {
  const Tip tip(tipLayout);
  tip.Play("", "create");
  tip.Text("create_lable", tr("loc_slg_map_troop_desc_3"));
  tip.Text("create_anim/btn_label", tr("loc_slg_map_troop_button_create"));
  tip.OnButton("chuangjian", OpensFormation(troopId));
  ShowLeftOf(tip, row);
}

}  // namespace game
