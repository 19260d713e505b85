/// The arrows along the way of a march, on the world map and on the battlefield.
#pragma once
#include "ui/placed.h"
#include "ui/walk.h"

namespace game {

/// The tint of the arrows, by whose march it is.
enum class MarchLineColor : uint32_t { Own = 0xCDFF61FF, Alliance = 0x8FEDFBFF, Other = 0xFFA090FF };

/// A node on the layer for each leg, there for as long as the answer is kept.
[[nodiscard]] std::vector<Placed> DrawMarchLine(const View& layer, const std::vector<Leg>& legs, MarchLineColor color,
                                                int64_t zOrder = 0);

}  // namespace game
