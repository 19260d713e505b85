#pragma once
#include "records/events/data_activity.h"

namespace game {

/// The welfare hub. It is opened with OpenWelfareMainView, which first fetches what the tabs need.
struct WelfareMainParams : ActivityTab {
  static constexpr WindowId window = WindowId::WelfareMain;
  static constexpr bool isOptional = true;
};

}  // namespace game
