/// What a battle draws on its entities: health, a hero's energy and glow, and the production of troops.
#pragma once
#include "host/battle.h"
#include "ui/placed.h"

namespace game {

bool IsEnemyEntity(const host::BattleVariables& variables);

/// The host may give one node to one entity after another, so what is on it already is used again.
class BattleBars {
 public:
  /// Keeps the bars right by the events of their entity. Good as long as the BattleBars.
  using Listener = host::BattleWorld::Listener;

  Listener AddToBuilding(const View& building, const host::BattleVariables& variables);
  /// `driveEnergy` is given the part that shows the energy, at its full width.
  Listener AddToHero(const View& hero, const host::BattleVariables& variables, bool isInArena,
                     const std::function<void(const View& part)>& driveEnergy);
  Listener AddToSoldier(const View& soldier);

  /// For every frame; it draws twice a second.
  void UpdateProduction(const host::BattleWorld& world);

 private:
  /// A part of a bar whose width shows a share.
  struct Gauge {
    Kept part;
    double fullWidth;
    void Show(double amount, double most) const;
  };
  struct HealthBar {
    Kept bar;
    Gauge health;
    void Redraw(const host::BattleVariables& variables) const;
  };
  struct Production {
    Kept bar;
    double cdTicks;                          // of one period
    std::optional<int64_t> startTicks = {};  // of the running one, from its first drawing
  };

  HealthBar AddHealthBar(const View& entity, std::string_view animation, const char* healthPart);
  Gauge MakeGauge(const View& bar, const char* part);

  std::map<std::string_view, double> fullWidths_;  // by part, as first seen: a bar that is used again has shrunk
  std::map<int64_t, Production> productions_;      // by building
  bool isProducing_ = false;                       // one flag for all: the fall of any building holds every bar
  milliseconds lastUpdateTime_{};
};

}  // namespace game
