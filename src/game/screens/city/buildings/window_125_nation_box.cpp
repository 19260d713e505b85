/*
 * Asks the player to confirm a nation and passes the answer on as an event. From takes the nation
 * out of the opening event, UpdateUI words the question by whether the nation was changed before,
 * and Agree checks the diamonds when yes is tapped.
 */
#include "screens/city/buildings/window_125_nation_box.h"
#include "core/config_model_group.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "records/city/data_nation.h"
#include "shared/heroes/hero_figure.h"
#include "ui/window.h"

namespace game {
namespace {

class WindowNationBox final : public Window<NationBoxParams> {
 public:
  WindowNationBox() : Window("ui_npc.ani") {
    Node("npc").addChild(MakeSkeleton("spine_3001/spine_3001", "npc"));
    Text("no_anim/btn_label", tr("loc_button_think"));
    ClosesOn("no");
    OnButton("yes", [this] { CloseAfter([this] { Agree(); }); });
  }

 private:
  void UpdateUI() override {
    const bool isFree = GetNationChangeCount() == 0;
    Text("confirmTxt", isFree ? tr(fmt::format("loc_country_confirm_{}", GetNationName(params.nationId)))
                              : tr("loc_countrychange_info4", GetNationChangePrice()));
    Text("yes_anim/btn_label", tr(isFree ? "loc_button_join" : "loc_countrychange_info5"));
  }

  void Agree() {
    // The price is read anew at the tap, and the same value is checked and then sent as the cost.
    const int64_t price = GetNationChangePrice();
    // Without enough diamonds the host's question takes the place of the event, so no nation is
    // sent.
    if (!host::DataPlayer::IsEnoughtDiamond(price)) return host::DataPlayer::askPlayerWhetherBuyDiamond();
    PushEvent(host::event_nation_message_back{.nationId = params.nationId,
                                              .operationId = EventId(host::EVENT_TYPE::e_event_select_nation).number,
                                              .costDiamond = price});
  }
};

}  // namespace
REGISTER_WINDOW(NationBox, WindowNationBox);

NationBoxParams NationBoxParams::From(const host::Event& event) {
  // The nation sits two events deep, in the answer that the box event carries along. Nothing else
  // is taken from that answer; Agree builds its own.
  return {event.As<host::event_select_nation_box>().m_pOkEvent.As<host::event_nation_message_back>().nationId};
}

}  // namespace game
