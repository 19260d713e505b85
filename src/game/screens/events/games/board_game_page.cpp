/*
 * Runs a board game: the player chooses rewards, places items and rolls, and the car then drives
 * to the result. Roll() notes the board before it sends the request; the reply's dice go through
 * PlanDrive() into `drive_`, from which DriveCar() and ReachCell() take one step after another
 * until ShowResult(). While a request or a replay is under way, the buttons do nothing and the
 * board is not redrawn from the record. A fetch cuts the replay short, as its board already
 * contains the outcome.
 */
#include <array>
#include <deque>
#include <utility>
#include "core/network.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "records/events/activity_lists.h"
#include "records/events/activity_setting.h"
#include "records/events/data_activity_games.h"
#include "records/player/data_award.h"
#include "records/player/data_item.h"
#include "screens/events/games/board_drive.h"
#include "screens/events/games/draw_page.h"
#include "screens/events/games/next_goal.h"
#include "screens/events/games/optional_slot.h"
#include "screens/events/popups/window_1004_activity_monopoly_dice.h"
#include "screens/events/ranks/activity_rank.h"
#include "screens/events/ranks/window_1102_boss_rank.h"
#include "screens/tasks/book/window_1050_common_task_reward.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/hud/window_204_resources_bar.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/icons.h"
#include "shared/icons/reward_icons.h"
#include "shared/tips/tips.h"
#include "ui/motion.h"

namespace game {
namespace {

// Kept outside the page, so that both the setting and an award not yet shown can outlast it.
struct Remembered {
  bool skipsDrive = false;      // the rewards come at once
  std::optional<Award> unseen;  // of a drive that ended with its scene, until the player comes back to the board
};
Remembered& remembered = NewRecord<Remembered>();

constexpr int64_t bulldozerCellsConfig = 47;
constexpr int64_t oneDie = 0, fiveDice = 1;  // the types of a roll
constexpr std::string_view barSkin = "millionaire_dice";
constexpr std::string_view carLayout = "anniversary1_millionaire_icon_car.ani",
                           bulldozerLayout = "anniversary1_millionaire_icon_bulldozer.ani";
// The name under which an item's node is added to its cell, by which TakeItemOff finds it again.
constexpr std::string_view itemOnCell = "placed_item";

struct ItemButton {
  int64_t number;
  BoardItem kind;
  std::string_view layout;  // of the item on a cell
};
// The buttons have an order of their own: button 1 is the barricade, whose kind is 2. The elements
// outlive any page, so `chosen_` may point to one.
constexpr std::array<ItemButton, 3> itemButtons{{
    {1, BoardItem::Barricade, "anniversary1_millionaire_icon_barricade.ani"},
    {2, BoardItem::Double, "anniversary1_millionaire_icon_amplifier.ani"},
    {3, BoardItem::Bulldozer, bulldozerLayout},
}};

/// `param1` is "?,item,count|?,item,count".
std::optional<Amount> GetDicePrice(const ct_activity& event, int64_t rollType) {
  // One offer for each type of roll, counted from 0: in "0,501,1|0,501,5", type 1 costs 5 of item
  // 501.
  const std::vector<std::string> offers = split(event.param1, "|");
  if (rollType >= std::ssize(offers)) return std::nullopt;
  const std::vector<int64_t> fields = ParseNumbers(offers[rollType]);
  // An offer with too few fields counts as none: its button then has no text, and Roll() does
  // nothing.
  return fields.size() < 3 ? std::nullopt : std::optional(Amount{fields[1], fields[2]});
}

/// `param2` is "?|kind,item|kind,item…". 0 for a kind that the event lacks.
int64_t GetItemId(const ct_activity& event, BoardItem kind) {
  const std::vector<std::string> entries = split(event.param2, "|");
  // Starts at 1 because the first entry is no pair of kind and item. In "0|2,701|1,702", the
  // bulldozer, kind 1, is item 702.
  for (size_t index = 1; index < entries.size(); ++index) {
    const std::vector<int64_t> fields = ParseNumbers(entries[index]);
    if (fields.size() >= 2 && fields[0] == static_cast<int64_t>(kind)) return fields[1];
  }
  return 0;
}

bool IsOptional(const ct_activity_rich& cell) { return cell.slot_type == 1; }

void DrawRankReward(const RewardEntry& reward, const Row& row) { ShowRewardIcon(row, reward, {.skin = ""}); }

/// A loop of rewards, round which dice send a car. The player picks some of them, and puts items in its way.
class PageMonopoly final : public DrawPage {
 public:
  explicit PageMonopoly(const ActivityPageContext& page) : DrawPage(page) {
    Text("ranking_anim/name_label", tr("loc_expedition_look_rank"));
    Text("skip_label", tr("loc_commander_recruit_skip"));
    Text("ranking_award_label", tr("loc_check_rank_reward"));
    ShowCountdown("time_label", TimeLeftIn(timeutils::FormatTimePeriod4));
    OnButton("xinxi", UnlessBusy(ShowsRules("loc_rich_info")));
    OnButton("paihang", UnlessBusy([this] { OpenActivityRank(activityId); }));
    OnButton("jiangli", UnlessBusy([this] { OpenScoreRewards(); }));
    OnButton("skip", UnlessBusy([this] {
               remembered.skipsDrive = !remembered.skipsDrive;
               Redraw();
             }));
    OnButton("zhuandong", {.count = 2, .node = "turn_anim"}, [this](const Button& dice) {
      // Button 1 throws one die, button 2 throws five.
      if (!IsBusy()) Roll(dice.id == 1 ? oneDie : fiveDice);
    });
    // Moves the award out of the page before the scene ends. OnFetched takes it up again when a
    // page next receives its board.
    OnEvent(host::EVENT_TYPE::e_event_scene_exit, [this] { remembered.unseen = won.Take(); });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});  // a shop may sell dice and items
  }

