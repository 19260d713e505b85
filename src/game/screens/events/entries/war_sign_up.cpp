/*
 * Compares an alliance's members and active members with the minimums of a configuration row, and
 * draws each as a green or red line.
 */
#include "screens/events/entries/war_sign_up.h"
#include "core/text/localization.h"
#include "records/alliance/data_corps.h"

namespace game {
namespace {

void DrawRequirement(const View& line, const char* key, int64_t present, int64_t needed) {
  line.Skin("", present >= needed ? "green" : "red");
  line.Text("require_name_label", tr(key));
  line.Text("number_label", fmt::format("{}/{}", present, needed));
}

}  // namespace

SignUpRequirements::SignUpRequirements(const AllianceApplyRule& rule, int64_t configRow) : present(rule) {
  std::vector<int64_t> minimums = GetCorpsConstList(configRow);
  // A list that is too short is filled with zeros: {30} becomes {30, 0}, and the second
  // requirement is then met from the start.
  minimums.resize(2);
  needed = {.memberNum = minimums[0], .activeNum = minimums[1]};
}

void SignUpRequirements::Draw(const View& panel) const {
  DrawRequirement(panel.At("require_anim1"), "loc_corps_war_enroll_request_1", present.memberNum, needed.memberNum);
  DrawRequirement(panel.At("require_anim2"), "loc_corps_war_enroll_request_2", present.activeNum, needed.activeNum);
}

}  // namespace game
