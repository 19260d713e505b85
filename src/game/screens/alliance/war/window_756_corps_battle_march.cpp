/*
 * Shows a march before it starts, with its two ends, cost, length and duration, and requests it
 * once the player confirms. The target, length and duration come with the params, while the start
 * and the cost are read from the current record at each draw.
 */
#include "screens/alliance/war/window_756_corps_battle_march.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/alliance/data_corps_battle_field.h"
#include "screens/alliance/war/corps_battle_point.h"
#include "screens/alliance/war/window_764_corps_battle_buy_mobility.h"
#include "ui/window.h"

namespace game {
namespace {

/// From where to where a march leads, and what it costs.
class WindowCorpsBattleMarch final : public Window<CorpsBattleMarchParams> {
 public:
  WindowCorpsBattleMarch() : Window("popup_start_marching_corps_battle.ani") {
    SetCloseableMask(true);
    Title("loc_corps_war_move_start");
    Text("desc_label1", tr("loc_corps_war_act_cost"));
    Text("desc_label2", tr("loc_corps_war_move_distance"));
    Text("desc_label3", tr("loc_corps_war_move_time"));
    Text("btn_anim/btn_label", tr("loc_corps_war_button_move"));
    ClosesOn("guanbi");
    OnButton("queren", [this] { March(); });
  }

 private:
  void Fetch() override { GoBack(); }  // the troop may stand elsewhere by now, and the way be another

  void UpdateUI() override {
    DrawEnd(1, gCorpsBattleData.stayPointId);
    DrawEnd(2, params.targetPointId);
    // A march that costs nothing gets a text of its own instead of the token's icon with "x0".
    const int64_t cost = GetMarchCost();
    Text("number_label1", cost == 0 ? tr("loc_corps_war_act_no_cost")
                                    : "{T=rich/btn_consume_12_march_token.png} x" + std::to_string(cost));
    Text("number_label2", params.marchPoints);
    Text("number_label3", timeutils::FormatDaysAndTime(params.marchDuration));
  }

  void DrawEnd(int64_t number, int64_t pointId) {
    At("build", number).Skin("", GetCorpsPointModel(pointId));
    At("stronghold_name", number).Text("", GetCorpsPointName(pointId));
    // The colour is set only for a point that the record holds; model and name are written in
    // either case.
    if (GetPointData(pointId)) At("stronghold_icon", number).Skin("", GetCorpsPointColor(pointId));
  }

  void March() {
    // Whether the march can be paid is asked at the press, so mobility gained or spent since the
    // last draw counts. The window goes back in the request's callback, not at the press.
    if (CanPayForMarch()) return RequestStartMarch(params.targetPointId, WhileOpen([this] { GoBack(); }));
    // Here no march is requested: the player is led to buy mobility, or warned if he cannot.
    CanBuyMobility() ? OpenBuyMarchWindow() : Warn("loc_corps_war_error_tips_12");
  }
};

}  // namespace
REGISTER_WINDOW(CorpsBattleMarch, WindowCorpsBattleMarch);

}  // namespace game
