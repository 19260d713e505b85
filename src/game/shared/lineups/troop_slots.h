/// The hero camps, the elite building and the barracks as the slots of a screen. The troop setting and the expedition
/// have layouts with the same nodes, and differ in who stands in the slots.
#pragma once
#include "records/army/data_embattle.h"
#include "ui/window.h"

namespace game {

/// What changes those buildings, or the troops in them, whatever the battle.
inline constexpr EventId cityTroopEvents[] = {EVENT_TYPE::e_event_update_buildOrUpgrade_state,
                                              EVENT_TYPE::e_event_gm_upgrade_success,
                                              EVENT_TYPE::e_event_gm_level_up_success,
                                              EVENT_TYPE::e_event_gm_auto_build_success,
                                              EVENT_TYPE::e_event_attack_barracks_full_ok,
                                              EVENT_TYPE::e_event_type_elite_army_upgrade_success,
                                              host::EVENT_TYPE::e_event_soldier_message_back,
                                              host::EVENT_TYPE::e_event_building_upgrade_complete,
                                              host::EVENT_TYPE::e_event_building_update_progress_pipe,
                                              host::EVENT_TYPE::e_event_game_city_unselect_building};

/// Draws what is locked, can be built or is under construction, with its countdown and its taps. What is built it shows
/// as empty and answers, for the page to fill:
///
///   if (const auto camp = DrawCamp(number, slot)) { …; OnCampTap(number, …); }
class TroopSlotsPage : public Screen {
 protected:
  using TimeFormat = std::string (*)(seconds left);
  TroopSlotsPage(WindowBase& window, TimeFormat format) : Screen(window), format_(format) {}

  virtual void DrawSlots() = 0;

  std::optional<Row> DrawCamp(int64_t number, const HeroCampSlot& slot);
  std::optional<Row> DrawElite(const EliteSlot& slot);
  /// This one answers the slot in every state: a barracks keeps its troop while it is at work.
  Row DrawBarracks(int64_t number, const BarrackSlot& slot);
  /// In place of the first two, for one that this battle does not allow.
  void DrawBannedCamp(int64_t number, std::string reason);
  void DrawBannedElite(std::string reason);
  void OnCampTap(int64_t number, Action run);
  void OnEliteTap(Action run);
  void OnBarracksTap(int64_t number, Action run);

  /// Runs `draw` now and in every frame until the end, when the page is drawn again.
  void DrawUntil(milliseconds end, Action draw, bool changesDots = false);

 private:
  struct Countdown {
    milliseconds end;
    Action draw;
    bool changesDots;
  };

  void UpdateUI() final;
  void OnUpdate(double elapsed) final;
  Row ResetSlot(std::string_view name, int64_t number);
  void DrawWork(const Row& slot, std::string_view timer, const ZULBuilding& building);

  const TimeFormat format_;
  std::vector<Countdown> countdowns_;
};

// Who stands in a slot

void ShowCampHeroFigure(const View& slot, const HeroRecord& hero);
/// Draws the figure with its name, its level and a full bar.
void ShowEliteTroop(const View& slot, int64_t eliteId);
/// Draws the figure with its name.
void ShowBarracksTroop(const View& slot, int64_t armyId);
/// Shows the green or the red bar of a panel, by a share of full health.
void ShowHealthBars(const View& panel, double health);
inline constexpr double healthBarWidth = 58, barHeight = 10, lowestGoodHealth = 0.5;
/// "Lv:3 (12/20)"
std::string FormatTroopStrength(int64_t armyId, int64_t units, int64_t capacity);

}  // namespace game
