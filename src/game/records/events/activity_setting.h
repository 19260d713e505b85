/// The numbers in the settings of the events.
#pragma once
#include "core/text/stringutils.h"
#include "records/events/config_activity_model.h"

namespace game {

/// One of those in a row of ct_activity_config, from 0. One that is not there reads as 0.
inline int64_t GetActivitySetting(int64_t configId, size_t index = 0) {
  const std::vector<std::string> values = GetActivityConfig(configId);
  return index < values.size() ? ToCount(values[index]) : 0;
}

}  // namespace game
