#include "core/text/dates.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "records/player/data_hud.h"
#include "screens/hud/main/window_200_hud.h"

namespace game {
namespace {

class Clock final : public HudPart {
 public:
  Clock(WindowBase& hud, Action onNewEvents) : HudPart(hud), onNewEvents_(std::move(onNewEvents)) {
    OnEvent(host::EVENT_TYPE::e_event_maincity_scene_switch_head, [this] { hasRequestCorpsWar_ = false; });
  }

 private:
  void UpdateUI() override {
    const timeutils::Date now = timeutils::TimeStampToUTCDate(timeutils::Now());
    Text("right_top/time_label", tr("loc_server_time", FormatDayAndClock(now, '-')));
  }

  void OnSecond() override {
    UpdateUI();
    if (const seconds now = timeutils::Now(); now > nextDayZero_) {
      nextDayZero_ = timeutils::GetSpanDayTimeStamp(now);
      BeginServerDay(onNewEvents_);
    }
    if (!hasRequestCorpsWar_ && IsHasCorps() && HasCorpsBattleStageEnded() && IsCorpsWarEnabled()) {
      hasRequestCorpsWar_ = true;
      RequestCorpsBattleData();
    }
  }

  const Action onNewEvents_;
  /// A midnight before this HUD was made is not its to count: the summary that the player comes with has that day.
  seconds nextDayZero_ = timeutils::GetSpanDayTimeStamp(timeutils::Now());
  bool hasRequestCorpsWar_ = false;  // since the city was entered
};

}  // namespace

std::shared_ptr<HudPart> MakeHudClock(WindowBase& hud, Action onNewEvents) {
  return std::make_shared<Clock>(hud, std::move(onNewEvents));
}

}  // namespace game
