/*
 * Finds the score goal and reward of the present recruit cycle in the hero config.
 */
#include "player/data_recruit.h"
#include "core/config_data_model.h"
#include "core/stringutils.h"

namespace game {
namespace {
constexpr int64_t kScoreGoalsRow = 9;  // of ct_hero_config: "score,itemId,count|…", one for each cycle
}  // namespace

std::optional<RecruitScoreGoal> GetRecruitScoreCfg() {
  const std::vector<std::string> goals = split(GetHeroCommonCfg(kScoreGoalsRow), "|");
  const int64_t cycle = gRecruitData.scoreInfo.cycle;
  // A cycle past the last goal, or one with an empty entry, has no goal.
  if (cycle < 0 || cycle >= std::ssize(goals) || goals[cycle].empty()) return std::nullopt;
  const std::vector<int64_t> numbers = ParseNumbers(goals[cycle]);
  // With "100,7,1|200,7,2", cycle 1 gives score 200 and two of item 7. An entry of fewer than
  // three numbers makes at() throw.
  return RecruitScoreGoal{.score = numbers.at(0), .reward = {.id = numbers.at(1), .count = numbers.at(2)}};
}

}  // namespace game
