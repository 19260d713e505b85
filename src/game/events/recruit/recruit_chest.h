/// Drawing from a chest. The SS and the SSS event and the recruitment pools 4 and 5 have the same nodes for it. What
/// they tell about their draws is in events/recruit/recruit_progress.h.
#pragma once
#include "events/data_activity.h"
#include "ui/view.h"

namespace game {

/// The box with the next milestone of a RecruitProgress. Once all are claimed it shows the last one, full and without a
/// dot.
void ShowNextMilestone(const View& box, const std::vector<ActivityGoal>& milestones);
/// The hero that the draws are for. 0 shows that none is chosen.
void ShowWishHero(const View& slot, int64_t heroModelId);

/// Lets chest and lights play in the colour of the award's best item. The draw is over when the animation "box_anim1"
/// has ended, or "box_anim10" after several draws.
void PlayChest(const View& page, const Award& award, bool isSingleDraw);

}  // namespace game