 private:
  const RichDetail& Board() const { return *GetActivity().rich; }
  View CellAt(int64_t number) const { return At("prop_state", number); }
  // Brings the record's index into the range of the cells, so an index of 0 puts the car on cell
  // 1.
  int64_t GetCarCell() const { return std::clamp<int64_t>(Board().index, 1, boardCells); }

  // `drive_` covers the replay from the throw of the dice to the last step; the request covers the
  // wait before it.
  bool IsBusy() const { return !drive_.empty() || IsOnItsWay<Protocol2114>(); }
  // Asks when the button is tapped, not when it is set up, so one binding serves both idle and
  // busy times.
  Action UnlessBusy(Action run) {
    return [this, run = std::move(run)] {
      if (!IsBusy()) run();
    };
  }

  /// Absent for an optional cell that the player has still to choose for.
  std::optional<RewardEntry> GetReward(const ct_activity_rich& cell) const {
    if (!IsOptional(cell)) return RewardEntry{cell.item_id, cell.item_num, "reward"};
    const std::vector<Amount> options = SplitItemRewards(cell.optional_reward);
    // -1 stands for no choice yet. The range is tested as well, so a choice beyond the list also
    // counts as missing.
    const int64_t choice = Board().selected.get(cell.slot_id, -1);
    if (choice < 0 || choice >= std::ssize(options)) return std::nullopt;
    return RewardEntry{options[choice].id, options[choice].count, "reward"};
  }

  /// Null for an empty cell, and for an item that the event does not know.
  const ItemButton* FindItemOn(int64_t cell) const {
    const int64_t* itemId = Board().placed.find(cell);
    // For an empty cell `itemId` is null, so no button matches. Otherwise the item on the cell is
    // compared with the one that the event names for each kind.
    const auto found = std::ranges::find_if(
        itemButtons, [&](const ItemButton& item) { return itemId && *itemId == GetItemId(GetCfg(), item.kind); });
    return found == itemButtons.end() ? nullptr : &*found;
  }

  /// The fetched board has the outcome of every roll, so a drive ends here.
  void OnFetched() override {
    // The choice was made on the old board, so the player has to choose anew.
    chosen_ = nullptr;
    // `car_` is also the start of the next roll, which would otherwise carry on with what a
    // barricade had cut off before the fetch.
    car_.bulldozerCellNum = 0;
    // Exchanged for nothing, so that the award is shown once. It has to be held before ShowResult,
    // which takes it from `won`.
    if (const auto unseen = std::exchange(remembered.unseen, std::nullopt)) won.Hold(*unseen);
    ShowResult();
    ResourcesBar::UpdateItemByID(GetDicePrice(GetCfg(), oneDie).value_or(Amount{}).id);
  }

  // Drawing

