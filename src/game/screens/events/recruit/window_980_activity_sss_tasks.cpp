/*
 * Fills a page of the recruit event window with the tasks tied to one hero and sends the claims
 * for their rewards. Each update reads the task list afresh and hands it to the list, which calls
 * DrawTask for every row.
 */
#include "core/text/localization.h"
#include "records/events/data_activity_recruit.h"
#include "screens/events/recruit/recruit_event_window.h"
#include "screens/events/recruit/recruit_reward_row.h"

namespace game {
namespace {

using HeroTask = ActivityEntry<ct_activity_universal_task>;

/// The rewards for what the player has made of one hero.
class PageSSSTasks final : public RecruitEventPage {
 public:
  explicit PageSSSTasks(RecruitEventWindow& window) : RecruitEventPage(window) {
    ShowCountdown("star_gift_label", "loc_activity_task_title_sss");
  }

 private:
  void UpdateUI() override { tasks_.Show(GetActivitySSSTask(activityId)); }

  void DrawTask(const HeroTask& task, const Row& row) {
    const std::string hero = Local::GetCommanderName(GetActivitySSSRecruitHeroId(activityId));
    // The text key is built from the task type, so a new type needs its own localization entry.
    // The claim copies the id and so does not depend on the task reference after drawing.
    DrawRecruitReward(row, task, tr("loc_task_content_type_" + TextOf(task.cfg->task_type), hero, task.cfg->para2),
                      [this, id = task.cfg->id] { RequestRecruitEventTaskReward(activityId, id, ThenRefresh()); });
  }

  List<HeroTask> tasks_{*this, "slider_star_gift", recruitRewardRows, &PageSSSTasks::DrawTask};
};

}  // namespace

std::shared_ptr<Screen> MakeActivitySSSTaskPage(RecruitEventWindow& window) {
  return std::make_shared<PageSSSTasks>(window);
}

}  // namespace game
