/*
 * Writes the heads of a reward preview and, for one line at a time, an outcome's name with the
 * alliance's gains.
 */
#include "screens/alliance/war_outcome.h"
#include <array>
#include "core/text/localization.h"
#include "host/globle_func.h"

namespace game {

void ShowWarOutcomeHeads(const View& popup) {
  popup.Title("loc_corps_war_reward_preview");
  popup.Text("result_label", tr("loc_corps_war_reward_single_result"));
  popup.Text("reward_label", tr("loc_corps_war_reward_single_reward"));
}

void ShowWarOutcome(const View& line, int64_t outcome, const AllianceGain& gain) {
  constexpr std::array<const char*, warOutcomeCount> keys = {"loc_corps_war_result_win", "loc_corps_war_result_tie",
                                                             "loc_corps_war_result_lose",
                                                             "loc_corps_war_result_match_fail"};
  // Outcomes count from 1 and the array from 0, so outcome 2 reads index 1, the tie. `at` throws
  // for 0 or 5 instead of reading past the four keys.
  line.Text("name_label", tr(keys.at(outcome - 1)));
  line.Text("number_label1", host::GlobleFunc::FormatThousand(gain.score));
  line.Text("number_label2", host::GlobleFunc::FormatThousand(gain.goods));
}

}  // namespace game
