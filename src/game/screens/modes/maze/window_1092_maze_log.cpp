/*
 * Shows what alliance members did in the maze on two tabs, a log and a table of sums, both drawn
 * from the same reply. Fetch() stores that reply in params.log and redraws; UpdateUI() then draws
 * whichever tab is selected. Log lines arrive as a text key with raw arguments, which
 * DescribeLine() turns into readable text by replacing the cell's id with its name.
 */
#include "screens/modes/maze/window_1092_maze_log.h"
#include "core/config_data_model.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/modes/data_maze.h"
#include "shared/alliance/alliance_log.h"
#include "tables/ct_maze.h"
#include "ui/controls/tabs.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t logTab = 1;
// Rows of the battle configuration that hold the upper limits shown in DrawMember().
constexpr int64_t mostMovesRow = 262, mostAttacksRow = 263;

/// How many of a line's arguments stand before the name of the cell; absent for a text that takes none.
std::optional<size_t> CountArguments(std::string_view key) {
  if (key == "loc_maze_pickup_log") return 1;
  if (key == "loc_maze_destroy_block_log" || key == "loc_maze_destroy_rock_log" || key == "loc_maze_atk_monster_log")
    return 2;
  return std::nullopt;
}

std::string DescribeLine(const AllianceLogLine& line) {
  std::vector<std::string> arguments;
  if (const std::optional<size_t> count = CountArguments(line.logKey)) {
    // The last argument is the cell's id in ct_maze. With no arguments or no such row, the name
    // stays empty.
    const ct_maze* cell = line.logArgs.empty() ? nullptr : Table<ct_maze>().row(ToNumber(line.logArgs.back().raw));
    arguments = BreakMarks(line.logArgs);
    // Cuts off the id, and anything else beyond the count, before the name is added. For
    // "loc_maze_pickup_log", the arguments (member, 5) become (member, name of row 5). A list that
    // is too short is filled up with empty strings, so the name keeps its place.
    arguments.resize(*count);
    arguments.push_back(cell ? tr(cell->name) : "");
  }
  // A key that CountArguments() doesn't know is translated with no arguments at all.
  return tr(line.logKey, arguments);
}

void DrawMember(const MazeMemberStat& member, const Row& row) {
  row.Text("name_label", member.playerInfo->name);
  // Value and limit, such as "3/10"; the total consumption below has no limit.
  row.Text("extract_label", fmt::format("{}/{}", member.moveValue, GetBattleCfgValue(mostMovesRow)));
  row.Text("attack_label", fmt::format("{}/{}", member.attackValue, GetBattleCfgValue(mostAttacksRow)));
  row.Text("consume_label", member.consumeStat);
}

/// What the members of the alliance have done in the maze: line by line, and in sum.
class WindowMazeLog final : public Window<MazeLogParams> {
 public:
  WindowMazeLog() : Window("reichtreasure_popup_battle_report.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Text("member_name", tr("loc_guild_member"));
    Text("member_extract", tr("loc_maze_act_cost"));
    Text("member_attack", tr("loc_maze_atk_cost"));
    Text("member_consume", tr("loc_maze_total_cost"));
    Text("no_apply_label", tr("loc_recommend_label3_7"));
    ClosesOn("guanbi");
    RedrawOn({EVENT_TYPE::e_event_type_maze_update_ui});
  }

 private:
  void OnOpen() override { tabs_.Select(logTab); }
  void Fetch() override {
    // A reply that comes after the popup has closed is dropped, because it writes to this window.
    RequestMazeLog(WhileOpen([this](const Protocol4404Reply& log) {
      params.log = log;
      Redraw();
    }));
  }

  void UpdateUI() override {
    tabs_.Draw({tr("loc_maze_log"), tr("loc_maze_statistics")});
    tabs_.Selected() == logTab ? DrawLog() : DrawStatistics();
  }

  void DrawLog() {
    Title("loc_maze_log");
    // The skin has to follow the tab as well as the content, since both tabs share this popup.
    Skin("", params.log.logs.empty() ? "empty" : "log");
    log_.Show(ListLogRows(params.log.logs, DescribeLine));
  }

  void DrawStatistics() {
    Title("loc_maze_statistics");
    Skin("", params.log.stats.empty() ? "empty" : "count");
    // Sorted as a copy, so the stored reply keeps its order. The highest consumption comes first,
    // and members with equal sums stay as they were received: 5, 9, 5 becomes 9, 5, 5.
    std::vector<MazeMemberStat> members = params.log.stats;
    std::ranges::stable_sort(members, std::greater(), &MazeMemberStat::consumeStat);
    members_.Show(std::move(members));
  }

  Tabs tabs_{*this, {.node = "tag_anim", .button = "tag", .label = "log_label"}};
  MixedList log_{*this, "slider_log"};
  List<MazeMemberStat> members_{
      *this, "slider_count", {.row = "reichtreasure_popup_battle_report_res_count.ani", .rowHeight = 26}, DrawMember};
};

}  // namespace
REGISTER_WINDOW(MazeLog, WindowMazeLog);

}  // namespace game
