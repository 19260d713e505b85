/*
 * Shows a recurring event with one panel for the player's rank and one for the alliance's, plus a
 * featured item and a background. ListBands picks the reward bands of one range from the config.
 * The first band supplies the rewards on the panel and, for players, also the featured item and
 * the background, while the last band sets the lowest place that still earns something. The page
 * therefore relies on the bands being in order of place.
 */
#include "core/band.h"
#include "core/text/localization.h"
#include "records/events/activity_lists.h"
#include "records/events/data_activity_loop.h"
#include "screens/events/activity_openers.h"
#include "screens/events/hero_plate.h"
#include "screens/events/popups/windows_activity.h"
#include "screens/events/ranks/window_966_activity_loop_rank.h"
#include "screens/heroes/detail/window_411_hero_detail.h"
#include "shared/events/activity_page.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/reward_icons.h"
#include "tables/ct_activity_daily_cycle_rank.h"
#include "tables/ct_item.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

using RewardBand = ct_activity_daily_cycle_rank;

// This is a mark as well as a skin name: ListRewards writes it into the entry, and DrawReward
// compares against it to choose the animation.
constexpr std::string_view highlightSkin = "effects_recur";

/// The best places first.
std::vector<const RewardBand*> ListBands(int64_t activityId, LoopRankRange range) {
  return KeepRows(GetActivityRows(activityId, &RewardBand::id), &RewardBand::rank_range, static_cast<int64_t>(range));
}

std::vector<RewardEntry> ListRewards(const RewardBand& band) {
  // The field lists ids of rewards, not positions: if it names 7, every reward of the band with
  // the id 7 is highlighted.
  const std::vector<int64_t> highlighted = ParseNumbers(band.special_effects);
  std::vector<RewardEntry> rewards = GetRewardListByCfg(band);
  for (RewardEntry& reward : rewards) reward.skin = IsAmong(reward.rewardId, highlighted) ? highlightSkin : "reward";
  return rewards;
}

void DrawReward(const RewardEntry& reward, const Row& cell) {
  cell.Hold("item1", reward.skin == highlightSkin ? "effects" : "Push", 0);
  ShowRewardIcon(cell, reward);
}

/// A hero, or a picture of its own.
struct Background {
  // 0 stands for no hero, and the picture is used instead.
  int64_t heroModelId = 0;
  std::string picture = {};
};

// The field reads as a kind and a value: "1,305" gives the hero 305, while "2,abc" gives the
// picture abc. With fewer than two parts the result has neither.
Background BackgroundOf(const RewardBand& band) {
  constexpr int64_t heroKind = 1;
  const std::vector<std::string> fields = split(band.hero_bg, ",");
  if (fields.size() < 2) return {};
  return ToNumber(fields[0]) == heroKind ? Background{ToNumber(fields[1])} : Background{.picture = fields[1]};
}

/// The recurring event: the places of the player and his alliance, and what the first would bring.
class PageRecurring final : public ActivityPage {
 public:
  explicit PageRecurring(const ActivityPageContext& page) : ActivityPage(page) {
    Text("gift_pack_recur/award_label", tr("loc_activity_loop_jump_store"));
    Text("task_btn_anim/btn_label", tr("loc_activity_loop_rank_task"));
    // An endless event has no end to count down to, so its label is not written here.
    if (!GetActivity().IsEndless()) ShowCountdown("name_label_recur", DaysAndTimeLeftIn(GetCfg().title, activityId));
    OnButton("renwu", [this] { OpenWindow(ActivityLoopTaskParams{.actId = activityId}); });
    OnButton("libao", [] { OpenPayShopView(); });
    OnButton("handbook2", [this] { ShowHero(); });
  }

 private:
  /// The band of the first place, which also says what the page features.
  const RewardBand* BestBand() const {
    // Only the players' range is asked. The result is null when that range has no bands, and both
    // callers check for it.
    const std::vector<const RewardBand*> bands = ListBands(activityId, LoopRankRange::Players);
    return bands.empty() ? nullptr : bands.front();
  }
  // This governs the hero's name and the handbook button, but not the background, which is drawn
  // from the band in either case.
  bool PresentsHero() const { return ToNumber(GetCfg().param2) == 1; }

