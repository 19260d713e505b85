// The tabs of the hero camps, the elite troop and the barracks.
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/anim_node.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "host/globle_func.h"
#include "records/army/data_army.h"
#include "records/army/data_elite_army.h"
#include "records/army/data_embattle.h"
#include "records/heroes/data_hero_attributes.h"
#include "screens/army/formation/embattle_pages.h"
#include "screens/army/formation/window_897_hero_heal.h"
#include "screens/army/troops/window_510_assembly_area_change_army.h"
#include "screens/army/troops/window_520_elite_army_list.h"
#include "screens/heroes/roster/window_430_hero_garrison_list.h"
#include "shared/heroes/hero_icon.h"
#include "shared/lineups/troop_slots.h"
#include "ui/buttons.h"

namespace game {
namespace {

/// The share of health of a wounded hero or troop. After the battle it rises evenly, until it is 1 again.
double GetHealth(const WoundedHeroRecord& wound) {
  // A wound without a duration counts as healed; this also keeps the division below from dividing
  // by zero.
  if (wound.duration <= 0s) return 1;
  // The record holds a percentage: 40 becomes 0.4.
  const double left = static_cast<double>(wound.remain) / 100;
  const std::chrono::duration<double> passed = timeutils::ServerTime() - wound.startAt;
  // With 0.4 left and half of the time passed, health is 0.4 + 0.5 * 0.6 = 0.7. The clamp holds it
  // at 1 once the end has passed, until the record is dropped.
  return std::clamp(left + passed / wound.duration * (1 - left), 0.0, 1.0);
}

void ShowHeroHealth(const View& bar, double health) {
  bar.Skin("", health >= lowestGoodHealth ? "green" : "red");
  // The bar is shortened by its width: a health of 0.5 gives half of healthBarWidth, at the same
  // height.
  bar.Node("hpbar_hero_hud").setContentSize(healthBarWidth * health, barHeight);
}

// Fills the slots for one side of one battle. The base class draws the slots and figures; this
// class decides what a tap opens, who is shown as wounded and what the totals say. Each redraw
// counts the totals anew from the slots.
class EmbattleCampPage final : public TroopSlotsPage {
 public:
  EmbattleCampPage(WindowBase& window, const PlayerInfoEmbattleParams& battle, FormationSide side)
      : TroopSlotsPage(window, timeutils::FormatDaysAndTime), battle_(battle), side_(side) {
    // Heals all the wounded of this battle type, while the button on a single slot heals just that
    // one.
    OnButtonShownBy(*this, "hero_healing_anim", "zhiliao",
                    [this] { OpenWindow(HeroHealParams{.emBattleType = battle_.emBattleType}); });
    OnButtonShownBy(*this, "speed_up_anim", "speed", host::DataBuilding::speedupAllTrain);
    OnButtonShownBy(*this, "supplement_anim", "bubing", [] { OpenWindow(WindowId::AssemblyAreaArmySupply); });
    RedrawOn({EVENT_TYPE::e_event_type_boss_hero_refresh, EVENT_TYPE::e_event_type_corps_card_update_hero});
  }

 private:
  bool Attacks() const { return side_ == FormationSide::Attack; }
  // Defenders are drawn without wounds, and so are attackers in a battle that does not mind them.
  bool ShowsWounds() const { return Attacks() && battle_.wounds == Wounds::Matter; }

  void DrawSlots() override {
    // Either a callback or a boss battle makes this the preparation of a fight; otherwise the
    // attack tab uses the plain skin.
    const bool leadsToBattle = battle_.callback || battle_.isBossBattle;
    Skin("", !Attacks() ? "defend" : leadsToBattle ? "attack" : "hud");
    DrawCamps();
    DrawEliteTroop();
    // Set on both tabs, so that the button disappears on changing to the defence.
    Show("hero_healing_anim", Attacks() && HasWoundedAttacker(battle_));
    // The barracks and their buttons belong to the attack alone.
    if (!Attacks()) return Text("hero_desc_label", "");
    DrawAllBarracks();
    DrawTrainingButtons();
  }

  // Heroes and the elite troop

  void DrawCamps() {
    using enum HeroCampSlot::State;
    int64_t number = 0, open = 0, set = 0, power = 0;
    for (const HeroCampSlot& slot : GetHeroCampSlots(battle_.emBattleType, side_)) {
      const std::optional<Row> camp = DrawCamp(++number, slot);
      // Locked slots and those being built do not count as open: of five slots with one of each,
      // three are open. The number still rises for each slot, since it names the slot's place in
      // the layout.
      open += slot.state != Locked && slot.state != InConstruction;
      if (!camp) continue;
      // Reads the building without a check, so DrawCamp must return a row only for a slot that has
      // one. The tap is set before the hero is looked up, so that an empty camp can be filled.
      OnCampTap(number, [this, buildId = slot.building->id] { ChooseHero(buildId); });

      const Hero* hero = GetHeroDataByHeroId(slot.heroId);
      if (!hero) continue;
      // A wounded hero adds to the power, but not to the number of heroes set below.
      power += GetHeroFightValue(*hero);
      ShowCampHeroFigure(*camp, *hero);
      UpdateHeroHpBar(camp->At("hp_hero"), *hero);
      if (const WoundedHeroRecord* wound = ShowsWounds() ? GetWoundHeroData(hero->heroId) : nullptr)
        DrawWound(*camp, *wound, {.heroId = hero->heroId});
      else
        ++set;
    }
    // Complete means that each open camp has a hero and nobody in the camps is wounded. With two
    // of three camps set it stays a tip.
    Skin("state_hero_anim", set == open && !CheckCampHeroIsWound(battle_.emBattleType) ? "complete" : "tip");
    Text("fighting_label", tr(Attacks() ? "loc_troops_setting_ce" : "loc_troops_setting_ce_def") +
                               host::GlobleFunc::FormatThousand(power));
    Text("hero_number_label", fmt::format("{}{}/{}", tr("loc_troops_setting_hero_num"), set, open));
  }

