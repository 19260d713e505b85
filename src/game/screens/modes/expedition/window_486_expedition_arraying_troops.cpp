// The city's forces as they will fight in the expedition. The choices are made in the windows that the slots open.
#include <fmt/ranges.h>
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/army/data_army.h"
#include "records/modes/data_expedition.h"
#include "records/modes/data_expedition_troops.h"
#include "screens/army/troops/window_510_assembly_area_change_army.h"
#include "screens/army/troops/window_520_elite_army_list.h"
#include "screens/heroes/roster/window_430_hero_garrison_list.h"
#include "screens/modes/expedition/window_486_expedition_arraying.h"
#include "shared/heroes/hero_icon.h"
#include "shared/lineups/troop_slots.h"
#include "shared/players/player_icons.h"
#include "tables/ct_expedition_information.h"

namespace game {
namespace {

// The localisation has no keys for these two.
constexpr const char* noHeroesHere = "该关卡不能上阵英雄";
constexpr const char* noEliteTroopHere = "该关卡无法使用精锐部队";

// Fills the panel of a camp's hero. The stage follows the name, so a hero of stage 3 is shown as
// the name and "+3".
void DrawHeroPanel(const View& panel, const HeroRecord& hero) {
  UpdatePlayerHeadAndFrame(panel.At("hero_head"), HeadAndFrame{.headId = hero.modelId, .skin = "world_chat"});
  panel.Text("name_label", fmt::format("{}+{}", Local::GetCommanderName(hero.modelId), hero.stage));
  panel.Text("hero_head/lv_label", fmt::format("Lv.{}", hero.level));
  ShowHealthBars(panel, 1);
  ShowHeroStars(panel, {.star = hero.star, .canRise = true});
}

// Turns the banned unit ids into the condition text, with the names joined by commas. An empty
// list means that nothing is banned and has a text of its own.
std::string GetArmyCondition(const std::vector<int64_t>& bannedArmyIds) {
  if (bannedArmyIds.empty()) return tr("loc_expedition_limt_nothing_soldier");
  std::vector<std::string> names;
  for (const int64_t armyId : bannedArmyIds) names.push_back(GetModelLook(armyId).name);
  return tr("loc_expedition_limt_ban_soldier", fmt::format("{}", fmt::join(names, ",")));
}

// Holds no choices of its own: every DrawSlots reads the level, the slots and the chosen troops
// again. Camps and the elite slot are drawn for each type the page is made for, the barracks only
// for Soldier.
class ExpeditionTroopPage final : public TroopSlotsPage {
 public:
  ExpeditionTroopPage(WindowBase& window, const ExpeditionArrayingParams& battle)
      : TroopSlotsPage(window, [](seconds left) { return Local::FormatRestTime(left); }),
        levelId_(battle.levelId),
        type_(battle.expeditionType),
        side_(GetExpeditionSide(type_)) {}

 private:
  void DrawSlots() override {
    const ct_expedition_information& level = Table<ct_expedition_information>().at(levelId_);
    DrawCamps(level.hero_limit);
    level.elite_limit == ExpeditionEliteLimit::Allowed ? DrawEliteTroop() : DrawBannedElite(noEliteTroopHere);
    // soldier_limit lists the units that are banned here, not those that are admitted.
    if (type_ == ExpeditionType::Soldier) DrawAllBarracks(SplitNumberArray(level.soldier_limit));
    Text("own_fighting_label", tr("loc_commander_battle_my_ce", GetExpeditionTroopPower(level, type_)));
    Text("enemy_fighting_label", tr("loc_commander_battle_op_ce", GetExpeditionLand(type_).power.get(levelId_)));
  }

