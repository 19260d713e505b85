/*
 * Sets up the window of the SS event from a constant description of its layout, texts and four tab
 * pages, which it passes to the shared base class. What it adds itself is the hero: DrawHero looks
 * up the hero of the current activity and shows the plate and the stars. The pages come from the
 * factories named in the description.
 */
#include "core/row_or_blank.h"
#include "records/events/data_activity_recruit.h"
#include "screens/events/hero_plate.h"
#include "screens/events/recruit/recruit_event_window.h"
#include "shared/heroes/star_row.h"
#include "tables/ct_hero.h"

namespace game {
namespace {

// The order matters: a tab's number, counted from 1, completes tabKey, so the first entry belongs
// to "loc_ss_label_1".
constexpr RecruitEventKind ssEvent{.activityType = ActivityType::ssActivity,
                                   .layout = "ui_activity_ss.ani",
                                   .tabKey = "loc_ss_label_",
                                   .eventAnimation = "aniName",
                                   .tabs = {{{"unbox", MakeActivitySSRecruitPage, GetRecruitEventRedDraw},
                                             {"accumulate_login", MakeActivitySSLoginPage, GetRecruitEventRedLogin},
                                             {"aim_reward", MakeActivitySSTaskPage, GetRecruitEventRedTask},
                                             {"time_gift", MakeActivitySSGiftPage, GetRecruitEventRedGift}}}};

constexpr HeroPlate heroPlate{.portrait = "role_ss/commander_portrait",
                              .name = "name_role_label",
                              .alias = "desc_label",
                              .nation = "nation_anim",
                              .quality = "quality_anim",
                              .frame = "frame_anim"};

/// The limited recruit event of the SS heroes.
class WindowActivitySS final : public RecruitEventWindow {
 public:
  WindowActivitySS() : RecruitEventWindow(ssEvent) {}

 private:
  void DrawHero() const override {
    const int64_t heroModelId = GetRecruitEventHero(ActivityId());
    // Worked out once, so that the plate and the row of stars show the same number.
    const int64_t star = GetShardStar(RowOrBlank<ct_hero>(heroModelId));
    ShowHeroPlate(*this, heroPlate, heroModelId, star);
    ShowStarRow(*this, star, {.name = "stars"});
  }
};

}  // namespace
REGISTER_WINDOW(ActivitySS, WindowActivitySS);

}  // namespace game
