/*
 * Lists other alliances for looking at: a row's button opens the info window on the alliance of
 * that row. The recommended list comes in the params and goes to the search at opening; the search
 * draws the rows through DrawAlliance, and the window adds a look for a recommended list that is
 * empty or filled.
 */
#include "screens/alliance/members/window_706_corps_list.h"
#include "screens/alliance/members/corps_search.h"
#include "shared/players/window_707_corps_info.h"

namespace game {
namespace {

void DrawAlliance(const AllianceInfo& alliance, const Row& row) {
  DrawCorpsRow(alliance, row, PowerFormat::Thousands);
  row.Skin("res_anim/join_anim", "blue0");
  row.Text("res_anim/join_anim/btn_label", tr("loc_guild_join_info_button"));
  row.OnButton("jiaru", [alliance] { OpenWindow(CorpsInfoParams{alliance}); });
}

/// The other alliances, for a player who has one.
class WindowCorpsList final : public Window<CorpsListParams> {
 public:
  WindowCorpsList() : Window(corpsSearchLayout) {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(520, 320);
    Title("loc_guild_list");
    ClosesOn("guanbi");
    OnButton("chakan", [] { OpenWindow(CorpsInfoParams{}); });  // it belongs to no row, and so to no alliance
  }

 private:
  void OnOpen() override { search_.Start(params.recommendList); }

  void UpdateUI() override {
    search_.Draw();
    // The skin and the label below speak of the recommended list, so they are left alone while
    // something else is shown.
    if (!search_.ShowsRecommended()) return;
    Skin("", params.recommendList.empty() ? "no_result" : "list_corps");
    Text("no_guild_label", "");
  }

  CorpsSearch search_{*this, DrawAlliance};
};

}  // namespace

REGISTER_WINDOW(CorpsList, WindowCorpsList);

}  // namespace game
