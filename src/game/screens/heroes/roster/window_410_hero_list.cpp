/*
 * Runs the window that frames the hero pages: it owns the tabs, the type filter and a map of pages
 * that are built on their first visit. A tap on a tab goes through ChooseTab to ShowTab, which
 * swaps the page in, resets filter and choice and then lets the page enter. Leaving by tab or
 * GoBack first asks MayLeavePage, because a rebirth result may still need the player's answer,
 * whereas Close skips that question. When a hero's detail or the collection opens on top, the
 * window is hidden, not closed, and an event shows it again.
 */
#include "screens/heroes/roster/window_410_hero_list.h"
#include "core/jump_func.h"
#include "core/window_201_confirm_dialog.h"
#include "records/heroes/data_hero_growth.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/heroes/data_hero_red_points.h"
#include "records/player/data_function_unlock.h"
#include "screens/heroes/roster/window_410_hero_list_tab.h"
#include "shared/hud/window_204_resources_bar.h"
#include "shared/icons/cost_text.h"
#include "ui/controls/tabs.h"
#include "ui/full_screen.h"

namespace game {
namespace {

using enum EVENT_TYPE;

struct TabKind {
  HeroListPage page;
  int64_t function;
  const char* key;
  const char* skin;  // of the window
};
// The order here is the order on the screen, since GetOpenTabs copies the rows as they stand. A
// new page needs a row here and a case in MakePage, which otherwise falls through to the hero
// list.
constexpr TabKind tabKinds[] = {
    {HeroListPage::HeroList, noFunction, "loc_hero_list", "list"},
    {HeroListPage::HeroSymbiosis, FUNC_UNLOCK_TYPE::heroBalance, "loc_hero_symbiosis", "symbiosis"},
    {HeroListPage::HeroCompose, FUNC_UNLOCK_TYPE::heroCompose, "loc_hero_compose", "compose"},
    {HeroListPage::HeroDecompose, FUNC_UNLOCK_TYPE::heroDecompose, "loc_hero_decompose", "disintegrate"},
    {HeroListPage::HeroReborn, FUNC_UNLOCK_TYPE::heroReborn, "loc_hero_reborn", "reborn"},
};
constexpr TabsLayout tabsLayout{.node = "btn_anim",
                                .button = "xuanze",
                                .label = "name_label",
                                .look = {.frame = TabFrame::EndOfPush},
                                .places = std::ssize(tabKinds)};

// Places are counted among the open tabs, not among all the rows. While the symbiosis function is
// closed and compose is open, place 2 is the compose page. The list is built anew at each use, so
// a function that opens meanwhile gets its tab at the next draw.
std::vector<TabKind> GetOpenTabs() {
  std::vector<TabKind> open;
  std::ranges::copy_if(tabKinds, std::back_inserter(open), [](const TabKind& tab) { return IsFuncOpen(tab.function); });
  return open;
}

DropDownLayout GetFilterLayout() {
  return {.list = "btn_sort_pulldown_long_popup_commander.ani",
          .keys = {"loc_hero_order_all", "loc_hero_type_atk", "loc_hero_type_def", "loc_hero_type_ass"}};
}

/// The frame of the player's heroes: the tabs, the filter, the count and the ways to the handbook and to more heroes.
class WindowHeroList final : public Window<HeroListParams> {
 public:
  WindowHeroList() : Window("popup_list_commander.ani") {
    TakeWholeScreen(*this);
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(610, 324);
    Text("handbook_btn/btn_label", tr("loc_hero_collection"));
    Text("get_btn/btn_label", tr("loc_get_hero"));
    ClosesOn("guanbi");
    // The collection opens when the reply has come, and WhileOpen keeps a late reply from opening
    // it over some other screen.
    OnButton("tujian", [this] { RequestHeroCollection(WhileOpen([this] { OpenCollection(); })); });
    OnButton("jia", [this] { AddHeroBagNum(); });
    OnButton("huoqu", [this] {
      Close();
      OpenWindow(WindowId::HeroesRecruit);
    });
    // These events call Close and not GoBack, so an unanswered rebirth does not hold the window
    // open.
    OnEvent(e_event_type_resource_not_enough_close, [this] { Close(); });
    OnEvent(e_event_type_open_equip_develop, [this] { Close(); });
    // Undoes the hiding done by OpenDetailOverList and OpenCollection.
    OnEvent(e_event_type_return_hero_list_ui, [this] { Show("", true); });
    OnEvent<ShowFirstHeroDetail>([this](const ShowFirstHeroDetail& order) { ShowFirstHero(order.tab); });
    // The new data may lack heroes that were picked, so the choice goes before the page draws
    // again.
    OnEvent(e_event_type_update_hero_all_data, [this] {
      Current().ClearChoice();
      Redraw();
    });
    RedrawOn({e_event_type_hero_close_detail, e_event_type_hero_redpoint_upgrade, e_event_type_items_updated,
              e_event_type_hero_collection_upgrade_success, e_event_type_update_hero_collection_data});
  }