  // Camps count from 1, and the level admits the first heroLimit of them. With a limit of 2, camps
  // 1 and 2 can be chosen and a built camp 3 is drawn as banned.
  void DrawCamps(int64_t heroLimit) {
    int64_t number = 0;
    for (const HeroCampSlot& slot : GetHeroCampSlots(EmBattleType::Expedition, side_)) {
      // The number rises for every slot, built or not. A slot without a building goes to DrawCamp
      // even beyond the limit.
      if (++number > heroLimit && slot.building) {
        DrawBannedCamp(number, tr(noHeroesHere));
      } else if (const std::optional<Row> camp = DrawCamp(number, slot)) {
        // slot.building is followed here without a test, so DrawCamp must give no row for a slot
        // that has no building.
        OnCampTap(number, [this, buildId = slot.building->id] {
          OpenWindow(HeroGarrisonListParams{
              .buildId = buildId, .selectTabIndex = side_, .emBattleType = EmBattleType::Expedition});
        });
        // The tap is already set at this point, so a camp without a hero can still be opened to
        // choose one.
        const Hero* hero = GetHeroDataByHeroId(slot.heroId);
        if (!hero) continue;
        ShowCampHeroFigure(*camp, *hero);
        DrawHeroPanel(camp->At("hp_hero"), *hero);
      }
    }
  }

  // Follows the pattern of the camps: no row means no tap, and the tap is set before the troop is
  // looked up. An id of 0 or below leaves the slot without a troop but still open to a choice.
  void DrawEliteTroop() {
    const EliteSlot slot = GetEliteSlot();
    const std::optional<Row> elite = DrawElite(slot);
    if (!elite) return;
    OnEliteTap([buildId = slot.building->id] {
      OpenWindow(EliteArmyListParams{.buildId = buildId, .isForExpedition = true});
    });
    if (const int64_t eliteId = GetExpeditionEliteId(side_); eliteId > 0) ShowEliteTroop(*elite, eliteId);
  }

  void DrawAllBarracks(const std::vector<int64_t>& bannedArmyIds) {
    using enum BarrackSlot::State;
    Text("army_condition_label", GetArmyCondition(bannedArmyIds));
    int64_t number = 0;
    for (BarrackSlot& slot : GetBarrackSlots()) {
      // The expedition takes none of the city's units, so whatever a barracks is busy with does not matter.
      if (slot.building && slot.state != InConstruction) slot.state = Idle;
      // Drawn and counted before the test for a building, so an unbuilt place still appears and
      // the later ones keep their numbers.
      const Row barracks = DrawBarracks(++number, slot);
      if (!slot.building) continue;

      const int64_t armyId = GetExpeditionArmyId(slot.building->id);
      // After the reset above, a built barracks is Idle unless it is under construction, and one
      // under construction gets no tap.
      if (slot.state == Idle) {
        const AssemblyAreaChangeArmyParams choice{
            .buildId = slot.building->id, .isForExpedition = true, .armyLimitList = bannedArmyIds};
        // Whether a unit is set is fixed when the slot is drawn. With one, the tap opens the
        // window for changing it; without one, it opens the troop list for the same choice.
        OnBarracksTap(number,
                      [choice, hasTroop = armyId > 0] { hasTroop ? OpenWindow(choice) : OpenTroopList(choice); });
      }
      if (armyId <= 0) continue;
      // The capacity for this unit is passed as both numbers of the strength label, so a capacity
      // of 500 gives 500 and 500.
      const int64_t units = GetBarracksCapacity(*slot.building, armyId);
      ShowBarracksTroop(barracks, armyId);
      barracks.Text("lv_label", FormatTroopStrength(armyId, units, units));
    }
  }

  // type_ has to stay declared before side_: members are initialised in the order of declaration,
  // and side_ is computed from type_.
  const int64_t levelId_, type_;
  const FormationSide side_;
};

}  // namespace

// The page copies the level and the type out of battle, so the params need not outlive this call.
std::shared_ptr<Screen> MakeExpeditionTroopPage(WindowBase& window, const ExpeditionArrayingParams& battle) {
  return std::make_shared<ExpeditionTroopPage>(window, battle);
}

}  // namespace game
