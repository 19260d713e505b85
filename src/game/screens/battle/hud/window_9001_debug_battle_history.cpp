/*
 * Lists the player's recorded battles in a window for testers: opening it requests the history,
 * the reply is kept in history_, and Redraw lets UpdateUI hand its replays to the list, which
 * draws each through DrawBattle.
 */
#include "core/timeutils.h"
#include "host/globle_func.h"
#include "records/battle/data_battle_report.h"
#include "ui/window.h"

namespace game {
namespace {

/// For testers: the player's recorded battles, to watch or to report.
class WindowDebugBattleHistory final : public WindowBase {
 public:
  WindowDebugBattleHistory() : WindowBase("debug_popup_battle_log.ani") {
    TitleText("战斗记录一览");
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override {
    // Emptied before the request, so a redraw before the reply shows no rows of an earlier
    // opening.
    history_ = {};
    RequestPlayerBattleHistory(WhileOpen([this](const Protocol1512Reply& history) {
      history_ = history;
      Redraw();
    }));
  }

  void UpdateUI() override { battles_.Show(history_.historyReplays); }

  void DrawBattle(const ReplayEntry& battle, const Row& row) {
    const View line = row.At("res_anim");
    const seconds age = timeutils::Now() - std::chrono::floor<seconds>(battle.time);
    line.Text("name_label", fmt::format("游戏id: {}", battle.id));
    line.Text("time_label", host::StringFunc::formateRestTime(age.count()) + "前");
    line.Text("report_anim/btn_label", "报告问题");
    line.Text("playback_anim/btn_label", "观看回放");
    line.Show("info", battle.terminate);
    row.OnButton("baogao", [id = battle.id] { RequestSubmitBattleIssue(id, "测试：玩家反馈的问题内容blablabla"); });
    // Copies the entry, so the button does not depend on the reference given to DrawBattle; the
    // URL prefix is read from history_ at the tap.
    row.OnButton("huifang", [this, battle] { ReplayBattleRecord(history_.playbackUrlPrefix, battle); });
  }

  Protocol1512Reply history_;
  List<ReplayEntry> battles_{*this,
                             "slider_res",
                             {.row = "debug_popup_battle_log_res_btn.ani", .rowHeight = 56},
                             &WindowDebugBattleHistory::DrawBattle};
};

}  // namespace
REGISTER_WINDOW(DebugBattleHistory, WindowDebugBattleHistory);

}  // namespace game
