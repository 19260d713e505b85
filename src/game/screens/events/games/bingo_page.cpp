/*
 * Draws a grid of tasks, the lines that finished tasks form on it, and a reward for each number of
 * lines. The lines are worked out here from the state of the tasks, while the progress bar and the
 * rewards follow the server's `totalScore`. Taps look the task or the reward's state up again in
 * the record, so they act on what holds at that moment and not on what was drawn.
 */
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "records/events/activity_lists.h"
#include "records/player/item_kinds.h"
#include "records/tasks/task.h"
#include "screens/events/games/bingo_lines.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_tips.h"
#include "shared/icons/icons.h"
#include "shared/tasks/task_go_to.h"
#include "shared/tips/tips.h"
#include "tables/ct_activity_task_bingo.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"

namespace game {
namespace {

// Claimable is the one state that counts as finished, for the cells as well as for the lines.
bool IsDone(const ServerTask& task) { return task.state == TaskState::Claimable; }
std::string_view LitSkin(bool isLit) { return isLit ? "activation" : "ordinary"; }

// A claimed reward looks alike everywhere; the callers choose the skins of the other two states.
std::string_view ByState(ClaimState state, std::string_view notReached, std::string_view claimable) {
  if (state == ClaimState::Claimed) return "reward_complete";
  return state == ClaimState::Claimable ? claimable : notReached;
}

/// The model of the hero that an item stands for.
std::optional<int64_t> GetHeroOfItem(int64_t itemId) {
  const ct_item* item = Table<ct_item>().row(itemId);
  // Only for a hero fragment is `item_para1` read as a hero's model. An item without a row, or
  // with another effect, is shown as a plain item.
  return item && item->item_effect == ItemEffect::HeroFragment ? std::optional(item->item_para1) : std::nullopt;
}

void DrawHeroCard(const View& card, int64_t heroModelId, ClaimState state) {
  const ct_hero* model = Table<ct_hero>().row(heroModelId);
  ShowHeroHeadIcon(card, {.heroModelId = heroModelId,
                          .level = 1,
                          .star = model ? model->init_star : 0,
                          .skinName = std::string(ByState(state, "ordinary", "reward_receive"))});
  card.Text("number_label", "");
}

void ShowTaskTip(const View& cell, const ServerTask& task, const TaskRow& cfg) {
  const Tip tip("bingo_task_activity_icon_tips.ani");
  tip.Play("", "Animation");
  const int64_t goal = GetTaskMaxProgressById(cfg);
  // A finished task needs no way to it, and some tasks have none to offer. Only the "ordinary"
  // skin goes with the button filled below.
  const bool offersWay = !IsDone(task) && TaskIsShowGoToFunction(cfg);
  tip.Skin("", IsDone(task) ? "completed" : offersWay ? "ordinary" : "empty");
  tip.Text("name_label", GetTaskName(cfg) + (IsDone(task) ? tr("loc_label_task_bingo_progress_finished", goal, goal)
                                                          : tr("loc_label_task_bingo_progress", task.progress, goal)));
  tip.Text("desc_label", GetTaskDescById(cfg));
  if (offersWay) {
    tip.Text("btn_anim/btn_label", tr("loc_task_button_goto"));
    // Takes a copy of the row, since the tap comes after this function has returned.
    tip.OnButton("btn", [cfg] {
      TaskGoToFunction(cfg);
      PushEvent(EVENT_TYPE::e_event_type_close_floating_window);
      PushEvent(EVENT_TYPE::e_event_type_close_activity_main2);
    });
  }

  // Anchored at the middle of its lower edge, so the position below is that of the board's foot.
  tip.Anchor("board_node", {0.5, 0});
  const Size board = tip.SizeOf("board_node");
  Offset position = KeepOnScreen(cell.OnScreen("", {0, 20}), {.above = board.height});
  // Half the board lies to the right of the anchor: on a screen 1000 wide, a board of 300 may
  // stand at 850 at most.
  position.x = std::min(position.x, GetScreenSize().width - board.width / 2);
  tip.ShowAt(position, {.tipsBg = "board_node"});
}

/// Tasks on a grid, and a reward for each number of completed lines.
class PageBingo final : public ActivityPage {
 public:
  explicit PageBingo(const ActivityPageContext& page) : ActivityPage(page) {
    ShowCountdown("bingo_time_label", TimeLeftIn(timeutils::FormatDaysAndTime));
    OnButton("bingo", ShowsRules("loc_label_task_bingo_intro"));
  }

 private:
  const BingoDetail& Bingo() const { return *GetActivity().bingo; }
  // The reward for 3 lines is reached from a `totalScore` of 3 on, and `claimed` lists the numbers
  // of lines already paid out.
  ClaimState GetRewardState(int64_t lines) const {
    return ToClaimState(lines <= Bingo().totalScore, IsAmong(lines, Bingo().claimed));
  }

  void UpdateUI() override {
    Text("bingo_name_label", tr(GetCfg().title));
    UpdateTask();
    UpdateReward();
  }

