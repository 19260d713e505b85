#pragma once
#include <random>
#include "screens/worldmap/view/window_620_slg_union_map.h"

namespace game {

class SLGMarchFigure;
class SLGUnitFigure;

/// The fights on the map: attacks and explosions, a head with bars over each fighter, damage, and who has won.
class SLGMapBattles final : public Screen {
 public:
  explicit SLGMapBattles(SLGMapView& view);

  /// To be called whenever the server names a march that fights, after it was placed.
  void ShowFight(const SLGMarchRecord& march);
  /// To be called whenever it names one that is on its way home.
  void ShowReturn(const SLGMarchRecord& march);
  /// To be called whenever it names a unit, after that was drawn.
  void UpdateUnit(const SLGUnitRecord& unit);
  void UpdateHeadVisible() const;
  bool HasMarchHead(int64_t marchId) const { return marchHeads_.contains(marchId); }
  void ClearMarchHead(int64_t marchId) { marchHeads_.erase(marchId); }
  void ClearUnitHead(int64_t unitId) { unitHeads_.erase(unitId); }

 private:
  struct Blow {
    SLGBattleEntry<SLGBattleHurt> hurt;
    milliseconds time;
  };

  void Attack(const View& body);
  void ShowMonsterFight(const SLGUnitFigure& monster, Offset attacker);
  void ShowRallyMonsterFight(const SLGUnitFigure& monster, bool isAttackerShown) const;
  void EndFight(const SLGUnitRecord& unit);

  using Heads = std::unordered_map<int64_t, Placed>;
  const Placed& AddHead(Heads& heads, int64_t id, std::string_view layout, Offset place);
  void AddMarchBattleHead(const SLGMarchRecord& march, Offset place);
  void AddUnitBattleHead(const SLGUnitRecord& unit);

  void UpdateBattleEvents(const SlgBlows& blows);
  void ShowDamage(const SLGBattleEntry<SLGBattleHurt>& hurt);
  void AddDpsTxt(const View& fighter, int64_t amount, const std::string& key, milliseconds delay);
  void ShowBars(const SLGBattleEntry<SLGBattleObj>& bars) const;
  void UpdateMarchResult() const;

  SLGMapView& view_;
  Heads marchHeads_;  // of attackers, by march
  Heads unitHeads_;   // over what they attack, by unit; over a city or a front that of the march which defends it
  std::unordered_map<int64_t, int64_t> defenders_;  // that march
  std::vector<Blow> damage_;                        // waits for a view level that shows it
  std::minstd_rand random_;                         // only so that soldiers do not strike in step
};

}  // namespace game
