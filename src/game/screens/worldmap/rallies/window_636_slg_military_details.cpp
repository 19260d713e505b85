/*
 * Shows the members of one rally with its vacant places, and on a second tab its bonuses. The
 * window keeps only the id of the rally's march and looks the rally up for each drawing and each
 * press, because an update may replace or remove the entry in between. If it is gone, the window
 * closes. Buttons beside members ask for confirmation and then act on ids.
 */
#include "screens/worldmap/rallies/window_636_slg_military_details.h"
#include <numeric>
#include <utility>
#include "core/text/localization.h"
#include "core/window_201_confirm_dialog.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/marches/window_630_slg_march_retreat.h"
#include "screens/worldmap/rallies/slg_members.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr const char* titleKey = "loc_slg_monster_assemble_info_5";

/// The march as it is now: one that has arrived while the player was asked goes home for free.
void Withdraw(int64_t rallyId, int64_t marchId) {
  const SLGMilitaryEntry* rally = FindOrNull(gSLGData.slgMilitary, rallyId);
  // The rally may have ended while the question was open; then there is nothing left to withdraw
  // from.
  if (!rally) return;
  for (const SLGMarchRecord* march : ListRallyMembers(*rally)) {
    if (march->id != marchId) continue;
    return march->walking ? OpenWindow(SLGMarchRetreatParams{.marchId = marchId}) : RequestSLGRetreat(marchId);
  }
}

/// What the button beside a member does. Everybody may withdraw, but only the leader sends others away.
Action RemovalOf(const SLGMarchRecord& member, const SLGMilitaryEntry& rally) {
  const int64_t rallyId = rally.march->id, marchId = member.id;
  const bool isLeader = IsOwnMarch(*rally.march);
  const auto afterAsking = [](const char* question, Action run) {
    // The question is kept as a key and translated when the button is pressed. The pointer stays
    // valid because the callers pass literals.
    return [question, run] { OpenWindow(ConfirmDialogParams{.content = tr(question), .onOK = run}); };
  };
  // The own march is checked first, so a leader gets the question about his own withdrawal here
  // and never the one for sending himself away.
  if (IsOwnMarch(member)) {
    return afterAsking(isLeader ? "loc_slg_monster_assemble_desc_3" : "loc_slg_monster_assemble_desc_5",
                       [rallyId, marchId] { Withdraw(rallyId, marchId); });
  }
  // An empty action makes ShowSLGMember hide the button.
  if (!isLeader) return {};
  return afterAsking("loc_slg_monster_assemble_desc_4", [rallyId, marchId] { RequestSLGRefuseJoin(rallyId, marchId); });
}

class WindowSLGMilitaryDetails final : public Window<SLGMilitaryDetailsParams> {
 public:
  WindowSLGMilitaryDetails() : Window(slgMembersLayout) {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title(titleKey);
    ClosesOn("guanbi");
    OnEvent(EVENT_TYPE::e_event_type_slg_update_military, [this] { FindRally() ? Redraw() : GoBack(); });
  }

 private:
  const SLGMilitaryEntry* FindRally() const { return FindOrNull(gSLGData.slgMilitary, params.marchId); }

  void OnOpen() override {
    tabs_.SelectMembers();
    Play("", "Animation");
    if (!FindRally()) GoBack();
  }

  void UpdateUI() override {
    const SLGMilitaryEntry* rally = FindRally();
    // OnOpen may have found no rally and called GoBack, so a drawing without one has to do
    // nothing.
    if (!rally) return;
    tabs_.DrawTabs();
    if (!tabs_.AreMembersSelected()) return tabs_.DrawBenefits(rally->benefit, rally->player);
    Skin("", "details");
    Show("slider_details", true);
    // The list holds the numbers 0 to 5 and not pointers to marches, so DrawPlace can find the
    // present member for each. With a leader and one joiner, places 0 and 1 are members and 2 to 5
    // are vacant.
    std::vector<size_t> places(slgRallyPlaces);
    std::iota(places.begin(), places.end(), 0);
    places_.Show(std::move(places));
  }

  void DrawPlace(const size_t& place, const Row& row) {
    const SLGMilitaryEntry* rally = FindRally();
    const auto members = rally ? ListRallyMembers(*rally) : std::vector<const SLGMarchRecord*>();
    if (place < members.size())
      return ShowSLGMember(*this, row, *members[place], rally->player, RemovalOf(*members[place], *rally));
    ShowSLGVacancy(row, "loc_slg_monster_assemble_info_3");
    row.OnButton("res", [this] { Join(); });
  }

  void Join() {
    const SLGMilitaryEntry* rally = FindRally();
    // Vacant places have this button for everybody, so a player who leads the rally or has already
    // joined it is turned away here.
    if (!rally || IsOwnMarch(*rally->march) || std::ranges::any_of(rally->joiner, IsOwnMarch)) return;
    JoinSLGRally(*rally->march);
    CloseWindow(WindowId::SLGMapMilitary);
    GoBack();
  }

  SLGMemberTabs tabs_{*this, titleKey};
  List<size_t> places_{*this, "slider_details", slgMemberRows, &WindowSLGMilitaryDetails::DrawPlace};
};

}  // namespace
REGISTER_WINDOW(SLGMilitaryDetails, WindowSLGMilitaryDetails);

}  // namespace game
