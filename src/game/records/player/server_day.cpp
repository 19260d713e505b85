#include "records/player/server_day.h"
#include "core/events.h"
#include "core/timeutils.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_donate.h"
#include "records/alliance/data_corps_rally.h"
#include "records/battle/data_battle.h"
#include "records/events/data_activity.h"
#include "records/heroes/data_hero_recruit.h"
#include "records/player/data_login.h"
#include "records/player/data_player.h"
#include "records/player/data_recruit.h"

namespace game {
namespace {

/// The server begins these counts anew, but tells them only when it is asked.
void FetchDailyCounts() {
  if (!gRecruitData.recruitInfo.empty()) RequestRecruitInfo();
  if (gBattleData.warLordData) RequestWarlordData();
  if (IsHasCorps()) {
    gCorpsData.memberDonateInfo.reset();  // or the next donation of any member would count the dot from yesterday's
    RequestCorpsDonateInfo();
    RequestCorpsRedPointInfo();
    RequestRallyList([] { PushEvent(EVENT_TYPE::e_event_type_gve_update_rally_detail); });  // for the open list
  }
  gConnectionData.isSeasonKnown = false;  // so whoever shows its dot fetches it
}

}  // namespace

void FollowServerDay() {
  const seconds now = timeutils::Now(), dayEnd = timeutils::GetSpanDayTimeStamp(now);
  seconds& announced = gLoginData.announcedDayEnd;
  // What was fetched at the login is as old as its summary.
  if (announced == 0s) announced = gPlayerData.hasSummary ? gPlayerData.zoneDayEnd : dayEnd;
  if (now <= announced) return;
  announced = dayEnd;
  PushEvent(EVENT_TYPE::e_event_type_span_day_time_stamp);      // its listeners still see the old day
  if (gPlayerData.zoneDayEnd != dayEnd) ++gPlayerData.zoneDay;  // a summary since midnight has counted it
  gPlayerData.zoneDayEnd = dayEnd;
  FetchDailyCounts();
  RequestAllActivity([] { PushEvent(EVENT_TYPE::e_event_type_span_day_activity); });
}

}  // namespace game
