/*
 * Lets the player choose the featured hero of a special pool and marks those that are still locked
 * with the time left. The list is read from the pool at each redraw, and the lock of each hero
 * follows from the server's day, so the start of a new day redraws the window. The pick is passed
 * to a confirming window, which sends the request.
 */
#include "core/timeutils.h"
#include "records/player/data_player.h"
#include "records/player/data_recruit.h"
#include "screens/heroes/recruit/hero_choice.h"
#include "screens/heroes/recruit/windows_hero_choice.h"
#include "tables/ct_hero_recruit_sp_unlock.h"
#include "ui/controls/countdown.h"

namespace game {
namespace {

/// The featured heroes of a pool, which unlock as the server grows older.
class WindowChangeHeroListLayer2 final : public HeroChoiceWindow<ChangeHeroList2Params> {
 public:
  WindowChangeHeroListLayer2() {
    DrawCaptions(mainRewardCaptions);
    RedrawOn({EVENT_TYPE::e_event_type_span_day_time_stamp});
  }

 private:
  void OnOpen() override {
    const SpecialRecruitPoolState* pool = GetSRecruitInfo(params.selectPoolId);
    const std::vector<int64_t> heroes = ListHeroes();
    // Begins with the hero chosen earlier. Without one, the first of the list is selected; an
    // empty list leaves 0.
    selectedModelId = pool ? pool->hopeModelId : 0;
    if (selectedModelId == 0 && !heroes.empty()) selectedModelId = heroes.front();
  }

  void UpdateUI() override { DrawCandidates(ListHeroes()); }

  std::vector<int64_t> ListHeroes() const {
    std::vector<int64_t> modelIds;
    for (const auto* hero : GetSRecruitHeroes(params.selectPoolId)) modelIds.push_back(hero->hero_id);
    return modelIds;
  }

  // With unlock day 5 on server day 3 the wait is 2. From the unlock day on it is 0 or less, and a
  // hero outside the pool gives 0, so neither counts as locked.
  int64_t CountDaysToWait(int64_t modelId) const {
    for (const auto* hero : GetSRecruitHeroes(params.selectPoolId)) {
      if (hero->hero_id == modelId) return hero->unlock_day - gPlayerData.zoneDay;
    }
    return 0;
  }

  bool IsLocked(int64_t modelId) const override { return CountDaysToWait(modelId) > 0; }

  void DrawLock(int64_t modelId, const View& card) override {
    card.Hold("", "Push", 1);
    card.Show("time_label", IsLocked(modelId));
    if (!IsLocked(modelId)) return;
    // The coming change of day already covers one day of the wait, hence the 1 taken off: a wait
    // of 2 ends 24 hours after that change, a wait of 1 at the change itself.
    const seconds unlocksAt = timeutils::GetSpanDayTimeStamp(timeutils::Now()) + (CountDaysToWait(modelId) - 1) * 24h;
    ShowTimeLeft(*this, card.At("time_label"), {unlocksAt, "loc_commander_recruit_unlock_preview"});
  }

  // This window closes through the callback, after the choice has been confirmed.
  void AskToConfirm(Action close) override {
    OpenWindow(ChangeHeroSure2Params{
        .selectPoolId = params.selectPoolId, .modelId = selectedModelId, .callBack = std::move(close)});
  }
};

}  // namespace
REGISTER_WINDOW(ChangeHeroList2, WindowChangeHeroListLayer2);

}  // namespace game
