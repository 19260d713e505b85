/*
 * Shows a searchable list of alliances with a join button on each row, plus one button that either
 * joins quickly or founds a new alliance. The recommended list arrives in the params and goes to
 * the search at opening. Whether it is empty decides both the look of the window and what that
 * button does.
 */
#include "screens/alliance/members/window_703_corps_join.h"
#include "records/alliance/data_corps.h"
#include "screens/alliance/members/corps_search.h"
#include "screens/alliance/members/window_701_corps_create.h"

namespace game {
namespace {

void DrawAlliance(const AllianceInfo& alliance, const Row& row) {
  DrawCorpsRow(alliance, row, PowerFormat::Plain);
  DrawJoinButton(row.At("res_anim/join_anim"), alliance);
  // The handler holds its own copy of the alliance, so it does not lean on the list entry behind
  // the row.
  row.OnButton("jiaru", [alliance] { JoinCorps(alliance); });
}

/// Finds an alliance for a player who has none.
class WindowCorpsJoin final : public Window<CorpsJoinParams> {
 public:
  WindowCorpsJoin() : Window(corpsSearchLayout) {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(520, 320);
    Title("loc_guild_search_guild");
    ClosesOn("guanbi");
    OnEvent(EVENT_TYPE::e_event_type_is_has_corps_change, [this] {
      // The same event with no alliance leaves the window open.
      if (IsHasCorps()) GoBack();
    });
    OnButton("chuangjian", [this] { JoinAnyOrFound(); });
  }

 private:
  void OnOpen() override { search_.Start(params.recommendList); }

  void UpdateUI() override {
    search_.Draw();
    if (!search_.ShowsRecommended()) return;
    const bool hasAny = !params.recommendList.empty();
    Skin("", hasAny ? "search" : "found");
    Text("no_guild_label", tr("loc_guild_recommended_no_guild"));
    Text("found_btn/btn_label", tr(hasAny ? "loc_guild_join_quick" : "loc_guild_create"));
  }

  void JoinAnyOrFound() {
    constexpr int64_t serversChoice = 0;
    // UpdateUI stops at the same test, so the button acts just where its label has been written.
    if (!search_.ShowsRecommended()) return;
    if (!params.recommendList.empty()) return RequestJoinCorps(serversChoice);
    GoBack();
    OpenWindow(CorpsCreateParams{.isCreate = true});
  }

  CorpsSearch search_{*this, DrawAlliance};
};

}  // namespace

REGISTER_WINDOW(CorpsJoin, WindowCorpsJoin);

}  // namespace game
