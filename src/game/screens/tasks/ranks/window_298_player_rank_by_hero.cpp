/*
 * Shows the board of one hero, chosen by the parameters. The shared model rank page is given the
 * store, the request, the row layout and the way to draw a score, while this window adds the
 * titles with the hero's name.
 */
#include "screens/tasks/ranks/window_298_player_rank_by_hero.h"
#include "core/text/localization.h"
#include "shared/rankings/model_rank_page.h"
#include "ui/window.h"

namespace game {
namespace {

void DrawPower(const RankEntry& entry, const Row& row, RankLine) {
  row.Text("fighting_label", tr("loc_player_ce", entry.score));
}

/// The players with the most power on one hero.
class WindowPlayerRankByHero final : public Window<PlayerRankByHeroParams> {
 public:
  WindowPlayerRankByHero() : Window("popup_fighting_capacity_ranking_list.ani") {
    SetCloseableMask(true);
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override {
    // The page depends on the parameters, so each opening makes a new one for its ranking and
    // hero.
    page = MakeModelRankPage(*this, {.rankId = params.rankId,
                                     .modelId = params.heroModelId,
                                     .boards = &RankStore::rankDataByHero,
                                     .request = RequestRankDataByHero,
                                     .rowLayout = "popup_fighting_capacity_ranking_list_res.ani",
                                     .drawScore = DrawPower});
  }

  // This drops the boards of all heroes, not just the one shown, so none of them outlives the
  // window in the record.
  void OnClose() override { gRankData.rankDataByHero.clear(); }

  void UpdateUI() override {
    const std::string hero = Local::GetCommanderName(params.heroModelId);
    TitleText(tr("loc_rank_hero_ce_title", hero));
    Text("fighting_label", tr("loc_rank_hero_ce", hero));
  }
};

}  // namespace
REGISTER_WINDOW(PlayerRankByHero, WindowPlayerRankByHero);

}  // namespace game
