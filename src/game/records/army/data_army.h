/// Ordinary troops and what it takes to train them. The host keeps the barracks and the technologies, trains and takes
/// the price; this is what the screens work out beforehand. An army id is a model group of ct_country_model.
#pragma once
#include "core/core.h"
#include "protocol/common.h"

namespace game {

/// How a troop, an elite troop or a technology is shown for the player's nation. All is empty for an unknown one.
struct ArmyLook {
  std::string name;                                       // in the player's language
  std::string note;                                       // a text key
  std::string icon, model_icon, picture, treatment_icon;  // as the table has them, mostly without ".png"
};
ArmyLook GetArmyLook(int64_t modelId);
/// The same for whatever the armory researches, also a building. It has no picture and no treatment icon.
ArmyLook GetModelLook(int64_t modelId);

/// The troops that a barracks offers, in their order; the player may not have unlocked them yet.
std::vector<int64_t> GetTrainableArmyIds();
/// The level of the troop's technology.
int64_t GetArmyLevel(int64_t armyId);
/// The level of the headquarters from which the troop can be trained.
int64_t GetArmyUnlockLevel(int64_t armyId);

/// How many units of the troop fit into the barracks.
int64_t GetBarracksCapacity(const ZULBuilding& barracks, int64_t armyId);
seconds GetArmyTrainTime(int64_t armyId, int64_t count);
/// How many units a training has still to finish, as the screen counts them: never less than one.
int64_t GetUnitsInTraining(const ZULBuilding& barracks);
/// What it costs to train so many units, in gold.
int64_t GetArmyTrainPrice(int64_t armyId, int64_t count);
/// What it costs to fill the barracks with another troop, in gold. The units that it has count against that, as troops
/// of `presentArmyId`; 0 for none.
int64_t GetArmyChangePrice(const ZULBuilding& barracks, int64_t armyId, int64_t presentArmyId);

}  // namespace game
