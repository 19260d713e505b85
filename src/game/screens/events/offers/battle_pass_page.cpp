/*
 * Draws the battle pass inside an event hub: level and progress on top, and below them the
 * rewards, the tasks or the shop. OnFetched compares the fetched pass with the copy in
 * gActivityData.shownBattlePass, plays effects for what has grown and then replaces the copy.
 * UpdateUI draws the header, the tabs and the content from the activity's data. A tap on a tab
 * goes through Select, which changes tab_ and redraws. The rewards are drawn here, while tasks and
 * shop come from free functions that get this page as their screen.
 */
#include "screens/events/offers/battle_pass_page.h"
#include <utility>
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/anim_node.h"
#include "records/events/data_activity_festival.h"
#include "records/events/payment.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/events/offer_button.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"
#include "ui/controls/progress_bar.h"
#include "ui/controls/tabs.h"

namespace game {
namespace {

// A type of its own keeps this choice apart from that of other pages. The record lives outside the
// page, so the tab outlasts it.
struct ChosenTab : HubChoice {};
ChosenTab& chosenTab = NewRecord<ChosenTab>();

namespace PassTab {
constexpr int64_t Rewards = 1, Tasks = 2, Shop = 3;
}

/// A level with its place in the list, from 1.
struct PassLevel {
  const ct_activity_battle_pass_level* cfg;
  int64_t position;
};

/// The layout has the whole page one node further down.
ActivityPageContext InsideFrame(ActivityPageContext page) {
  // The context was passed by value, so the longer path stays with this page.
  page.path += "/battle_pass";
  return page;
}

/// A pass whose levels give a free reward each, and a second one to whoever has bought it.
class PageBattlePass final : public ActivityPage {
 public:
  explicit PageBattlePass(const ActivityPageContext& page) : ActivityPage(InsideFrame(page)) {
    // tab_ already holds Rewards here, which is what value_or falls back on when nothing was
    // remembered. In the other hub the page begins with Rewards.
    const bool remembersTab = OwnWindow().OnGetWindowType() == WindowId::WelfareMain;
    if (remembersTab) tab_ = chosenTab.Get(*this).value_or(tab_);
    ShowCountdown("time_label", TimeLeftIn(timeutils::FormatTimePeriod4));
    OnButton("xinxi", ShowsRules("loc_battle_pass_intro"));
    OnButton("goumai", [this] { Buy(); });
  }

 private:
  // Needs battlePass to be set, as it is dereferenced without a test.
  const BattlePassDetail& Pass() const { return *GetActivity().battlePass; }
  int64_t RechargeId() const { return ToNumber(GetCfg().param2); }

  /// What was gained since the player last saw this pass plays an effect, also when the hub was closed meanwhile.
  void OnFetched() override {
    if (!GetActivity().battlePass) return;
    // try_emplace stores the pass only if there is no copy yet. At first sight the pass is thus
    // compared with itself and both nodes stay idle. With a copy at level 3 and a fetched level 5,
    // the shop check gets 3 and 5 and both nodes play "eff".
    BattlePassDetail& shown = gActivityData.shownBattlePass.try_emplace(activityId, Pass()).first->second;
    const bool hasRisen = Pass().level > shown.level;
    if (hasRisen) CheckGetBattlePassShopRed(activityId, shown.level, Pass().level);
    // Stays behind the level check, so that a shop dot which that check lights is put out at once
    // if the shop is already open.
    if (tab_ == PassTab::Shop) SeeNewGoods();
    Play("lv_anim", hasRisen ? "eff" : "idle");
    // The level counts too, because a new level can happen to end up with the same exp as the old
    // one. Exp is tested for any difference, since it may also be lower after a rise.
    Play("bar_anim", hasRisen || Pass().exp != shown.exp ? "eff" : "idle");
    // Has to come last: shown refers to the stored copy, and the comparisons above need its old
    // values.
    shown = Pass();
  }

