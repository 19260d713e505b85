// The mine's buttons to the formation, the leaderboard, the shop, the tasks and the reports.
#include <utility>
#include "core/enums.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/army/data_embattle.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/heroes/data_hero.h"
#include "records/modes/data_ore.h"
#include "screens/modes/mine/window_770_ore_main.h"
#include "screens/shop/store/window_212_shop_list.h"

namespace game {
namespace {

// Apart from the shop, each button first asks the server and opens its window only on the reply,
// so that the window finds its data there. The labels and red dots are drawn again every second.
class OreEntries final : public HudPart {
 public:
  explicit OreEntries(WindowBase& window) : HudPart(window) {
    for (const auto& [entry, nameKey] : {std::pair{"ranking_list_anim", "loc_armoury_rank"},
                                         {"shop_anim", "loc_armoury_shop"},
                                         {"task_anim", "loc_armoury_task"},
                                         {"log_anim", "loc_armoury_record"}}) {
      At(entry).Text("name_label2", tr(nameKey));
      // Hidden once for all four; of these, UpdateUI decides only about the dot of the tasks
      // again.
      At(entry).Show("reddot", false);
    }
    OnButton("bubing", [this] {
      RequestOreBattleFormation(WhileOpen([] { OpenEmbattleWindow({.emBattleType = EmBattleType::Ore}); }));
    });
    OnButton("zhanbao", [this] { OpenReports(); });
    OnButton("renwu", [this] { RequestOreTaskList(ThenOpen(WindowId::OreTask)); });
    OnButton("shangdian", [] { OpenShopList(ShopType::OreShop); });
    for (const char* button : {"paihang", "bangdan"})
      OnButton(button, [this] { RequestOreRankList(ThenOpen(WindowId::OreRank)); });
    OnEvent(EVENT_TYPE::e_event_type_replay_finish_openlog, [this] { OpenReports(); });
    RedrawOn({EVENT_TYPE::e_event_type_hero_wound_refresh, EVENT_TYPE::e_event_type_ore_red_point_refresh});
  }

  // BeginAnew calls this before it redraws, so the first drawing already leaves out the wounds
  // that have healed.
  void OnOpen() override { DropHealedWounds(); }

 private:
  Action ThenOpen(WindowId window) {
    return WhileOpen([window] { OpenWindow(window); });
  }
  void OpenReports() { RequestOreIntelligence(ThenOpen(WindowId::OreReport)); }

  /// Not every change of the formation or of the tasks comes with an event.
  void OnSecond() override {
    // Must come before the redraw: when the last wound is gone, GetHealingEnd gives 0 and the
    // label changes from the countdown back to its caption.
    DropHealedWounds();
    Redraw();
  }

  void UpdateUI() override {
    const milliseconds healingEnd = GetHealingEnd(EmBattleType::Ore);  // 0 when nobody is wounded
    // One label serves two purposes: the time until the healing ends, or the name of the button
    // when nobody is wounded.
    Text("soldier_add/name_label2", healingEnd > 0ms ? timeutils::FormatDaysAndTime(timeutils::GetTimeLeft(healingEnd))
                                                     : tr("loc_troops_setting"));
    // A wounded hero is reason enough for the dot; the two checks of the formation count only when
    // there is none.
    Show("soldier_add/reddot",
         healingEnd > 0ms || CheckEmbattleHeroRedState(EmBattleType::Ore) || CheckEmbattleBarrackRedState());
    Show("task_anim/reddot", !gOreData.announcedTasks.empty() || GetOreTaskRewardNum() > 0);
  }
};

}  // namespace

std::shared_ptr<HudPart> MakeOreEntries(WindowBase& window) { return std::make_shared<OreEntries>(window); }

}  // namespace game
