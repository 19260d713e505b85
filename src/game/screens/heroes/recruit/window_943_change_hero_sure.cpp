/*
 * Asks for a last confirmation before an event's hero is changed, then sends the request that fits
 * the kind of event. The reply announces the change first, and after that closes this window and
 * runs the opener's callback.
 */
#include "records/events/config_activity_model.h"
#include "records/events/data_activity_recruit.h"
#include "records/events/data_activity_welfare.h"
#include "screens/heroes/recruit/hero_choice.h"
#include "screens/heroes/recruit/windows_hero_choice.h"

namespace game {
namespace {

/// The request serves other choices, too, and leaves the record alone.
void StoreMainReward(int64_t activityId, int64_t modelId) {
  // Either lookup may give null, and then that record is skipped. This way one function serves
  // both the sale and the recruit events.
  if (auto* sale = EditActivity(activityId, &Activity::buyout)) sale->selectHeroId = modelId;
  if (SSRecruit* draws = EditRecruitDraws(activityId)) draws->hopeModelId = modelId;
}

class WindowChangeHeroSureLayer final : public HeroSureWindow<ChangeHeroSureParams> {
  int64_t Kind() const {
    const ct_activity* event = GetActivityCfgById(params.actId);
    return event ? event->module_id : 0;
  }
  bool IsRecruitEvent() const { return Kind() == ActivityType::ssActivity || Kind() == ActivityType::sssActivity; }

  // The recruit events keep the question of the base class, and other kinds ask about a reward
  // hero.
  const char* QuestionKey() const override {
    return IsRecruitEvent() ? HeroSureWindow::QuestionKey() : "loc_choose_reward_hero_content";
  }

  void Confirm() override {
    // Copied to locals for the replies below. Storing the choice is not tied to the window, so it
    // happens even if the window has closed by then; only the closing goes through WhileOpen.
    const int64_t actId = params.actId, modelId = params.modelId;
    const auto close = WhileOpen([this, callBack = params.callBack] {
      GoBack();
      if (callBack) callBack();
    });
    if (Kind() == ActivityType::dailySign) {
      RequestDailySignChangeHero(actId, modelId, [close] {
        AnnounceHeroChoice();
        close();
      });
    } else if (Kind() == ActivityType::specialSale || IsRecruitEvent()) {
      RequestActivityChoice(actId, modelId, [=] {
        // The record has to change before the event is sent, since those who redraw on it read the
        // hero from there.
        StoreMainReward(actId, modelId);
        PushEvent(EVENT_TYPE::e_event_type_activity_change_hero_update);
        close();
      });
    }
  }
};

}  // namespace
REGISTER_WINDOW(ChangeHeroSure, WindowChangeHeroSureLayer);

}  // namespace game
