/*
 * Decides which lands can be entered and draws them so that skin, button and opening text agree.
 * DrawLand and Enter both ask CanEnter, and a refusal warns with the same words that the label
 * carries. A tap on a land and the chapter-window event both go through Enter, which opens the
 * chapter window for that type. The window redraws on a new day, after a sweep and when rank
 * rewards change.
 */
#include <algorithm>
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/modes/data_expedition.h"
#include "records/tasks/data_rank.h"
#include "screens/modes/expedition/windows_expedition.h"
#include "screens/shop/store/window_212_shop_list.h"
#include "screens/tasks/ranks/rank_openers.h"
#include "tables/ct_expedition.h"
#include "ui/full_screen.h"
#include "ui/screen_edges.h"
#include "ui/window.h"

namespace game {
namespace {

// Defend stays shut whatever its days say, and GetOpeningText has the same exception.
bool CanEnter(int64_t type) { return type != ExpeditionType::Defend && GetExpeditionOpenDays(type).isOpen; }

std::string GetOpeningText(int64_t type) {
  if (type == ExpeditionType::Defend) return tr("loc_unavailable");
  return tr("loc_expedition_open", GetExpeditionOpenDays(type).days);
}

void Enter(int64_t type) {
  // A type without a row in the table is ignored without a warning.
  if (!Table<ct_expedition>().row(type)) return;
  if (!CanEnter(type)) return WarnText(GetOpeningText(type));
  OpenWindow(ExpeditionChapterParams{type});
}

void DrawLand(const ct_expedition& land, const View& view) {
  const bool canEnter = CanEnter(land.id);
  view.Skin("", fmt::format("land{}_{}", land.id, canEnter ? "open" : "unopened"));
  view.Text("name_label", tr(land.name));
  view.Text("open_label", GetOpeningText(land.id));
  view.Text("unopened_label", tr("loc_expedition_process", GetPassedExpeditionLevels(land.id), land.max));
  view.Skin("goto_anim", canEnter ? "blue_xc1" : "grey_xc1");
  view.Text("goto_anim/btn_label", tr("loc_task_button_goto"));
  view.Show("goto_anim/reddot", IsShowExpeditionRedPointByType(land.id));
}

/// The three lands, and the way to the expedition's ranking and its shop.
class WindowExpeditionMain final : public WindowBase {
 public:
  WindowExpeditionMain() : WindowBase("expedition_land_inlet_ui.ani") {
    TakeWholeScreen(*this);
    CoverScreen(At("mask"));
    PlaceAtEdges(*this, {"left_top", "right_top", "left_bottom", "right_bottom"});
    Text("back_anim/btn_label", tr("loc_expedition"));
    Text("ranking_anim/btn_label", tr("loc_expedition_rank"));
    Text("shop_anim/btn_label", tr("loc_expedition_shop"));
    // Set once, as UpdateUI does not touch the shop's dot.
    Show("shop_anim/reddot", false);
    ClosesOn("fanhui");
    OnButton("ranking", [] { OpenRank(GetExpeditionRankId(ExpeditionType::Hero)); });
    OnButton("shangdian", [] { OpenShopList(ShopType::ExpeditionShop); });
    for (const int64_t type : ExpeditionType::all)
      Row(At("land_anim", type), *this).OnButton("qianwang", [type] { Enter(type); });
    // The chapter window stores its type in curExpeditionType when it opens, so this leads back to
    // the land visited last. Zero means that there is none. A land that has closed since then
    // gives the warning instead.
    OnEvent(EVENT_TYPE::e_event_type_expedition_chapter_window, [] {
      if (gExpeditionData.curExpeditionType > 0) Enter(gExpeditionData.curExpeditionType);
    });
    RedrawOn({EVENT_TYPE::e_event_type_span_day_time_stamp, EVENT_TYPE::e_event_type_expedition_wipe_success,
              EVENT_TYPE::e_event_type_rank_reward_red_point});
  }

 private:
  void OnOpen() override {
    // The event waits for the end of the opening animation.
    PlayThen("", "Animation", [] { PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_expedition_main_ui); });
  }

  void UpdateUI() override {
    for (const int64_t type : ExpeditionType::all) {
      // A land without a row is skipped and keeps its node as it was.
      if (const ct_expedition* land = Table<ct_expedition>().row(type)) DrawLand(*land, At("land_anim", type));
    }
    // GetExpeditionRankId is the projection: it turns a type into its rank id before HasRankReward
    // is asked. One waiting reward among the lands is enough.
    Show("ranking_anim/reddot", std::ranges::any_of(ExpeditionType::all, HasRankReward, GetExpeditionRankId));
  }
};

}  // namespace
REGISTER_WINDOW(ExpeditionMain, WindowExpeditionMain);

}  // namespace game
