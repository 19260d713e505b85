/*
 * Lets the player choose troops and kinds of rallies for automatic joining, and starts or stops
 * it. Opening copies the server's state into two sets, presses change only these sets, and the
 * confirm button sends them. News from the server changes isRunning_ and nothing else in the
 * window's own state. That flag decides the skin and label of the button, whether kinds can be
 * changed, and whether confirming starts or stops.
 */
#include <set>
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/worldmap/data_slg_server.h"
#include "records/worldmap/slg_map_events.h"
#include "shared/worldmap/slg_troop_card.h"
#include "tables/ct_slg_assemble_auto.h"
#include "ui/controls/countdown.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t troopCards = 5;

std::string FormatRunningTime(seconds left) {
  // No text at all once the time is up, so the label vanishes with the icons of a state that is
  // not running.
  return left > 0s ? tr("loc_slg_monster_assemble_Auto_4") + timeutils::FormatTimePeriod(left) : "";
}

/// Lets troops join the alliance's rallies by themselves.
/// OpenAutoMilitaryView opens it with the present state fetched.
class WindowSLGAutoAssemble final : public WindowBase {
 public:
  WindowSLGAutoAssemble() : WindowBase("popup_637.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_slg_monster_assemble_Auto_1");
    Text("army_label", tr("loc_slg_monster_assemble_Auto_5"));
    Text("list_label", tr("loc_slg_monster_assemble_Auto_6"));
    Text("remainder_label", tr("loc_slg_monster_assemble_Auto_9"));
    ClosesOn("guanbi");
    OnButton("confirm", [this] { StartOrStop(); });
    // The sets are left alone here, or an answer that arrives late would undo choices not yet
    // sent. The flag is set before Redraw, as UpdateUI reads it.
    OnEvent(slgAutoJoinTold, [this] {
      isRunning_ = timeutils::Now() < End();
      Redraw();
    });
  }

 private:
  static seconds End() { return timeutils::GetEndTime(*gSLGData.autoJoin.timing); }

  void OnOpen() override {
    const Protocol6011Reply& state = gSLGData.autoJoin;
    isRunning_ = timeutils::Now() < End();
    chosenKinds_ = {state.type.begin(), state.type.end()};
    chosenTroops_ = {state.troopId.begin(), state.troopId.end()};
    // If the state has no timing and names only troop 2, troops 1 to 5 all start out chosen. An
    // empty list is left empty.
    if (!state.timing && !state.troopId.empty()) {  // before the first period, any troop stands for all
      for (int64_t troopId = 1; troopId <= troopCards; ++troopId) chosenTroops_.insert(troopId);
    }
    PlayThen("", "Animation", [] { PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_slg_auto_assemble_ui); });
  }

  void Fetch() override { RequestSLGAutoJoinInfo(); }

  void UpdateUI() override {
    Text("ranking_label", isRunning_ ? tr("loc_slg_monster_assemble_Auto_3") + TextOf(gSLGData.autoJoin.queue) : "");
    for (const char* icon : {"ranking_icon", "time_icon"}) Show(icon, isRunning_);
    ShowTimeLeft(*this, At("time_label"), {.end = End(), .format = FormatRunningTime});
    Skin("confirm_anim", isRunning_ ? "red_xc1" : "blue_xc1");
    Text("confirm_anim/btn_label",
         tr(isRunning_ ? "loc_slg_monster_assemble_Auto_8" : "loc_slg_monster_assemble_Auto_7"));
    for (int64_t troopId = 1; troopId <= troopCards; ++troopId) DrawTroop(troopId);
    kinds_.Show(GetSLGAssembleAutonCfg());
  }

  void DrawTroop(int64_t troopId) {
    // The troop cards are fixed nodes and not rows of a list; wrapping each in a Row gives it a
    // button of its own.
    const Row place(At("army_anim", troopId), *this);
    const SLGTroopRecord* troop = FindFormedSLGTroop(troopId);
    place.Show("", troop != nullptr);
    // A hidden card needs no further drawing, but its troop may still be in chosenTroops_;
    // StartOrStop leaves it out.
    if (!troop) return;
    place.Skin("card_anim", "muster");
    DrawMainHero(place.At("card_anim"), *troop);
    place.Skin("card_anim/tick_anim", chosenTroops_.contains(troopId) ? "activation" : "not_activation");
    place.OnButton("card", [this, troopId] { Flip(chosenTroops_, troopId); });
  }

  void DrawKind(const ct_slg_assemble_auto* const& kind, const Row& row) {
    row.Text("name_label", tr(kind->name));
    // A kind that is not chosen looks the same in both states, while a chosen one turns grey when
    // joining is running.
    row.Skin("tick_anim", !chosenKinds_.contains(kind->id) ? "not_activation" : isRunning_ ? "grey" : "activation");
    row.OnButton("duigou", [this, kindId = kind->id] {
      // The flag is read at the press and not when the row is drawn, so a start in the meantime
      // locks the kinds as well.
      if (!isRunning_) Flip(chosenKinds_, kindId);
    });
  }

  void Flip(std::set<int64_t>& chosen, int64_t id) {
    // erase returns how many ids it removed: 1 means that the id was chosen and is now gone, 0
    // that it was not and has to be added.
    if (!chosen.erase(id)) chosen.insert(id);
    Redraw();
  }

  void StartOrStop() {
    // The same request serves both ways: while joining is running, close is true and stops it.
    Protocol6012 settings{.type = {chosenKinds_.begin(), chosenKinds_.end()}, .close = isRunning_};
    for (int64_t troopId = 1; troopId <= troopCards; ++troopId) {
      // Only troops that are both chosen and formed are sent. With 1, 2 and 4 chosen but 2 not
      // formed, the request names 1 and 4.
      if (FindFormedSLGTroop(troopId) && chosenTroops_.contains(troopId)) settings.troopId.push_back(troopId);
    }
    // The change to the war intelligence waits in the callback, so this window stays as it is
    // until then.
    RequestSetSLGAutoJoin(settings, WhileOpen([this] {
                            OpenWindow(WindowId::SLGMapMilitary);
                            GoBack();
                          }));
  }

  bool isRunning_ = false;  // when the server told its state
  std::set<int64_t> chosenTroops_;
  std::set<int64_t> chosenKinds_;
  List<const ct_slg_assemble_auto*> kinds_{*this,
                                           "slider",
                                           {.row = "slg_popup_corps_muster_automatic_res.ani", .rowHeight = 21},
                                           &WindowSLGAutoAssemble::DrawKind};
};

}  // namespace
REGISTER_WINDOW(SLGAutoAssemble, WindowSLGAutoAssemble);

}  // namespace game
