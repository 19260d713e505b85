#pragma once
#include <random>
#include "screens/worldmap/view/window_620_slg_union_map.h"

namespace game {

class SLGMarchFigure;
class SLGUnitFigure;

/// The fights on the map: attacks and explosions, a head with bars over each fighter, damage, and who has won.
/// A head goes by the id of its march or, over a monster, by that of the unit.
class SLGMapBattles final : public Screen {
 public:
  explicit SLGMapBattles(SLGMapView& view);

  /// Whenever the server names a march that fights, after it was placed.
  void ShowFight(const SLGMarchRecord& march);
  /// Whenever it names one that is on its way home.
  void ShowReturn(const SLGMarchRecord& march);
  /// Whenever it names a unit, after that was drawn.
  void UpdateUnit(const SLGUnitRecord& unit);
  void UpdateHeadVisible() const;
  bool HasHead(int64_t id) const { return heads_.contains(id); }
  void ClearBattleHead(int64_t id) { heads_.erase(id); }

 private:
  void Attack(const View& body);
  void ShowMonsterFight(const SLGUnitFigure& monster, Offset attacker);
  void ShowRallyMonsterFight(const SLGUnitFigure& monster, bool isAttackerShown) const;
  void EndFight(const SLGUnitRecord& unit);

  const Placed& AddHead(int64_t id, std::string_view layout, Offset place);
  void AddMarchBattleHead(const SLGMarchRecord& march, Offset place);
  void AddUnitBattleHead(const SLGUnitRecord& unit);

  void UpdateBattleEvents();
  void ShowDamage(const SLGBattleEntry<SLGBattleHurt>& hurt);
  void AddDpsTxt(const View& fighter, int64_t amount, const std::string& key, milliseconds delay);
  void ShowBars(const SLGBattleObj& bars) const;
  void UpdateMarchResult() const;

  SLGMapView& view_;
  std::unordered_map<int64_t, Placed> heads_;
  std::minstd_rand random_;  // only so that soldiers do not strike in step
};

}  // namespace game
