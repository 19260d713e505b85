/*
 * Shows the recommended packs in a sideways list and sells them by id. Opening the window and the
 * home icon event both lead to RedrawOrClose, which closes it when no pack is left. OnSecond
 * pushes that same event once the packs at hand differ in number from those drawn, so a pack that
 * runs out takes the same path.
 */
#include "core/text/localization.h"
#include "screens/shop/mall/pack_cell.h"
#include "ui/window.h"

namespace game {
namespace {

/// Offers the packs that the server recommends. It closes when the last is sold out or over.
class WindowSuperGiftFaceLayer final : public WindowBase {
 public:
  WindowSuperGiftFaceLayer() : WindowBase("popup_value_pack_activity.ani") {
    ClosesOn("guanbi");
    OnAnimationEnd("Push", [this] {
      SetNeedMask(true);
      SetCloseableMask(true);
    });
    OnEvent(EVENT_TYPE::e_event_type_update_home_activity_icon, [this] { RedrawOrClose(); });
  }

 private:
  void OnOpen() override { RedrawOrClose(); }

  void Fetch() override { RequestFaceGiftData(); }

  void UpdateUI() override {
    constexpr int64_t titleRow = 6;  // of ct_activity_config
    const std::vector<std::string> title = GetActivityConfig(titleRow);
    // The first text of the row is the title's key; without any text the label is emptied.
    Text("name_label", title.empty() ? "" : tr(title.front()));
    packs_.Show(GetFaceSuperGifts());
  }

  void DrawPack(const ValuePack& pack, const Row& cell) {
    // The tap keeps a copy of the id, not a reference to the pack, which may have been replaced by
    // then.
    DrawPackCell(*this, cell, pack, [id = pack.cfg->id] { BuyFaceSuperGift(id); });
  }

  void OnSecond() override {
    if (GetFaceSuperGifts().size() != packs_.Items().size())
      PushEvent(EVENT_TYPE::e_event_type_update_home_activity_icon);
  }

  void RedrawOrClose() { GetFaceSuperGifts().empty() ? GoBack() : Redraw(); }

  List<ValuePack> packs_{*this,
                         "slider",
                         {.row = "value_pack_res_btn_activity_8.ani", .rowHeight = 115, .isSideways = true},
                         &WindowSuperGiftFaceLayer::DrawPack};
};

}  // namespace
REGISTER_WINDOW(SuperGiftFace, WindowSuperGiftFaceLayer);

}  // namespace game
