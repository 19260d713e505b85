/*
 * Lets the player pay diamonds for a wish and shows the shared pool, the possible rewards and the
 * latest winners. UpdateUI draws all of it from the event's details. OnUpdate polls the pool's
 * total by the clock in `knownAt_`, which OnFetched also resets; the answer is entered in the
 * details first and drawn afterwards. Wish sends the paid request, and CelebrateIfWon opens the
 * window for a big win when the reply says so.
 */
#include <random>
#include <utility>
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/globle_func.h"
#include "records/events/config_activity_model.h"
#include "records/events/data_activity_games.h"
#include "records/player/data_resource.h"
#include "screens/events/popups/window_972_activity_wish_big.h"
#include "screens/events/popups/windows_activity.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/events/winner_log.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/reward_icons.h"
#include "ui/motion.h"

namespace game {
namespace {

using host::GlobleFunc::FormatThousand;

constexpr seconds pollPeriod = 5s;

/// The numbers in `param2` of the event.
enum class WishTerm : size_t { Price, DailyLimit };

std::string DescribePoolWin(const WishPoolLog& win) {
  return fmt::format("{} {{C=#ffe746}}{} X{}", tr("loc_wishing_pool_awards", win.zoneId, win.playerName),
                     GetResourceName(win.id), FormatThousand(win.num));
}

void DrawReward(const RewardEntry& reward, const Row& cell) { ShowRewardIcon(cell, reward); }

/// The pool's diamonds reach the counter in the middle of that, whatever has become of the page.
void CelebrateIfWon(const Protocol2120Reply& reply) {
  if (!reply.wishPool->isBigAward) return;
  // The resources are copied into the callback, as it may run after the reply is gone. Each
  // entry's count is added as diamonds without a look at its own type, so the list has to hold
  // diamonds only.
  OpenWindow(ActivityWishBigParams{[won = reply.award->resources] {
    for (const AwardResource& diamonds : won) AddPlayerResource(ResourceType::Diamond, diamonds.count);
  }});
}

/// Wishes for diamonds. Each brings items, and may win the pool that the wishes of all players have filled.
class PageWishingPool final : public ActivityPage {
 public:
  explicit PageWishingPool(const ActivityPageContext& page) : ActivityPage(page) {
    Text("desc_label", "");
    Text("tips/time_label", tr("loc_commander_recruit_show"));
    Text("odds_anim/desc_label", tr("loc_commander_recruit_reward_2"));
    ShowCountdown("time_label");
    OnButton("xinxi", ShowsRules("loc_wishing_pool_desc"));
    OnButton("gailv", [this] { OpenWindow(ActivityWishTipsParams{activityId}); });
    OnButton("buy", [this] { Wish(); });
  }

 private:
  // A term that the event lacks counts as 0. Numbers {50, 10} mean a price of 50 and a limit of
  // 10; with {50} alone the limit reads 0.
  int64_t GetTerm(WishTerm term) const {
    const std::vector<int64_t> terms = ParseNumbers(GetCfg().param2);
    const auto index = static_cast<size_t>(term);
    return index < terms.size() ? terms[index] : 0;
  }
  Amount GetPrice() const { return {ResourceType::Diamond, GetTerm(WishTerm::Price)}; }

  void UpdateUI() override {
    const WishPoolDetail& pool = *GetActivity().wishPool;
    Text("name_label", tr(GetCfg().title));
    Text("buy_anim/btn_label", GetAmountText(GetPrice()));
    // Wish returns under the same condition, so a grey button does nothing when tapped.
    Skin("buy_anim", HasEnough(GetPrice()) ? "yellow_xc1" : "grey_xc1");
    Text("label_owned", tr(GetCfg().content_sub, pool.todayTimes, GetTerm(WishTerm::DailyLimit)));
    DrawPool(pool.poolNum);
    DrawRewards();
    if (GetActivity().wishPool) DrawWinners(pool.logs);
  }

