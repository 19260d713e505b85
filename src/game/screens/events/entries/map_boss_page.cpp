/*
 * Shows one of two bosses by the chosen tab, with the points gathered towards its next summons,
 * and sends the player to it on the map. The drawing and the summons both read the remembered tab
 * through Boss(), so they speak of the same boss. A newly chosen tab is stored before the tab
 * control hears of it.
 */
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/alliance/data_corps.h"
#include "records/worldmap/data_slg.h"
#include "screens/events/entries/map_boss.h"
#include "screens/events/ranks/window_1102_boss_rank.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "ui/controls/tabs.h"

namespace game {
namespace {

// Kept outside the page, so that a page opened anew can start on the tab chosen last.
struct Remembered {
  int64_t tab = 1;  // the player's own boss
};
Remembered& remembered = NewRecord<Remembered>();

constexpr int64_t allianceTab = 2;
constexpr int64_t ownPointsRow = 403, alliancePointsRow = 404;  // of ct_slg_config: what one summons takes

/// Two bosses that are summoned onto the world map for points: the player's own, and that of his alliance.
class PageEventArtillery final : public ActivityPage {
 public:
  explicit PageEventArtillery(const ActivityPageContext& page) : ActivityPage(page) {
    Text("ranking_anim/name_label", tr("loc_hige_scores"));
    Text("boss_anim/artillery_name_label", tr("loc_activity_slg_boss_title"));
    ShowCountdown("artillery_time_label");
    OnButton("paihang", [this] { OpenActivityRank(activityId); });
    OnButton("artillery", ShowsRules("loc_activity_slg_boss_help"));
    OnButton("zhaohuan", [this] { Summon(); });
  }

 private:
  static int64_t Tab() { return remembered.tab; }
  const MapBoss1Detail& Details() const { return *GetActivity().mapBoss1; }
  const MapBossState& Boss() const { return Tab() == allianceTab ? *Details().alliance : *Details().personal; }

  void UpdateUI() override {
    tabs_.Draw({tr("loc_activity_slg_boss_type_1"), tr("loc_activity_slg_boss_type_2")}, Tab());
    Skin("boss_anim", fmt::format("boss{}", Tab()));
    Text("desc_label", tr(fmt::format("loc_activity_slg_boss_desc_{}", Tab())));
    Text("artillery_integral_label",
         Tab() == allianceTab ? tr("loc_activity_slg_boss_score", Details().alliScore) : "");
    // Once the boss is placed the button only leads to its tile, hence the other text.
    Text("summon_anim/btn_label", tr(Boss().placement ? "loc_slg_coordinate_desc_3" : "loc_activity_slg_boss_call"));
    Text("summon_label", tr("loc_activity_slg_boss_times", Boss().remain));
    DrawWayToNextSummons();
  }

  void DrawWayToNextSummons() const {
    constexpr int64_t barWidth = 486;
    const int64_t needed = ToNumber(GetSLGCfgById(Tab() == allianceTab ? alliancePointsRow : ownPointsRow));
    // The remainder after whole summonses: with a score of 250 and 100 needed, FloorDiv gives 2
    // and 50 points remain.
    const int64_t points = Boss().score - FloorDiv(Boss().score, needed) * needed;
    Text("number_label", fmt::format("{}/{}", points, needed));
    // Multiplied before the division, as points / needed alone would round down to 0. 50 of 100
    // points give 50 * 486 / 100 = 243.
    Width("exp_progress", static_cast<double>(FloorDiv(points * barWidth, needed)));
    Height("exp_progress", 13);
  }

  void Summon() const {
    if (!CanGoToMapBoss()) return;
    if (Boss().remain <= 0) return Warn("loc_activity_slg_boss_timesout");
    // Titles numbered above `assistant` may not summon the alliance's boss. The player's own boss
    // asks for no title.
    if (Tab() == allianceTab && gCorpsData.selfTitle > CORPS_JOB_TYPE::assistant)
      return Warn("loc_activity_slg_boss_no_power");
    // `param1` lists the bosses in the order of the tabs, so tab 1 reads entry 0.
    GoToMapBoss(activityId, ParseNumbers(GetCfg().param1).at(Tab() - 1), Boss().placement);
  }

  Tabs tabs_{*this, {.node = "tag_anim", .button = "tag", .label = "tag_label"}, [this](int64_t tab) {
               remembered.tab = tab;
               tabs_.Select(tab);
             }};
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageEventArtillery>(
    {.hub = WindowId::ActivityMain, .key = "event_artillery", .layout = "event_artillery_activity_ui.ani"});

}  // namespace
}  // namespace game
