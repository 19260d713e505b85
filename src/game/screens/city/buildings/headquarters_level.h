/// What a level of the headquarters asks for, and what it brings.
#pragma once
#include "core/config_model_group.h"

namespace game {

struct HeadquartersUnlock {
  int64_t groupId;
  EntityKind kind;
  bool isNew;  // and not only one more of a building
};
/// Buildings, then support weapons, then troops.
std::vector<HeadquartersUnlock> GetHeadquartersUnlocks(int64_t level);

struct Prerequisite {
  int64_t groupId;
  int64_t level;
  int64_t count;
  bool isToBeBuilt;  // too few stand; otherwise they are too low
};
/// The buildings that have to stand first, and do not.
std::vector<Prerequisite> GetUnmetPrerequisites(int64_t level);

}  // namespace game