  void UpdateUI() override {
    if (!drive_.empty()) return;  // the record would give the outcome away
    Text("name_label", tr(GetCfg().title));
    for (const ItemButton& item : itemButtons) DrawItemButton(item);
    for (const int64_t rollType : {oneDie, fiveDice}) {
      const std::optional<Amount> price = GetDicePrice(GetCfg(), rollType);
      // The types of a roll count from 0, the nodes from 1.
      At("turn_anim", rollType + 1)
          .Text("btn_label",
                price ? GetPriceText(*price, {.prefix = "x", .red = AmountColor::Red, .marksResources = false}) : "");
    }
    DrawScoreBox();
    PlaceCar(GetCarCell());
    const std::vector<const ct_activity_rich*> cells = GetActivityItemById(activityId);
    // Stops at the shorter of the two, so that a list with fewer rows than the board has cells is
    // not read past its end.
    for (int64_t number = 1; number <= std::min<int64_t>(boardCells, std::ssize(cells)); ++number)
      DrawCell(number, *cells[number - 1]);
    // Cleared once the cells are drawn, so that the item's appearance plays in one drawing only.
    justPlacedOn_.reset();
    const std::vector<RankBand> bands = GetActCommonRankReward({.actId = activityId});
    // Shows just the first band of the ranking.
    rankRewards_.Show(bands.empty() ? std::vector<RewardEntry>() : bands.front().rewards);
    Skin("skip_anim", remembered.skipsDrive ? "activation" : "not_activation");
  }

  void DrawItemButton(const ItemButton& item) {
    const int64_t itemId = GetItemId(GetCfg(), item.kind);
    const Row button = Row(*this).Cell("icon_anim", item.number);
    button.Text("name_label", Local::GetItemName(itemId));
    button.Text("number_label", GetItemNum(itemId));
    button.Show("select", chosen_ == &item && isChoiceMarked_);
    // `item` is an element of `itemButtons`, so the reference still holds when the tap comes.
    button.OnButton("icon", UnlessBusy([this, &item] { ChooseItem(item); }));
    button.OnButton("icon", Gesture::Hold,
                    [icon = View(button), itemId] { ShowRewardItemView(icon, {itemId, GetItemNum(itemId)}); });
  }

  void DrawScoreBox() const {
    const std::vector<ActivityGoal> goals = GetMonopolyRewardCfg(activityId);
    Show("box_anim/reddot", HasClaimable(goals));
    Text("box_anim/name_label",
         goals.empty() ? "" : tr("loc_activity_rich_score_reward", Board().score, GetNextGoal(goals)));
  }

  void PlaceCar(int64_t cell) const {
    Place("icon_car", CellAt(cell).PositionOf());
    // The car looks towards the next cell: on cell 9 it takes the skin of cell 10, "F2".
    Skin("icon_car", GetDirectionSkin(GetCellAhead(cell)));
  }

  void DrawCell(int64_t number, const ct_activity_rich& cfg) {
    const Row cell(CellAt(number), *this);
    // While an item is chosen, the skins tell the free cells, "select", from those that already
    // hold an item, "unlocked".
    cell.Skin("", !chosen_ ? "ordinary" : Board().placed.contains(number) ? "unlocked" : "select");
    const View icon = cell.At("prop_anim");
    if (const std::optional<RewardEntry> reward = GetReward(cfg)) {
      UpdateRewardIcon(icon, *reward);
    } else {
      // An optional cell without a choice shows a slot to fill, with a red dot. The picture's
      // number is one above the quality: 0 gives "pack_dikuang1.png".
      icon.Skin("", "insert");
      icon.Show("reddot", true);
      icon.Show("new", false);
      icon.Picture("insert_base", fmt::format("ui_package/pack_dikuang{}.png", cfg.slot_quality + 1));
    }
    DrawItemOn(number);
    cell.OnButton("prop", UnlessBusy([this, number, cfg] { TapCell(number, cfg); }));
  }

  void DrawItemOn(int64_t cell) const {
    // Every redraw comes through here, so the old node has to go first, or the nodes would pile up
    // on the cell.
    TakeItemOff(cell);
    const ItemButton* item = FindItemOn(cell);
    if (!item) return;
    const View node = CellAt(cell).Add("", item->layout, /*zOrder=*/0, itemOnCell);
    // The bulldozer on a cell looks the way a car drives onto that cell, which is not always the
    // way onto the next one.
    if (item->kind == BoardItem::Bulldozer) node.Skin("", GetDirectionSkin(cell));
    // Only an item that has just been placed plays its appearance; the others stand still.
    justPlacedOn_ == cell ? node.Play("", "Animation") : node.Hold("", "Animation", 0);
  }

