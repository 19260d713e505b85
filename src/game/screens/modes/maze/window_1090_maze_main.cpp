/*
 * Runs the maze screen: a board that can be panned, with energies, found items, and entries to
 * rewards, ranking and log around it. Update events redraw the surroundings through UpdateUI,
 * while the board is drawn only when it has been forgotten or when a push arrives. OnSecond keeps
 * the countdowns going, notices a settlement and asks for the next layer after the current one
 * ends. The reply forgets the old board and sends the update event, which brings the new layer
 * onto the screen.
 */
#include <cmath>
#include "core/enums.h"
#include "core/scenes.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/data_library.h"
#include "host/sound.h"
#include "records/modes/data_maze.h"
#include "screens/modes/maze/maze_openers.h"
#include "screens/modes/maze/window_1090_maze_main_board.h"
#include "screens/modes/maze/window_1091_maze_tip.h"
#include "screens/modes/maze/window_1092_maze_log.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "tables/ct_maze.h"
#include "ui/drag.h"
#include "ui/full_screen.h"
#include "ui/screen_edges.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr const char* boardNode = "map_anim";
constexpr const char* costNode = "collect_tips/word_anim";
constexpr int64_t itemPlaces = 3;

/// A build for the stores' reviewers starts in the maze and stays there. It sells energy.
bool IsAuditBuild() { return host::DataLibrary::GetIsAuditVersion(); }

void DrawEnergy(const View& label, RecoverTimeType type, const char* key, const char* keyWhenFull) {
  constexpr int64_t pointsAtOnce = 1;
  const MazeEnergy energy = GetMazeEnergy(type);
  // Without a nextAt there is no next point to count down to, so the text for full energy is used.
  if (!energy.nextAt) return label.Text("", tr(keyWhenFull, energy.value, energy.max));
  const seconds left = timeutils::GetTimeLeft(milliseconds(*energy.nextAt));
  label.Text("", tr(key, energy.value, energy.max, timeutils::FormatDaysAndTime(left), pointsAtOnce));
}

/// The current layer of the maze, with the player's energies and the alliance's items.
class WindowMazeMain final : public WindowBase {
 public:
  WindowMazeMain() : WindowBase("reichtreasure_ui.ani") {
    TakeWholeScreen(*this);
    SetNeedMask(true);
    SetAcceptBackKey(!IsAuditBuild());
    CoverScreen(At("mask"));
    PlaceAtEdges(*this, {"left_top", "left_bottom", "right_center", "right_bottom"});
    Show(costNode, false);
    SetUpEntries();
    if (IsAuditBuild()) SetUpForAudit();
    OnButton("fanhui", [this] {
      if (!IsAuditBuild()) GoBack();
    });
    OnButton("xinxi", ShowsRules("loc_maze_intro"));
    OnDrag({.onBegin = [this](const Drag& drag) { pannedAt_ = drag.start; },
            .onMove = [this](const Drag& drag) { Pan(drag.position); }});
    RedrawOn({EVENT_TYPE::e_event_type_maze_update_ui});
    OnEvent(EVENT_TYPE::e_event_type_maze_reset_ui, [this] { Fetch(); });
    // Redraw() alone would leave a drawn board as it was, so the push draws it here. The changes
    // are played on the board once it has the new state.
    OnEvent(EVENT_TYPE::e_event_type_maze_push_update, [this] {
      DrawBoard();
      board_.PlayChanges();
      Redraw();
    });
  }

  // OnOpen starts the maze's own sound, so leaving has to bring the city music back.
  void GoBack() override {
    WindowBase::GoBack();
    PlayCityBgMusic();
  }