  void GoBack() override {
    if (MayLeavePage()) Close();
  }

 private:
  // Picks the first tab. A rebirth result that is still unanswered outranks the page asked for in
  // the parameters, while an answered one is old news and is dropped first. When the wanted tab is
  // not open, say compose before its function is unlocked, the first open tab is taken instead.
  void OnOpen() override {
    std::optional<RebornResult>& unseen = gHeroData.rebornResult;  // that a late reply has brought
    if (unseen && unseen->isAnswered) unseen.reset();
    pages_.clear();
    Show("", true);
    Play("", "Push");
    const std::vector<TabKind> open = GetOpenTabs();
    const auto wanted = std::ranges::find(open, unseen ? HeroListPage::HeroReborn : params.pageType, &TabKind::page);
    ShowTab(wanted != open.end() ? *wanted : open.front());
  }

  // Reads tab_ as the last page shown. A result that came while another tab was up is kept, and
  // the next OnOpen leads the player to it if it is still unanswered.
  void OnClose() override {
    if (tab_.page == HeroListPage::HeroReborn) gHeroData.rebornResult.reset();  // he has seen it
    pages_.clear();
  }

  /// Unlike GoBack, this closes the window also while a rebirth waits for the player's choice.
  void Close() { Window::GoBack(); }

  // False needs three things at once: the rebirth page is up, there is a result, and it is
  // unanswered. It also warns the player, so ask it just when he really tries to leave.
  bool MayLeavePage() const {
    const std::optional<RebornResult>& result = gHeroData.rebornResult;
    if (tab_.page != HeroListPage::HeroReborn || !result || result->isAnswered) return true;
    Warn("loc_hero_reborn_choose_first_tips");
    return false;
  }

  // Needs a ShowTab since the pages were last cleared; before that, at() throws.
  HeroListTab& Current() { return *pages_.at(tab_.page); }

  // The place counts from 1. It is compared with the open tabs before MayLeavePage is asked, so a
  // tap on a place without a tab brings no warning.
  void ChooseTab(int64_t place) {
    const std::vector<TabKind> open = GetOpenTabs();
    if (place <= std::ssize(open) && MayLeavePage()) ShowTab(open[place - 1]);
  }

  void ShowTab(const TabKind& tab) {
    // A reference into the map, so that the assignment below stores the new page for later visits
    // in this opening.
    std::shared_ptr<HeroListTab>& kept = pages_[tab.page];
    if (!kept) kept = MakePage(tab.page);
    page = kept;
    tab_ = tab;
    // The pages share one filter, and without this a type chosen on one page would carry over to
    // the next.
    filter_.Select(1);
    Current().ClearChoice();
    // Comes last, when the page is in place and its old choice is gone, because entering may send
    // requests.
    Current().OnEnter();
  }

  // The pages that list heroes get a reference to the filter, not a copy, and read it at each
  // draw. The hero list shares the return after the switch, which also serves as the fallback.
  std::shared_ptr<HeroListTab> MakePage(HeroListPage kind) {
    switch (kind) {
      case HeroListPage::HeroList: break;
      case HeroListPage::HeroSymbiosis: return MakeHeroSymbiosisPage(*this);
      case HeroListPage::HeroCompose: return MakeHeroComposePage(*this);
      case HeroListPage::HeroDecompose: return MakeHeroDecomposePage(*this, filter_);
      case HeroListPage::HeroReborn: return MakeHeroRebornPage(*this, filter_);
    }
    return MakeHeroListPage(*this, filter_);
  }

