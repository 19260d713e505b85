/*
 * Draws one row of any leaderboard and decides where a tap on it leads. GetKind reduces the
 * ranking's type to a subject and a skin, and the other functions branch on the subject alone. A
 * new type therefore needs its case in GetKind first, and a new subject also a look at each Draw
 * function and at FollowEntry. The order of drawing and the tap handler are set in DrawRankingRow.
 */
#include "screens/tasks/ranks/window_299_player_rank_row.h"
#include "core/text/localization.h"
#include "host/globle_func.h"
#include "records/tasks/data_rank.h"
#include "screens/tasks/ranks/rank_openers.h"
#include "shared/heroes/hero_icon.h"
#include "shared/players/profile_openers.h"
#include "shared/players/window_707_corps_info.h"
#include "shared/rankings/leaderboard.h"
#include "tables/ct_rank.h"

namespace game {
namespace {

/// Who or what is ranked.
enum class Subject { Player, Expedition, Alliance, Hero, Equipment, Unknown };
// An empty skin means that the row keeps the one it has.
struct RankingKind {
  Subject subject = Subject::Player;
  std::string_view skin = {};
};

RankingKind GetKind(int64_t rankType) {
  using namespace RankType;
  switch (rankType) {
    case PlayerPower: return {Subject::Player, "fighting"};
    case PlayerCup: return {Subject::Player, "honor"};
    case PlayerTownNum: return {Subject::Player, "town"};
    case BossScore: return {Subject::Player, "player_integral"};
    case HeroAtkPower:
    case HeroDfsPower:
    case HeroAstPower: return {Subject::Hero, "hero"};
    case CropsPower: return {Subject::Alliance, "corps_fighting"};
    case CorpsScore: return {Subject::Alliance, "corps_integral"};
    case ExpeditionHero:
    case ExpeditionArmy:
    case ExpeditionBuild: return {Subject::Expedition, "star"};
    case CustomEquipScore:
    case HighEquipScore: return {Subject::Equipment, "equip"};
    // Types above the last known one count as unknown, and a tap on their rows does nothing. Other
    // types without a case are treated as boards of players, without a skin of their own.
    default: return {rankType > HighEquipScore ? Subject::Unknown : Subject::Player};
  }
}

/// Boards of heroes and of equipment have the best player of each model, and so no places.
bool HasPlaces(Subject subject) { return subject != Subject::Hero && subject != Subject::Equipment; }

void DrawPlace(const View& place, int64_t rank, Subject subject) {
  // The label is shown before the skin is chosen, since that of a medal hides it.
  place.Show("ranking_label", true);
  // Boards without places pass 0 instead of the rank, and their label is hidden afterwards,
  // because it was switched on above.
  ShowRankPlace(place, HasPlaces(subject) ? rank : 0);
  if (!HasPlaces(subject)) place.Show("ranking_label", false);
}

void DrawPlayer(const View& row, const RankEntry& entry, Subject subject, RankLine line) {
  ShowRankHead(row, entry.player);
  const std::string title = subject == Subject::Alliance && entry.player ? tr("loc_guild_leader") : "";
  row.Text("name_label", GetRankNameColor(line, entry, HasPlaces(subject)) + title + TextOf(entry.player->name));
  ShowRankAlliance(row, entry.alliance);
  row.Text("people_number_label",
           entry.alliance ? tr("loc_guild_member_num") + FormatMemberCount(*entry.alliance) : "");
  row.Text("war_zone_label", "");
}

/// Each skin has a label of its own for it.
void DrawScore(const View& row, int64_t score, Subject subject) {
  row.Text("fighting_label", tr("loc_player_ce", host::GlobleFunc::FormatThousand(score)));
  row.Text("icon_number_label", score);
  row.Text("res_label", subject == Subject::Expedition ? "" : tr("loc_activity_boss_rank_score", score));
}

// Each card's visibility is set just on the boards of its own subject, where an entry without a
// hero or equipment hides it. The equipment score is blanked on other rows, so that no earlier
// text stays.
void DrawBelongings(const View& row, const RankEntry& entry, Subject subject) {
  if (subject == Subject::Hero) row.Show("hero_card", entry.hero.has_value());
  if (entry.hero) ShowHeroHeadIcon(row.At("hero_card"), ToHeroIcon(*entry.hero));

  if (subject == Subject::Equipment) row.Show("equip_icon", entry.heroEquip.has_value());
  if (entry.heroEquip) ShowRankEquip(row, *entry.heroEquip);
  row.Text("score_label", entry.heroEquip ? tr("loc_rank_equipment_score", entry.score) : "");
}

// An entry without a player leads nowhere. Rows of heroes and equipment open the board of that one
// model, using the id of the ranking they stand in; rows of players and of the expedition show a
// bubble placed by the button's parent.
void FollowEntry(int64_t rankId, Subject subject, const RankEntry& entry, const View& button) {
  if (!entry.player) return;
  switch (subject) {
    case Subject::Player:
    case Subject::Expedition: return ShowRankedPlayer(button.Parent(), entry, leaderboardBubbleOffset);
    case Subject::Alliance: return OpenAllianceInfo(entry.alliance->alliId);
    case Subject::Hero:
      if (entry.hero) OpenRankByHero(rankId, entry.hero->modelId);
      return;
    case Subject::Equipment:
      if (entry.heroEquip) OpenRankByEquip(rankId, entry.heroEquip->cfgId);
      return;
    case Subject::Unknown: return;
  }
}

}  // namespace

void DrawRankingRow(const ct_rank& ranking, const RankEntry& entry, const Row& row, RankLine line) {
  const RankingKind kind = GetKind(ranking.rank_type);
  if (!kind.skin.empty()) row.Skin("", kind.skin);
  DrawScore(row, entry.score, kind.subject);
  DrawPlace(row.At("rank_bottom"), entry.rank, kind.subject);
  DrawPlayer(row, entry, kind.subject, line);
  DrawBelongings(row, entry, kind.subject);
  // The entry is copied into the handler, since the tap comes long after drawing and the record
  // may have been refilled or cleared by then.
  row.OnButton("queren", [rankId = ranking.id, subject = kind.subject, entry](const Button& button) {
    FollowEntry(rankId, subject, entry, button.view);
  });
}

}  // namespace game
