#include "screens/shop/bag/window_300_player_bag.h"
#include <utility>
#include "core/among.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "ui/controls/tabs.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr TabsLayout tabsLayout{
    .node = "page0", .button = "tab", .label = "log_label", .look = {.frame = TabFrame::EndOfPush}, .places = 5};

std::string GetTitle(BagLabel label) {
  switch (label) {
    case BagLabel::Resources: return tr("loc_bag_lable_res");
    case BagLabel::AddSpeed: return tr("loc_bag_lable_speedup");
    case BagLabel::Hero: return tr("loc_bag_lable_commander");
    case BagLabel::Other: return tr("loc_bag_lable_others");
    case BagLabel::Equip: return tr("loc_function_name_hero_equipment");
  }
  return "";
}

/// The player's items and equipment in tabs. New items keep their marks until he has seen their tab and left it.
class WindowPlayerBag final : public WindowBase {
 public:
  WindowPlayerBag() : WindowBase("ui_package.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    ClosesOn("guanbi");
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});
  }

 private:
  void OnOpen() override {
    Play("", "idle");
    LogUnknownBagItems();
    if (!IsAmong(choice_.label, GetBagLabels())) choice_ = {};  // another player's tab
    page = MakePage();
  }

  /// Not in GoBack: a link that closes all windows is a way out, too.
  void OnClose() override {
    LeaveTab();
    RequestClearTabFlags(std::exchange(clearedTabs_, {}));
  }

  void OnSecond() override {
    if (nextGiftExpiry_ && *nextGiftExpiry_ <= timeutils::Now()) Redraw();
  }

  void ShowTab(int64_t tab) {
    LeaveTab();
    choice_ = {.label = labels_[tab - 1]};
    page = MakePage();
    tabs_.Select(tab);
  }

  void LeaveTab() {
    if (ClearTabFlags(choice_.label)) clearedTabs_.insert(choice_.label);
  }

  std::shared_ptr<Screen> MakePage() {
    return choice_.label == BagLabel::Equip ? MakeBagEquipPage(*this, choice_) : MakeBagItemPage(*this, choice_);
  }

  void UpdateUI() override {
    TitleText(GetTitle(choice_.label));
    DrawTabs();
    nextGiftExpiry_ = GetNextGiftExpiry();
  }

  void DrawTabs() {
    labels_ = GetBagLabels();
    std::vector<std::string> titles;
    for (const BagLabel label : labels_) titles.push_back(GetTitle(label));
    tabs_.Draw(titles, std::ranges::find(labels_, choice_.label) - labels_.begin() + 1);
    for (int64_t tab = 1; tab <= std::ssize(labels_); ++tab) DrawBadge(tabs_.At(tab), CountBagMarks(labels_[tab - 1]));
  }

  BagChoice choice_;
  std::set<BagLabel> clearedTabs_;  // of which the server has not been told yet
  std::vector<BagLabel> labels_;    // of the tabs as they were drawn
  std::optional<seconds> nextGiftExpiry_;
  Tabs tabs_{*this, tabsLayout, [this](int64_t tab) { ShowTab(tab); }};
};

}  // namespace
REGISTER_WINDOW(PlayerBag, WindowPlayerBag);

}  // namespace game
