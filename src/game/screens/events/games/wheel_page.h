/// A wheel of twelve slots around a pointer, with a button for one spin and one for several.
#pragma once
#include <deque>
#include "core/text/stringutils.h"
#include "screens/events/games/draw_page.h"
#include "screens/tasks/book/window_1050_common_task_reward.h"

namespace game {

struct WheelSlot {
  int64_t id;
  int64_t order;                      // where the pointer stops for it, 1 to 12
  std::optional<RewardEntry> reward;  // absent while the player has not chosen it
  bool isOptional;
  std::vector<RewardEntry> options;
  int64_t selected;  // among those, from 0
};
/// The slots, from the rows of either wheel's table and the player's choices by row.
template <class Cfg> std::vector<WheelSlot> ToWheelSlots(const std::vector<const Cfg*>& rows,
                                                         const codec::Map<int64_t, int64_t>& choices, auto chosenOf) {
  std::vector<WheelSlot> slots;
  for (const Cfg* row : rows) {
    const bool isOptional = row->is_optional == 1;
    slots.push_back({.id = row->id,
                     .order = row->order,
                     .reward = isOptional ? chosenOf(row->id) : RewardEntry{row->item_id, row->item_num, "reward"},
                     .isOptional = isOptional,
                     .options = ParseRewardList(row->optional_reward),
                     .selected = choices.get(row->id)});
  }
  return slots;
}

struct WheelSpin {
  Protocol2114 request;
  Amount price;
};
struct SpinButton {
  std::string label;
  std::string_view colour = "yellow";
};
/// "Spin 5" and what that costs.
std::string GetSpinLabel(int64_t spins, const Amount& price);

class WheelPage : public DrawPage {
 protected:
  /// `skipsAnimation` outlasts the page.
  WheelPage(const ActivityPageContext& page, bool& skipsAnimation, const char* rulesKey);
  void UpdateUI() override;
  /// For a button, which does nothing while the pointer turns.
  Action WhenAtRest(Action run);

 private:
  virtual std::vector<WheelSlot> GetSlots() const = 0;  // by their order
  virtual bool AreAllChosen() const = 0;
  virtual std::vector<std::string> GetRates() const = 0;
  /// The rewards in the box beside the wheel.
  virtual CommonTaskRewardParams GetGoals() const = 0;
  virtual SpinButton GetSpinButton(bool isSingle) const = 0;
  /// Nothing when the player cannot spin, after he was told or led to what he lacks.
  virtual std::optional<WheelSpin> PrepareSpin(bool isSingle) const = 0;
  /// What enters a choice for that slot in the event's details. It may outlast the page.
  virtual std::function<void(int64_t selected)> StoringChoice(int64_t slotId) const = 0;

  void DrawSlot(int64_t number, const WheelSlot& slot);
  void Choose(const WheelSlot& slot);
  bool CheckAllChosen() const;
  void Spin(bool isSingle);
  void PlayOut(const std::vector<int64_t>& drawnIds);
  void TurnPointer(int64_t from);
  void ShowResult() override;

  bool& skipsAnimation_;
  std::deque<int64_t> stops_;  // that the pointer has not reached yet, by their order; none while it rests
};

}  // namespace game