  void UpdateTask() {
    std::set<int64_t> doneCells;
    for (const ServerTask& task : Bingo().tasks) {
      const ct_activity_task_bingo* cfg = Table<ct_activity_task_bingo>().row(task.taskId);
      // A task without a row has no place on the grid, so it neither draws a cell nor helps a
      // line.
      if (!cfg) continue;
      // Column 3 of row 2 is (2 - 1) * 4 + 3 = 7, drawn in "icon_anim7".
      const int64_t number = GetBingoCell(cfg->x_pos, cfg->y_pos);
      // Noted before the node is looked for, so a cell that the layout lacks still counts for its
      // lines.
      if (IsDone(task)) doneCells.insert(number);
      const std::string path = fmt::format("icon_anim{}", number);
      if (Has(path)) DrawCell(Row(At(path), *this), task, *cfg);
    }
    // Only after the loop is the set complete; drawn earlier, lines would miss the tasks still to
    // come.
    DrawLines(doneCells);
  }

  void DrawCell(const Row& cell, const ServerTask& task, const ct_activity_task_bingo& cfg) const {
    cell.Skin("icon_anim", LitSkin(IsDone(task)));
    cell.Picture("icon_anim/icon", cfg.icon);
    // Keeps the task's id instead of a reference, as a fetch may replace the list before the tap.
    // If the task is gone by then, nothing opens.
    cell.OnButton("icon", [this, node = View(cell), taskId = task.taskId, row = TaskRow(cfg)] {
      if (const ServerTask* tapped = FindActivityTask(Bingo().tasks, taskId)) ShowTaskTip(node, *tapped, row);
    });
  }

  /// Each line has four pieces: three between its cells, and one for the whole of it.
  void DrawLines(const std::set<int64_t>& doneCells) const {
    int64_t piece = 0, badge = 0;
    for (const BingoLine& line : GetBingoLines(doneCells)) {
      for (const bool isJoined : line.joins) At("line_anim", ++piece).Skin("", LitSkin(isJoined));
      At("line_anim", ++piece).Skin("", LitSkin(line.isComplete));
      At("icon_badge", ++badge).Skin("", LitSkin(line.isComplete));
    }
  }

  void UpdateReward() {
    constexpr double fullWidth = 252;
    // Clamped so that the bar keeps within its frame. 3 of the 9 lines give 252 * 3 / 9 = 84.
    Width("exp_progress", fullWidth * std::clamp<int64_t>(Bingo().totalScore, 0, bingoLineCount) / bingoLineCount);
    const std::vector<Amount> rewards = SplitItemRewards(GetCfg().param1);
    // Entry 0 of `param1` is the reward for one line. A shorter list leaves the remaining places
    // as they are.
    for (int64_t lines = 1; lines <= std::min<int64_t>(bingoLineCount, std::ssize(rewards)); ++lines) {
      const std::string path = fmt::format("prop_{}", lines);
      if (Has(path)) DrawReward(Row(At(path), *this), lines, rewards[lines - 1]);
    }
  }

  // The reward for all the lines has a larger place, which can show a hero's card instead of an
  // item. The other places show their number of lines.
  void DrawReward(const Row& place, int64_t lines, const Amount& reward) const {
    const ClaimState state = GetRewardState(lines);
    const bool isLast = lines == bingoLineCount;
    const std::optional<int64_t> hero = isLast ? GetHeroOfItem(reward.id) : std::nullopt;
    if (isLast) {
      // Lit only while it waits to be claimed; once claimed, it is dark again.
      place.Skin("", LitSkin(state == ClaimState::Claimable));
      place.Show("prop_anim", !hero);
      place.Show("hero_card_anim", hero.has_value());
    } else {
      place.Text("number_label", lines);
    }

    const View icon = place.At(hero ? "hero_card_anim" : "prop_anim");
    if (hero) {
      DrawHeroCard(icon, *hero, state);
    } else {
      const std::string_view skin = ByState(state, "reward", isLast ? "effects_recur" : "effects");
      UpdateItemIcon(icon, {.itemId = reward.id, .count = reward.count, .skin = skin});
    }
    // Asks for the state anew, because the one above is that of the drawing. A claimable reward is
    // requested; otherwise the tap only explains the reward.
    const Action tap = [this, lines, reward, hero, icon] {
      if (GetRewardState(lines) == ClaimState::Claimable)
        return RequestGetReward({.actId = activityId, .index = lines});
      hero ? ShowHeroTips(icon, *hero) : ShowItemTips(icon, reward.id, reward.count);
    };
    place.OnButton("daoju", tap);
    // The hero's card has a button of its own, which has to do the same as that of the place.
    if (hero) place.OnButton("card", tap);
  }
};

[[maybe_unused]] const bool isRegistered =
    RegisterActivityPage<PageBingo>({.hub = WindowId::ActivityMain2, .key = "bingo_task"});

}  // namespace
}  // namespace game
