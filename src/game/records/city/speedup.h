/// A wait that items or diamonds can shorten, whatever is waited for.
#pragma once
#include "core/core.h"

namespace game {

enum class SpeedupKind { Construction = 1, Upgrade = 2, Training = 3, Research = 4, Symbiosis = 5 };

struct SpeedupWait {
  SpeedupKind kind = SpeedupKind::Construction;
  int64_t id = 0;         // of the building, or of the symbiosis slot
  milliseconds finish{};  // of server time
  milliseconds total{};   // before any speed-up

  /// The share of the wait that is over, from 0 to 1. What was saved counts as passed.
  double Progress() const;
};
// Absent when the building, its research or the slot is gone.
std::optional<SpeedupWait> FindBuildingWait(int64_t buildingId);
std::optional<SpeedupWait> FindSymbiosisWait(int64_t slot);

// With items

struct SpeedupItem {
  int64_t id;
  int64_t owned;
  seconds saves;  // each
  int64_t rank;
};
/// The items of the player that shorten this kind of wait, by rank.
std::vector<SpeedupItem> GetSpeedupItems(SpeedupKind kind);

struct SpeedupChoice {
  int64_t itemId;
  int64_t count;
  seconds saves;  // together
};
/// What a single tap proposes: the longest item that does not outlast the wait, as often as it fits, or else one of the
/// shortest. A construction or an upgrade counts as 4 minutes shorter, which are not worth an item. Absent without
/// items.
std::optional<SpeedupChoice> GetOneKeyItems(const SpeedupWait& wait, std::vector<SpeedupItem> items);
/// `onDone` is told whether they have ended the wait.
void SpeedUpWithItems(const SpeedupWait& wait, const SpeedupChoice& choice, std::function<void(bool isOver)> onDone);

// With diamonds

/// What it costs to end the wait now; it falls as time passes.
int64_t GetSpeedupPrice(const SpeedupWait& wait);
/// Ends the wait, or offers diamonds to a player who lacks them. `onOver` runs when it was free, and when a slot's
/// reply has come. Of the work in a building the host tells by its own events.
void SpeedUpWithDiamonds(const SpeedupWait& wait, const Action& onOver);

}  // namespace game
