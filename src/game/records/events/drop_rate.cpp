/*
 * Writes a drop as one line of rich text, with its weight as a percentage of the total.
 */
#include "records/events/drop_rate.h"
#include "core/text/localization.h"
#include "records/player/data_resource.h"

namespace game {

std::string FormatDropRate(const Drop& drop, double totalWeight, std::string_view times) {
  const int64_t id = drop.reward.rewardId;
  const std::string name = IsItemId(id) ? Local::GetItemName(id) : GetResourceName(ToIconId(id));
  // A weight of 5 in a total of 20 gives 25.00; a total of 0 gives 0 instead of a division by
  // zero.
  const double percent = totalWeight > 0 ? static_cast<double>(drop.weight) / totalWeight * 100 : 0;
  return fmt::format("{}{}{}  :    {{C=#419305}}{:.2f}%", name, times, drop.reward.rewardCount.value_or(0), percent);
}

}  // namespace game
