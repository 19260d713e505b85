/*
 * Fills a list with the places found for a type and an id, and gives each row a button that closes
 * this window and then jumps to the place.
 */
#include "screens/shop/bag/window_955_source_jump.h"
#include "shared/dialogs/shortage_rows.h"
#include "ui/window.h"

namespace game {
namespace {

/// Lists where a hero or an item can be had, and leads there.
class WindowSourceJump final : public Window<SourceJumpParams> {
 public:
  WindowSourceJump() : Window("confirm_window_get_path_hero.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_recommend_source");
    ClosesOn("guanbi");
  }

 private:
  void UpdateUI() override { sources_.Show(GetJumpRebuildByType(params.cfgType, params.id)); }

  void DrawSource(const JumpSource& source, const Row& row) {
    DrawJumpSource(row, source);
    // Only the jump id is captured, by value: the jump waits for the closing and so must depend on
    // neither the drawn row nor this window.
    row.OnButton("qianwang", [this, jumpId = source.gotoType] { CloseAfter([jumpId] { JumpToManager(jumpId); }); });
  }

  List<JumpSource> sources_{*this, "slider", sourceRowLayout, &WindowSourceJump::DrawSource};
};

}  // namespace
REGISTER_WINDOW(SourceJump, WindowSourceJump);

}  // namespace game
