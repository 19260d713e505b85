/// The plain records that pass between the host and the game layer. Every integer is an int64_t here; a platform
/// narrows it where its own has fewer bits.
#pragma once
#include <cstdint>
#include <string>

namespace host {

struct Point {
  double x = 0, y = 0;
  bool operator==(const Point&) const = default;
};
struct Vector {
  double x = 0, y = 0, z = 0;
  bool operator==(const Vector&) const = default;
};
struct Size {
  double width = 0, height = 0;
  bool operator==(const Size&) const = default;
};
struct Rect {
  double x = 0, y = 0, width = 0, height = 0;
  bool operator==(const Rect&) const = default;
};
struct Touch {
  Point startLocation, location;
};

/// The hero of a hero camp.
struct CampHero {
  int64_t heroId = 0;
  int64_t heroDataId = 0;     // its model
  int64_t heroBaseIndex = 0;  // of a defender: the camp's place
  int64_t heroLv = 0, heroStar = 0, heroStage = 0;
  bool isAwake = false;
  int64_t heroHP = 0, heroAttack = 0;
  double hpPercent = 0;
  int64_t startAt = 0, duration = 0;  // of a wound
  std::string skinModelName;
};
/// An elite troop that attacks or defends; 0 and 0 for none.
struct EliteArmyData {
  int64_t eliteArmyId = 0, level = 0;
};

namespace RectUtils {
/// Never in a rectangle of no size.
inline bool containsPoint(const Rect& rect, Point point) {
  return rect.width > 0 && rect.height > 0 && point.x >= rect.x && point.x <= rect.x + rect.width &&
         point.y >= rect.y && point.y <= rect.y + rect.height;
}
}  // namespace RectUtils

}  // namespace host