  void DrawPool(int64_t diamonds) const {
    constexpr int64_t noBound = -1;
    Text("accumulate_label", tr("loc_wishing_pool_accumulate", FormatThousand(diamonds)));
    for (const ct_activity_wishing_pool_odds* look : GetActivityWishingOdds(activityId)) {
      // Both bounds belong to the row, and the first row that fits wins. With rows 0 to 999 and
      // 1000 to -1, a pool of 999 takes the first look, 1000 and 5000 the second. If none fits,
      // the animation is left as it is.
      if (look->min <= diamonds && (diamonds <= look->max || look->max == noBound))
        return KeepPlaying("accumulation_diamond", look->appearance);
    }
  }

  void DrawRewards() {
    std::vector<RewardEntry> shown;
    for (const ct_activity_wishing_pool* row : GetActivityWishing(activityId)) {
      // Only the first reward of each row is shown. A row without rewards is left out, since
      // front() needs at least one.
      if (const std::vector<RewardEntry> rewards = GetRewardListByCfg(*row); !rewards.empty())
        shown.push_back(rewards.front());
    }
    rewards_.Show(std::move(shown));
  }

  /// The page is drawn every few seconds, which is not to disturb whoever reads them.
  void DrawWinners(const std::vector<WishPoolLog>& wins) {
    // Only the number of wins is compared: 20 after 20 leaves the list alone, 21 rebuilds it.
    // Before the first call `shownWins_` is empty, which differs even from 0, so an empty list is
    // shown once too.
    if (std::exchange(shownWins_, wins.size()) == wins.size()) return;
    std::vector<std::string> lines;
    for (const WishPoolLog& win : wins) lines.push_back(DescribePoolWin(win));
    winners_.Show(lines);
  }

  // A fetch brings the pool's total along, so the next poll can wait a full period.
  void OnFetched() override { knownAt_ = timeutils::ServerTime(); }

  void OnUpdate(double /*elapsed*/) override {
    if (timeutils::ServerTime() - knownAt_ <= pollPeriod || !GetActivityIsOpen(activityId)) return;
    // Set before the request goes out; otherwise each update until the answer came would send
    // another one.
    knownAt_ = timeutils::ServerTime();
    RequestActivityWishDiamond(activityId,
                               [id = activityId, show = WhileOpen([this] { DrawFetched(); })](int64_t total) {
                                 // The total is stored by the event's id, even if the page has
                                 // closed by then; only `show` depends on the page. Without
                                 // details to edit, the total is dropped.
                                 if (auto* pool = EditActivity(id, &Activity::wishPool)) pool->poolNum = total;
                                 show();
                               });
  }

  /// The daily limit is left to the server.
  void Wish() {
    constexpr int starCount = 5;
    if (!HasEnough(GetPrice())) return;
    const View star = Add("", rowLayout.empty() ? "wishing_festival_activity_ball_eff_star_anim.ani" : rowLayout);
    // Whichever layout is used has to contain "ball_star1" to "ball_star5", as any of them may be
    // picked.
    PlayAndRemove(star, fmt::format("ball_star{}", std::uniform_int_distribution(1, starCount)(random_)));
    // The star is already playing by now and does not depend on the reply. CelebrateIfWon is a
    // free function, so it needs no page either.
    RequestActivityWishReward(activityId, GetPrice(), CelebrateIfWon);
  }

  milliseconds knownAt_ = timeutils::ServerTime();  // when the pool's total was last asked for, or has come
  std::optional<size_t> shownWins_;
  std::mt19937 random_{static_cast<uint32_t>(timeutils::ServerTime().count())};  // so that a session can be replayed
  WinnerLog winners_{*this};
  List<RewardEntry> rewards_{
      *this, "slider_prop", {.row = "btn_package_prop_scaling8.ani", .rowHeight = 46, .isSideways = true}, DrawReward};
};

// The initialiser registers the page for the festival hub before any window opens; the value
// itself is not read.
[[maybe_unused]] const bool isRegistered =
    RegisterActivityPage<PageWishingPool>({.hub = WindowId::ActivityMain2, .key = "wishing_festival"});

}  // namespace
}  // namespace game
