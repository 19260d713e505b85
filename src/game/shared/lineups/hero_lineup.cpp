/*
 * Lets the player set up heroes against a given enemy and look at either side. LineupPage handles
 * taps, drags and the checks on them; HeroLineupPage supplies the line-up, the rule of who takes a
 * slot and the drawing. Each change arrives in Change, which writes to the caller's HeroLineup and
 * redraws. The button for the strongest line-up goes the same way, with a line-up made from the
 * order in which the roster is sorted.
 */
#include "shared/lineups/hero_lineup.h"
#include <set>
#include <tuple>
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "shared/heroes/hero_icon.h"
#include "shared/lineups/lineup_page.h"
#include "tables/ct_hero.h"

namespace game {
namespace {

constexpr LineupLayout layout{
    .slot = "base_own",
    .slotButton = "shangzhen",
    .list = {.row = "hero_small_card_single_item_btn.ani", .rowHeight = 56, .isSideways = true},
    .head = "item_hero",
    .fullKey = "loc_commander_battle_full_atk_tips",
    .moveMark = "empty"};

// Needs a hero who can still be looked up, as the result is not checked for null.
int64_t ModelOf(const LineupCandidate& candidate) { return GetHeroDataByHeroId(candidate.heroId)->modelId; }

std::vector<LineupCandidate> GetSortedCandidates(const ArenaLineup& lineup) {
  std::vector<LineupCandidate> candidates = GetLineupCandidates(lineup);
  std::ranges::stable_sort(candidates, {}, [](const LineupCandidate& candidate) {
    // Standing comes first, in the order of its enum, then the slot, which is 0 for those not
    // placed. The minus signs turn the rest around: the stronger hero comes first, and at equal
    // power model 30 comes before model 20.
    return std::tuple(candidate.standing, candidate.slot, -candidate.power, -ModelOf(candidate));
  });
  return candidates;
}

/// One side stands on the field and the other in the panel above it; the player can change them over.
class HeroLineupPage final : public LineupPage {
 public:
  HeroLineupPage(WindowBase& window, const HeroLineupBattle& battle, HeroLineup& lineup)
      : LineupPage(window, layout, battle.heroLimit), battle_(battle), lineup_(lineup) {
    OnButton("chakan", [this] { ChangeSides(); });
    OnButton("yijian", [this] { Change(GetStrongestLineup(battle_.heroLimit)); });
    // This check keeps the promise of onStart that at least one hero is there.
    OnButton("kaishi", [this] { Heroes().empty() ? Warn("loc_commander_battle_empty_atk_tips") : battle_.onStart(); });
  }

 private:
  const ArenaLineup& Heroes() const override { return lineup_.heroes; }
  // Everyone counts towards the limit, so Count is simply the size of the line-up.
  bool TakesSlot(int64_t /*heroId*/) const override { return true; }

  void Change(const ArenaLineup& lineup) override {
    // Sets the flag along with the heroes. It stays set even if the player returns to the line-up
    // he began with.
    lineup_ = {.heroes = lineup, .isChangeFormation = true};
    roster.ScrollToTop();
    Redraw();
  }

  void ChangeSides() {
    isEnemyOnField_ = !isEnemyOnField_;
    Play("", isEnemyOnField_ ? "enemy" : "own");
    Redraw();
  }

  // Slots count from 1 and the vector from 0. Past the last enemy the result is null, which the
  // callers draw as an empty place.
  const HeroRecord* EnemyAt(int64_t slot) const {
    return slot <= std::ssize(battle_.enemyHeroes) ? &battle_.enemyHeroes[slot - 1] : nullptr;
  }

  void UpdateUI() override {
    const std::string ownPower = tr("loc_commander_battle_my_ce", GetLineupFight(Heroes()));
    const std::string enemyPower = tr("loc_commander_battle_op_ce", battle_.enemyFight);
    // The panel shows whichever side is off the field, so its power is the opposite of the side on
    // the field.
    DrawPanel(isEnemyOnField_ ? ownPower : enemyPower);
    isEnemyOnField_ ? DrawEnemyField() : DrawOwnField();
    Text("fighting_capacity_anim/fighting_label", isEnemyOnField_ && battle_.showEnemyFight ? enemyPower : ownPower);
    Text("number_label", tr("loc_commander_battle_num", Count(Heroes()), battle_.heroLimit));
    roster.Show(GetSortedCandidates(Heroes()));
  }

