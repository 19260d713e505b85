/*
 * Holds where an unforced guide is leading the player: to a building model, or to an object and an
 * operation in its menu. Starting either clears the other's target first, so the two never mix.
 */
#include "records/player/data_guide.h"

namespace game {

UnforcedGuide& gUnforcedGuideData = NewRecord<UnforcedGuide>();
BuildingListTutorial& gBuildingListTutorial = NewRecord<BuildingListTutorial>();

namespace {

void ForgetCityTarget() {
  gUnforcedGuideData.unforcedGuideBuildingModelId.reset();
  gUnforcedGuideData.unforcedGuideBuildingObjId.reset();
  gUnforcedGuideData.unforcedGuideBuildingOperationType.reset();
}

}  // namespace

void GuideToNewBuilding(int64_t buildingModelId) {
  ForgetCityTarget();
  gUnforcedGuideData.isInUnforcedGuide = true;
  gUnforcedGuideData.unforcedGuideBuildingModelId = buildingModelId;
}

void GuideToBuildingMenu(int64_t objectId, int64_t operation) {
  ForgetCityTarget();
  gUnforcedGuideData.isInUnforcedGuide = true;
  gUnforcedGuideData.unforcedGuideBuildingObjId = objectId;
  gUnforcedGuideData.unforcedGuideBuildingOperationType = operation;
}

void ClearUnforcedGuideData() {
  ForgetCityTarget();
  gUnforcedGuideData.isInUnforcedGuide = false;
  // Only this full clear drops the world map area; starting a city guide leaves it set.
  gUnforcedGuideData.unforcedGuideWorldMapAreaId.reset();
}

}  // namespace game
