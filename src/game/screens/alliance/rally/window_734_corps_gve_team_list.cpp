/*
 * Lists the alliance's mustering rallies with their target, leader, time and the player's relation
 * to them. The rows are filtered from the shared rally list at each drawing, and the events of
 * new, deleted, failed or updated rallies cause a redraw. A row's button fetches the detail first
 * and then opens the team. Opening the window fetches nothing, so the list must have been
 * requested before.
 */
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/alliance/data_corps.h"
#include "screens/alliance/rally/rally_view.h"
#include "screens/alliance/rally/windows_rally.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "tables/ct_corps_h3o.h"
#include "ui/window.h"

namespace game {
namespace {

std::vector<RallySummary> ListMusteringRallies() {
  // The time is taken once, so that every rally is measured against the same moment. The start
  // belongs to the span and the end does not: a span from 100 to 200 runs at 100 and at 199, but
  // not at 200.
  const auto isRunning = [now = timeutils::Now()](const auto& span) { return span.startAt <= now && now < span.endAt; };
  std::vector<RallySummary> rallies;
  for (const RallySummary& rally : gGVEData.rallyList) {
    // Both the muster and its target must be running; a rally whose target has expired drops out
    // even if it could still muster.
    if (rally.state == RallyState::Muster && isRunning(rally) && isRunning(*rally.gve)) rallies.push_back(rally);
  }
  return rallies;
}

/// Answers whether time is left.
bool DrawMusterTime(const View& row, seconds end) {
  constexpr double fullWidth = 130;
  const seconds left = timeutils::GetTimeLeft(end);
  const seconds whole = std::chrono::minutes(GetCorpsConstValue(CORPS_RALLY_KEY::muster_minutes));
  // With a muster of 10 minutes and 4 left, the share is 0.4: the yellow bar shows, 52 wide. If
  // the time left is not below the whole, the share is 1, so the bar never grows past its full
  // width and a muster length of 0 is not divided by.
  const double share = left < whole ? std::chrono::duration<double>(left) / whole : 1;
  const std::string_view shown = share >= 0.6 ? "bar_green" : share >= 0.3 ? "bar_yellow" : "bar_red";
  // The other two bars are hidden each time, because the colour changes while the row stands.
  for (const std::string_view bar : {"bar_green", "bar_yellow", "bar_red"}) row.Show(bar, bar == shown);
  row.Width(shown, fullWidth * share);
  row.Text("time_label", tr("loc_gve_team_countdown", timeutils::FormatTimePeriod(left)));
  return left > 0s;
}

void DrawTarget(const View& row, const ct_corps_h3o& target) {
  row.Text("target_lv_label", tr("loc_hero_level", target.h3o_level));
  row.Text("target_name_label", tr("loc_war_factory_1"));
  row.Text("target_fight_label", tr("loc_player_ce", target.power));
}

std::string_view GetActionSkin(const RallySummary& rally, int64_t places) {
  const seconds now = timeutils::Now();
  // The order matters. An expired target offers nothing to anyone; after that the player's own
  // rallies keep their details, even when the team is full or the muster has ended. Only for the
  // others do the muster's end and the free places count.
  if (rally.gve->endAt <= now) return "empty";
  if (LeadsRally(rally) || GetIsJoinRally(rally.rallyId)) return "specifics";
  if (rally.endAt <= now) return "empty";
  return rally.joined >= places ? "max" : "look";
}

void DrawAction(const View& area, const RallySummary& rally) {
  const int64_t places = GetCorpsConstValue(CORPS_RALLY_KEY::member_max);
  const std::string_view skin = GetActionSkin(rally, places);
  area.Skin("", skin);
  area.Text("number_label", tr("loc_gve_members_num2", rally.joined, places));
  // The skin is set before the texts, and each text is written only for the skin it belongs to.
  if (skin == "look") area.Text("btn_anim/btn_label", tr("loc_guild_join_info_button"));
  if (skin == "specifics") area.Text("btn_anim/btn_label", "{S=10}" + tr("loc_gve_team_info"));
  if (skin == "max") area.Text("full_label", tr("loc_storage_full"));
}

void DrawRelation(const View& row, const RallySummary& rally) {
  const bool leads = LeadsRally(rally), hasJoined = GetIsJoinRally(rally.rallyId);
  // Leading outranks having joined, so a leader who also counts as joined is shown as the leader.
  row.Skin("", leads ? "leader" : hasJoined ? "join" : "ordinary");
  if (leads || hasJoined) row.Text("state_label", tr(leads ? "loc_gve_my_team" : "loc_gve_join_already"));
}

/// The rallies of the alliance that muster, as RequestRallyList has fetched them.
class WindowCorpsGVETeamList final : public WindowBase {
 public:
  WindowCorpsGVETeamList() : WindowBase("popup_tmuster_list_gve_corps.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(524, 326);
    Title("loc_function_name_gve");
    Text("reward_label", tr("loc_gve_reward_times"));
    ClosesOn("guanbi");
    OnButton("xinxi", ShowsRules("loc_h3o_rules"));
    RedrawOn({EVENT_TYPE::e_event_type_gve_update_rally_detail, EVENT_TYPE::e_event_type_gve_rally_team_fail,
              EVENT_TYPE::e_event_type_gve_rally_add_new_rally, EVENT_TYPE::e_event_type_gve_rally_delete_rally});
  }

 private:
  void OnOpen() override {
    list_.ScrollToTop();
    Play("", "Push");
  }

  // Rallies that arrived while the list was open have been seen too, so the marks are cleared
  // again at the closing.
  void OnClose() override { ClearNotReadRallyIdList(); }

  void UpdateUI() override {
    Text("number_label", tr("loc_h3o_reward_times", gGVEData.todayRewardRemain));
    list_.Show(ListMusteringRallies());
  }

  void DrawRally(const RallySummary& rally, const Row& row) {
    DrawRelation(row, rally);
    ShowRallyPlayer(row, *rally.initiator, rally.power);
    DrawMusterTime(row, rally.endAt);
    // The first call draws the time at once, and this one repeats it. The end is captured by
    // value, as the rally is only a reference that lasts for this drawing.
    EverySecond(row, [end = rally.endAt](const View& shown) { return DrawMusterTime(shown, end); });
    DrawTarget(row, RowOrBlank<ct_corps_h3o>(rally.gve->cfgId));
    DrawAction(row.At("state_anim"), rally);
    // The id is copied for the later tap. The team window opens only when the detail has arrived,
    // and only if the list is still open by then.
    row.OnButton("chakan", [this, id = rally.rallyId] {
      RequestRallyDetailData(id, WhileOpen([id] { OpenWindow(CorpsGVETeamInfoParams{id}); }));
    });
  }

  List<RallySummary> list_{*this,
                           "slider",
                           {.row = "popup_tmuster_list_res_btn_gve_corps.ani", .rowHeight = 70},
                           &WindowCorpsGVETeamList::DrawRally};
};

}  // namespace
REGISTER_WINDOW(CorpsGVETeamList, WindowCorpsGVETeamList);

}  // namespace game
