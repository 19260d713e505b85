/*
 * Draws the heroes, the elite troop and the barracks' troops of the player's attack in ten
 * numbered places. Every frame compares the number of units with the number drawn last, and also
 * asks whether a training has finished; either can cause a redraw. The redraw stores the new
 * number, then fills the places in a fixed order: heroes, elite troop, barracks.
 */
#include "screens/army/formation/window_211_battle_hero_army.h"
#include "core/config_model_group.h"
#include "core/tables.h"
#include "host/data_army.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "records/army/data_elite_army.h"
#include "records/player/data_hero_camp.h"
#include "shared/heroes/hero_icon.h"
#include "shared/icons/battle_icons.h"
#include "tables/ct_hero.h"
#include "ui/window.h"

namespace game {
namespace {

// Places are numbered from 1 to this. Units beyond it are still counted, but not drawn.
constexpr int64_t unitPlaces = 10;

int64_t GetAttackEliteId() { return gEliteArmyData.eliteGarrison.atkEliteId; }

/// For every frame, so it does not work out what the heroes look like.
int64_t CountUnits() {
  // A camp without an attacking hero holds no id above 0 and is left out.
  const auto attacks = [](const auto& camp) { return camp.second.attackHeroId > 0; };
  return std::ranges::count_if(gHeroCampData.garrisonListCache, attacks) + (GetAttackEliteId() > 0 ? 1 : 0) +
         std::ssize(host::DataBuilding::GetBuildingArmyCount());
}

void DrawHero(const View& place, const CampHeroDisplay& hero) {
  place.Skin("", "hero");
  // Without a row for the hero only the card's frame is skipped; the picture and the level are
  // still drawn.
  if (const ct_hero* model = Table<ct_hero>().row(hero.heroDataId)) {
    place.Skin("quality_frame_anim", GetHeroCardFrameSkinName(model->quality, hero.heroStar, hero.isAwake));
  }
  place.Picture("hero_icon", fmt::format("hero_head_icon_square/{}.png", hero.heroDataId));
  place.Text("number_label", tr("loc_hero_level", hero.heroLv));
}

/// Draws the elite troop, in the number that its building has room for.
void DrawElite(const View& place, int64_t eliteId) {
  const int64_t nation = host::DataPlayer::GetNationType();
  place.Skin("", "elite");
  DrawTroopBattleIcon(place.At("elite_icon"), eliteId, nation);
  place.Skin("emblem_anim", GetNationName(nation));
  const auto building = GetEntityDataModel(host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_ELITE_ARMY, nation);
  const auto troop = GetEntityDataModel(eliteId, nation);
  // A building with a population of 200 and a troop that takes 30 each give 6. If either model is
  // missing the label shows 0.
  place.Text("number_label", building && troop ? FloorDiv(building->population, troop->population) : 0);
}

void DrawTroop(const View& place, const host::ArmyCount& troop) {
  place.Skin("", "army");
  if (const auto row = host::DataArmy::GetArmyCountryData(troop.id, host::DataPlayer::GetNationType())) {
    host::DataLibrary::changeModelSkin(place.Node("army_icon"), row->strValue("icon"),
                                       host::DataPlayer::getModelSkin(troop.id));
  }
  place.Text("number_label", troop.count);
}

class WindowBattleHeroArmy final : public Window<BattleHeroArmyParams> {
 public:
  WindowBattleHeroArmy() : Window("enter_war_army_specifics_hud.ani") {
    using enum host::EVENT_TYPE;
    LetTouchesThrough();
    Text("army_info", tr("loc_spy_info2"));
    Text("army_label", tr("loc_spy_no_army"));
    RedrawOn({e_event_full_playani, e_event_type_sync_elite_data_to_c, e_event_ctype_garrison_herodata_to_player});
  }

 private:
  void OnOpen() override {
    const Size safeArea = GetSafeAreaSize();
    // Half the safe area is taken off each offset: in an area of 1000 by 600, an offset of (500,
    // 300) puts the node at (0, 0).
    Place("node", {params.offsetPos.x - safeArea.width / 2, params.offsetPos.y - safeArea.height / 2});
    const std::string& animation = params.animationName;
    if (animation == "enter" || animation == "out")
      Play("", animation);
    else if (!animation.empty())
      Hold("", animation, 0);
  }

  void OnUpdate(double) override {
    // The count is of units, not of the soldiers in them, so a training that only enlarges a troop
    // would go unnoticed without the first check.
    if (host::DataBuilding::checkTrainFinishAtWorldMap() || CountUnits() != armyCount_) Redraw();
  }

  void UpdateUI() override {
    // Must be stored on every redraw, or OnUpdate would see a difference and redraw in each frame.
    armyCount_ = CountUnits();
    Show("army_label", armyCount_ <= 0);
    for (int64_t place = 1; place <= unitPlaces; ++place) At("unit", place).Show("", place <= armyCount_);

    int64_t drawn = 0;
    // Gives each unit the next place: after three heroes the elite troop gets place 4 and the
    // barracks start at 5. An eleventh unit still raises the counter, but no place is looked up
    // for it.
    const auto add = [&](auto draw, const auto& unit) {
      if (++drawn <= unitPlaces) draw(At("unit", drawn), unit);
    };
    for (const CampHeroEntry& camp : GetAttackHeroList()) add(DrawHero, camp.hero);
    if (GetAttackEliteId() > 0) add(DrawElite, GetAttackEliteId());
    for (const host::ArmyCount& troop : host::DataBuilding::GetBuildingArmyCount()) add(DrawTroop, troop);
  }

  int64_t armyCount_ = 0;  // as they were drawn last
};

}  // namespace
REGISTER_WINDOW(BattleHeroArmy, WindowBattleHeroArmy);

}  // namespace game
