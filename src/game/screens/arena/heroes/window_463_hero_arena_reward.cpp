/*
 * Shows which rewards the places of the hero arena bring, on a page for players with a daily and a
 * weekly tab and, where the arena spans several servers, on a second page for servers. Opening
 * selects the first page and tab, and Fetch asks for the arena data and redraws on its arrival.
 * UpdateUI turns the chosen page and tab into one rank_type, builds that type's bands from
 * ct_wrestle_rank_reward and takes the player's or server's own place from gHeroArenaData. The own
 * reward is looked up in the bands before they go to the table.
 */
#include "core/tables.h"
#include "host/globle_func.h"
#include "records/arena/data_hero_arena.h"
#include "screens/arena/heroes/arena_rank.h"
#include "screens/arena/heroes/window_464_hero_arena_last_rank.h"
#include "shared/rankings/rank_rewards.h"
#include "tables/ct_wrestle_rank_reward.h"
#include "ui/window.h"

namespace game {
namespace {

// Number of the players' page in pages_. UpdateUI takes any other number for the servers' page.
constexpr int64_t personalPage = 1;
/// `rank_type` of the table. The first two are also the tabs of the personal page.
enum RewardType : int64_t { Daily = 1, Weekly = 2, ServerWeekly = 3 };

const char* GetTipKey(int64_t type) {
  if (type == ServerWeekly) return "loc_commander_battle_server_weekly_tips";
  return type == Daily ? "loc_commander_battle_person_daily_tips" : "loc_commander_battle_person_weekly_tips";
}

/// The items, then the resources, each from the last to the first.
std::vector<RankBand> ListBands(int64_t type) {
  std::vector<RankBand> bands;
  for (const auto* cfg : Table<ct_wrestle_rank_reward>().rows(&ct_wrestle_rank_reward::rank_type, type)) {
    // One parse serves both columns, with the resources in front. Resources A|B and items C|D
    // become A, B, C, D, and the reversal gives D, C, B, A.
    std::vector<RewardEntry> rewards = ParseRewardList(cfg->res_reward + "|" + cfg->item_reward);
    std::ranges::reverse(rewards);
    bands.push_back(MakeRankBand(cfg->rank, std::move(rewards)));
  }
  return bands;
}

std::string FormatPlaces(const RankBand& band) {
  using host::GlobleFunc::FormatThousand;
  // A band from 1 to 1 shows a single number, one from 4 to 10 shows both ends.
  if (band.firstPlace == band.lastPlace) return tr("loc_commander_battle_rank_200", FormatThousand(band.firstPlace));
  return tr("loc_commander_battle_rank_over_200", FormatThousand(band.firstPlace), FormatThousand(band.lastPlace));
}

/// What the places in the hero arena bring: to a player each day and each week, and to a server.
class WindowHeroArenaReward final : public WindowBase {
 public:
  WindowHeroArenaReward() : WindowBase("popup_reward_show_arena.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(arenaRankBox.width, arenaRankBox.height);
    Title("loc_commander_battle_reward");
    Text("view/view_label", tr("loc_commander_battle_his_ranking"));
    ClosesOn("guanbi");
    Row(At("view"), *this).OnButton("chakan", [this] {
      RequestHeroArenaLastRank(
          WhileOpen([](const Protocol4003Reply& reply) { OpenWindow(HeroArenaLastRankParams{reply}); }));
    });
  }

 private:
  void OnOpen() override { ChoosePage(personalPage); }
  void Fetch() override { RequestHeroArenaData(ThenRedraw()); }

  // The tab goes back to 1 with each change of page, since the servers' page has a single tab and
  // a 2 left over from the players' page would point past it.
  void ChoosePage(int64_t number) {
    pages_.Select(number);
    tabs_.Select(1);
  }

  void UpdateUI() override {
    const HeroArenaSelfInfo& self = gHeroArenaData.selfInfo;
    const bool isPersonal = pages_.Selected() == personalPage;
    DrawTabs(isPersonal);
    Show("view", self.hasLast);

    // The tab number serves directly as the rank_type, so the order of the labels in DrawTabs must
    // stay that of Daily = 1 and Weekly = 2.
    const int64_t type = isPersonal ? tabs_.Selected() : ServerWeekly;
    // A place of 0 or less means unranked: the table then gets nullopt and the animation of the
    // own reward is hidden.
    const int64_t place = isPersonal ? self.selfRank : self.serverRank;
    std::vector<RankBand> bands = ListBands(type);
    Text("tips_label", tr(GetTipKey(type)));
    table_.ShowOwnPlace(place > 0 ? std::optional(place) : std::nullopt,
                        isPersonal ? "loc_commander_battle_my_rank" : "loc_commander_battle_my_server_rank");
    // This must come before ShowBands, as the move there takes the bands away.
    DrawOwnReward(bands, place);
    table_.ShowBands(std::move(bands));
  }

  void DrawTabs(bool isPersonal) {
    std::vector<std::string> pages = {tr("loc_commander_battle_person_ranking")};
    if (!IsHeroArenaOfOneServer()) pages.push_back(tr("loc_commander_battle_server_ranking"));
    pages_.Draw(pages);
    const std::string weekly = tr("loc_commander_battle_weekly_reward");
    tabs_.Draw(isPersonal ? std::vector{tr("loc_commander_battle_daily_reward"), weekly} : std::vector{weekly});
  }

  /// Of bands that overlap, the last counts.
  void DrawOwnReward(const std::vector<RankBand>& bands, int64_t place) {
    Show("reward_own_anim", place > 0);
    // The search runs from the back. With bands 1 to 10 and then 5 to 5, place 5 gets the reward
    // of the second.
    const auto own =
        std::find_if(bands.rbegin(), bands.rend(), [&](const RankBand& band) { return band.Holds(place); });
    own == bands.rend() ? table_.ShowNoOwnReward() : table_.ShowOwnReward(&*own);
  }

  Tabs pages_{*this, {.node = "tag_anim", .button = "tag", .label = "log_label", .places = 2}, [this](int64_t number) {
                ChoosePage(number);
              }};
  Tabs tabs_{*this, arenaRankTabs};
  RankRewardTable table_{
      *this, {.row = "popup_reward_show_res_arena.ani", .formatPlaces = FormatPlaces, .beginsWithLast = false}};
};

}  // namespace
REGISTER_WINDOW(HeroArenaReward, WindowHeroArenaReward);

}  // namespace game
