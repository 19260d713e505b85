/// What windows 960 and 991 show: a tab with the milestones along a bar, and one with the drops.
#pragma once
#include "screens/events/recruit/drop_table.h"
#include "shared/recruitment/recruit_progress.h"
#include "ui/controls/tabs.h"
#include "ui/window.h"

namespace game {

/// A member of its window, which draws it.
class RecruitTips {
 public:
  /// `claimAll` claims every milestone that was reached.
  RecruitTips(Screen& window, const char* dropTabKey, Action claimAll);

  void SelectFirstTab();
  void Draw(const RecruitProgress& progress, const std::vector<Drop>& drops, const DropTableLook& look = {});

 private:
  void DrawTabs(size_t milestoneCount);
  void ShowSkin(std::string_view skin);
  void DrawMilestone(int64_t number, const ActivityGoal& milestone) const;
  void DrawClaimButton(bool canClaim) const;
  double MeasureProgress(const std::vector<ActivityGoal>& milestones) const;

  Screen& window_;
  const char* const dropTabKey_;
  const Action claimAll_;
  const double fullWidth_;  // of the bar
  bool hasSkin_ = false;    // one of ours
  Tabs tabs_;
  DropTable drops_;
};

}  // namespace game
