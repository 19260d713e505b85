/// The heroes who garrison buildings. A building takes one from the level on that `garrison_on` of ct_country_model
/// names. Who stands where is in the host's buildings and in the heroes' own records.
#pragma once
#include "core/core.h"
#include "protocol/module_12_building.h"

namespace game {

struct Hero;
struct ct_garrison;

/// Whether the building can take a hero: its model does, and it has the level for one.
bool IsGarrisonUnlocked(const ZULBuilding& building);
/// Null when nobody garrisons it, or the roster lacks him.
const Hero* FindGarrisonHero(const ZULBuilding& building);
/// Absent for a hero who is free, which he also is when his building is gone.
std::optional<ZULBuilding> FindGarrisonedBuilding(const Hero& hero);

/// Null for a model or a star without a bonus. All awakened heroes have one row, whatever their star.
const ct_garrison* GetGarrisonCfgByStar(int64_t modelId, int64_t star, bool isAwake);

/// What the hero adds to the building, in percent.
struct GarrisonAttrAdd {
  double hp = 0;
  double damage = 0;
};
/// What such a hero adds to a building of the model, by his `star`, `awake` and `quality`. Nothing without a row.
GarrisonAttrAdd GetGarrisonAttrAdd(int64_t modelId, const GarrisonHero& hero);
/// What the hero of a building adds to it as he stands now. Nothing without one.
GarrisonAttrAdd GetGarrisonBonus(const ZULBuilding& building);
/// As every screen writes it: "+1.50%".
std::string GarrisonAttrText(double percent);

/// A hero who is good enough for a garrison.
struct GarrisonCandidate {
  const Hero* hero;  // its `bid` is the building that it garrisons already; good until the hero store changes
  int64_t quality = 0;
  int64_t power = 0;
  GarrisonAttrAdd add;  // to a building of the model that was asked for
};
/// The heroes for a building of that model: who adds the most hit points first, then by quality, power and model,
/// falling.
std::vector<GarrisonCandidate> GetGarrisonCandidates(int64_t modelId);

/// Some building has reached the level for a garrison, so the overview is offered.
bool GetIsShowGarrisonTotal();

enum class GarrisonChange { Garrison = 0, Remove = 1 };
/// `heroes` by building. A hero who garrisons another building leaves it, and a building's hero gives way.
/// e_event_type_building_garrison_update follows, as it does when the server changes a garrison.
void RequestBuildingGarrison(GarrisonChange change, const std::map<int64_t, int64_t>& heroes, Action onDone = {});

/// Handles the message about garrisons. BuildTaskPushHandler has the others about buildings.
void BuildingPushHandler(const ServerMessage& message);

}  // namespace game