 private:
  void SetUpEntries() {
    // Sets up one entry with its name and button. The red dot starts hidden; UpdateUI later
    // decides it for the rewards alone. An audit build hides the whole entry.
    const auto setUp = [this](const View& entry, const char* nameKey, const char* button, const Action& open) {
      entry.Text("name_label2", tr(nameKey));
      entry.Show("reddot", false);
      if (IsAuditBuild()) entry.Show("", false);
      OnButton(button, open);
    };
    // The rewards open at once, while ranking and log request their data first and open their
    // windows from the reply.
    setUp(At("reward_anim"), "loc_maze_reward", "jiangli", [] { OpenWindow(WindowId::MazeTaskReward); });
    setUp(At("ranking_list_anim"), "loc_maze_rank", "ranking",
          [this] { RequestMazeRank(RankRange::Server, WhileOpen([] { OpenWindow(WindowId::MazeRank); })); });
    setUp(At("log_anim"), "loc_maze_log", "log",
          [this] { RequestMazeLog(WhileOpen([](const Protocol4404Reply& log) { OpenWindow(MazeLogParams{log}); })); });
  }

  void SetUpForAudit() {
    Show("back_anim/return", false);
    Show("collect_tips/detonator_btn", true);
    Show("collect_tips/shovel_btn", true);
    OnButton("detonator", [] { OpenBuyEnergyWindow(RecoverTimeType::maze_detonator_energy); });
    OnButton("shovel", [] { OpenBuyEnergyWindow(RecoverTimeType::maze_shovel_energy); });
  }

  // Each opening starts afresh: no layer end is pending, the board is forgotten so that DrawStage
  // draws it again, and the map loses the offset of earlier panning.
  void OnOpen() override {
    layerEnd_ = 0ms;
    board_.Forget();
    Place(boardNode, {});
    host::SoundManager::PlaySoundEffect(ENUM_SOUND_INDEX::sound_maze_bg);
  }

  // Passing the current server time as the end declares the layer over from this moment.
  void Fetch() override { FetchLayerAfter(timeutils::ServerTime()); }

  /// From `end` on, asks for the next layer until it has come: its cells have the same numbers, and a tap would reach
  /// them.
  void FetchLayerAfter(milliseconds end) {
    // Kept in the field so that OnSecond goes on asking with the same end until a reply sets it
    // back to 0.
    layerEnd_ = end;
    if (!nextLayer_.ComesDue(end)) return;
    RequestMazeData(WhileOpen([this] {
      layerEnd_ = 0ms;
      // This has to come before the event: the redraw leaves a board alone that still counts as
      // drawn.
      board_.Forget();
      PushEvent(EVENT_TYPE::e_event_type_maze_update_ui);  // for the popup of the rewards, too
    }));
  }

  void UpdateUI() override {
    constexpr double rulesAfterTitle = 40;
    for (int64_t place = 1; place <= itemPlaces; ++place) DrawItem(place);
    Show("reward_anim/reddot", HasMazeReward());
    Text("back_anim/btn_label", tr("loc_maze_layer", gDataMaze.levelId));
    PlaceAfter("info_anim", "back_anim/btn_label", rulesAfterTitle);
    DrawStage();
    DrawCountdowns();
  }

  void DrawItem(int64_t place) {
    const Row icon(At("icon_anim", place), *this);
    // Places count from 1, foundItems from 0. With two items found, places 1 and 2 take
    // foundItems[0] and foundItems[1], and place 3 is hidden.
    const ct_maze* item =
        place <= std::ssize(gDataMaze.foundItems) ? Table<ct_maze>().row(gDataMaze.foundItems[place - 1]) : nullptr;
    icon.Show("", item != nullptr);
    if (!item) return;
    icon.Text("name_label", tr(item->name));
    icon.Skin("", item->item_skin);
    icon.OnButton("icon", [cellType = item->id](const Button& button) {
      OpenWindow(MazeTipParams{.cellType = cellType, .position = button.view.OnScreen()});
    });
  }

