/*
 * Opens the card for a tapped unit of the world map. A function picks the page by the type of the
 * unit, and the window places the board, keeps the page and starts its unfolding. The page calls
 * back after its animations, and the window then fits its click area to the board.
 */
#include "screens/worldmap/targets/window_621_slg_union_map_tip.h"
#include <stdexcept>
#include "screens/worldmap/targets/window_621_page.h"
#include "shared/worldmap/slg_map_icons.h"
#include "ui/map_popup.h"

namespace game {
namespace {

std::shared_ptr<TargetPage> MakePage(const TargetCard& card) {
  using namespace SLGObjectType;
  const std::string& type = card.params.unit.type;
  if (type == city) return MakeCityPage(card);
  if (type == resource) return MakeResourcePage(card);
  if (type == monster) return MakeMonsterPage(card);
  if (type == assembleMonster || type == placementBoss) return MakeRallyTargetPage(card);
  if (type == front) return MakeFrontPage(card);
  // A new type of unit needs a line above, or its tap ends in this exception.
  throw std::invalid_argument(fmt::format("a unit of the type \"{}\" has no card", type));
}

class WindowSLGUnionMapTip final : public MapPopup<SLGUnionMapTipParams> {
 public:
  WindowSLGUnionMapTip() : MapPopup("popup_621.ani") { LeaveHudAlone(); }

 private:
  void OnOpen() override {
    // Drops an earlier page before the new one is built. The click area stays empty until the new
    // page first calls back.
    page.reset();
    SetClickBoundBoxEmpty();
    PlaceBoardAtPoint(At("board_node"), params.worldPos);
    const auto made = MakePage({.window = *this, .params = params, .onUnfolded = [this] { UpdateClickBoundBox(); }});
    page = made;
    // Comes last, since it calls virtual methods and needs the finished page.
    made->Unfold();
  }

  void UpdateClickBoundBox() {
    constexpr double boardScale = 0.8;
    const Offset corner = OnScreen("board_node"), centre = GetScreenCenter();
    const double width = SizeOf("board_node").width * boardScale, height = SizeOf("board_node").height * boardScale;
    // The box wants its centre relative to that of the screen. A board 250 wide counts as 200
    // after scaling; with its corner at 100 and the screen's centre at 400, x is 100 + 100 - 400 =
    // -200.
    SetClickBoundBoxSizeCenter(width, height, {corner.x + width / 2 - centre.x, corner.y + height / 2 - centre.y});
  }
};

}  // namespace
REGISTER_WINDOW(SLGUnionMapTip, WindowSLGUnionMapTip);

}  // namespace game
