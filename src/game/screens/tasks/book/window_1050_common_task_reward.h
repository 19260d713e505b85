#pragma once
#include "records/events/data_activity.h"

namespace game {

/// The rewards of an event for reaching a number, with their claims.
struct CommonTaskRewardParams {
  static constexpr WindowId window = WindowId::CommonTaskReward;
  int64_t actId;
  std::vector<ActivityGoal> (*listGoals)(int64_t actId);
  std::string titleKey = "loc_label_turntable_turn_reward_title";
  std::string taskDescKey = "loc_label_turntable_turn_reward_task";  // filled with the number to reach
};

}  // namespace game
