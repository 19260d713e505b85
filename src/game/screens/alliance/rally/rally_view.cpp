/*
 * Draws the pieces that several rally windows share: the target's name, the gains, a player's row
 * and the clocks. The functions keep no state and write straight into the nodes of the view they
 * get, so that view's animation must have the labels named here.
 */
#include "screens/alliance/rally/rally_view.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "shared/icons/reward_icons.h"
#include "shared/players/player_icons.h"
#include "tables/ct_corps_h3o.h"

namespace game {

std::string GetRallyTargetName(const ct_corps_h3o& target) {
  return tr("loc_level_num", target.h3o_level) + tr("loc_war_factory_1");
}

void ShowRallyYields(const Row& window, const ct_corps_h3o* target, RallyRole role) {
  // The yield is given as a pointer to a column, so one lambda serves three labels. A yield of 20
  // reads "+20"; without a target the label is emptied, so that a reused window keeps no old
  // number.
  const auto write = [&](const char* label, int64_t ct_corps_h3o::* yield) {
    window.Text(label, target ? fmt::format("+{}", target->*yield) : "");
  };
  write("material_label", &ct_corps_h3o::corps_goods);
  write("contribution_label", &ct_corps_h3o::single_contribution);
  write("integral_label", &ct_corps_h3o::corps_score);
  window.Text("reward_label", tr("loc_gve_rewards"));
  ShowRewardStrip(window, "slider_prop", target ? GetRallyRewards(target->id, role) : std::vector<RewardEntry>(),
                  {.iconWidth = 40, .icon = "btn_package_prop_scaling8.ani"});
}

void ShowRallyPlayer(const View& row, const PlayerSummary& player, int64_t power) {
  UpdatePlayerPortrait(row.At("player_anim"), player);
  row.Text("lv_label", tr("loc_hero_level", player.level));
  row.Text("name_label", player.name);
  row.Text("fight_label", tr("loc_player_ce", power));
}

std::optional<std::string> FormatRallyClock(seconds end) {
  const seconds left = end - timeutils::Now();
  // The second in which the end is reached still counts as time left: 0 seconds are written, and
  // only -1 gives nothing.
  return left < 0s ? std::nullopt : std::optional(timeutils::FormatTimePeriod(left));
}

}  // namespace game
