/// One technology of the alliance, as the tree and the windows of its details show it.
#pragma once
#include "core/core.h"
#include "tables/ct_corps_tech.h"
#include "ui/view.h"

namespace game {

/// For one drawing or one tap: it refers to the table.
struct CorpsTech {
  enum State { Locked, Researchable, Researching, Maxed };
  explicit CorpsTech(int64_t techId);

  /// Whether the alliance has the material for the next level.
  bool IsAffordable() const;

  int64_t id;
  int64_t maxLevel;
  int64_t level = 0;
  State state = Locked;
  milliseconds researchEnd{};
  const ct_corps_tech* row = nullptr;   // of its level
  const ct_corps_tech* next = nullptr;  // null at the highest
};

/// It unlocks something, and has no number.
inline bool IsSpecialCorpsTech(const ct_corps_tech& row) { return row.ability_type < 0; }
/// The rows of the levels that other technologies must have reached.
std::vector<const ct_corps_tech*> GetCorpsTechPrerequisites(int64_t techId);
/// An effect as that row writes its own: an amount, or a percentage.
std::string FormatCorpsTechEffect(double number, const ct_corps_tech& row);

/// "number_progress" and "praise_anim" below the view, and the level or the time of a research in the label.
void DrawCorpsTechProgress(Screen& screen, const View& view, std::string_view label, const CorpsTech& tech);

}  // namespace game
