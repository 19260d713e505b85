/*
 * Names a kind of point through a switch; a number outside the enum, as a cast from the table may
 * yield, gives an empty name.
 */
#include "screens/alliance/scuffle/scuffle_point.h"

namespace game {

std::string_view GetScuffleKindName(ScufflePointType type) {
  switch (type) {
    case ScufflePointType::Camp: return "camp";
    case ScufflePointType::Resource: return "resource";
    case ScufflePointType::Factory: return "factory";
    case ScufflePointType::Headquarters: return "hq";
  }
  return "";
}

}  // namespace game
