#pragma once
#include "records/events/config_activity_model.h"
#include "records/events/data_activity.h"

namespace game {

/// A part of ordinary play that gives an item while an event runs.
struct CollectSource {
  const ct_activity_collect_item* cfg;
  int64_t times;       // that it has paid
  RewardEntry reward;  // of each time
};

inline std::vector<CollectSource> ListCollectSources(const Activity& event) {
  std::vector<CollectSource> sources;
  for (const ct_activity_collect_item* cfg : GetActivityCollect(event.activityId)) {
    const std::vector<RewardEntry> rewards = GetRewardListByCfg(*cfg);
    sources.push_back({cfg, event.collectItem->nums.get(cfg->id), rewards.empty() ? RewardEntry{} : rewards[0]});
  }
  return sources;
}

}  // namespace game
