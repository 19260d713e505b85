/*
 * Lists the marches that reinforce one front or city, and lets the player send one home or add his
 * own. OrderRows turns the reply held in params.supportData into a row order of march ids,
 * UpdateUI hands that order to the list, and DrawRow looks each id up again in the reply. A
 * removal erases the march from the reply but leaves the order alone, so its row turns into a
 * vacancy. A new reply has to pass through OrderRows before Redraw.
 */
#include "screens/worldmap/rallies/window_642_slg_support.h"
#include <deque>
#include "core/enums.h"
#include "core/own_player.h"
#include "core/text/localization.h"
#include "core/window_201_confirm_dialog.h"
#include "records/alliance/data_corps.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/marches/window_622_slg_team_list.h"
#include "screens/worldmap/rallies/slg_members.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr size_t rowCount = 999;  // a place takes any number of reinforcements

enum class PlaceKind { Front, OwnCity, AlliedCity };

PlaceKind GetKindOf(const SLGUnitRecord& place) {
  if (!place.city) return PlaceKind::Front;
  return IsOwnPlayer(place.city->pid) ? PlaceKind::OwnCity : PlaceKind::AlliedCity;
}

// In a front a march may be removed by its owner, and by a player with the leader's title whoever
// owns it. In the player's own city only the marches of others may be, and in an ally's city only
// his own.
bool MayRemove(const SLGMarchRecord& march, PlaceKind place) {
  switch (place) {
    case PlaceKind::Front: return IsOwnMarch(march) || gCorpsData.selfTitle == CORPS_JOB_TYPE::leader;
    case PlaceKind::OwnCity: return !IsOwnMarch(march);
    case PlaceKind::AlliedCity: break;
  }
  return IsOwnMarch(march);
}

/// It fetches nothing while it is open, unless the connection was lost: a march that the player sends home only leaves
/// its copy of the list.
class WindowSLGSupport final : public Window<SLGSupportParams> {
 public:
  WindowSLGSupport() : Window(slgMembersLayout) {
    SetNeedMask(true);
    SetCloseableMask(true);
    ClosesOn("guanbi");
    RedrawOn({EVENT_TYPE::e_event_type_slg_update_military});
  }

 private:
  using MarchId = std::optional<int64_t>;  // of a row; absent for one that has never had a march

  void OnOpen() override {
    OrderRows();
    tabs_.SelectMembers();
    Play("", "Animation");
  }

  void Fetch() override {
    RequestGetSupportList(params.unit, WhileOpen([this](const Protocol6035Reply& support) {
                            params.supportData = support;
                            OrderRows();
                            Redraw();
                          }));
  }

  // Own marches go to the front and the others to the back, so ids 7, 8, 9, 5 with 8 and 5 the
  // player's become 5, 8, 7, 9. Each own one is put before the last, so they end up in the reverse
  // order of the reply.
  void OrderRows() {
    order_.clear();
    for (const SLGMarchRecord& march : params.supportData.march) {
      const bool isOwn = march.player && IsOwnMarch(march);
      order_.insert(isOwn ? order_.begin() : order_.end(), march.id);
    }
    // Pads the order with absent ids, which draw as vacancies: 4 marches give 4 filled rows and
    // 995 vacant ones. A longer order would be cut at its end.
    order_.resize(rowCount);
  }

  void UpdateUI() override {
    const Protocol6035Reply& support = params.supportData;
    tabs_.DrawTabs();
    Title(tabs_.SelectedNameKey());
    if (!tabs_.AreMembersSelected()) return tabs_.DrawBenefits(support.benefit, support.player);
    Skin("", support.march.empty() ? "empty" : "details");
    Show("slider_details", true);
    rows_.Show({order_.begin(), order_.end()});
  }

  void DrawRow(const MarchId& marchId, const Row& row) {
    row.OnButton("res", [this] { Reinforce(); });
    const std::vector<SLGMarchRecord>& marches = params.supportData.march;
    const auto march = marchId ? std::ranges::find(marches, *marchId, &SLGMarchRecord::id) : marches.end();
    if (march == marches.end()) return ShowSLGVacancy(row, "loc_activity_slg_reinforcement");

    const PlaceKind place = GetKindOf(params.unit);
    // Captures a copy of the march, because the vector it lies in may have shifted or been
    // replaced by the time the button is pressed.
    const Action remove = [this, shown = *march] { AskToRemove(shown); };
    ShowSLGMember(*this, row, *march, params.supportData.player, MayRemove(*march, place) ? remove : Action());
    if (place != PlaceKind::OwnCity || !IsOwnMarch(*march) || march->walking) return;
    row.Text("res_anim/player_name_label", tr("loc_activity_slg_king_war_my_army"));
    row.Text("res_anim/march_state_label", "");
  }

  void AskToRemove(const SLGMarchRecord& march) {
    const Protocol6036 support{.mapId = march.mapId, .objId = params.unit.id, .marchId = march.id};
    // Matches by id, so if the list has been fetched again meanwhile, a march that is already gone
    // is simply not found.
    const Action takeOut = WhileOpen([this, marchId = march.id] {
      std::erase_if(params.supportData.march, [&](const SLGMarchRecord& other) { return other.id == marchId; });
      Redraw();
    });
    if (IsOwnMarch(march)) {
      OpenWindow(ConfirmDialogParams{.content = tr("loc_activity_slg_king_war_tips_5"),
                                     .onOK = [=] { RequestSLGRetreat(support.marchId, std::nullopt, takeOut); }});
    } else {
      OpenWindow(ConfirmDialogParams{.content = tr("loc_activity_slg_king_war_tips_4"),
                                     .onOK = [=] { RequestRemoveSupport(support, takeOut); }});
    }
  }

  void Reinforce() {
    const PlaceKind place = GetKindOf(params.unit);
    if (place == PlaceKind::OwnCity) return;
    // An ally's city takes no second march of the player from here: with one in the list the
    // button only leads back.
    if (place == PlaceKind::AlliedCity && std::ranges::any_of(params.supportData.march, IsOwnMarch)) return GoBack();
    const SLGTeamListParams troops{.unit = params.unit, .attackType = SLGAtkType::reinforce};
    GoBack();
    CloseWindow(WindowId::SLGUnionMapTip);
    OpenWindow(troops);
  }

  std::deque<MarchId> order_;  // of this opening, so that the others keep their rows when one goes
  SLGMemberTabs tabs_{*this, "loc_slg_map_reinforce_details"};
  List<MarchId> rows_{*this, "slider_details", slgMemberRows, &WindowSLGSupport::DrawRow};
};

}  // namespace
REGISTER_WINDOW(SLGSupport, WindowSLGSupport);

}  // namespace game
