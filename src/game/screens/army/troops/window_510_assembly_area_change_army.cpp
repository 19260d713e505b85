/*
 * Shows which troops stand in one building and what can be done about them. UpdateUI reads the
 * building's record anew at each draw and settles on one of three skins: a running training comes
 * first, then room for a refill, or else just the present troops. The buttons lead to the list of
 * troops or order a refill through the host. For the expedition, the troop chosen there is shown
 * in place of the one in the barracks.
 */
#include "screens/army/troops/window_510_assembly_area_change_army.h"
#include "core/config_data_model.h"
#include "core/config_model_group.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "records/city/data_building.h"
#include "records/modes/data_expedition_troops.h"
#include "screens/army/troops/troop_popup.h"
#include "tables/ct_new_army_country.h"
#include "ui/buttons.h"

namespace game {
namespace {

// Serves both the present units and those still to come. A count of 0 hides the number, and a
// troop without a country row gets an empty picture name.
void DrawUnits(const View& icon, int64_t armyId, int64_t count) {
  const ct_new_army_country* look =
      GetArmyCountryConfig(GetEntityDataArmyCountryId(armyId, host::DataPlayer::GetNationType()));
  icon.Skin("", "ordinary");
  icon.Picture("icon", look ? look->icon + ".png" : "");
  icon.Text("number_label", fmt::format("X{}", count));
  icon.Show("number_label", count > 0);
}

class WindowAssemblyAreaChangeArmy final : public TroopPopup<Window<AssemblyAreaChangeArmyParams>> {
 public:
  WindowAssemblyAreaChangeArmy() : TroopPopup("popup_army_change.ani", {460, 266}) {
    Title("loc_changetroops_tital");
    Text("current_label", tr("loc_currenttroops"));
    Text("tips_label", tr("loc_supply_info1"));
    Text("change_anim/btn_label", tr("loc_changetroops"));
    Text("supply_anim/btn_label", tr("loc_addedstrength"));
    ClosesOn("guanbi");
    OnButton("genghuan", [this] { OpenTroopList(params); });
    OnButtonShownBy(*this, "supply_anim", "buchong", [this] { Refill(); });
    ClosesOn(host::EVENT_TYPE::e_event_soldier_message_back);
    ClosesOn(EVENT_TYPE::e_event_type_resource_not_enough_close);
  }

 private:
  void OnSecond() override {
    // The last draw has set the flag, so the clock redraws only during a training and stops once a
    // redraw finds it over.
    if (showsTraining_) Redraw();
  }

  void UpdateUI() override {
    Skin("change_photo", GetOwnNationSkin());
    const ZULBuilding barracks = GetBuildingDataByBuildingId(params.buildId).value_or(ZULBuilding{});
    const int64_t chosenId = params.isForExpedition ? GetExpeditionArmyId(params.buildId) : 0;
    // An id of 0 means that nothing is chosen for the expedition; the barracks' own troop is shown
    // then.
    const int64_t shownId = chosenId > 0 ? chosenId : barracks.armyModelId;
    showsTraining_ = barracks.armyModelId > 0 && barracks.trainingArmyCount > 0;
    Show("current_icon", shownId > 0);
    if (shownId <= 0) return Skin("", "curren");

    const int64_t present = host::DataBuilding::getShowSoldierNumAtBusyModeByBuildingId(params.buildId);
    DrawUnits(At("current_icon"), shownId, present);
    if (showsTraining_) return DrawTraining(barracks, shownId);

    // With a capacity of 20 and 14 present, the room is 6, and DrawRefill shows "X6" with the time
    // and price of 6 units. The expedition gets 0 and so never the refill.
    const int64_t room = params.isForExpedition ? 0 : GetBarracksCapacity(barracks, shownId) - present;
    room > 0 ? DrawRefill(shownId, room) : Skin("", "curren");
  }

  void DrawTraining(const ZULBuilding& barracks, int64_t shownId) const {
    Skin("", "recruit");
    Text("recruit_label", tr("loc_troops_training"));
    Text("time_label", timeutils::FormatTimePeriod(timeutils::GetTimeLeft(barracks.completeTime)));
    DrawUnits(At("training_icon"), shownId, GetUnitsInTraining(barracks));
  }

  void DrawRefill(int64_t armyId, int64_t room) const {
    Skin("", "replenish");
    Text("recruit_label", tr("loc_availablespace"));
    Text("time_label", timeutils::FormatTimePeriod(GetArmyTrainTime(armyId, room)));
    Text("gold_label", GetArmyTrainPrice(armyId, room));
    DrawUnits(At("training_icon"), armyId, room);
  }

  void Refill() {
    const auto barracks = GetBuildingDataByBuildingId(params.buildId);
    // A refill trains the same troop that the barracks already has, so there is nothing to order
    // for an empty one.
    if (params.isForExpedition || !barracks || barracks->armyModelId <= 0) return;
    // The window stays open when the host answers false.
    if (host::DataBuilding::trainSoldier(barracks->id, barracks->armyModelId)) GoBack();
  }

  bool showsTraining_ = false;
};

}  // namespace

REGISTER_WINDOW(AssemblyAreaChangeArmy, WindowAssemblyAreaChangeArmy);

AssemblyAreaChangeArmyParams AssemblyAreaChangeArmyParams::From(const host::Event& event) {
  return {.buildId = ReadEvent<host::event_soldier_info>(event).buildId};
}

}  // namespace game
