/*
 * Draws the bag page for the items of one label: a grid, and a panel with the description, the
 * count and, for some boxes, the contents. UpdateUI gets the items, lets the selection follow
 * them, sets the count back when another item has taken the place of the old one, and draws. The
 * use button hands the drawn item and the picked count to UseItem. Selection and count are kept in
 * the window's BagChoice, so a later page starts from them.
 */
#include "core/text/localization.h"
#include "host/globle_func.h"
#include "records/player/item_kinds.h"
#include "records/player/reward_box.h"
#include "screens/shop/bag/item_use.h"
#include "screens/shop/bag/window_300_player_bag.h"
#include "shared/icons/box_reward.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/icons.h"
#include "tables/ct_item.h"
#include "ui/controls/count_picker.h"
#include "ui/controls/countdown.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr ListLayout boxLayout{.row = "prop_hero_1_4line_left.ani", .rowHeight = 48, .cells = 4, .cell = "item"};

/// The skin decides which controls the panel shows.
struct PanelLook {
  const char* skin;
  bool showsContents = false;  // of a box
};

// Two kinds show their contents: drop bags that are used in batches, and items with a box effect
// whose status is neither None nor Batch. Other batch items get the same controls without the
// list.
PanelLook GetPanelLook(const ct_item& row) {
  switch (row.button_status) {
    case ItemButton::None: return {"not_used"};
    case ItemButton::Batch:
      return row.item_effect == ItemEffect::DropBag ? PanelLook{"batch_use_des", true} : PanelLook{"batch_use"};
    default: return IsBoxEffect(row.item_effect) ? PanelLook{"box", true} : PanelLook{"single_use"};
  }
}

// The arguments have a fixed order: the diamonds, the whole time left as one text, then days,
// hours, minutes and seconds one by one. The item's description refers to them, so the order must
// stay as it is.
std::string DescribeGift(int64_t itemId, int64_t diamonds, seconds left) {
  const timeutils::Period period = timeutils::SplitPeriod(left);
  return Local::GetItemDesc(itemId, {TextOf(diamonds), timeutils::FormatTimePeriod(left), TextOf(period.day),
                                     TextOf(period.hour), TextOf(period.min), TextOf(period.sec)});
}

/// The items of one tab, and beside them the selected one with what it takes to use it.
class BagItemPage final : public Screen {
 public:
  BagItemPage(WindowBase& window, BagChoice& choice) : Screen(window), choice_(choice) {
    Text("resLabel", tr("loc_bag_noting"));
    panel_.Text("MAX_ButtonAnim/btn_label", tr("loc_bag_max"));
    panel_.Text("confirm_ButtonAnim/btn_label", tr("loc_bag_use"));
    panel_.OnButton("confirm", [this] { Use(); });
    // Brings back the count of the last opening. UpdateUI keeps it only if the same item is still
    // selected.
    count_.Set(choice_.useItemNum);
    choice_.item.EndWithItem(false);  // nobody repeats a tap of the last opening
    grid_.ScrollTo(choice_.item.Position());
  }

 private:
  // A count belongs to the item it was picked for, so each tap on a cell starts again at 1, even a
  // tap on the item already selected.
  void Select(const BagItem::Id& id) {
    choice_.item.Select(id);
    count_.Set(1);
  }

  void Use() {
    // The callback may come much later, from the window that opens a box, and it touches count_.
    // WhileOpen ties it to the time this page is open.
    if (selected_) UseItem(*selected_, count_.Count(), WhileOpen([this](int64_t count) { count_.Set(count); }));
  }

  void Fetch() override { choice_.item.EndWithItem(); }

  void UpdateUI() override {
    const std::vector<BagItem> items = GetBagItems(choice_.label);
    // Follow can move the selection to another item, so the old state is copied first. Without the
    // copy the test below could not tell whether the item has changed.
    const Selection<BagItem::Id> before = choice_.item;
    const BagItem* item = choice_.item.Follow(items, &BagItem::id);
    selected_ = item ? std::optional(*item) : std::nullopt;
    grid_.Show(items);
    Show("resLabel", items.empty());
    panel_.Show("", item != nullptr);
    if (!item) return;

    const ct_item& row = Table<ct_item>().at(item->id.itemId);
    if (!before.Is(item->id)) count_.Set(1);  // the count was meant for an item that is used up
    DrawCount(*item, row);
    DrawPanel(*item, row);
  }

  void DrawCell(const BagItem& item, const Row& cell) {
    cell.Load("", "ui_package_prop.ani");
    cell.OnButton("item", [this, id = item.id] { Select(id); });
    cell.OnButton("item", Gesture::SlipOff, [this] { grid_.Redraw(); });
    cell.Hold("", "Push", choice_.item.Is(item.id) ? -1 : 0);
    UpdateItemIcon(
        cell, {.itemId = item.id.itemId, .count = item.count, .status = item.status, .showFragmentProgress = true});
  }

  // The picker gets its limit before the count is read back into BagChoice, so what is remembered
  // is the count the picker holds after drawing.
  void DrawCount(const BagItem& item, const ct_item& row) {
    count_.Draw(GetMaxUsableNum(item));
    count_.ShowBox(row.button_status == ItemButton::Batch);
    choice_.useItemNum = count_.Count();
  }

  void DrawPanel(const BagItem& item, const ct_item& row) {
    const PanelLook look = GetPanelLook(row);
    panel_.Skin("", look.skin);
    // One call does two things: it draws the icon and returns the text that serves as the name.
    panel_.Text("nameLabel", UpdateItemIcon(panel_.At("prop_Anim"), {.itemId = row.ID, .count = item.count}));
    panel_.Color("nameLabel", GetBagQualityColor(row.item_quality));
    panel_.Text("labelOwned", tr("loc_bag_owned", host::GlobleFunc::FormatThousand(item.count)));
    DrawDescription(item, row);
    if (!look.showsContents) return;
    panel_.Text("box_label", Local::GetItemDesc(row.ID));
    // The contents are found by the same pair, item_effect and item_para1, that the window for
    // picking rewards uses, so both show the same box.
    panel_.ShowList("slider_box", boxLayout, GetRewardBoxCfg(row.item_effect, row.item_para1), ShowBoxReward);
  }

  // An item that expires gets a description that changes with the time left. The id and
  // item_para1, here an amount of diamonds, are bound in advance, so the countdown supplies only
  // the remaining time. Other items get their plain text once.
  void DrawDescription(const BagItem& item, const ct_item& row) {
    if (!item.expireTime) return panel_.Text("descLabel", Local::GetItemDesc(row.ID));
    const auto describe = std::bind_front(DescribeGift, row.ID, row.item_para1);
    ShowTimeLeft(*this, panel_.At("descLabel"), {.end = *item.expireTime, .format = describe});
  }

  // Refers to the caller's BagChoice, which must outlive the page.
  BagChoice& choice_;
  std::optional<BagItem> selected_;  // as it was drawn: the button acts on what the player sees

  const Row panel_{At("res_specifics"), *this};
  List<BagItem> grid_{*this, "slider", bagGridLayout, &BagItemPage::DrawCell};
  CountPicker count_{*this,
                     {.label = "res_specifics/numberLabel",
                      .steps = {{"reduce", -1, "res_specifics/Reduce_ButtonAnim"},
                                {"add", +1, "res_specifics/Add_ButtonAnim"},
                                {"max", toMost}},
                      .canType = true}};
};

}  // namespace

std::shared_ptr<Screen> MakeBagItemPage(WindowBase& window, BagChoice& choice) {
  return std::make_shared<BagItemPage>(window, choice);
}

}  // namespace game
