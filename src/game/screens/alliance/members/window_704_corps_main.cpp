#include "screens/alliance/members/window_704_corps_main.h"
#include "records/alliance/data_corps.h"
#include "screens/alliance/members/corps_profile.h"
#include "ui/controls/tabs.h"

namespace game {
namespace {

constexpr TabsLayout tabsLayout{.node = "tga", .button = "tga", .label = "name_label", .places = 3};
enum Tab : int64_t { homeTab = 1, memberTab, applyTab };

/// The player's own alliance: its home, its members and, for those who decide on them, the applications.
class WindowCorpsMain final : public WindowBase {
 public:
  WindowCorpsMain() : WindowBase(corpsProfileLayout) {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(460, 320);
    Title("loc_guild_title");
    ClosesOn("guanbi");
    for (const EVENT_TYPE event : corpsDotEvents) OnEvent(event, [this] { FollowNews(); });
    RedrawOn({EVENT_TYPE::e_event_type_corps_title_up_push});
    OnEvent(EVENT_TYPE::e_event_type_corps_title_down_push, [this] { FollowDemotion(); });
    OnEvent(EVENT_TYPE::e_event_type_corps_replace_leader_success,
            [this] { DecidesOnApplications() ? Redraw() : FollowDemotion(); });
  }

 private:
  static bool DecidesOnApplications() { return GetAuthorityByType(CORPS_AUTHORITY_TYPE::verify); }

  void OnOpen() override { ShowTab(homeTab); }

  void ShowTab(int64_t tab) {
    page = (tab == homeTab ? MakeCorpsHomePage : tab == memberTab ? MakeCorpsMemberPage : MakeCorpsApplyPage)(*this);
    tabs_.Select(tab);
  }

  void ChooseTab(int64_t tab) {
    ShowTab(tab);
    if (tab == homeTab) RequestCorpsInfo(gCorpsData.corpsId);  // at an opening, whoever opens has just done that
  }

  void FollowDemotion() {
    if (tabs_.Selected() != applyTab) return Redraw();
    ShowTab(homeTab);
    CloseWindow(WindowId::CorpsBubble);
  }

  /// The dots are news of the player's title, too: it brings the last tab and takes it away.
  void FollowNews() {
    const bool hasLostTab = tabs_.Selected() == applyTab && !DecidesOnApplications();
    hasLostTab ? FollowDemotion() : DrawTabs();
  }

  void UpdateUI() override { DrawTabs(); }

  void DrawTabs() {
    std::vector<std::string> names = {tr("loc_guild_homepage"), tr("loc_guild_member_list")};
    if (DecidesOnApplications()) names.push_back(tr("loc_guild_join_application_list"));
    tabs_.Draw(names);
    const bool isShown = tabs_.Selected() == applyTab;
    DrawBadge(tabs_.At(applyTab), isShown ? 0 : GetCorpsRedPointByType(CORPS_RED_POINT_TYPE::apply));
  }

  Tabs tabs_{*this, tabsLayout, [this](int64_t tab) { ChooseTab(tab); }};
};

}  // namespace

REGISTER_WINDOW(CorpsMain, WindowCorpsMain);

}  // namespace game
