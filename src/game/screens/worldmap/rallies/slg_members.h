/// What the windows about a rally (636) and about reinforcements (642) have in common. Both list marches on their first
/// tab, and on the second the bonuses that these bring.
#pragma once
#include "protocol/module_60_slg.h"
#include "ui/controls/tabs.h"
#include "ui/lists/mixed_list.h"

namespace game {

using SLGPlayerMap = decltype(SLGMilitaryEntry::player);
using SLGBenefitMap = decltype(SLGMilitaryEntry::benefit);

inline constexpr size_t slgRallyPlaces = 6;
/// A rally's own march, and then those that have joined it.
std::vector<const SLGMarchRecord*> ListRallyMembers(const SLGMilitaryEntry& rally);
bool IsOwnMarch(const SLGMarchRecord& march);
// Of a march without a route, both are the map's origin.
MapTile StartOf(const SLGMarchRecord& march);
MapTile TargetOf(const SLGMarchRecord& march);
/// One whom the server has not named has neither name nor head.
PlayerSummary GetNamedPlayer(const SLGPlayerMap& players, int64_t playerId);
/// Lets the player choose the troop that joins, on the map.
void JoinSLGRally(const SLGMarchRecord& rally);

// The first tab

inline constexpr const char* slgMembersLayout = "slg_popup_corps_muster_details.ani";
inline constexpr ListLayout slgMemberRows{.row = "slg_popup_corps_muster_details_res_btn.ani", .rowHeight = 90};

/// Sender, power, heroes and the time until it arrives. Without `remove` the row has no button for that.
void ShowSLGMember(Screen& screen, const Row& row, const SLGMarchRecord& march, const SLGPlayerMap& players,
                   Action remove);
void ShowSLGVacancy(const Row& row, const char* invitationKey);

/// The two tabs of the window, and all that the second one shows.
class SLGMemberTabs {
 public:
  SLGMemberTabs(Screen& window, const char* membersKey);

  void SelectMembers() { tabs_.Select(membersTab); }
  bool AreMembersSelected() const { return tabs_.Selected() == membersTab; }
  const char* SelectedNameKey() const;

  void DrawTabs();
  void DrawBenefits(const SLGBenefitMap& benefits, const SLGPlayerMap& players);

 private:
  static constexpr int64_t membersTab = 1;

  Screen& window_;
  const char* const membersKey_;
  Tabs tabs_;
  MixedList benefits_;
};

}  // namespace game
