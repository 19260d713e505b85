/*
 * Draws the rows of contest leaderboards, for listed players, the player himself and alliances,
 * and runs the hint bubble. The row functions set the skin first, share the drawing of place and
 * score, and differ in what they show when there is no entry. The bubble's state is a flag in
 * ContestHint, which Redraw applies to the view.
 */
#include "screens/events/ranks/contest_rank.h"
#include "core/text/localization.h"
#include "records/player/data_player_profile.h"
#include "ui/window.h"

namespace game {
namespace {

void DrawPlaceAndScore(const View& row, const RankRow& line) {
  ShowRankPlace(row.At("rank_bottom"), line.rank, noLastPlace);
  row.Text("fighting_label", line.entry ? TextOf(line.entry->score) : "");
}

}  // namespace

void DrawContestPlayer(const RankRow& line, const Row& row) {
  // A blank entry stands in for an empty place, so head and alliance can be drawn without a
  // branch.
  const RankEntry entry = line.entry.value_or(RankEntry{});
  row.Skin("", "person");
  DrawPlaceAndScore(row, line);
  ShowRankHead(row, entry.player);
  row.Text("name_label", line.entry ? GetRankNameColor(RankLine::Listed) + TextOf(entry.player->name)
                                    : FormatRankBaseline(line.rankBaseline));
  ShowRankAlliance(row, entry.alliance);
  // The closure copies row and entry because it runs on a later tap. An empty place gets no
  // handler, having no player to show.
  if (line.entry) row.OnButton("queren", [row, entry] { ShowRankedPlayer(row, entry, {.x = -140}); });
}

void DrawOwnContestPlayer(const View& row, const codec::Sub<RankEntry>& own) {
  const PlayerSummary player = own ? *own->player : GetOwnSummary();
  row.Skin("", own ? "person" : "integral");
  DrawPlaceAndScore(row, {.rank = own->rank, .entry = own});
  ShowRankHead(row, player);
  row.Text("name_label", player.name);
}

void DrawContestAlliance(const View& row, const RankRow& line, RankLine where) {
  row.Skin("", "corps");
  DrawPlaceAndScore(row, line);
  // An empty place in the list names the score it asks for; an empty row elsewhere gets no name.
  if (line.entry)
    row.Text("name_label", GetRankNameColor(where) + tr("loc_guild_leader") + TextOf(line.entry->player->name));
  else
    row.Text("name_label", where == RankLine::Listed ? FormatRankBaseline(line.rankBaseline) : "");
  ShowRankAlliance(row, line.entry ? line.entry->alliance : std::nullopt);
}

ContestHint::ContestHint(Screen& screen) : screen_(screen) {
  const Row window(screen, screen);
  window.OnButton("tips", [this] { SetOpen(!isOpen_); });
  window.OnButton("big", [this] { Close(); });
}

void ContestHint::SetOpen(bool isOpen) {
  isOpen_ = isOpen;
  Redraw();
  // Plays after Redraw has made the bubble visible; closing hides it without an animation.
  if (isOpen) screen_.Play("own_anim/tips_anim", "Push");
}

void ContestHint::Redraw() const { screen_.Show("own_anim/tips_anim", isOpen_); }

}  // namespace game
