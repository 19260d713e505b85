/*
 * Shows the score ranking for one model of equipment. The shared rank page gets the model, the
 * store, the request and the row layout when the window opens, and calls DrawPiece for the score
 * part of a line.
 */
#include "screens/equipment/workshop/window_354_equip_rank.h"
#include "core/text/localization.h"
#include "shared/equipment/equip_tips.h"
#include "shared/rankings/model_rank_page.h"
#include "ui/window.h"

namespace game {
namespace {

void DrawPiece(const RankEntry& entry, const Row& row, RankLine line) {
  row.Text("score_label", tr("loc_rank_equipment_score", entry.score));
  row.Skin("", entry.heroEquip ? "score" : "empty");
  if (!entry.heroEquip) return row.Text("empty_label", tr("loc_rank_equipment_none"));
  ShowRankEquip(row, *entry.heroEquip);
  // The player's own line shows the piece too, but gets no button for its tips.
  if (line == RankLine::Own) return;
  // Copies the piece, since `entry` is only a reference and the tap comes after this call has
  // ended.
  row.OnButton("equip", [icon = row.At("equip_icon"), piece = *entry.heroEquip] {
    ShowEquipTips(icon, piece, {.offsetPos = {.x = -22}, .anchorPoint = Offset{1, 1}});
  });
}

/// The best pieces of one model.
class WindowEquipRank final : public Window<EquipRankParams> {
 public:
  WindowEquipRank() : Window("popup_equip_score_ranking_list.ani") {
    SetCloseableMask(true);
    Title("loc_rank_equipment");
    Text("equip_label", tr("loc_function_name_hero_equipment"));
    Text("fighting_label", tr("loc_equipment_score"));
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override {
    page = MakeModelRankPage(*this, {.rankId = params.rankId,
                                     .modelId = params.equipCfgId,
                                     .boards = &RankStore::rankDataByEquip,
                                     .request = RequestRankDataByEquip,
                                     .rowLayout = "popup_equip_score_ranking_list_res.ani",
                                     .drawScore = DrawPiece});
  }

  // Empties the whole store, so the boards of other models go as well.
  void OnClose() override { gRankData.rankDataByEquip.clear(); }
};

}  // namespace
REGISTER_WINDOW(EquipRank, WindowEquipRank);

}  // namespace game
