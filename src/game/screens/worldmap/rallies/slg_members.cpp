/*
 * Draws the rows and the second tab that the windows about rallies and reinforcements share, and
 * tells whose a march is and where it starts and ends. ShowSLGMember and ShowSLGVacancy each fill
 * one row of the first tab, while DrawBenefits turns the bonuses into a list of headings and
 * entries. Names and heads are looked up by player id in the map that comes with the marches. No
 * march is kept here: the tab object holds its window, a text key and two controls.
 */
#include "screens/worldmap/rallies/slg_members.h"
#include <utility>
#include "core/enums.h"
#include "core/own_player.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/marches/window_622_slg_team_list.h"
#include "screens/worldmap/slg_benefits.h"
#include "shared/heroes/hero_icon.h"
#include "shared/players/player_icons.h"
#include "shared/worldmap/slg_map_icons.h"
#include "ui/controls/countdown.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr const char* benefitsKey = "loc_slg_monster_assemble_info_6";

// Each of the five cards is shown or hidden anew, so a row drawn again for a shorter line-up keeps
// no old hero. With three heroes, cards 1 to 3 take heroes[0] to heroes[2] and cards 4 and 5 are
// hidden; heroes past the fifth are not drawn.
void DrawHeroes(const View& cards, const std::vector<SLGMarchHero>& heroes) {
  constexpr int64_t places = 5;
  for (int64_t place = 1; place <= places; ++place) {
    const View card = cards.At("card", place);
    card.Show("", place <= std::ssize(heroes));
    if (place > std::ssize(heroes)) continue;
    const SLGMarchHero& hero = heroes[place - 1];
    ShowHeroHeadIcon(card,
                     {.heroModelId = hero.modelId, .level = hero.level, .star = hero.star, .isAwake = hero.awaken});
  }
}

std::string FormatArrival(seconds left) {
  return left > 0s ? timeutils::FormatTimePeriod(left) : tr("loc_slg_monster_assemble_info_8");
}

// The function in the row runs after this call has returned, so it owns the texts. Of the
// animation and the label names it keeps only the pointers, which have to outlive the row; the
// callers pass literals.
MixedRow BenefitRow(const char* animation, std::vector<std::pair<const char*, std::string>> labels) {
  return {"slg_popup_corps_muster_details_increase.ani", 25, [animation, labels = std::move(labels)](const Row& row) {
            row.Hold("", animation, 1);
            for (const auto& [label, text] : labels) row.Text(label, text);
          }};
}

}  // namespace

// The pointers lead into the rally and are good only as long as that entry is, so callers build
// the list for each use and do not store it.
std::vector<const SLGMarchRecord*> ListRallyMembers(const SLGMilitaryEntry& rally) {
  std::vector<const SLGMarchRecord*> members = {&*rally.march};
  for (const SLGMarchRecord& march : rally.joiner) members.push_back(&march);
  return members;
}

bool IsOwnMarch(const SLGMarchRecord& march) { return IsOwnPlayer(march.senderId); }
// A route of a single tile gives that tile both as start and as target.
MapTile StartOf(const SLGMarchRecord& march) { return march.line.empty() ? MapTile() : march.line.front(); }
MapTile TargetOf(const SLGMarchRecord& march) { return march.line.empty() ? MapTile() : march.line.back(); }

PlayerSummary GetNamedPlayer(const SLGPlayerMap& players, int64_t playerId) {
  const PlayerSummary* player = players.find(playerId);
  return player ? *player : PlayerSummary();
}

void JoinSLGRally(const SLGMarchRecord& rally) {
  const SLGUnitRecord place{.id = rally.id, .point = StartOf(rally)};
  // The id and the tile are captured by value, because the callback may run after the march record
  // has been replaced.
  RunOnSLGMap([place] { OpenWindow(SLGTeamListParams{.unit = place, .attackType = SLGAtkType::join}); });
}

// The first tab

void ShowSLGMember(Screen& screen, const Row& row, const SLGMarchRecord& march, const SLGPlayerMap& players,
                   Action remove) {
  const Row line = row.At("res_anim");
  const PlayerSummary sender = GetNamedPlayer(players, march.senderId);
  line.Skin("", "ordinary");
  line.Text("player_name_label", tr("loc_slg_monster_assemble_info_2", sender.name));
  line.Text("initiate_fighting", slgPowerIcon + TextOf(march.power));
  UpdatePlayerHeadAndFrame(line.At("player_anim"), sender);
  DrawHeroes(line.At("hero_card"), march.hero);

  // A march that is not walking gets an end of zero, long past, so FormatArrival shows its fixed
  // text and not a time.
  const seconds arrival = march.walking ? timeutils::GetEndTime(*march.walking->timing) : 0s;
  ShowTimeLeft(screen, line.At("march_state_label"), {.end = arrival, .format = FormatArrival});

  // This has to come before the next line, which moves the action away.
  line.Show("close_anim", remove != nullptr);
  if (remove) line.At("close_anim").OnButton("close", std::move(remove));
}

void ShowSLGVacancy(const Row& row, const char* invitationKey) {
  const Row line = row.At("res_anim");
  line.Skin("", "empty");
  ShowVacantHead(line.At("player_anim"));
  line.Text("join_label", tr(invitationKey));
  line.Text("march_state_label", "");  // ends the countdown of the member who was here
  line.Show("close_anim", false);
}

// The tabs

SLGMemberTabs::SLGMemberTabs(Screen& window, const char* membersKey)
    : window_(window),
      membersKey_(membersKey),
      tabs_(window, {.node = "tag_anim", .button = "tag", .label = "log_label"}),
      benefits_(window, "slider_increase") {
  window.Text("increase_desc_label", tr("loc_slg_monster_assemble_info_10"));
  window.Text("increase_attribute", tr("loc_slg_monster_assemble_info_11"));
  window.Text("increase_add", tr("loc_slg_monster_assemble_info_12"));
  window.Text("increase_provider", tr("loc_slg_monster_assemble_info_13"));
}

const char* SLGMemberTabs::SelectedNameKey() const { return AreMembersSelected() ? membersKey_ : benefitsKey; }

void SLGMemberTabs::DrawTabs() { tabs_.Draw({tr(membersKey_), tr(benefitsKey)}); }

void SLGMemberTabs::DrawBenefits(const SLGBenefitMap& benefits, const SLGPlayerMap& players) {
  using enum SLGBenefitGroup;
  std::vector<MixedRow> rows;
  // The first pair fixes the element type for the braced ones after it. The groups appear on the
  // tab in this order.
  for (const auto& [group, heading] :
       {std::pair(Hp, "loc_slg_hp"), {Attack, "loc_slg_attack"}, {Shield, "loc_slg_sheild"}}) {
    // The heading is added before the bonuses are looked up, so it stays when the group has none:
    // with a single attack bonus the list has four rows, three headings and one entry.
    rows.push_back(BenefitRow("name", {{"increase_name_label", tr(heading)}}));
    for (const SLGBenefitKind& kind : GetSLGBenefitKinds(group)) {
      const SLGBenefit* benefit = benefits.find(kind.buffType);
      if (!benefit) continue;
      rows.push_back(BenefitRow("add", {{"add_name_label", tr(kind.nameKey)},
                                        {"add_number_label", FormatSLGBenefit(benefit->value)},
                                        {"provider_name_label", TextOf(GetNamedPlayer(players, benefit->pid).name)}}));
    }
  }
  window_.Skin("", "increase");
  window_.Show("slider_increase", true);
  benefits_.Show(std::move(rows));
}

}  // namespace game
