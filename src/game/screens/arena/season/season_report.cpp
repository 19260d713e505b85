/*
 * Draws the parts of a season battle report that two windows share: the opponent's alliance and
 * the loot. The winner's id alone decides whether loot is shown as gained or lost.
 */
#include "screens/arena/season/season_report.h"
#include "core/own_player.h"
#include "core/text/localization.h"
#include "shared/players/player_icons.h"

namespace game {
namespace {

constexpr int64_t badgeType = 21;
constexpr const char* resourceSkins[] = {"gold", "wood", "oil", "iron"};  // of the types from 1

}  // namespace

bool HasWonSeasonBattle(const SeasonBattleReport& report) { return IsOwnPlayer(report.winnerId); }

void ShowOpponentAlliance(const View& row, const SeasonBattleReport& report) {
  const View name = row.At("unionlabel");
  UpdateAllianceIconAndName(row.At("icon_union"), &*report.alliance, &name);
}

int64_t ShowSeasonLoot(const View& row, const SeasonBattleReport& report, bool isDefence) {
  const View group = row.At("res_anim");
  const int64_t sign = HasWonSeasonBattle(report) ? 1 : -1;
  int64_t badges = 0, count = 0;
  // A defence uses its own list only when that has entries; otherwise the common one stands in.
  for (const ResourceValue& entry : isDefence && !report.defResource.empty() ? report.defResource : report.resource) {
    if (entry.type == badgeType) {
      badges = sign * entry.value;
    } else if (entry.type >= 1 && entry.type <= std::ssize(resourceSkins) && count < std::ssize(resourceSkins)) {
      // Slots are numbered from 1 by what is drawn, so a skipped type leaves no gap. Type 3 takes
      // resourceSkins[2], "oil".
      const View slot = group.At("res_anim", ++count);
      slot.Skin("", resourceSkins[entry.type - 1]);
      slot.Text("num_label", sign * entry.value);
    }
  }
  group.Play("", count > 0 ? TextOf(count) : "text");
  if (count == 0) group.Text("res_label", tr("loc_guild_none"));
  return badges;
}

}  // namespace game