  void DrawPanel(std::string_view power) const {
    const View panel = At("battle_array_show");
    // While the enemy has the field, the panel holds the player's own heroes.
    const bool isOwn = isEnemyOnField_;
    panel.Skin("", isOwn ? "own" : "enemy");
    panel.Text("name_label", tr(isOwn ? "loc_commander_battle_my_setting" : "loc_commander_battle_op_setting"));
    panel.Text("fighting_label", power);
    panel.Text("view_anim/view_label", tr(isOwn ? "loc_commander_battle_back" : "loc_commander_battle_check_op"));
    for (int64_t slot = 1; slot <= lineupSlots; ++slot) {
      const View card = panel.At("hero_card", slot);
      const HeroRecord* hero = isOwn ? HeroAt(slot) : EnemyAt(slot);
      card.Show("", hero != nullptr);
      if (hero) ShowHeroHeadIcon(card, ToHeroIcon(*hero));
    }
  }

  void DrawOwnField() {
    for (int64_t slot = 1; slot <= lineupSlots; ++slot) At("base_own", slot).Hold("", "own", 0);
    DrawSlots();
  }

  void DrawEmptySlot(const View& slot) const override {
    slot.Skin("", "insertion");
    // Replaces the text that DrawSlots has just written. With a limit of five and five heroes
    // placed, the sixth slot says that the line-up is full.
    slot.Text("name_label", tr(IsFull() ? "loc_troops_setting_full" : "loc_troops_setting_wait_for_set"));
  }

  void DrawEnemyField() const {
    for (int64_t number = 1; number <= lineupSlots; ++number) {
      const View slot = At("base_enemy", number);
      const HeroRecord* hero = EnemyAt(number);
      slot.Hold("", "enemy", 0);
      slot.Skin("", hero ? "ordinary" : "empty");
      if (!hero) continue;
      UpdateHeroModelIcon(slot.At("hero_icon"), *hero, Facing::LeftBottom);
      UpdateHeroHpBar(slot.At("hp_hero"), *hero);
    }
  }

  const HeroLineupBattle battle_;
  // Belongs to the caller and has to outlive the page, which writes each change straight into it.
  HeroLineup& lineup_;
  bool isEnemyOnField_ = false;
};

}  // namespace

ArenaLineup GetStrongestLineup(int64_t heroLimit) {
  constexpr int64_t attack = 1, defence = 2, assist = 3;  // `type` of ct_hero
  std::vector<LineupCandidate> picked;
  std::set<int64_t> models;
  // With an empty line-up nobody is placed or blocked, so the order comes down to power and then
  // model.
  for (const LineupCandidate& candidate : GetSortedCandidates({})) {
    if (std::ssize(picked) >= std::min(heroLimit, lineupSlots)) break;
    // The insertion fails for a model that is already there. As the strongest come first, the
    // strongest hero of each model is the one kept.
    if (models.insert(ModelOf(candidate)).second) picked.push_back(candidate);
  }

  ArenaLineup lineup;
  // Fills the slots by type, and by power within a type. An attacker of 900 and defenders of 800
  // and 700 give slot 1 to the 800, slot 2 to the 700 and slot 3 to the 900. A picked hero of
  // another type gets no slot.
  for (const int64_t type : {defence, attack, assist}) {
    for (const LineupCandidate& candidate : picked) {
      if (RowOrBlank<ct_hero>(ModelOf(candidate)).type == type) lineup.emplace(lineup.size() + 1, candidate.heroId);
    }
  }
  return lineup;
}

void DrawHeroLineupTexts(const View& window) {
  window.Text("back_anim/btn_label", tr("loc_commander_battle_prepare"));
  window.Text("start_anim/btn_label", tr("loc_commander_battle_start"));
  window.Text("onekey_anim/btn_label", tr("loc_commander_battle_quick_setting"));
  window.Text("battle_array_label", tr("loc_commander_battle_setting_tips"));
}

std::shared_ptr<Screen> MakeHeroLineupPage(WindowBase& window, const HeroLineupBattle& battle, HeroLineup& lineup) {
  return std::make_shared<HeroLineupPage>(window, battle, lineup);
}

}  // namespace game
