/*
 * Lists rewards for headquarters levels and sends the claims. Two separate facts shape a row: the
 * level from the host tells whether the goal is reached, and the stored mark tells whether the
 * reward was taken. The follow-up of a claim sets that mark and then updates the red mark of the
 * event.
 */
#include "core/text/localization.h"
#include "host/data_building.h"
#include "records/events/config_activity_model.h"
#include "records/events/data_activity_welfare.h"
#include "shared/events/activity_page.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/reward_icons.h"

namespace game {
namespace {

/// Rewards for levels of the headquarters.
class PageCityUp final : public ActivityPage {
 public:
  explicit PageCityUp(const ActivityPageContext& page) : ActivityPage(page) {
    // The level belongs to the host and not to the event's data, so an open page needs this signal
    // to draw its goals against the new level.
    RedrawOn({host::EVENT_TYPE::e_event_building_upgrade_complete});
  }

 private:
  void UpdateUI() override {
    if (HasMovedIn()) Text("base_title_label", tr("loc_activity_upgrade_base_title"));
    levels_.Show(GetCityUpCfg(activityId));
  }

  void DrawLevel(const ct_activity_main_city_level* cfg, const Row& row) {
    const View line = row.At("base_res_anim");
    const int64_t level = host::DataBuilding::GetPlayerHQLevel();
    // A goal equal to the level counts as reached, just as in Claim. At level 10 a goal of 10
    // reads 10/10 in white, while a goal of 11 has a red 10 before a white /11.
    const bool isReached = cfg->level <= level;
    line.Text("desc_label", tr(cfg->content, cfg->level));
    line.Text("number_label", isReached
                                  ? fmt::format("{}{}/{}", AmountColor::White, level, cfg->level)
                                  : fmt::format("{}{}{}/{}", AmountColor::Red, level, AmountColor::White, cfg->level));
    line.Text("btn_anim/btn_label", tr(isReached ? "loc_guild_gift_get" : "loc_not_reach"));
    line.Skin("btn_anim", isReached ? "green0_effect" : "grey0");
    const bool isClaimed = GetCityUpActReward(activityId, cfg->id);
    if (isClaimed) line.Text("receive_label", tr("loc_growth_fund_state_already_get"));
    line.Skin("", isClaimed ? "receive" : "ordinary");
    ShowRewardIcons(row, GetRewardListByCfg(*cfg),
                    {.place = "base_res_anim/res_anim", .look = {.icon = "", .button = "daoju"}});
    // Rows that are not reached get the click too, so that Claim can tell the player why nothing
    // is given. Only a claimed row goes without.
    if (!isClaimed)
      row.OnButton("queren", [this, rewardId = cfg->id, needed = cfg->level] { Claim(rewardId, needed); });
  }

  void Claim(int64_t rewardId, int64_t neededLevel) const {
    if (host::DataBuilding::GetPlayerHQLevel() < neededLevel) return Warn("loc_activity_upgrade_base_level_not_enough");
    // The follow-up captures ids and not the page, so it does not depend on the page still being
    // open.
    RequestGetReward({.actId = activityId, .id = rewardId}, [id = activityId, rewardId] {
      SetCityUpActReward(id, rewardId);
      SetActivityShowRed(id);
    });
  }

  List<const ct_activity_main_city_level*> levels_{
      *this, "slider_base", {.row = "base_levelup_res_btn_activity.ani", .rowHeight = 77}, &PageCityUp::DrawLevel};
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageCityUp>(
    {.hub = WindowId::WelfareMain, .key = "base_levelup", .layout = "base_levelup_activity_ui.ani"});

}  // namespace
}  // namespace game