  void TakeItemOff(int64_t cell) const {
    if (const std::optional<View> node = CellAt(cell).FindAdded(itemOnCell)) node->Remove();
  }

  // Before a roll

  void OpenScoreRewards() const {
    OpenWindow(CommonTaskRewardParams{.actId = activityId,
                                      .listGoals = GetMonopolyRewardCfg,
                                      .titleKey = "loc_activity_rich_score_reward_title",
                                      .taskDescKey = "loc_activity_rich_score_reward_task"});
  }

  void ChooseItem(const ItemButton& item) {
    // Asked for before the checks, so that it applies to every way out of this method.
    Redraw();
    // A second tap on the same button drops the choice. A tap on another one drops the old choice
    // too, even when a check below then refuses the new item.
    if (std::exchange(chosen_, nullptr) == &item) return;
    const int64_t itemId = GetItemId(GetCfg(), item.kind);
    if (GetItemNum(itemId) <= 0) return Inform("loc_commander_item_not_enough");
    // `placed` maps cells to item ids, and each item may lie on the board only once at a time.
    if (std::ranges::any_of(Board().placed, [&](const auto& placed) { return placed.second == itemId; }))
      return Inform("loc_activity_rich_same_item_tips");
    chosen_ = &item;
    isChoiceMarked_ = true;
  }

  void TapCell(int64_t number, const ct_activity_rich& cfg) {
    // A chosen item comes before the cell's own action, so optional rewards cannot be changed
    // until it is placed or dropped.
    if (chosen_) return PlaceItemOn(number);
    if (IsOptional(cfg)) return ChooseReward(cfg);
    ShowRewardItemView(CellAt(number).At("prop_anim"), {cfg.item_id, cfg.item_num});
  }

  void PlaceItemOn(int64_t cell) {
    Redraw();
    // The button loses its mark at any tap on a cell. If that cell is taken, `chosen_` stays, and
    // a later tap on a free cell still places the item.
    isChoiceMarked_ = false;
    if (Board().placed.contains(cell)) return;
    // Takes the item out of `chosen_` as it reads it, so a further tap sends no second request for
    // it. TapCell has made sure that there is one.
    const int64_t itemId = GetItemId(GetCfg(), std::exchange(chosen_, nullptr)->kind);
    RequestMonopolyUsingItem(activityId, cell, itemId, WhileOpenOrRefetch([this, cell] {
                               // Set only with the reply, for the drawing that is to show the item
                               // appear.
                               justPlacedOn_ = cell;
                               Redraw();
                             }));
  }

  void ChooseReward(const ct_activity_rich& cell) {
    const OptionalSlot slot{.slotId = cell.slot_id,
                            .rewards = ParseRewardList(cell.optional_reward),
                            .selected = Board().selected.get(cell.slot_id)};
    // Works by ids and without the page, so the choice still reaches the record if it comes after
    // the page has closed. Without a record for the event nothing is written.
    ChooseSlotReward(activityId, slot, [id = activityId, slotId = slot.slotId, redraw = ThenRedraw()](int64_t choice) {
      // Writes the choice into the local record, where GetReward looks for it; the cell then
      // counts as filled without a fetch.
      if (RichDetail* board = EditActivity(id, &Activity::rich)) board->selected[slotId] = choice;
      redraw();
    });
  }

  // The roll and its replay

  void Roll(int64_t rollType) {
    const auto hasReward = [this](const ct_activity_rich* cell) { return GetReward(*cell).has_value(); };
    // A single optional cell without a choice stops the roll, since the car might stop there with
    // nothing to give.
    if (!std::ranges::all_of(GetActivityItemById(activityId), hasReward)) return Inform("loc_choose_title");
    const std::optional<Amount> price = GetDicePrice(GetCfg(), rollType);
    // Ends without a message when the event has no such offer or the player has too few dice.
    if (!price || GetItemNum(price->id) < price->count) return;
    const auto replay = [this, before = GetBoardBeforeRoll()](const Protocol2114Reply& reply) {
      // Works on a copy of the noted board, to which the reply adds only the numbers thrown.
      BoardRoll roll = before;
      roll.dice = reply.richRollNumbers;
      ThrowDice(roll);
    };
    RequestMonopolyRoll(activityId, rollType, *price, ThenPlayOut(replay));
  }