  void ChooseFilter(int64_t choice) {
    // Set before the page is told, so that the page already reads the new choice through its
    // reference.
    filter_.Select(choice);
    Current().OnFilterChosen();
  }

  void UpdateUI() override {
    Skin("", tab_.skin);
    Text("sort_label", filter_.Name());
    Text("count_label", fmt::format("{}/{}", gHeroData.heroes.size(), gHeroData.capacity));
    Show("handbook_btn/red_dot", IsShowCollectionRedPoint());

    const std::vector<TabKind> open = GetOpenTabs();
    std::vector<std::string> names;
    for (const TabKind& tab : open) names.push_back(tr(tab.key));
    // Turns the index among the open tabs into a place from 1: with list, compose and reborn open
    // and reborn shown, the index is 2 and the place 3.
    tabs_.Draw(names, std::ranges::find(open, tab_.page, &TabKind::page) - open.begin() + 1);
    int64_t place = 0;
    for (const TabKind& tab : open) {
      // Drawn for all open tabs, not just for compose, so that a dot left at a place is cleared
      // when the tabs shift.
      tabs_.At(++place).Show("red_dot", tab.page == HeroListPage::HeroCompose && CanComposeHero());
    }
  }

  void OpenCollection() {
    OpenWindow(WindowId::HeroCollection);
    // Asks whether the collection is really up, so the list stays visible if it did not open.
    Show("", !IsWindowShow(WindowId::HeroCollection));
  }

  void AddHeroBagNum() {
    const HeroBagOffer offer = GetHeroBagOffer();
    if (gHeroData.capacity >= offer.maxCapacity) return Warn("loc_hero_bag_max");
    // The offer is copied, so the price tested after the dialog is the one that the dialog named.
    // The diamonds are tested at the confirmation because they may be spent while the dialog is
    // open.
    const Action buy = WhileOpen([this, offer] {
      if (CheckResourceEnough({{ResourceType::Diamond, offer.diamonds}})) RequestAddHeroBag(ThenRedraw());
    });
    OpenWindow(ConfirmDialogParams{.content = tr("loc_hero_bag_buy", offer.places, offer.diamonds), .onOK = buy});
  }

  void ShowFirstHero(HeroDetailTab tab) {
    const std::vector<int64_t> heroIds = SortHeroData(filter_);
    // The empty list is tested first, so without heroes there is no warning about the rebirth
    // either.
    if (heroIds.empty() || !MayLeavePage()) return;
    OpenDetailOverList(*this, {.modelId = GetHeroDataByHeroId(heroIds.front())->modelId,
                               .heroId = heroIds.front(),
                               .sourceType = HeroDetailParams::Source::HeroList,
                               .heroDataList = heroIds,
                               .pageType = tab,
                               .isCloseHeroList = true});
  }

  TabKind tab_ = tabKinds[0];
  Tabs tabs_{*this, tabsLayout, [this](int64_t place) { ChooseTab(place); }};
  DropDown filter_{*this, GetFilterLayout(), [this](int64_t choice) { ChooseFilter(choice); }};
  std::map<HeroListPage, std::shared_ptr<HeroListTab>> pages_;  // those that were shown in this opening
};

// The initializer does the work when the program starts; the variable is just its carrier. The
// number is cast without a range test, and OnOpen shows the first open tab for a value that
// matches none.
[[maybe_unused]] const bool isJumpTarget = RegisterJumpTarget(WindowId::HeroList, "pageType", [](int64_t page) {
  OpenWindow(HeroListParams{.pageType = static_cast<HeroListPage>(page)});
});

}  // namespace
REGISTER_WINDOW(HeroList, WindowHeroList);

// The detail opens first and the list is hidden after it, so when the detail does not come up the
// player still has the list. The resources bar comes last and is tied to the detail as its opener.
void OpenDetailOverList(WindowBase& list, const HeroDetailParams& detail) {
  OpenWindow(detail);
  if (!IsWindowShow(detail.window)) return;
  list.Show("", false);
  OpenWindow(ResourcesBarParams{.opener = detail.window});
}

}  // namespace game
