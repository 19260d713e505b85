/*
 * Shortens a running wait, such as a construction, a training or a research, with items or
 * diamonds. ReadWait finds the wait by symbiosis slot or building, and the item list, the progress
 * bar and the price all follow from it. Host events cause it to be read again, while OnUpdate
 * moves the bar and closes the window once the time is up. If the player has no fitting item, a
 * list of places to get some is shown instead.
 */
#include "records/city/window_301_item_speedup.h"
#include <utility>
#include "core/among.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "core/window_201_confirm_dialog.h"
#include "host/enums.h"
#include "host/event_classes.h"
#include "host/sound.h"
#include "records/city/speedup.h"
#include "records/player/data_resource.h"
#include "shared/dialogs/shortage_rows.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_item.h"
#include "ui/controls/countdown.h"
#include "ui/window.h"

namespace game {
namespace {

using enum host::EVENT_TYPE;
using enum SpeedupKind;

/// The host's reports that some work is over, in its three events for them.
bool EndsWork(int64_t operation) {
  // The reports carry their operation as a bare number, so the events are compared by theirs.
  constexpr EventId ends[] = {
      e_event_building_message_back_cancel_upgrade,     e_event_building_message_back_remove_building,
      e_event_building_message_back_speedup_upgrade,    e_event_building_message_back_speedup_build,
      e_event_soldier_message_back_cancel_train,        e_event_soldier_message_back_speedup_train,
      e_event_army_upgrade_message_back_cancel_upgrade, e_event_army_upgrade_message_back_speedup_upgrade};
  return IsAmong(operation, ends, &EventId::number);
}

/// Whatever is waited for: where the items come from that serve every wait.
std::vector<JumpSource> GetSources() {
  // The first item of this type stands for the others. If the table has none, there are no
  // sources.
  const RowList<ct_item> items = Table<ct_item>().rows(&ct_item::item_type, "all_speedup");
  return items.empty() ? std::vector<JumpSource>() : GetJumpRebuildByType(SourceKind::Item, items.front()->ID);
}

class WindowItemSpeedup final : public Window<ItemSpeedupParams> {
 public:
  WindowItemSpeedup() : Window("confirm_window_speed_up.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_speedup_title");
    Text("use_anim/btn_label", tr("loc_speedup_once"));
    Height("pipe", 16);
    ClosesOn("guanbi");
    OnButton("zuanshi", [this] { UseDiamonds(); });
    // When the wait can be ended for free, this button does that too, so that no item is spent on
    // it.
    OnButton("shiyong", [this] { price_ <= 0 ? UseDiamonds() : UseOneKey(); });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});
    OnEvent(EVENT_TYPE::e_event_update_buildOrUpgrade_state, [this] { ReadWait(); });
    OnEvent(EVENT_TYPE::e_event_gm_upgrade_success, [this] { ReadWait(); });
    OnEvent<host::event_building_message_back>(
        [this](const auto& report) { CloseIfOver({Construction, Upgrade}, report.operationId, report.buildingId); });
    OnEvent<host::event_soldier_message_back>(
        [this](const auto& report) { CloseIfOver({Training}, report.operationId, report.buildingId); });
    OnEvent<host::event_army_technology_message_back>(
        [this](const auto& report) { CloseIfOver({Research}, report.operationID); });
  }

 private:
  void OnOpen() override { Refresh(); }
  void Fetch() override { ReadWait(); }  // allies may have helped

  // Unlike ReadWait alone, this also returns both lists to their top, for the opening and after
  // items that did not end the wait.
  void Refresh() {
    items_.ScrollToTop();
    sources_.ScrollToTop();
    ReadWait();
  }

  void ReadWait() {
    // A symbiosis slot other than 0 goes before the building id. If no wait is found, an empty one
    // takes its place and IsOver judges that.
    const auto wait = params.symbiosisSlot != 0 ? FindSymbiosisWait(params.symbiosisSlot) : FindBuildingWait(params.id);
    wait_ = wait.value_or(SpeedupWait{});
    if (IsOver()) return CloseWithQuestion();
    price_ = GetSpeedupPrice(wait_);
    // The plan was made for the wait as it was before.
    planned_.reset();
    Redraw();
  }

  void OnUpdate(double /*elapsed*/) override {
    if (IsOver()) return CloseWithQuestion();
    DrawProgress();
    const int64_t price = GetSpeedupPrice(wait_);
    // The exchange stores the new price and yields the old one, so the button is redrawn only on a
    // change: once when 12 becomes 11, and not while it stays 11.
    if (std::exchange(price_, price) != price) DrawPrice();
  }

  bool IsOver() const { return wait_.finish <= timeutils::ServerTime(); }

  void CloseWithQuestion() {
    GoBack();
    // Also closes the question that CheckUseItem may have open, which is marked isClosedByEvent.
    PushEvent(EVENT_TYPE::e_event_type_close_confirm_dialog);
  }

  /// A report of no building concerns all work of these kinds.
  void CloseIfOver(std::initializer_list<SpeedupKind> kinds, int64_t operation, int64_t buildingId = 0) {
    const bool isOurs = IsAmong(wait_.kind, kinds) && (buildingId == 0 || buildingId == wait_.id);
    if (isOurs && EndsWork(operation)) GoBack();
  }

  // Drawing

  void UpdateUI() override {
    const std::vector<SpeedupItem> items = GetSpeedupItems(wait_.kind);
    Skin("", items.empty() ? "jump" : "prop");
    items_.Show(items);
    sources_.Show(items.empty() ? GetSources() : std::vector<JumpSource>());
    ShowTimeLeft(*this, At("time_label"), {.end = wait_.finish});
    DrawProgress();
    DrawPrice();
  }

  void DrawProgress() {
    constexpr double emptyWidth = 5, trackWidth = 332;
    // At half progress the bar is 5 + 332 * 0.5 = 171 wide. The 5 keeps a piece of it visible at
    // the start.
    Width("pipe", emptyWidth + trackWidth * wait_.Progress());
  }

  void DrawPrice() { Text("diamond_anim/btn_label", price_ > 0 ? GetDiamondButtonText(price_) : tr("loc_free")); }

  void DrawItem(const SpeedupItem& item, const Row& cell) {
    // Only the row of the planned item shows the planned count; the others get 0.
    DrawOfferedItem(cell, {item.id, item.owned}, planned_ && planned_->itemId == item.id ? planned_->count : 0);
    cell.OnButton("item", [this, item] { CheckUseItem({item.id, 1, item.saves}); });
  }

  void DrawSource(const JumpSource& source, const Row& row) { DrawShortageSource(row, source, *this); }

  // Speeding up

  void UseOneKey() {
    planned_ = GetOneKeyItems(wait_, GetSpeedupItems(wait_.kind));
    // Redrawn before the item is used, so that the plan is already marked if a question opens over
    // the list.
    items_.Redraw();
    if (planned_) CheckUseItem(*planned_);
  }

  void CheckUseItem(const SpeedupChoice& choice) {
    constexpr seconds wastedWithoutQuestion = 300s;
    // An item that saves 3600 s with 3000 s left wastes 600 s and leads to a question; with 3400 s
    // left it wastes 200 s and is used at once. The difference is negative if the item saves less
    // than is left, and then nothing is asked either.
    const seconds wasted = choice.saves - timeutils::GetTimeLeft(wait_.finish);
    const Action use = WhileOpen([this, choice] { UseItem(choice); });
    if (wasted <= wastedWithoutQuestion) return use();
    const std::string time = Local::FormatRestTime(wasted, Local::TIME_PRECISION::MIN);
    OpenWindow(ConfirmDialogParams{.content = tr("loc_over_time_tips_content", time),
                                   .onOK = use,
                                   .title = tr("loc_over_time_tips_title"),
                                   .isClosedByEvent = true});
  }

  void UseItem(const SpeedupChoice& choice) {
    // Only the step that touches the window is wrapped in WhileOpen. The sound stands outside it
    // and belongs to the reply.
    SpeedUpWithItems(wait_, choice,
                     [next = WhileOpen([this](bool isOver) { isOver ? GoBack() : Refresh(); })](bool isOver) {
                       next(isOver);
                       host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_ITEM_SPEEDUP);
                     });
  }

  void UseDiamonds() {
    SpeedUpWithDiamonds(wait_, WhileOpen([this] { GoBack(); }));
  }

  SpeedupWait wait_;
  int64_t price_ = 0;                     // as it is shown
  std::optional<SpeedupChoice> planned_;  // by the one-key button; marked in the list until it is used
  List<SpeedupItem> items_{*this, "slider_prop", offeredItemLayout, &WindowItemSpeedup::DrawItem};
  List<JumpSource> sources_{*this, "slider_jump", sourceRowLayout, &WindowItemSpeedup::DrawSource};
};

}  // namespace
REGISTER_WINDOW(ItemSpeedup, WindowItemSpeedup);

}  // namespace game
