/// What the HUD of the battles with troops (910) and that of heroes alone (470) have in common.
///
/// A battle reports hundreds of events in one tick, each in a callback of its own. So nothing here asks for a Redraw():
/// whoever hears an event writes the bar or the label that it concerns.
#pragma once
#include <span>
#include "core/guard.h"
#include "screens/battle/modes/game_battle.h"
#include "ui/window.h"

namespace game {

/// A node of the layout that keeps to an edge or a corner of the safe area.
struct HudGroup {
  enum Column { Left = -1, Center = 0, Right = 1 };
  enum Line { Bottom = -1, Middle = 0, Top = 1 };
  const char* name;
  Column column;
  Line line;
  double lift = 0;
};

/// All that belongs to one battle is in the window's parts, which are made anew for each. So nothing of the last battle
/// is left in a window that the host has kept.
class BattleHud : public WindowBase {
 public:
  /// False while the guide forbids them.
  bool AllowsSkillOrders() const { return playCanPressUseSkill_; }

 protected:
  using Parts = std::vector<std::shared_ptr<Screen>>;
  BattleHud(const char* layout, std::span<const HudGroup> groups);
  /// Makes the parts for one battle, which outlasts them.
  virtual Parts MakeParts(GameBattle& battle) = 0;

 private:
  void OnOpen() override;
  void OnClose() override;
  void OnUpdate(double elapsed) override;
  void InitGameData();
  void UpdateUIByRecorder();

  const std::span<const HudGroup> groups_;
  GameBattle* battle_ = nullptr;
  bool playCanPressUseSkill_ = true;
};

/// A part of such a HUD, for one battle.
class BattleHudPart : public Screen {
 protected:
  BattleHudPart(BattleHud& hud, GameBattle& battle) : Screen(hud), battle(battle), world(battle.GetWorld()) {}

  /// For what the battle is to call: it does nothing once this part has gone.
  template <class Run> auto Listener(Run run) { return Guarded("a listener of a battle", WhileOpen(std::move(run))); }
  /// From now on the server hears every input of the player.
  void ForwardInputs();

  GameBattle& battle;
  host::BattleWorld& world;
};

/// False in the tutorial, where the guide fights and the HUD only watches.
bool IsFoughtByPlayer(const GameBattle& battle);

/// The time that is left of the preparation, and then of the fight.
class BattleCountdown {
 public:
  explicit BattleCountdown(const host::BattleWorld& world) : world_(world) {}

  bool IsFighting() const { return isFighting_; }
  /// It stops by itself when a phase has run out.
  bool IsRunning() const { return isRunning_; }
  void BeginFight() { isFighting_ = isRunning_ = true; }
  void Stop() { isRunning_ = false; }

  /// For every frame. Answers the label's next text, at most once in a second of server time.
  std::optional<std::string> Poll();
  /// The label's text now, even within that second.
  std::string Read();
  /// The time left, as it was read last.
  seconds Left() const { return left_; }

 private:
  const host::BattleWorld& world_;
  bool isFighting_ = false, isRunning_ = true;
  milliseconds lastUpdateTime_{};
  seconds left_{};
};

// The stars in the node "countdow"

inline constexpr int64_t mostBattleStars = 3;
void CleanStar(const View& hud);
/// Lights a star, from 1, with its sound.
void LightStar(const View& hud, int64_t star);
/// The star goals of the expedition's level that is being fought, as its table has them: a kind and a value each.
/// Absent without such a level.
std::optional<std::vector<Amount>> GetExpeditionStarGoals();

/// What tells this battle from others, for whoever reports a fault in it. Published overseas builds show nothing.
void ShowRecordLabel(const View& hud, std::string_view text);
/// For the crash reporter: the last input, and the frame at which it was given.
void ReportBattleInput(const host::BattleWorld& world, std::string_view input);

/// The number as an integer that a message can hold, and 0 for NaN: the simulation counts in fractions, and its numbers
/// come from the server.
int64_t ToWhole(double rounded);

}  // namespace game
