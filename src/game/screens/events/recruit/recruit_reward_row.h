/// The row of a login reward of the SS event, and of a task of the SSS event.
#pragma once
#include <utility>
#include "records/events/config_activity_model.h"
#include "records/events/data_activity.h"
#include "screens/events/task_row.h"
#include "shared/icons/reward_icons.h"

namespace game {

inline constexpr ListLayout recruitRewardRows{.row = "ss_accumulate_login_res.ani", .rowHeight = 56};

template <class Cfg>
void DrawRecruitReward(const Row& row, const ActivityEntry<Cfg>& entry, std::string_view text, Action claim) {
  row.Text("desc_label", text);
  ShowRewardIcons(row, GetRewardListByCfg(*entry.cfg), {.place = "res_anim", .count = 2});
  ShowTaskClaim(row, entry.state, std::move(claim), "loc_achievement_claim");
}

}  // namespace game