  void UpdateUI() override {
    // The details of the event must be there before the page is drawn, as they are read at once. A
    // missing entry for the player or the alliance is allowed for: it becomes place 0, which
    // DrawPanel shows as no rank.
    const DailyCycleDetail& details = *GetActivity().dailyCycle;
    Skin("bg", GetCfg().param1);
    Skin("pic", GetCfg().param1);
    Text("desc_label", tr(GetCfg().content_sub));
    Show("task_btn_anim/reddot", GetActivityLoopTaskRed(activityId));
    Show("role_name_recur", PresentsHero());
    Show("handbook_btn2", PresentsHero());
    DrawPanel(LoopRankRange::Players, details.selfPlayer ? details.selfPlayer->rank : 0);
    DrawPanel(LoopRankRange::Alliances, details.selfAlliance ? details.selfAlliance->rank : 0);
    if (const RewardBand* band = BestBand()) {
      DrawFeaturedItem(band->show_item_id);
      DrawBackground(BackgroundOf(*band));
    }
  }

  /// A place that earns nothing reads as none.
  void DrawPanel(LoopRankRange range, int64_t place) {
    const std::vector<const RewardBand*> bands = ListBands(activityId, range);
    // The number of the range selects the panel here and the bands in ListBands, so renumbering
    // the enum would affect both.
    const Row panel(At("recur_activity_res", static_cast<int64_t>(range)), *this);
    panel.Show("", !bands.empty());
    if (bands.empty()) return;
    // If the last band ends at place 100, then 100 is shown as a number, while 101 and 0 both read
    // as no rank.
    const bool isRanked = place > 0 && place <= ParseBand(bands.back()->rank).last;
    panel.Text("ranking_btn_anim/btn_label", tr("loc_activity_loop_rank_info"));
    panel.Text("title_label", tr(range == LoopRankRange::Players ? "loc_activity_loop_rank_person_rewards"
                                                                 : "loc_activity_loop_rank_corp_rewards"));
    panel.Text("ranking_label",
               tr("loc_activity_loop_rank_now", isRanked ? TextOf(place) : tr("loc_commander_battle_no_rank")));
    // These are the rewards of the first band, whatever place the player or the alliance holds.
    panel.ShowList("slider_prop",
                   {.row = "btn_package_prop_scaling8.ani", .rowHeight = 50, .isSideways = true, .keepsPlace = true},
                   ListRewards(*bands.front()), DrawReward);
    panel.OnButton("paihang", [this, range] { OpenActivityLoopRankView(activityId, range); });
  }

  void DrawFeaturedItem(int64_t itemId) {
    const ct_item* item = Table<ct_item>().row(itemId);
    // Drawing the icon also yields the item's name, which the label below reuses. An item without
    // a table row gets the tag of quality 0.
    const std::string name = ShowRewardIcon(Row(At("prop_anim"), *this), {itemId, /*rewardCount=*/{}});
    Text("prop_label", fmt::format("{}{}{}{}", tr("loc_activity_loop_limited_get"), "{N}{S=1} {N}{S=12}",
                                   GetItemQualityTag(item ? item->item_quality : 0), name));
  }

  void DrawBackground(const Background& background) const {
    // Hero and picture share the node "role_recur", so just one of them is drawn, and the hero
    // takes precedence.
    if (background.heroModelId != 0) return ShowHeroPlate(*this, {.portrait = "role_recur"}, background.heroModelId);
    Picture("role_recur", background.picture, CommanderTexPool);
  }

  void ShowHero() const {
    const RewardBand* band = BestBand();
    // The id stays 0 when there is no band, when the page presents no hero, or when the background
    // is a picture; in each case the press opens nothing.
    const int64_t modelId = band && PresentsHero() ? BackgroundOf(*band).heroModelId : 0;
    if (modelId != 0) OpenWindow(HeroDetailParams{.modelId = modelId});
  }
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageRecurring>(
    {.hub = WindowId::ActivityMain, .key = "recur", .layout = "recur_activity_ui.ani"});

}  // namespace
}  // namespace game
