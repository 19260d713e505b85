/*
 * Runs the page of a pool whose draws open a chest. A tap must find the page idle; then Recruit
 * checks the hoped-for hero and the price, sends the request and has the chest show the award from
 * the reply. Between draws OnUpdate follows the round, from free draws while it lasts to a request
 * for new info after its end. The pool's state may not be there yet, so each method that reads it
 * handles a null.
 */
#include "core/network.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/heroes/data_hero_recruit.h"
#include "records/player/data_recruit.h"
#include "screens/events/recruit/window_991_recruit_ss_tips.h"
#include "screens/heroes/recruit/window_402_heroes_recruit.h"
#include "screens/heroes/recruit/windows_hero_choice.h"
#include "shared/events/winner_log.h"
#include "shared/recruitment/recruit_chest.h"
#include "shared/recruitment/recruit_progress.h"
#include "ui/window.h"

namespace game {
namespace {

using enum RecruitType;

/// Both the pool's node and the animation of the window that shows it.
const char* GetPanelName(int64_t poolId) { return poolId == RecruitPool::SS ? "ss" : "sss"; }

/// Pool 4 or 5: keys open a chest, once the player has chosen the hero that he hopes for.
class SRecruitPage final : public Screen {
 public:
  SRecruitPage(WindowBase& window, const HeroesRecruitChoice& choice)
      : Screen(window, GetPanelName(choice.selectPoolId)), choice_(choice), poolId_(choice.selectPoolId) {
    ShowChestCaptions(*this, GetRecruitPrice(poolId_, Multi).ticket.count);
    Text("tips/time_label", tr("loc_commander_recruit_show"));
    OnIdleButton("one", [this] { Recruit(Single); });
    OnIdleButton("ten", [this] { Recruit(Multi); });
    OnIdleButton("jindu", [this] { OpenWindow(RecruitSSTipsParams{poolId_}); });
    OnIdleButton("qiehuan", [this] { OpenWindow(ChangeHeroList2Params{poolId_}); });
    OnEvent(EVENT_TYPE::e_event_ss_recruit_log, [this] { DrawLog(); });
    OnEvent(EVENT_TYPE::e_event_type_lua_view_goback, [this] { chest_.Shut(); });
    OnEvent(EVENT_TYPE::e_event_type_items_updated, [this] { DrawPrices(); });  // a whole drawing would disturb a draw
    // Until the state arrives, UpdateUI draws from a default one and Recruit turns each draw down.
    if (!GetSRecruitInfo(poolId_)) RequestRecruitInfo();
  }

 private:
  // Covers both stretches of a draw: the wait for the reply, and the time the chest is open. With
  // only one of the two tests, a second draw could start during the other.
  bool IsBusy() const { return chest_.IsOpen() || IsOnItsWay<Protocol3501>(); }

  // The test is made at the tap, not when the button is set up. A tap during a draw is dropped,
  // not kept for later.
  void OnIdleButton(std::string_view type, Action run) {
    OnButton(type, [this, run = std::move(run)] {
      if (!IsBusy()) run();
    });
  }

  void UpdateUI() override {
    constexpr int64_t drawsToFinalRewardRow = 14;
    const SpecialRecruitPoolState* stored = GetSRecruitInfo(poolId_);
    const SpecialRecruitPoolState pool = stored ? *stored : SpecialRecruitPoolState{};
    OwnWindow().Play("", GetPanelName(poolId_));
    DrawCooldown();
    DrawPrices();
    ShowDrawsToFinalReward(*this, drawsToFinalRewardRow, pool.floorTimes);
    ShowNextMilestone(At("reward_progress"), GetPoolRecruitProgress(poolId_).milestones);
    ShowWishHero(At("wish_hero"), pool.hopeModelId);
    DrawLog();
  }

  void DrawPrices() const {
    const RecruitPrice single = GetRecruitPrice(poolId_, Single);
    ShowChestPrices(*this,
                    {.keyIcon = poolId_ == RecruitPool::SS ? silverKeyIcon : goldKeyIcon,
                     .single = single.ticket,
                     .several = GetRecruitPrice(poolId_, Multi).ticket},
                    single.isFree);
  }

  void DrawLog() {
    std::vector<std::string> lines;
    if (const SpecialRecruitPoolState* pool = GetSRecruitInfo(poolId_)) {
      for (const RecruitLog& win : pool->logs) lines.push_back(DescribeWin(win.playerName, {win.id, win.num}));
    }
    winners_.Show(lines);
  }

  bool IsRoundRunning() const {
    const SpecialRecruitPoolState* pool = GetSRecruitInfo(poolId_);
    // The end itself still belongs to the round: with an endTime of 5000 it runs at 5000 and is
    // over at 5001. An unknown pool has no round.
    return pool && timeutils::ServerTime() <= pool->endTime;
  }

  void DrawCooldown() const { ShowFreeDrawWait(*this, IsRoundRunning() ? GetSRecruitCooldown(poolId_) : 0ms); }

  void OnSecond() override { DrawCooldown(); }

  /// What is due here redraws the page, so it waits for the end of a draw.
  void OnUpdate(double /*elapsed*/) override {
    // Without a state there is no end to judge by. The return while the round runs means that
    // nextRound_ is asked only after the end, and only for the SS pool.
    const SpecialRecruitPoolState* pool = GetSRecruitInfo(poolId_);
    if (!pool || IsBusy()) return;
    if (IsRoundRunning()) return MakeSRecruitFreeIfDue(poolId_);
    if (poolId_ == RecruitPool::SS && nextRound_.ComesDue(pool->endTime)) RequestRecruitInfo();
  }

  void Recruit(RecruitType type) {
    const SpecialRecruitPoolState* pool = GetSRecruitInfo(poolId_);
    // The hero comes before the tickets, so a player who lacks both is told to choose first. A
    // state that has not arrived gives the same toast.
    if (!pool || pool->hopeModelId == 0) return Warn("loc_activity_choose_main_reward_first");
    if (!GetRecruitPrice(poolId_, type).isEnough) return Warn("loc_commander_item_not_enough");
    const auto open = chest_.ThenOpen(type == Single, choice_.skipAnimation);
    // The callback holds only the opener and not the page, which a change of tab may have replaced
    // before the reply comes. A reply without an award opens nothing.
    RequestRecruit(poolId_, type, [open](const Protocol3501Reply& reply) {
      if (reply.award) open(*reply.award);
    });
  }

  const HeroesRecruitChoice& choice_;
  const int64_t poolId_;
  RecruitChest chest_{*this, "light"};
  WinnerLog winners_{*this};
  timeutils::Reminder nextRound_;
};

}  // namespace

std::shared_ptr<Screen> MakeSRecruitPage(WindowBase& window, const HeroesRecruitChoice& choice) {
  return std::make_shared<SRecruitPage>(window, choice);
}

}  // namespace game
