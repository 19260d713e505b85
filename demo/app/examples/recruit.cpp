// The recruitment with its results and dialogs, and the pickers that it lends to the events.
#include "core/enums.h"
#include "demo/app/examples.h"
#include "records/events/data_activity.h"
#include "records/player/data_recruit.h"
#include "screens/heroes/recruit/window_402_heroes_recruit.h"
#include "screens/heroes/recruit/window_404_heroes_reward.h"
#include "screens/heroes/recruit/window_405_heroes_show.h"
#include "screens/heroes/recruit/window_941_show_hero.h"
#include "screens/heroes/recruit/windows_hero_choice.h"
#include "shared/recruitment/window_1051_turn_table_widget.h"
#include "shared/recruitment/window_1053_common_recruit_reward.h"

namespace demo {
namespace {

using namespace game;

// Ids of heroes that the dialogs below offer, show or confirm.
constexpr int64_t reyes = 401, zhou = 402, whitlock = 403, varga = 501;
constexpr int64_t primer = 130110001, manual = 130120001, reyesShard = 140100401, zhouShard = 140100402;

// The pool is captured by value, so the four pools in the list share this code while each action
// keeps its own id. An empty name marks the plain example of the window.
Example Pool(std::string name, int64_t poolId) {
  return {WindowId::HeroesRecruit, std::move(name), [poolId] { OpenWindow(HeroesRecruitParams{poolId}); }};
}

// Makes an award with distinct counts, so that the entries can be told apart. The heroes stay
// empty, and a count of zero or less gives an award without items.
Award Items(int64_t count) {
  Award award;
  // Numbers start at 1, and odd ones take the primer, even ones the manual. Items(3) gives 1
  // primer, 2 manuals and 3 primers, as three separate entries.
  for (int64_t number = 1; number <= count; ++number)
    award.items.push_back({.itemId = number % 2 == 0 ? manual : primer, .count = number});
  return award;
}

void ShowTenResults() {
  // Nine items and the one hero added below make up the ten results.
  Award award = Items(9);
  award.heroes = {{.modelId = zhou, .level = 1, .star = 5}};
  OpenWindow(HeroesRewardParams{RecruitPool::Rare, award});
}

// Both windows for changing the list of heroes take the same params type, so the window has to be
// passed to OpenWindow explicitly.
Example ChoiceIn(WindowId window) {
  return {window,
          [window] { OpenWindow(ChangeHeroListParams{ActivityType::ssActivity, {reyes, zhou, whitlock}}, window); }};
}

// Offers six rewards, five of each, with a pick count of two.
void PickTwo() {
  TurnTableWidgetParams picker{.itemIndexList = {1}, .pickCount = 2};
  for (const int64_t id : {primer, manual, reyesShard, zhouShard, SS_Recruit_ItemId, SSS_Recruit_ItemId})
    picker.rewardList.push_back({id, 5});
  // The picker passes its own closing action to the callback. The notice is shown first, then the
  // picker is closed through that action; the picked indices are not used.
  picker.callBack = [](const std::vector<int64_t>& /*picked*/, const Action& close) {
    Says("picked").Show();
    close();
  };
  OpenWindow(picker);
}

// The count is captured and the items are made anew each time the action runs. It changes only the
// rewards: the labels of both buttons stay the same for three results and for five.
Example Drawn(std::string name, int64_t count) {
  return {WindowId::CommonRecruitReward, std::move(name), [count] {
            OpenWindow(CommonRecruitRewardParams{.rewardList = Items(count),
                                                 .once = {.label = "Once more", .callback = Says("once")},
                                                 .several = {.label = "Five more", .callback = Says("five")}});
          }};
}

// RecruitLimitActivity is the one window here that waits for a request, which fetches its event.
const Examples examples = {
    Pool("", RecruitPool::Common),
    Pool("rare", RecruitPool::Rare),
    Pool("ss", RecruitPool::SS),
    Pool("sss", RecruitPool::SSS),
    {WindowId::HeroesReward, [] { OpenWindow(HeroesRewardParams{RecruitPool::Common, Items(1)}); }},
    {WindowId::HeroesReward, "ten", ShowTenResults},
    {WindowId::HeroesShow, [] { OpenWindow(HeroesShowParams{.modelId = varga}); }},
    {WindowId::RecruitLimitActivity,
     [] { RequestActivityById(ActivityType::recruitLimit, [] { OpenWindow(WindowId::RecruitLimitActivity); }); }},

    {WindowId::ShowHero, [] { OpenWindow(ShowHeroParams{.heroModelId = whitlock, .star = 5}); }},
    ChoiceIn(WindowId::ChangeHeroList),
    ChoiceIn(WindowId::ChangeHeroListSS),
    {WindowId::ChangeHeroSure, [] { OpenWindow(ChangeHeroSureParams{ActivityType::ssActivity, zhou, Says("saved")}); }},
    {WindowId::ChangeHeroList2, [] { OpenWindow(ChangeHeroList2Params{RecruitPool::SS}); }},
    {WindowId::ChangeHeroSure2, [] { OpenWindow(ChangeHeroSure2Params{RecruitPool::SS, zhou, Says("saved")}); }},
    {WindowId::CommonHeroSure, [] { OpenWindow(CommonHeroSureParams{varga, Says("agreed")}); }},
    {WindowId::TurnTableWidget, PickTwo},
    Drawn("", 5),
    Drawn("three", 3),
};

}  // namespace
}  // namespace demo
