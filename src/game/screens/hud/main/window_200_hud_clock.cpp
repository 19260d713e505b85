/*
 * Shows the server's time in UTC and renews it each second. The same tick follows the change of
 * the server's day and asks for new alliance war data when a stage ends.
 */
#include "core/text/dates.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "records/player/server_day.h"
#include "screens/hud/main/window_200_hud.h"

namespace game {
namespace {

class Clock final : public HudPart {
 public:
  explicit Clock(WindowBase& hud) : HudPart(hud) {
    // A fresh reminder lets a stage end that was already reported come due again.
    OnEvent(host::EVENT_TYPE::e_event_maincity_scene_switch_head, [this] { nextStage_ = {}; });
  }

 private:
  void UpdateUI() override {
    const timeutils::Date now = timeutils::TimeStampToUTCDate(timeutils::Now());
    Text("right_top/time_label", tr("loc_server_time", FormatDayAndClock(now, '-')));
  }

  void OnSecond() override {
    UpdateUI();
    FollowServerDay();
    // Without an alliance, an ended stage and an enabled war there is nothing to wait for, so the
    // reminder is not consulted.
    if (!IsHasCorps() || !HasCorpsBattleStageEnded() || !IsCorpsWarEnabled()) return;
    if (nextStage_.ComesDue(timeutils::GetExactEnd(gCorpsBattleData.stageTiming))) RequestCorpsBattleData();
  }

  timeutils::Reminder nextStage_;  // of the war; anew at each entry into the city
};

}  // namespace

std::shared_ptr<HudPart> MakeHudClock(WindowBase& hud) { return std::make_shared<Clock>(hud); }

}  // namespace game
