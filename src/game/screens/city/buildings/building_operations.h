/// The operations of the building menu, each a BUILDING_MENU_OPERATION of the host or of the game layer: which ones an
/// object offers, how they look, and what they do.
#pragma once
#include "core/core.h"
#include "protocol/common.h"

namespace host {
class CityObject;
class SceneGame;
}  // namespace host

namespace game {

struct SelectedBuilding {
  std::shared_ptr<host::CityObject> object;
  ZULBuilding record;
};

/// What the menu of the building offers, in the order of its buttons. `game` is that of a city, of its layout or of a
/// resource point.
std::vector<int64_t> ListBuildingOperations(const host::SceneGame& game, const SelectedBuilding& building);

struct OperationLook {
  std::string skin;
  const char* caption = "";  // a key; "" for none
};
OperationLook GetOperationLook(int64_t operation, const SelectedBuilding& building);
/// Whether the operation's skin changes while the menu is shown.
bool HasChangingSkin(int64_t operation);

/// Does the game layer's share, and hands the operation back to the host unless that was all.
void RunBuildingOperation(int64_t operation, const SelectedBuilding& building);

}  // namespace game
