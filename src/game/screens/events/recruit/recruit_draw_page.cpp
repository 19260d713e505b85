/*
 * Runs the tab on which the player draws heroes from the chest. The buttons lead to
 * RecruitFromChest, which checks the wish hero and the keys, sends the draw and hands the chest
 * the answer to open with. UpdateUI shows the stored draws, and OnUpdate counts down to the free
 * one.
 */
#include "screens/events/recruit/recruit_draw_page.h"
#include <utility>
#include "core/enums.h"
#include "core/network.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/sound.h"
#include "records/events/data_activity_recruit.h"
#include "records/player/data_resource.h"
#include "screens/events/popups/windows_activity.h"
#include "screens/heroes/recruit/windows_hero_choice.h"
#include "shared/recruitment/recruit_progress.h"

namespace game {
namespace {

void PlayChestSound(std::string_view cue) {
  host::SoundManager::PlayEffect(cue == "open" ? ENUM_SOUND_INDEX::ss_chest_open
                                               : ENUM_SOUND_INDEX::quality_multi_light);
}

}  // namespace

RecruitDrawPage::RecruitDrawPage(RecruitEventWindow& window, const RecruitDrawRules& rules)
    : RecruitEventPage(window), rules_(rules), countedUntil_(timeutils::ServerTime()) {
  Text("unbox_labei1", tr("loc_activity_recruit", rules.prices.single.count));
  ShowChestCaptions(*this, rules.prices.several.count);
  Text("skip_anim/info_label", tr("loc_commander_recruit_skip"));
  ShowCountdown("tips/time_label", "", tr("loc_activity_time_left").append(rules.timeColour));

  // The amount passed is the key's kind and the number of draws, not the count shown in the
  // prices.
  OnButton("one", [this] { RecruitFromChest({rules_.prices.single.id, 1}); });
  OnButton("ten", [this] { RecruitFromChest({rules_.prices.several.id, rules_.severalDraws}); });
  OnButton("jindu", [this] { OpenWindow(ActivitySSTipsParams{activityId}); });
  OnButton("qiehuan", [this] { OpenWindow(ChangeHeroListParams{activityId, GetActivitySSSHero(activityId)}); });
  OnButton("tiaoguo", [this] {
    skipsAnimation = !skipsAnimation;
    Redraw();
  });
  // Coming back from another view shuts the chest, without which RecruitFromChest would refuse the
  // next draw.
  OnEvent(EVENT_TYPE::e_event_type_lua_view_goback, [this] { chest_.Shut(); });
  OnEvent(EVENT_TYPE::e_event_type_items_updated, [this] {  // a whole drawing would disturb a draw
    ShowChestPrices(*this, rules_.prices, ReadRecruitDraws(activityId).isFree);
  });
  OnAnimationCue("box", PlayChestSound);
}

void RecruitDrawPage::UpdateUI() {
  const SSRecruit& draws = ReadRecruitDraws(activityId);
  Skin("skip_anim", skipsAnimation ? "activation" : "not_activation");
  Play("skip_anim", "Plus");
  ShowDrawsToFinalReward(*this, rules_.finalRewardConfig, draws.floorTimes);
  ShowChestPrices(*this, rules_.prices, draws.isFree);
  ShowNextMilestone(At("reward_progress"), GetActivityRecruitProgress(activityId).milestones);
  ShowWishHero(At("wish_hero"), draws.hopeModelId);
}

void RecruitDrawPage::OnUpdate(double /*elapsed*/) {
  const milliseconds now = timeutils::ServerTime();
  // Takes the server time since the last update and remembers the present in one step: from 10000
  // ms to 10250 ms it counts 250. A redraw is needed only when the countdown reports a change,
  // while the waiting time is written at each update.
  if (CountDownFreeDraw(activityId, now - std::exchange(countedUntil_, now))) Redraw();
  ShowFreeDrawWait(*this, ReadRecruitDraws(activityId).nextFreeCd);
}

void RecruitDrawPage::RecruitFromChest(const Amount& keys) {
  // Drops a click while the chest is open or a Protocol2114 is under way, so that a double click
  // doesn't draw twice.
  if (chest_.IsOpen() || IsOnItsWay<Protocol2114>()) return;
  const SSRecruit& draws = ReadRecruitDraws(activityId);
  // The number of draws alone tells the buttons apart, so severalDraws must not be 1.
  const bool isSingle = keys.count == 1;
  if (draws.hopeModelId == 0) return Warn("loc_activity_choose_main_reward_first");
  // The free draw covers the single button only. With a free draw and no keys, one draw passes,
  // and the second button still warns.
  if (!(isSingle && draws.isFree) && !HasEnough(keys)) return Warn("loc_commander_item_not_enough");
  RequestRecruitEventDraw(activityId, keys, chest_.ThenOpen(isSingle, skipsAnimation));
}

}  // namespace game
