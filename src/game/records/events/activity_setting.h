/// The numbers in the settings of the events.
#pragma once
#include "core/text/stringutils.h"
#include "records/events/config_activity_model.h"

namespace game {

/// The number at a place, counted from 0, in a row of ct_activity_config; 0 where there is none.
inline int64_t GetActivitySetting(int64_t configId, size_t index = 0) {
  const std::vector<std::string> values = GetActivityConfig(configId);
  return index < values.size() ? ToCount(values[index]) : 0;
}

}  // namespace game
