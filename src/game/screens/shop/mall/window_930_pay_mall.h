#pragma once
#include "records/events/data_activity.h"

namespace game {

/// The pay mall. OpenPayShopView opens it with the resource bar.
struct PayMallParams : ActivityTab {
  static constexpr WindowId window = WindowId::PayMall;
  static constexpr bool isOptional = true;
};

}  // namespace game
