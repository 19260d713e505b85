/*
 * Names, figures and bars for ore lands, and the way to leave an ore point. LeaveOrePoint() asks
 * first if something is being gathered there, then sends the request and goes on with the caller's
 * action after the reply. In between it compares gOreData.ownPointData with the point it started
 * from, as the player may have moved on.
 */
#include "screens/modes/mine/ore_land.h"
#include "core/network.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "core/window_201_confirm_dialog.h"
#include "core/windows.h"
#include "records/modes/data_ore.h"

namespace game {

std::string GetOreLandName(int64_t oreType) { return tr(fmt::format("loc_armoury_{}", oreType)); }

std::string GetOreBuildingSkin(int64_t oreType) { return fmt::format("build{}", oreType); }

// Production is given per minute and shown per hour: 2 becomes 120.
std::string GetOreSpeedText(int64_t productionOfMinute) {
  return tr("loc_armoury_speed_per_hour", productionOfMinute * 60);
}

milliseconds GetOreHoldingEnd(const MineOccupier& occupier) { return timeutils::GetExactEnd(*occupier.timing); }

void DrawOreBar(const View& bar, Size full, double share) {
  bar.Width("", full.width * share);
  bar.Height("", full.height);
}

// Having a point isn't enough: it needs an occupier whose time is longer than 0.
bool IsGatheringAt(const std::optional<MinePoint>& ownPoint) {
  return ownPoint && ownPoint->occupier && ownPoint->occupier->timing->duration > 0s;
}

namespace {

/// While he was asked, or his request was on its way, the reply to an earlier one may have led him to his next point.
bool GathersElsewhere(const std::optional<MinePoint>& before) {
  const std::optional<MinePoint>& now = gOreData.ownPointData;
  // The same point means the same type and the same id. If there was none before, gathering
  // anywhere counts as elsewhere.
  return IsGatheringAt(now) && !(before && now->type == before->type && now->id == before->id);
}

}  // namespace

void LeaveOrePoint(Action onLeft, std::optional<int64_t> nextLand) {
  if (IsOnItsWay<Protocol4306>()) return;  // a second answer would end what he gathers next
  const std::optional<MinePoint>& ownPoint = gOreData.ownPointData;
  // Although ownPoint is a reference, the capture copies the point as it is now;
  // GathersElsewhere() needs this earlier state to compare with.
  const Action leave = [onLeft, ownPoint] {
    if (GathersElsewhere(ownPoint)) return;
    RequestFinishGather([onLeft, ownPoint] {
      // Checked again after the reply, so onLeft doesn't interfere with a gathering begun in the
      // meantime.
      if (onLeft && !GathersElsewhere(ownPoint)) onLeft();
    });
  };
  // With nothing being gathered there is nothing to lose, so the question is skipped.
  if (!IsGatheringAt(ownPoint)) return leave();
  const std::string land = GetOreLandName(ownPoint->type);
  const std::string question = nextLand ? tr("loc_armoury_change_mine_tips", land, GetOreLandName(*nextLand))
                                        : tr("loc_armoury_leave_mine_tips", land);
  OpenWindow(ConfirmDialogParams{.content = question, .onOK = leave});
}

}  // namespace game
