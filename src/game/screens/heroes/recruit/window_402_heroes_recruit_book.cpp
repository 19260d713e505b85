#include "core/tables.h"
#include "core/text/localization.h"
#include "host/enums.h"
#include "host/sound.h"
#include "records/player/data_award.h"
#include "records/player/data_recruit.h"
#include "screens/heroes/recruit/recruit_buttons.h"
#include "screens/heroes/recruit/window_402_heroes_recruit.h"
#include "screens/heroes/recruit/window_404_heroes_reward.h"
#include "tables/ct_hero_recruit.h"
#include "ui/buttons.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

using enum RecruitType;

/// Both a skin of the closed book and the animation that opens it.
const char* GetBookName(int64_t poolId) {
  if (poolId == RecruitPool::Common) return "book_ordinary1";
  return poolId == RecruitPool::Rare ? "book_senior1" : "book_activity1";
}

/// One of pools 1 to 3: a book opens, and the draw is sent.
class RecruitPage final : public Screen {
 public:
  RecruitPage(WindowBase& window, HeroesRecruitChoice& choice)
      : Screen(window), choice_(choice), poolId_(choice.selectPoolId) {
    CloseBook();
    Show("tips", false);
    OnButtonShownBy(*this, "recruit_btn1", "yici", [this] { RecruitOne(); });
    OnButton("duoci", [this] { Recruit(Multi); });
    OnEvent(EVENT_TYPE::e_event_type_hero_recruit_error, [this] { CloseBook(); });
    OnEvent(EVENT_TYPE::e_event_type_items_updated, [this] {  // tickets
      // The preview would begin at its first reward again. When it goes, all is drawn.
      if (!choice_.wantsPreview) OwnWindow().Redraw();
    });
    OnEvent<CommanderRecruitFinish>([this](const auto& finish) { GoOnAfterResults(finish.recruitType); });
  }

 private:
  void UpdateUI() override {
    const ct_hero_recruit& row = Table<ct_hero_recruit>().at(poolId_);
    freeDraw_.Draw(poolId_);
    DrawDailyCount();
    DrawButtons();
    Picture("bg", row.bg_img, RecruitTexPool);
    Skin("book_static_anim", GetBookName(poolId_));
    Text("number_label", tr("loc_commander_recruit_times", row.multi_times));
  }

  void DrawDailyCount() const {
    const RecruitPoolState* pool = GetRecruitInfo(poolId_);
    const bool isCapped = pool && pool->limitTimes;
    Show("owned_label", isCapped);
    if (!isCapped) return;
    Text("owned_label", fmt::format("{}{}/{}", tr("loc_commander_recruit_times_left"), pool->todayRecruitTimes,
                                    GetRecruitDailyCap(poolId_)));
  }

  void DrawButtons() const {
    const RecruitPrice single = GetRecruitPrice(poolId_, Single), multi = GetRecruitPrice(poolId_, Multi);
    Skin("recruit_btn1", single.isFree ? "green_xc1" : "yellow_xc1");
    Text("recruit_btn1/btn_label", GetRecruitPriceText(single));
    Show("recruit_btn1/reddot", single.isFree);
    Text("recruit_btn2/btn_label", GetRecruitPriceText(multi));
    Show("recruit_btn2/reddot", multi.isEnough);
  }

  void OnUpdate(double /*elapsed*/) override {
    if (freeDraw_.HasEnded()) OwnWindow().Redraw();
  }

  void RecruitOne() {
    const bool canDraw = CheckRecruit(Single);
    const bool isGuided = OwnWindow().ReleaseGuideFocus(/*locksScreen=*/canDraw);
    if (canDraw) return PlayBookThenSend(Single);
    if (!isGuided) return;
    // The tutorial repeats a step whose end it has not kept, and then waits for a draw that he has had already.
    PushEvent(host::EVENT_TYPE::e_event_trigger_event_hero_recruit_success);
    PushEvent(host::EVENT_TYPE::e_event_trigger_event_hero_recruit_reward_complete);
    PushEvent(host::EVENT_TYPE::e_event_trigger_event_hero_recruit_reward_return);
  }

  void Recruit(RecruitType type) {
    if (CheckRecruit(type)) PlayBookThenSend(type);
  }

  /// If he cannot draw, a toast says why.
  bool CheckRecruit(RecruitType type) const {
    if (!GetRecruitPrice(poolId_, type).isEnough) {
      TellTicketsAreMissing(poolId_ == RecruitPool::Rare);
      return false;
    }
    if (!CheckRoomForRecruits(type)) return false;
    const bool isCapped = ReachesRecruitDailyCap(poolId_, type);
    if (isCapped) WarnText("达到当日最大抽卡上限");
    return !isCapped;
  }

  void PlayBookThenSend(RecruitType type) {
    if (choice_.skipAnimation) {
      Hold("", "book_anim");
      Hold("book_anim", GetBookName(poolId_));
      return Send(type);
    }
    // Whatever the layout plays next takes this one's place, so a second tap or another tab sends nothing twice.
    PlayThen("", "book_anim", [this, type] { Send(type); });
    Play("book_anim", GetBookName(poolId_));
    host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_RECRUIT_BOOKOPEN);
  }

  /// The player has paid, so he sees the results also when he has left meanwhile.
  void Send(RecruitType type) {
    RequestRecruit(poolId_, type,
                   [poolId = poolId_, redraw = OwnWindow().ThenRedraw(), window = OwnWindow().Life(),
                    &choice = choice_](const Protocol3501Reply& reply) {
                     redraw();
                     // Those of an earlier draw, whose reply was late, too.
                     if (IsWindowShow(WindowId::HeroesReward)) return ShowAward(*reply.award);
                     if (!window.expired()) choice.shownPoolId = poolId;
                     OpenWindow(HeroesRewardParams{.poolId = poolId, .award = *reply.award});
                   });
  }

  void GoOnAfterResults(CommanderRecruitFinish::Next next) {
    using enum CommanderRecruitFinish::Next;
    CloseBook();
    if (next == Done) return PushEvent(host::EVENT_TYPE::e_event_trigger_event_hero_recruit_reward_return);
    // Late results may be those of a pool that the player has left, and the price that he has read, too.
    if (choice_.shownPoolId == poolId_) Recruit(next == DrawOne ? Single : Multi);
  }

  void CloseBook() const { Play("", "idle"); }

  HeroesRecruitChoice& choice_;
  const int64_t poolId_;
  FreeRecruitCountdown freeDraw_{*this};
};

}  // namespace

std::shared_ptr<Screen> MakeRecruitPage(WindowBase& window, HeroesRecruitChoice& choice) {
  return std::make_shared<RecruitPage>(window, choice);
}

}  // namespace game