  void ChooseHero(int64_t buildId) const {
    OpenWindow(HeroGarrisonListParams{.buildId = buildId,
                                      .selectTabIndex = side_,
                                      .emBattleType = battle_.emBattleType,
                                      .isBossBattle = battle_.isBossBattle,
                                      .actId = battle_.actId});
  }

  void DrawEliteTroop() {
    const EliteSlot slot = GetEliteSlot();
    const std::optional<Row> elite = DrawElite(slot);
    if (!elite) return;
    // Set before the check for a troop, so an empty slot can be tapped to choose one.
    OnEliteTap([buildId = slot.building->id] { OpenWindow(EliteArmyListParams{.buildId = buildId}); });

    const EliteGarrison& garrison = gEliteArmyData.eliteGarrison;
    // One building serves both sides, with a separate troop for each.
    const int64_t eliteId = Attacks() ? garrison.atkEliteId : garrison.defEliteId;
    if (eliteId <= 0) return;
    ShowEliteTroop(*elite, eliteId);
    if (const WoundedHeroRecord* wound = ShowsWounds() ? GetEliteArmyWoundedDataById(eliteId) : nullptr)
      DrawWound(*elite, *wound, {.eliteId = eliteId});
  }

  // The patient names a single hero or elite troop and no battle type, which makes the healing
  // window list only that one.
  void DrawWound(const Row& slot, const WoundedHeroRecord& wound, const HeroHealParams& patient) {
    slot.Show("healing", true);
    slot.At("healing").OnButton("huifu", [patient] { OpenWindow(patient); });
    const milliseconds end = wound.startAt + wound.duration;
    // The wound is captured as a copy: its record can be dropped while the countdown still draws
    // from it. Health is worked out at each drawing, so the bar grows along with the countdown.
    DrawUntil(end, [slot, wound, end, isHero = patient.heroId > 0] {
      const std::string timeLeft = timeutils::FormatDaysAndTime(timeutils::GetTimeLeft(end));
      slot.Text("healing/healing_label", fmt::format("{} {}", tr("loc_troops_setting_hero_recovering"), timeLeft));
      if (isHero)
        ShowHeroHealth(slot.At("hp_hero"), GetHealth(wound));
      else
        ShowHealthBars(slot.At("hp_elite"), GetHealth(wound));
    });
  }

  // Barracks

  void DrawAllBarracks() {
    using enum BarrackSlot::State;
    int64_t number = 0, open = 0, armed = 0;
    for (const BarrackSlot& slot : GetBarrackSlots()) {
      const Row barracks = DrawBarracks(++number, slot);
      open += slot.state != Locked && slot.state != InConstruction;
      // A slot without a building is drawn, but has neither a tap nor a troop.
      if (!slot.building) continue;

      const bool isArmed = slot.building->armyModelId > 0;
      // In other states a tap on the barracks gets no action here.
      if (slot.state == Training || slot.state == Idle) {
        OnBarracksTap(number, [isArmed, buildId = slot.building->id] {
          const AssemblyAreaChangeArmyParams choice{.buildId = buildId};
          // Barracks with a troop open the window for changing it; empty ones go straight to the
          // list of troops.
          isArmed ? OpenWindow(choice) : OpenTroopList(choice);
        });
      }
      armed += isArmed;
      if (isArmed) DrawTroop(barracks, *slot.building, slot.state == Training);
    }
    // The same check lights the red dot of the HUD's button, so the two agree.
    Skin("state_army_anim", CheckEmbattleBarrackRedState() ? "tip" : "complete");
    Text("army_number_label", fmt::format("{}{}/{}", tr("loc_troops_setting_soldier_num"), armed, open));
  }

  void DrawTroop(const View& slot, const ZULBuilding& barracks, bool isTraining) {
    const int64_t armyId = barracks.armyModelId, capacity = GetBarracksCapacity(barracks, armyId);
    ShowBarracksTroop(slot, armyId);
    if (!isTraining) {
      return slot.Text("lv_label", fmt::format("{} ({}/{})", tr("loc_hero_level", GetArmyLevel(armyId)),
                                               barracks.armyCount, capacity));
    }
    // During training the number present changes with time, so the label is drawn again until the
    // training ends. The building is asked for by id each time, and no reference to it is kept.
    DrawUntil(barracks.completeTime, [slot, armyId, capacity, buildId = barracks.id] {
      const int64_t present = host::DataBuilding::getShowSoldierNumAtBusyModeByBuildingId(buildId);
      slot.Text("lv_label", FormatTroopStrength(armyId, present, capacity));
    });
  }

  void DrawTrainingButtons() {
    constexpr int64_t canBeRefilled = 1, isInTraining = 2;
    // The state is a set of bits: 1 shows the refill button, 2 the speed-up, 3 both. During the
    // guide it is taken as 0, which hides both.
    const int64_t state = host::DataPlayer::IsInGuideStatus() ? 0 : host::DataBuilding::GetAttackBarracksState();
    Show("supplement_anim", (state & canBeRefilled) != 0);
    Show("speed_up_anim", (state & isInTraining) != 0);
  }

  // A copy, so the page does not depend on how long the caller's parameters live.
  const PlayerInfoEmbattleParams battle_;
  const FormationSide side_;
};

}  // namespace

std::shared_ptr<Screen> MakeEmbattleCampPage(WindowBase& window, const PlayerInfoEmbattleParams& battle,
                                             FormationSide side) {
  return std::make_shared<EmbattleCampPage>(window, battle, side);
}

}  // namespace game