  void DrawStage() {
    const MazeStage stage = GetMazeStage();
    const TimingRecord& settlement = gDataMaze.settleTiming;
    settlementEnd_ = stage == MazeStage::Settlement ? timeutils::GetExactEnd(settlement) : 0ms;
    Show("right_bottom", stage != MazeStage::Settlement);
    // The map and the window itself change skin together; the settlement and a passed layer share
    // "pass".
    for (const char* node : {boardNode, ""}) Skin(node, stage == MazeStage::Playing ? "ordinary" : "pass");
    if (!board_.IsDrawn()) DrawBoard();
    // DrawCountdowns writes to the same label, but only during a settlement. In this stage
    // settlementEnd_ is 0, so the passing time stays.
    if (stage == MazeStage::Passed)
      Text("pass_label", tr("loc_maze_complete", timeutils::FormatDaysAndTime(gDataMaze.passTime)));
  }

  /// Once the board is there, it is not drawn with the rest: the player's own actions draw that anew while the board
  /// still plays what they have done.
  void DrawBoard() {
    // Outside Playing nothing is drawn, and a forgotten board stays forgotten. DrawStage therefore
    // tries again at each update until play begins.
    if (GetMazeStage() == MazeStage::Playing) board_.Draw();
  }

  void OnSecond() override {
    // settlementEnd_ changes only in DrawStage. If the stage has turned to Settlement since the
    // last drawing, it is still 0, and the redraw catches up.
    if (settlementEnd_ == 0ms && GetMazeStage() == MazeStage::Settlement) Redraw();
    // The end of a shown settlement takes precedence; otherwise a layer end left by an unanswered
    // request is tried again.
    FetchLayerAfter(settlementEnd_ > 0ms ? settlementEnd_ : layerEnd_);
    DrawCountdowns();
  }

  void DrawCountdowns() {
    // With no time left nothing is written, so the label keeps its last text until the next layer
    // comes.
    if (const seconds left = timeutils::GetTimeLeft(settlementEnd_); left > 0s)
      Text("pass_label", tr("loc_maze_settlement", timeutils::FormatDaysAndTime(left)));
    DrawEnergy(At("collect_tips/detonator_label"), RecoverTimeType::maze_detonator_energy, "loc_maze_atk_power",
               "loc_maze_atk_power_max");
    DrawEnergy(At("collect_tips/shovel_label"), RecoverTimeType::maze_shovel_energy, "loc_maze_act_power",
               "loc_maze_act_power_max");
  }

  /// An axis that has reached its end waits for the finger to come back.
  void Pan(Offset finger) {
    constexpr double tremble = 3;
    constexpr Offset reach{75, 60};
    // The step is measured from where the finger last moved the board, not from the start of the
    // drag.
    const Drag step{pannedAt_, finger};
    // Small steps are not lost, because pannedAt_ stays as it was: 2 and then 2 more in the same
    // direction make 4, which is beyond 3.
    if (!step.IsBeyond(tremble)) return;
    Offset board = PositionOf(boardNode);
    for (double Offset::* axis : {&Offset::x, &Offset::y}) {
      const double moved = board.*axis + step.Distance().*axis;
      // Each axis is judged alone. With x at 70, a step of 10 would give 80, past the reach of 75,
      // so neither x nor pannedAt_.x changes while y may still move. Once the finger is back to 4
      // from pannedAt_.x, x becomes 74.
      if (std::abs(moved) >= reach.*axis) continue;
      board.*axis = moved;
      pannedAt_.*axis = finger.*axis;
    }
    Place(boardNode, board);
  }

  MazeBoard board_{*this, Load(boardNode, "reichtreasure_map_ui.ani"),
                   [this](const std::string& cost) { PlayMazeWord(At(costNode), cost); }};
  milliseconds settlementEnd_{};  // 0 unless the window shows the settlement
  milliseconds layerEnd_{};       // 0 while the shown layer lasts, as far as is known
  timeutils::Reminder nextLayer_;
  Offset pannedAt_;  // where the finger was when it last moved the board, for each axis
};

}  // namespace
REGISTER_WINDOW(MazeMain, WindowMazeMain);

}  // namespace game