  /// The board as the roll finds it, which the reply replaces in the record.
  BoardRoll GetBoardBeforeRoll() const {
    BoardRoll roll{.car = car_, .dice = {}, .bulldozerCellMax = GetActivitySetting(bulldozerCellsConfig)};
    // The cell comes from the record, while `car_` brings along what an earlier replay has left of
    // a bulldozer's drive.
    roll.car.cell = GetCarCell();
    for (int64_t cell = 1; cell <= boardCells; ++cell) {
      if (const ItemButton* item = FindItemOn(cell)) roll.placed[cell] = item->kind;
    }
    return roll;
  }

  /// For a late reply the dice would not open, and the car would wait for them.
  void ThrowDice(const BoardRoll& roll) {
    // In each of these cases the award is shown at once, without a drive.
    if (remembered.skipsDrive || roll.dice.empty() || IsReplyTooLate()) return ShowResult();
    const std::vector<DriveStep> steps = PlanDrive(roll);
    // Filled before the window with the dice opens, so that the page already counts as busy while
    // they roll.
    drive_.assign(steps.begin(), steps.end());
    car_ = roll.car;
    OpenWindow(ActivityMonopolyDiceParams{roll.dice, WhileOpen([this] {
                                            // A fetch during the throw may have ended the replay,
                                            // and DriveCar needs at least one step.
                                            if (!drive_.empty()) DriveCar();
                                          })});
  }

  void DriveCar() {
    const int64_t next = drive_.front().car.cell;
    // A first die that leads nowhere has its own cell as its step, so there is no way to move
    // along.
    if (next == car_.cell) return ReachCell();
    // Puts the car exactly on its cell and turns it towards the next before it sets off; each cell
    // then takes a second.
    PlaceCar(car_.cell);
    Motion(*this, At("icon_car")).MoveTo(CellAt(next).PositionOf(), 1s, [this] { ReachCell(); });
  }

  void ReachCell() {
    // A copy, because the step is removed from the queue before it is used.
    const DriveStep step = drive_.front();
    drive_.pop_front();
    car_ = step.car;
    // Loaded anew at each cell, since the car may have become a bulldozer or have stopped being
    // one. The skin belongs to the layout, so it has to follow.
    Load("icon_car", car_.isBulldozer ? bulldozerLayout : carLayout).Skin("", GetDirectionSkin(car_.cell));
    if (step.isCollected) CellAt(car_.cell).Skin("", "award");
    // PlanDrive has used up the item on a cell where the car stops, so its node goes too.
    if (step.isStop) TakeItemOff(car_.cell);
    // DriveCar and ReachCell call each other until the queue is empty, one cell for each round.
    drive_.empty() ? ShowResult() : DriveCar();
  }

  /// The way of the car stays on the board until the player has seen what it has brought.
  void ShowResult() override {
    // Stopped before the queue is emptied: the end of a move calls ReachCell, which needs a step
    // at the front.
    Motion(*this, At("icon_car")).Stop();
    drive_.clear();
    // Taking the award empties `won`, so a second call, such as that from a fetch, does not show
    // it again.
    if (const std::optional<Award> award = won.Take()) ShowAward(*award, ThenRedraw());
  }

  const ItemButton* chosen_ = nullptr;  // the next tap on an empty cell places it
  // Whether the button of `chosen_` is marked. It may be false while an item is still chosen,
  // after a tap on a taken cell.
  bool isChoiceMarked_ = false;
  std::optional<int64_t> justPlacedOn_;  // the next drawing lets the item appear on that cell
  BoardCar car_;                         // as far as the replay has brought it
  std::deque<DriveStep> drive_;          // what is still to be replayed, from the throw of the dice on
  List<RewardEntry> rankRewards_{*this,
                                 "slider_ranking_award",
                                 {.row = "btn_package_prop_scaling7.ani", .rowHeight = 38, .isSideways = true},
                                 DrawRankReward};
};

[[maybe_unused]] const bool isRegistered =
    RegisterActivityPage<PageMonopoly>({.hub = WindowId::ActivityMain2, .key = "millionaire", .barSkin = barSkin});

}  // namespace
}  // namespace game
