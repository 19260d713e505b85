/*
 * Fills the cells and rows that a dialog's list hands in, and keeps nothing between calls.
 * DrawShortageSource builds on DrawJumpSource and adds the button handler, which needs the dialog
 * itself.
 */
#include "shared/dialogs/shortage_rows.h"
#include "core/text/localization.h"
#include "records/player/data_resource.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/icons.h"
#include "tables/ct_jump.h"
#include "ui/window.h"

namespace game {

void DrawOfferedItem(const View& cell, Amount owned, int64_t chosenCount) {
  const bool isChosen = chosenCount > 0;
  UpdateItemIcon(cell, {.itemId = owned.id, .count = owned.count, .skin = isChosen ? "effects" : "reward"});
  // With 3 chosen of 10 owned the label reads "3/10"; with none chosen it stays as UpdateItemIcon
  // left it.
  if (isChosen) cell.Text("amount", fmt::format("{}/{}", chosenCount, owned.count));
}

void DrawJumpSource(const View& row, const JumpSource& source) {
  const ct_jump* jump = GetJumpCfg(source.gotoType);
  row.Text("name_label", jump ? tr(jump->name) : "");
  row.Show("praise_anim", source.isRecommended);
  row.Text("praise_anim/recommend_label", tr("loc_recommend"));
  row.Text("btn_anim/btn_label", tr("loc_task_button_goto"));
}

void DrawShortageSource(const Row& row, const JumpSource& source, WindowBase& dialog) {
  DrawJumpSource(row, source);
  // The jump id is copied, as the click comes after the source is drawn; the dialog is held by
  // reference and must outlive the row.
  row.OnButton("qianwang", [&dialog, jumpId = source.gotoType] {
    dialog.CloseAfter([jumpId] { JumpToManager(jumpId); });
    PushEvent(EVENT_TYPE::e_event_type_resource_not_enough_close);
  });
}

std::string GetDiamondButtonText(int64_t diamonds) {
  // Doubled braces print as single ones, so 250 diamonds give "{T=path}{C=#FFFFFF}250".
  return fmt::format("{{T={}}}{{C=#FFFFFF}}{}", GetResourcesIconPathByIdx(ResourceIcon::Diamond), diamonds);
}

}  // namespace game
