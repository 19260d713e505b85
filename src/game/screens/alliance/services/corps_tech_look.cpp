/*
 * Turns a technology's state into a bar, a vote mark and a label under the given view, and formats
 * effect numbers. The caller passes its screen as well, because a running research gets a
 * countdown.
 */
#include "screens/alliance/services/corps_tech_look.h"
#include "core/rounding.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "ui/controls/countdown.h"
#include "ui/controls/progress_bar.h"

namespace game {
namespace {

void DrawVoteMark(const View& mark, int64_t techId) {
  const CorpsTechVotes votes = GetVoteMaxTechId();
  const int64_t members = gCorpsData.corpsInfo.curNum;
  mark.Show("", votes.techId == techId);
  // The votes for the leading technology as a share of the members, rounded down: 7 votes of 30
  // members give 700 / 30 = 23. Without members it is 0, which avoids a division by zero.
  mark.Text("recommend_label",
            tr("loc_guild_tech_someone_vote_update", members > 0 ? FloorDiv(votes.count * 100, members) : 0));
}

}  // namespace

std::string FormatCorpsTechEffect(double number, const ct_corps_tech& row) {
  // Type 0 drops the fraction, so 12.7 reads 12; other types keep one decimal, as in 12.7%.
  return row.type == 0 ? TextOf(RoundDown(number)) : fmt::format("{:.1f}%", number);
}

void DrawCorpsTechProgress(Screen& screen, const View& view, std::string_view label, const CorpsTech& tech) {
  constexpr double barWidth = 82;
  DrawProgressBar(view.At("number_progress"), barWidth, tech.level, tech.maxLevel);
  DrawVoteMark(view.At("praise_anim"), tech.id);
  if (tech.state == CorpsTech::Researching)
    ShowTimeLeft(screen, view.At(label), {.end = tech.researchEnd, .format = timeutils::FormatTimePeriod});
  else if (tech.level == tech.maxLevel)
    view.Text(label, tr("loc_guild_tech_level_max"));
  else
    view.Text(label, fmt::format("{}/{}", tech.level, tech.maxLevel));
}

}  // namespace game
