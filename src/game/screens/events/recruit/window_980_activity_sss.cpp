/*
 * Sets up the window of the SSS event by passing its layout, texts and tab pages to the shared
 * base class. Its own part is the portrait, which depends on the selected tab.
 */
#include "records/events/data_activity_recruit.h"
#include "screens/events/hero_plate.h"
#include "screens/events/recruit/recruit_event_window.h"

namespace game {
namespace {

// The shop names no dot function, so its hasDot stays null.
constexpr RecruitEventKind sssEvent{.activityType = ActivityType::sssActivity,
                                    .layout = "ui_activity_sss.ani",
                                    .tabKey = "loc_activity_sss_label",
                                    .eventAnimation = "cut",
                                    .tabs = {{{"unbox", MakeActivitySSSRecruitPage, GetRecruitEventRedDraw},
                                              {"star_gift", MakeActivitySSSTaskPage, GetRecruitEventRedTask},
                                              {"integral", MakeActivitySSSShopPage},
                                              {"time_gift", MakeActivitySSSGiftPage, GetRecruitEventRedGift}}}};

/// The limited recruit event of the SSS heroes.
class WindowActivitySSS final : public RecruitEventWindow {
 public:
  WindowActivitySSS() : RecruitEventWindow(sssEvent) {}

 private:
  void DrawHero() const override {
    // The place of "star_gift" in sssEvent, counted from 1. If the tabs are reordered this must
    // follow, or another tab would show the hero of the tasks.
    constexpr int64_t taskTab = 2;
    const int64_t id = ActivityId();
    ShowHeroPlate(*this, {.portrait = "role_ss/commander_portrait"},
                  SelectedTab() == taskTab ? GetActivitySSSRecruitHeroId(id) : GetRecruitEventHero(id));
  }
};

}  // namespace
REGISTER_WINDOW(ActivitySSS, WindowActivitySSS);

}  // namespace game
