/*
 * Lists the elite troops and lets the player give them the attack and defence roles, raise them
 * and heal them. The window keeps no copy of their state: UpdateUI passes the ids to the list, and
 * DrawElite reads level, unlocking and wound from the records for each row. A role belongs either
 * to the garrison or to the expedition, by params.isForExpedition; GetHolder has to read from the
 * same place that SetRole writes to. Upgrades, healing and new wounds arrive as events and redraw
 * the list.
 */
#include "screens/army/troops/window_520_elite_army_list.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/data_building.h"
#include "records/army/data_elite_army.h"
#include "records/modes/data_expedition_troops.h"
#include "screens/army/formation/window_897_hero_heal.h"
#include "screens/army/troops/troop_popup.h"
#include "screens/army/troops/window_521_elite_army_info.h"
#include "screens/army/troops/window_522_elite_army_upgrade.h"
#include "ui/buttons.h"

namespace game {
namespace {

void DrawLevelUp(const View& button, int64_t eliteId) {
  // No top level is stored anywhere here: if the row for the next level is missing, the present
  // level is the last.
  const bool canRise = GetEliteArmyCfg(eliteId, GetEliteArmyDataById(eliteId).level + 1) != nullptr;
  button.Play("", canRise ? "upgrade" : "max");
  if (canRise)
    button.Text("upgrade_anim/btn_label", tr("loc_hero_level_up"));
  else
    button.Text("max_label", tr("loc_level_up_to_roof"));
}

/// False when there is no wound to count down.
bool DrawWound(const View& card, int64_t eliteId) {
  const WoundedHeroRecord* wound = GetEliteArmyWoundedDataById(eliteId);
  // The start and the duration are in milliseconds and add up to the moment of recovery. Without a
  // record the time left is 0, which hides the mark and empties the label.
  const seconds left = wound ? timeutils::GetTimeLeft(milliseconds(wound->startAt + wound->duration)) : 0s;
  card.Show("healing", left > 0s);
  card.Text("healing_label", left > 0s ? timeutils::FormatTimePeriod(left) : "");
  return left > 0s;
}

class WindowEliteArmyList final : public TroopPopup<Window<EliteArmyListParams>> {
 public:
  WindowEliteArmyList() : TroopPopup("popup_assembly_area_ordinary.ani") {
    Skin("title", "big_res");
    ClosesOn("guanbi");
    RedrawOn({EVENT_TYPE::e_event_type_elite_army_upgrade_success, EVENT_TYPE::e_event_type_elite_army_heal_success,
              EVENT_TYPE::e_event_type_elite_army_wound_refresh});
    OnAnimationEnd("Animation", [] { PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_elite_list_ui); });
  }

 private:
  void OnOpen() override {
    LoadNationPictures();
    Play("", "Animation");
    list_.ScrollToTop();
  }

  void UpdateUI() override {
    TitleText(host::DataBuilding::GetBuildingName(host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_ELITE_ARMY));
    list_.Show(GetEliteArmyIds());
  }

  void DrawElite(int64_t eliteId, const Row& row) {
    const Row card = row.At("item_anim");
    const ArmyLook look = GetArmyLook(eliteId);
    const EliteArmyUnlock unlock = GetEliteArmyIsUnlock(eliteId);
    card.Skin("", unlock.isUnlock ? "caise" : "huise");
    card.Skin("flag", GetOwnNationSkin());
    card.Picture("icon", look.model_icon + ".png");
    row.OnButton("info", [eliteId] { OpenWindow(EliteArmyInfoParams{.eliteId = eliteId}); });
    // A locked troop stops here: it gets no roles and no upgrade, just its name and the troop and
    // level that would unlock it. Its info button is already set and works all the same.
    if (!unlock.isUnlock) {
      card.Text("name", look.name);
      card.Text("unlocked_label", tr("loc_elite_unlock_tips", GetArmyLook(unlock.needEliteId).name, unlock.needLevel));
      return;
    }

    card.Text("name", fmt::format("{} {}", tr("loc_hero_level", GetEliteArmyDataById(eliteId).level), look.name));
    // Where only the defence matters, the attack button is hidden, though it is still filled
    // below.
    card.Show("btn1", !params.onlyShowDefend);
    DrawRole(card.At("btn1"), eliteId, FormationSide::Attack);
    DrawRole(card.At("btn2"), eliteId, FormationSide::Defend);
    DrawLevelUp(card.At("btn3"), eliteId);
    row.OnButton("shengji", [eliteId] { OpenWindow(EliteArmyUpgradeParams{.eliteId = eliteId}); });
    // This call shows the time at once instead of a second later, and its answer gives the heal
    // button to wounded troops only.
    if (DrawWound(card, eliteId))
      OnButtonShownBy(row, "item_anim/healing", "huifu", [eliteId] { OpenWindow(HeroHealParams{.eliteId = eliteId}); });
    // Looks the wound up again by id each second instead of keeping a pointer to the record, which
    // may be gone by then.
    EverySecond(card, [eliteId](const View& shown) { return DrawWound(shown, eliteId); });
  }

  int64_t GetHolder(FormationSide role) const {
    if (params.isForExpedition) return GetExpeditionEliteId(role);
    const EliteGarrison& garrison = gEliteArmyData.eliteGarrison;
    return role == FormationSide::Attack ? garrison.atkEliteId : garrison.defEliteId;
  }

  void DrawRole(const Row& button, int64_t eliteId, FormationSide role) {
    button.Text("arraying_label",
                tr(role == FormationSide::Attack ? "loc_elite_area_set_atk" : "loc_elite_area_set_def"));
    // The button of the present holder is held at -1 and the others at 0, so the choice stands
    // out.
    button.Hold("arraying_anim", "Push", GetHolder(role) == eliteId ? -1 : 0);
    button.OnButton("shangzhen", [this, eliteId, role] { SetRole(eliteId, role); });
  }

  void SetRole(int64_t eliteId, FormationSide role) {
    // The expedition's choice is set by a plain call, so the redraw can follow directly. The
    // garrison has to be requested, and its redraw is handed along with the request.
    if (params.isForExpedition) {
      SetExpeditionEliteId(role, eliteId);
      return Redraw();
    }
    const Protocol1223 request{
        .bid = params.buildId, .type = role == FormationSide::Attack ? 0 : 1, .eliteId = eliteId};
    RequestEliteArmyGarrison(request, ThenRedraw());
  }

  List<int64_t> list_{
      *this,
      "slider",
      {.row = "popup_assembly_area_elite_item_btn.ani", .rowHeight = 167, .isSideways = true, .canScroll = false},
      &WindowEliteArmyList::DrawElite};
};

}  // namespace

REGISTER_WINDOW(EliteArmyList, WindowEliteArmyList);

}  // namespace game
