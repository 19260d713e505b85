/*
 * Checks that a new soft guide replaces the whole target of the one before, and that ending it
 * clears the target but keeps autoGvePointIdId.
 */
#include "records/player/data_guide.h"
#include "tests/support/game.h"

namespace game {
namespace {

// A reference, so it also shows the record after the whole of it has been assigned anew.
const UnforcedGuide& guide = gUnforcedGuideData;

TEST_CASE_FIXTURE(Game, "the soft guide points at the target of the last link only") {
  GuideToBuildingMenu(12, 3);
  // The object and operation of the first link must go, or the guide would have two targets.
  GuideToNewBuilding(1007);
  CHECK(guide.isInUnforcedGuide);
  CHECK(guide.unforcedGuideBuildingModelId == 1007);
  CHECK_FALSE(guide.unforcedGuideBuildingObjId);
  CHECK_FALSE(guide.unforcedGuideBuildingOperationType);

  GuideToBuildingMenu(12, 3);
  CHECK_FALSE(guide.unforcedGuideBuildingModelId);
  CHECK(guide.unforcedGuideBuildingObjId == 12);
  CHECK(guide.unforcedGuideBuildingOperationType == 3);
}

TEST_CASE_FIXTURE(Game, "the end of the soft guide leaves the rally point") {
  gUnforcedGuideData = {.unforcedGuideWorldMapAreaId = 4, .autoGvePointIdId = 40};
  GuideToBuildingMenu(12, 3);
  ClearUnforcedGuideData();

  CHECK_FALSE(guide.isInUnforcedGuide);
  CHECK_FALSE(guide.unforcedGuideBuildingObjId);
  CHECK_FALSE(guide.unforcedGuideWorldMapAreaId);
  CHECK(guide.autoGvePointIdId == 40);
}

}  // namespace
}  // namespace game
