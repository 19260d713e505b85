/// The cards of the support weapons, and the supply that pays for them. The host alone checks and spends it.
#pragma once
#include "screens/battle/modes/game_battle.h"
#include "ui/view.h"

namespace game {

/// Cards count from 1.
class WeaponCards {
 public:
  static constexpr int64_t most = 3;

  /// Draws them. The HUD outlasts this.
  WeaponCards(const View& hud, GameBattle& battle);

  int64_t Count() const { return std::ssize(slots_); }

  /// 0 for none.
  void Select(int64_t card);
  /// Fires the weapon at a point of the map, or says in a toast why it cannot.
  void Fire(int64_t card, host::Point target);

  // Each is told how much supply there is now. What a destroyed building brings can be spent at once, but is shown
  // only when the icon that flies from it has landed.

  void OnSupplyAdded(double supply);
  void OnSupplyLanded(double supply);
  void OnSupplyReduced(double supply);

 private:
  struct Slot {
    std::vector<int64_t> costArray;  // of each cast in turn; the last one repeats
    size_t cast_times = 0;

    int64_t NextCost() const { return costArray.empty() ? 0 : costArray[std::min(cast_times, costArray.size() - 1)]; }
  };

  View CardAt(int64_t card) const { return hud_.At("super_weapon/super_weapon_anim", card); }
  void AddCard(const BattleEntityVars& weapon);
  bool IsInMapRegion(host::Point point) const;
  void ShowSupply(double supply) const;
  void UpdateWeaponCost() const;

  const View hud_;
  GameBattle& battle_;
  std::vector<Slot> slots_;
  double supplyValue_;
  int64_t selected_ = 0;
};

/// Lets an icon fly from the building of an "on_supply_add" to the counter.
void FlySupply(const View& hud, const host::BattleWorld& world, const host::BattleVariables& variables);

}  // namespace game
