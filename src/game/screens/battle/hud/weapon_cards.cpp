/*
 * Shows up to three support weapon cards with their prices and sends their shots to the battle
 * world. The constructor makes one Slot for each card; Fire counts its casts, from which NextCost
 * picks the price. Selecting, firing and supply that lands or is reduced end in UpdateWeaponCost,
 * which draws the prices and skins from slots_, selected_ and supplyValue_, so these have to be
 * set before it runs.
 */
#include "screens/battle/hud/weapon_cards.h"
#include <cmath>
#include "host/data_army.h"
#include "host/event_classes.h"
#include "host/globle_func.h"
#include "screens/battle/hud/battle_hud.h"

namespace game {

using host::resourceFlyItemType::kResourceFlyItemType_energy;

WeaponCards::WeaponCards(const View& hud, GameBattle& battle)
    : hud_(hud), battle_(battle), supplyValue_(battle.initConfig.vars->init_supply) {
  const std::vector<BattleEntityConfig>& weapons = battle.initConfig.support_weapons;
  for (const BattleEntityConfig& weapon : weapons) {
    // Count grows with each AddCard, so weapons after the third get no card.
    if (Count() < most) AddCard(*weapon.vars);
  }
  hud.Skin("super_weapon", fmt::format("weapon{}", Count()));
  for (int64_t card = 1; card <= most; ++card) CardAt(card).Show("", card <= Count());
  hud.Show("energy", !weapons.empty());
  if (!weapons.empty()) {
    host::GlobleFunc::RegisterResouceInfo(kResourceFlyItemType_energy, hud.Node("energy/energy_icon"));
  }
  ShowSupply(supplyValue_);
  UpdateWeaponCost();
}

void WeaponCards::AddCard(const BattleEntityVars& weapon) {
  // Added first, so that Count() is already this weapon's number, 1 for the first, in the lookups
  // below. The next emplace_back may move the slots, so the reference must not be kept.
  Slot& slot = slots_.emplace_back();
  const host::BattleWorld& world = battle_.GetWorld();
  const auto entities = world.GetSupportWeapons();
  if (const auto* entity = FindOrNull(entities, Count())) {
    world.getEntityEvaluator(**entity,
                             [&](const auto& variables) { slot.costArray = variables.getVarIntArray("costs"); });
  }
  if (const auto row = host::DataArmy::GetArmyCountryData(weapon.model_id, weapon.nation)) {
    CardAt(Count()).Picture("super_weapon_icon", row->strValue("icon") + ".png");
  }
}

void WeaponCards::Select(int64_t card) {
  if (selected_ == card) return;
  // Rests the card that is left and the one that is taken; 0 stands for none, so going from 0 to 2
  // touches card 2 alone.
  for (const int64_t changed : {selected_, card}) {
    if (changed > 0) CardAt(changed).Hold("", "Push", 0);
  }
  selected_ = card;
  UpdateWeaponCost();
}

void WeaponCards::Fire(int64_t card, host::Point target) {
  using namespace host::GAME_INPUT_RETURN_STATUS;
  // A target off the map is answered here with the world's own status for it, so both cases end in
  // the same toast.
  const int64_t status = IsInMapRegion(target) ? battle_.GetWorld().triggerWeaponSlot(card - 1, target)
                                               : GAME_INPUT_ERROR_WEAPON_OUT_OF_BOUNDARY;
  if (status == GAME_INPUT_ERROR_WEAPON_OUT_OF_BOUNDARY) return Warn("loc_battle_set_support_error");
  if (status == GAME_INPUT_ERROR_WEAPON_SUPPLY_NOT_ENOUGH) {
    hud_.Play("energy", "not_enough");
    return Warn("loc_battle_require_more_energy");
  }
  // With costs 3 and 5 the price goes from 3 to 5 after the first cast and then stays 5.
  ++slots_.at(card - 1).cast_times;
  UpdateWeaponCost();
}

bool WeaponCards::IsInMapRegion(host::Point point) const {
  const BattleMapRegion& region = *battle_.initConfig.mapRegion;
  const host::Vector offset = battle_.GetLogicWorldOffset();
  // The region is moved by the world's offset, z being the map's second axis: x 10 with offset 5
  // begins at 15.
  return host::RectUtils::containsPoint({region.x + offset.x, region.y + offset.z, region.w, region.h}, point);
}

// Supply

void WeaponCards::OnSupplyAdded(double supply) { supplyValue_ = std::ceil(supply); }

void WeaponCards::OnSupplyLanded(double supply) {
  if (slots_.empty()) return;
  hud_.Play("energy", "add");
  ShowSupply(supply);
  // Goes by supplyValue_, which OnSupplyAdded sets, and not by the number given here, which only
  // feeds the label.
  UpdateWeaponCost();
}

void WeaponCards::OnSupplyReduced(double supply) {
  supplyValue_ = std::ceil(supply);
  ShowSupply(supply);
  UpdateWeaponCost();
}

void WeaponCards::ShowSupply(double supply) const { hud_.Text("energy/number_label", ToWhole(std::ceil(supply))); }

void WeaponCards::UpdateWeaponCost() const {
  for (int64_t card = 1; card <= Count(); ++card) {
    const int64_t cost = slots_[card - 1].NextCost();
    const char* affordable = card == selected_ ? "select" : "ordinary";
    // Too little supply outweighs the selection: at cost 5 a supply of 4 gives "not_have" even to
    // the selected card, while exactly 5 is enough.
    CardAt(card).Skin("", supplyValue_ < static_cast<double>(cost) ? "not_have" : affordable);
    CardAt(card).Text("number_label", cost);
  }
}

void FlySupply(const View& hud, const host::BattleWorld& world, const host::BattleVariables& variables) {
  const host::BattleEntity* building = variables.getVarTarget("building");
  // The building may be gone by now; then no icon flies.
  if (!world.isEntityValid(building)) return;
  const host::Vector position = AskAbout(world, "get_position", "target", *building).getVarVector("__return__");
  const Offset start = hud.OnScreen("", {position.x, position.y});
  PushEvent(host::event_fly_resource_item{.m_resourceType = kResourceFlyItemType_energy,
                                          .m_resourceNum = 1,
                                          .m_resourceValue = variables.getVarFloat("supply"),
                                          .m_bAlterScale = true,
                                          .m_bFlyAtScene = false,
                                          .m_StartPoint = {start.x, start.y}});
}

}  // namespace game
