/*
 * Lists what each member brings to a rally: the player, his heroes, elite and troops. The window
 * copies the stored detail once at the opening and does not follow later updates, so it must be
 * opened again to show a changed team. It closes when its own rally ends or the player is removed
 * from it.
 */
#include "core/text/localization.h"
#include "screens/alliance/rally/rally_view.h"
#include "screens/alliance/rally/windows_rally.h"
#include "shared/battles/report_units.h"
#include "ui/window.h"

namespace game {
namespace {

/// The heroes and troops that the members of a rally bring, as they were when it opened.
class WindowCorpsGVEMemberInfo final : public Window<CorpsGVEMemberInfoParams> {
 public:
  WindowCorpsGVEMemberInfo() : Window("popup_team_member_specifics_gve_corps.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(460, 326);
    Title("loc_gve_member_info");
    ClosesOn("guanbi");
    // One handler serves both events, since each carries a rally id. Events of other rallies are
    // ignored.
    const auto closeFor = [this](const auto& event) {
      if (event.rallyId == params.rallyId) GoBack();
    };
    OnEvent<GveRallyBeKickOut>(closeFor);
    OnEvent<GveRallyOver>(closeFor);
  }

 private:
  void OnOpen() override {
    const RallyDetail* detail = GetRallyDetailDataById(params.rallyId);
    // An empty detail stands in for a missing one. Its member list has no entries, so DrawMember,
    // which follows the pointers to the rally and its initiator, is not reached.
    detail_ = detail ? *detail : RallyDetail{};
    if (detail) Play("", "Push");
  }

  void UpdateUI() override {
    members_.Show(detail_.member);
    // The window is reused for other rallies, so the list goes back to its top with each drawing.
    members_.ScrollToTop();
  }

  void DrawMember(const RallyMember& member, const Row& row) {
    const PlayerSummary& player = *member.player;
    // The leader is recognised by comparing ids, as the member entries are read here without a
    // role of their own.
    row.Skin("", player.playerId == detail_.rally->initiator->playerId ? "leader" : "ordinary");
    ShowRallyPlayer(row, player, player.power);
    row.Text("leader_label", tr("loc_gve_leader"));
    UpdateArmyList(row, "slider", {member.heroes, *member.elite, member.armies, player.nation},
                   {.card = largeUnitCard, .cardWidth = 56, .heroCardWidth = 62, .heroTip = ReportHeroTip::None});
  }

  RallyDetail detail_;
  List<RallyMember> members_{*this,
                             "slider",
                             {.row = "popup_team_member_res_btn_gve_corps.ani", .rowHeight = 76},
                             &WindowCorpsGVEMemberInfo::DrawMember};
};

}  // namespace
REGISTER_WINDOW(CorpsGVEMemberInfo, WindowCorpsGVEMemberInfo);

}  // namespace game
