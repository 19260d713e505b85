/*
 * Frames the recruitment: a tab selects a pool, and the window builds the one page that fits it,
 * while the side views and the preview stay through each change of tab. All of them work on a
 * single HeroesRecruitChoice, which is held here and passed on by reference. Opening settles which
 * pool comes first; after that a tab, the skip button or one of the events listened to leads to a
 * redraw.
 */
#include "screens/heroes/recruit/window_402_heroes_recruit.h"
#include "core/among.h"
#include "core/jump_func.h"
#include "core/text/localization.h"
#include "records/heroes/data_hero_recruit.h"
#include "records/player/data_recruit.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/hud/window_204_resources_bar.h"
#include "ui/buttons.h"
#include "ui/full_screen.h"
#include "ui/window.h"

namespace game {
namespace {

using HostEvent = host::EVENT_TYPE;

// Any id but the two special ones gets the common skin, 0 included.
const char* GetBarSkin(int64_t poolId) {
  if (poolId == RecruitPool::SS) return "ss_unbox";
  return poolId == RecruitPool::SSS ? "sss_unbox" : "recruit";
}

/// The frame of the recruitment: a tab for each open pool, and what its pages share.
class WindowHeroesRecruit final : public Window<HeroesRecruitParams> {
 public:
  WindowHeroesRecruit() : Window("popup_402.ani") {
    TakeWholeScreen(*this);
    SetAcceptBackKey(false);
    // The sides keep to the safe area, but the top uses the full screen height. Offsets count from
    // the middle: a safe width of 1200 and a height of 700 put the corners at (-600, 350) and
    // (600, 350).
    const Offset corner{GetSafeAreaSize().width / 2, GetScreenSize().height / 2};
    Place("topleft", {-corner.x, corner.y});
    Place("topright", corner);
    Text("return_anim/btn_label", tr("loc_hud_recruit_button"));
    PlaceAfter("return_anim/info_anim", "return_anim/btn_label", 15);
    Text("skip_anim/info_label", tr("loc_commander_recruit_skip"));
    OnButtonShownBy(*this, "return_anim/back_anim", "back", [this] { Leave(); });
    OnButton("skip", [this] { ToggleSkip(); });
    OnButton("xinxi", [this] { ShowRules(); });
    ListenToEvents();
    parts = {MakeRecruitSideViews(*this, choice_), MakeRecruitPreview(*this, choice_)};
  }

 private:
  void ListenToEvents() {
    RedrawOn({EVENT_TYPE::e_event_type_commander_recruit_updated, EVENT_TYPE::e_event_type_lua_view_goback,
              EVENT_TYPE::e_event_type_activity_change_hero_update});
    OnEvent(HostEvent::e_event_trigger_action_focus_recruit_one_button, [this] { TakeGuideFocus(At("recruit_btn1")); });
    OnEvent(HostEvent::e_event_trigger_action_focus_recruit_close_button,
            [this] { TakeGuideFocus(At("return_anim/back_anim")); });
  }

  void OnOpen() override {
    // Only the two deadlines start afresh. The skip setting and hasReportedEventEnd keep what they
    // hold.
    choice_.wishRenewal = {};
    choice_.endingEvent = {};
    const std::vector<int64_t> pools = GetOpenRecruitPools();
    // The caller's pool counts only if it is open. With pools 1, 2 and 4 open, a request for 3
    // leads to 1; with none open the id is 0 and there is no page.
    if (IsAmong(params.selectPoolId, pools))
      ShowPool(params.selectPoolId);
    else
      ShowPool(pools.empty() ? 0 : pools.front());
    // The skin is worked out when the delay is over, so a tab chosen in the meantime counts.
    RunLater(50ms, [this] {
      PushEvent(HostEvent::e_event_trigger_event_enter_hero_recruit_ui);
      OpenWindow(ResourcesBarParams{.skinName = GetBarSkin(choice_.selectPoolId), .opener = WindowId::HeroesRecruit});
    });
  }

  void UpdateUI() override {
    tabs_.Show(GetOpenRecruitPools());
    Skin("skip_anim", choice_.skipAnimation ? "activation" : "not_activation");
    ResourcesBar::UpdateViewSkin(WindowId::HeroesRecruit, GetBarSkin(choice_.selectPoolId));
  }

  void DrawTab(int64_t poolId, const Row& row) {
    const View tab = row.At("res_anim");
    // The pool id is copied, but the selection is read anew at each run, so a release shows the
    // state of that moment.
    const auto drawSelection = [=, this] { tab.Play("", poolId == choice_.selectPoolId ? "Push" : "Release"); };
    tab.Skin("", std::to_string(poolId));
    tab.Text("attribute_label", Local::GetCommanderRecruitPoolName(poolId));
    tab.Show("notice", IsSpecialPool(poolId) ? GetSRecruitRed(poolId) : IsShowRecruitPageRedPoint(poolId));
    drawSelection();
    // A touch plays the tab's own animations, also when it slips off or the tutorial lets nothing be chosen.
    row.OnButton("yeqian", Gesture::Release, drawSelection);
    row.OnButton("yeqian", [this, poolId] {
      ShowPool(poolId);
      // ShowPool has already replaced the page, so this plays on the new one.
      if (IsSpecialPool(poolId)) page->Play("", "Push");
    });
  }

  /// 0 for none.
  void ShowPool(int64_t poolId) {
    // The id must be set before the new page is made, because the page's constructor copies it and
    // keeps it for good.
    page.reset();
    choice_.selectPoolId = poolId;
    if (poolId != 0) page = IsSpecialPool(poolId) ? MakeSRecruitPage(*this, choice_) : MakeRecruitPage(*this, choice_);
    Redraw();
  }

  void ToggleSkip() {
    choice_.skipAnimation = !choice_.skipAnimation;
    Redraw();
  }

  void ShowRules() const {
    const std::string key = fmt::format("loc_commander_recruit_info_{}", choice_.selectPoolId);
    OpenWindow(CustomRuleParams{.content = tr(key), .title = tr("loc_intro")});
  }

  void Leave() {
    ReleaseGuideFocus(/*locksScreen=*/true);
    GoBack();
    PushEvent(HostEvent::e_event_trigger_event_hero_recruit_close);
  }

  HeroesRecruitChoice choice_;
  List<int64_t> tabs_{
      *this, "slider", {.row = "tag_btn_commander_recruit.ani", .rowHeight = 58}, &WindowHeroesRecruit::DrawTab};
};

// The constant is there for its initializer, which registers the jump when the program starts.
[[maybe_unused]] const bool isJumpTarget = RegisterJumpTarget(
    WindowId::HeroesRecruit, "selectPoolId", [](int64_t poolId) { OpenWindow(HeroesRecruitParams{poolId}); });

}  // namespace
REGISTER_WINDOW(HeroesRecruit, WindowHeroesRecruit);

}  // namespace game
