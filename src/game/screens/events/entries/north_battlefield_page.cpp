/*
 * Summons the boss that follows the level reached so far, and shows that level with the alliance
 * kept in the record. NextBoss() decides for both the label and the button: when it gives null,
 * the label is empty and a tap does nothing. The way to the map is shared with the other boss
 * page, through CanGoToMapBoss and GoToMapBoss.
 */
#include <algorithm>
#include "core/text/localization.h"
#include "records/events/config_activity_model.h"
#include "screens/events/entries/map_boss.h"
#include "screens/events/popups/windows_activity.h"
#include "screens/events/ranks/window_1102_boss_rank.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/players/player_icons.h"

namespace game {
namespace {

/// A boss that is summoned onto the world map again and again, each time a level higher.
class PageNorthBattlefield final : public ActivityPage {
 public:
  explicit PageNorthBattlefield(const ActivityPageContext& page) : ActivityPage(page) {
    Text("battlefield_name_label", tr("loc_activity_slg_upgrade_monster_title"));
    Text("battlefield_desc_label1", tr("loc_activity_slg_upgrade_monster_desc_1"));
    Text("battlefield_desc_label2", tr("loc_activity_slg_upgrade_monster_desc_2"));
    Text("ranking_anim/name_label", tr("loc_hige_scores"));
    Text("reward_anim/btn_label", tr("loc_activity_slg_upgrade_monster_button_1"));
    Text("summon_anim/btn_label", tr("loc_activity_slg_boss_call"));
    ShowCountdown("battlefield_time_label");
    OnButton("battlefield", ShowsRules("loc_activity_slg_upgrade_monster_help_1"));
    OnButton("jiangli", [this] { OpenWindow(ActivityNorthRewardParams{activityId}); });
    OnButton("paihang", [this] { OpenActivityRank(activityId); });
    OnButton("zhaohuan", [this] { Summon(); });
  }

 private:
  const MapBoss2Detail& Details() const { return *GetActivity().mapBoss2; }

  /// Null once the last level is reached.
  const ct_slg_monster_assemble* NextBoss() const {
    // The entries stand in the order of the levels, and the count of levels reached is the index
    // of the next: with `lvl` 2, levels[2] is the boss of level 3.
    const std::vector<const ct_slg_monster_assemble*> levels = GetActivityNorthCfg();
    // A negative level counts as none reached, so it gives the first boss.
    const int64_t reached = std::max<int64_t>(Details().lvl, 0);
    return reached < std::ssize(levels) ? levels[reached] : nullptr;
  }

  // Passes each fetch on as an event, to listeners outside this page.
  void OnFetched() override { PushEvent(EVENT_TYPE::e_event_type_update_north_reward); }

  void UpdateUI() override {
    const MapBoss2Detail& details = Details();
    Text("battlefield_lv_label", tr("loc_activity_slg_upgrade_monster_desc_4", details.totalLvl));
    Text("summon_label", NextBoss() ? tr("loc_activity_slg_upgrade_monster_desc_3", details.lvl + 1) : "");
    UpdateAllianceIconAndName(At("battlefield_icon_union"), &*details.alliance);
    Text("battlefield_corps_name", details.alliance->name);
  }

  void Summon() const {
    const ct_slg_monster_assemble* boss = NextBoss();
    // The boss is tested first, so after the last level no message about the map or the alliance
    // appears.
    if (boss && CanGoToMapBoss()) GoToMapBoss(activityId, boss->id, Details().placement);
  }
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageNorthBattlefield>(
    {.hub = WindowId::ActivityMain, .key = "north_battlefield", .layout = "north_battlefield_activity_ui.ani"});

}  // namespace
}  // namespace game