  void UpdateUI() override {
    Text("name_label", tr(GetCfg().title));
    DrawProgress();
    ShowPayButton(At("buy_anim"), RechargeId(), Pass().paid, oneTimeOffer);
    tabs_.Show({PassTab::Rewards, PassTab::Tasks, PassTab::Shop});
    DrawContent();
  }

  void DrawProgress() const {
    constexpr double barWidth = 280;
    // Null when no level follows the current one. The label then says that the maximum is reached,
    // and the bar gets 0 as its maximum.
    const auto* next = GetBattlePassLevelCfg(activityId, Pass().level + 1);
    Text("lv_anim/lv_label", Pass().level);
    Text("exp_label", next ? tr("loc_battle_pass_content", Pass().exp, next->exp) : tr("loc_guild_tech_level_max"));
    DrawProgressBar(At("bar_anim/progress_bar"), barWidth, Pass().exp, next ? next->exp : 0);
  }

  // The sub-tabs

  void DrawTabEntry(const int64_t& tab, const Row& row) {
    const View button = row.At("tab_small_anim");
    button.Play("", tab == tab_ ? "Push" : "Release");
    DrawTab(button, tab == tab_);
    button.Text("tag_label", tr(fmt::format("loc_battle_pass_label_{}", tab)));
    button.Show("reddot", HasNews(tab));
    row.OnButton("biaoqian", [this, tab] { Select(tab); });
  }

  // Rewards and tasks are asked for this activity, but the shop's flag takes no id.
  bool HasNews(int64_t tab) const {
    if (tab == PassTab::Rewards) return GetBattlePassLevelRed(activityId).has_value();
    return tab == PassTab::Tasks ? GetBattlePassTaskRed(activityId) : GetBattlePassShopRed();
  }

  // A tap on the open tab changes nothing, so its list keeps its position. Forgetting
  // levelInSight_ makes the rewards scroll to the next level again when the player returns to
  // them. The shop's dot is put out before Redraw, which draws the dots anew.
  void Select(int64_t tab) {
    if (tab == tab_) return;
    tab_ = tab;
    levelInSight_.reset();
    chosenTab.Set(*this, tab);
    if (tab == PassTab::Shop) SeeNewGoods();
    Redraw();
  }

  /// Puts out the dot of new goods. They have lit that of the event, too.
  void SeeNewGoods() const {
    // Without a lit dot there is nothing to recompute for the event.
    if (!GetBattlePassShopRed()) return;
    SetBattlePassShopRed(false);
    SetActivityShowRed(activityId);
  }

  void DrawContent() {
    switch (tab_) {
      case PassTab::Tasks:
        Skin("", "task_daily");
        return ShowBattlePassTasks(*this, activityId, [this] { CloseHub(); });
      case PassTab::Shop: Skin("", "store"); return ShowBattlePassShop(*this, activityId);
      // Also takes any remembered value that is neither Tasks nor Shop.
      default: Skin("", "reward"); return DrawLevels();
    }
  }

  // The rewards

  void DrawLevels() {
    std::vector<PassLevel> levels;
    for (const auto* cfg : GetBattlePassLevelCfgList(activityId)) levels.push_back({cfg, std::ssize(levels) + 1});
    // An empty list would give -1, and std::clamp must not get an upper bound below the lower one.
    const int64_t last = std::max<int64_t>(std::ssize(levels) - 1, 0);
    levels_.Show(std::move(levels));
    // Used as an index from 0 into the list. With ten levels last is 9, so a pass at level 12 is
    // held at 9.
    const int64_t next = std::clamp<int64_t>(GetBattlePassLevelRed(activityId).value_or(Pass().level), 0, last);
    // An empty optional differs from any number, so the first draw scrolls. Later draws with the
    // same target leave the list where the player put it.
    if (std::exchange(levelInSight_, next) != next) levels_.ScrollTo(next);
  }

