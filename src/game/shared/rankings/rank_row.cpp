/*
 * Draws the parts that leaderboard rows are made of: the place with its medal, the colour of the
 * name, the head, the alliance, the equipment and the tap that opens a player's bubble. Places
 * count from 1, and IsWithin turns away anything lower, so such a rank gets no medal and reads as
 * not ranked. An entry may lack its player: it then counts as somebody else's, shows no level and
 * opens no bubble.
 */
#include "shared/rankings/rank_row.h"
#include "core/own_player.h"
#include "core/text/localization.h"
#include "core/windows.h"
#include "records/alliance/data_corps.h"
#include "records/equipment/data_equip.h"
#include "shared/equipment/equip_icon.h"
#include "shared/players/player_icons.h"
#include "shared/tips/tips.h"

namespace game {
namespace {

constexpr int64_t lastMedal = 3;

bool IsWithin(int64_t rank, int64_t lastPlace) { return rank >= 1 && rank <= lastPlace; }

}  // namespace

std::string_view GetMedalSkin(int64_t rank) {
  constexpr std::string_view medals[lastMedal] = {"first", "second", "third"};
  // The check guards the index: rank 3 reads medals[2], while 0 and 4 never reach the array.
  return IsWithin(rank, lastMedal) ? medals[rank - 1] : "other";
}

void ShowRankPlace(const View& place, int64_t rank, int64_t lastPlace) {
  place.Skin("", GetMedalSkin(rank));
  // A rank beyond lastPlace reads as not ranked, just as 0 does.
  place.Text("ranking_label", IsWithin(rank, lastPlace) ? TextOf(rank) : tr("loc_commander_battle_no_rank"));
}

bool IsOwnEntry(const RankEntry& entry) { return entry.player && IsOwnPlayer(entry.player->playerId); }

std::string GetRankNameColor(RankLine line) { return line == RankLine::Listed ? "{C=#3f1500}" : ""; }

std::string GetRankNameColor(RankLine line, const RankEntry& entry, bool hasPlaces) {
  // The own line and other players' rows keep the plain colour of their line. What follows marks
  // the player's own row within the list.
  if (line == RankLine::Own || !IsOwnEntry(entry)) return GetRankNameColor(line);
  if (hasPlaces && IsWithin(entry.rank, lastMedal)) return "{C=#91e143}";
  // Without places the rank has no say. With them, ranks 1 to 3 have been dealt with above, those
  // up to lastUsualPlace get this colour, and later ones look like any other row.
  return !hasPlaces || IsWithin(entry.rank, lastUsualPlace) ? "{C=#3ead01}" : GetRankNameColor(line);
}

void ShowRankHead(const View& row, const codec::Sub<PlayerSummary>& player, std::string_view skin) {
  const View head = row.At("player_head_anim");
  UpdatePlayerHeadAndFrame(head, *player, skin);
  head.Text("lv_label", player ? tr("loc_hero_level", player->level) : "");
}

void ShowRankAlliance(const View& row, const codec::Sub<AllianceSummary>& alliance) {
  const View label = row.At("corps_name_label");
  UpdateAllianceIconAndName(row.At("badge_design_corps"), alliance ? &*alliance : nullptr, &label);
}

void ShowRankEquip(const View& row, const EquipRecord& piece) {
  const bool isKnown = IsEquipInTables(piece);
  // Called in both cases, so that an icon hidden by an earlier draw comes back for a known piece.
  row.Show("equip_icon", isKnown);
  if (!isKnown) return;
  ShowSmallEquipIcon(row.At("equip_icon"), {.equipModelId = piece.cfgId,
                                            .quality = ExtendEquipData(piece).quality,
                                            .level = piece.lvl,
                                            .isForge = piece.forge,
                                            .showType = true});
}

std::string FormatMemberCount(const AllianceSummary& alliance) {
  return fmt::format("{}/{}", alliance.allyCount, alliance.allyCapacity);
}

void ShowRankedPlayer(const View& parent, const RankEntry& entry, Offset offset) {
  if (!entry.player || IsOwnEntry(entry)) return;
  ShowPlayerBubble(parent, {.player = *entry.player, .alliance = *entry.alliance, .offsetPos = offset});
}

OnTap ShowsRankedPlayer(const RankEntry& entry, Offset offset) {
  // Keeps a copy of the entry, because the tap comes later, when the record behind the row may
  // have changed.
  return [entry, offset](const Button& button) { ShowRankedPlayer(button.view.Parent(), entry, offset); };
}

}  // namespace game