  void DrawLevel(const PassLevel& entry, const Row& row) {
    constexpr int64_t aboveItsNeighbours = 10000;
    const int64_t level = entry.cfg->level;
    const bool isCurrent = level == Pass().level;
    row.Text("lv_label", tr("loc_level_num", level));
    // For a pass at level 5, row 5 is "full", row 4 "half" and row 6 "empty".
    row.Skin("", isCurrent ? "full" : level < Pass().level ? "half" : "empty");
    // Other rows take their position, so each lies above the one before it, and the current one
    // above both neighbours.
    row.Node().setZOrder(isCurrent ? aboveItsNeighbours : entry.position);
    DrawTrack(row, level, BattlePassTrack::Free, entry.cfg->free_rewards);
    DrawTrack(row, level, BattlePassTrack::Paid, entry.cfg->paid_rewards);
  }

  void DrawTrack(const Row& row, int64_t level, BattlePassTrack track, std::string_view rewards) {
    constexpr int64_t places = 2;
    const std::vector<Amount> items = SplitItemRewards(rewards);
    // The free track has slots 1 and 2, the paid one 3 and 4.
    const int64_t firstSlot = track == BattlePassTrack::Free ? 1 : 1 + places;
    for (int64_t place = 0; place < places; ++place) {
      const Row slot = row.At("prop_anim", firstSlot + place);
      slot.Show("", place < std::ssize(items));
      if (place >= std::ssize(items)) continue;
      const View icon = slot.At("item1");
      UpdateItemIcon(icon, {.itemId = items[place].id, .count = items[place].count, .skin = SkinOf(level, track)});
      // The item is copied because the vector ends with this method. CanClaim is asked at the tap,
      // so the choice between claim and tips follows the data of that moment.
      slot.OnButton("item", [this, icon, level, track, item = items[place]] {
        CanClaim(level, track) ? Claim(level, track) : ShowItemTips(icon, item.id, item.count);
      });
    }
  }

  bool CanClaim(int64_t level, BattlePassTrack track) const {
    return level <= Pass().level && GetBattlePassLevelRedByType(activityId, level, track);
  }

  // The order of the tests matters: an unpaid track shows the lock at every level, reached or not.
  // A reached level with nothing left to claim counts as complete.
  std::string_view SkinOf(int64_t level, BattlePassTrack track) const {
    if (track == BattlePassTrack::Paid && !Pass().paid) return "lock";
    if (level > Pass().level) return "reward";
    return CanClaim(level, track) ? "effects" : "reward_complete";
  }

  void Claim(int64_t level, BattlePassTrack track) const {
    const int64_t trackId = track == BattlePassTrack::Free ? 0 : 1;
    RequestGetReward({.actId = activityId, .id = trackId, .index = level, .allClaim = true});
  }

  void Buy() const {
    // A pass that is already paid for is not ordered twice.
    if (Pass().paid) return;
    RequestMoneyPay(
        {.activityId = activityId, .rechargeType = RECHARGE_TYPE::RECHARGE_BATTLE_PASS, .goodsId = RechargeId()},
        RechargeId());
  }

  int64_t tab_ = PassTab::Rewards;
  std::optional<int64_t> levelInSight_;  // until another one is next, the player scrolls the levels
  List<int64_t> tabs_{
      *this,
      "slider_tag",
      {.row = "tag_btn_inside_popup_common3.ani", .rowHeight = 154, .isSideways = true, .canScroll = false},
      &PageBattlePass::DrawTabEntry};
  List<PassLevel> levels_{*this,
                          "slider_reward",
                          {.row = "battle_pass_reward_prop_progress_activity.ani", .rowHeight = 56, .isSideways = true},
                          &PageBattlePass::DrawLevel};
};

// The constants exist for their initialisers, which register the page once for each hub.
[[maybe_unused]] const bool isInWelfare = RegisterActivityPage<PageBattlePass>(
    {.hub = WindowId::WelfareMain, .key = "battle_pass", .layout = "battle_pass_activity_ui.ani"});
[[maybe_unused]] const bool isInFestival =
    RegisterActivityPage<PageBattlePass>({.hub = WindowId::ActivityMain2, .key = "battle_pass"});

}  // namespace
}  // namespace game
