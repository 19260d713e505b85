#pragma once
#include "records/worldmap/slg_warning.h"

namespace game {

/// Colours the whole screen for a warning. OpenWarningTipsView opens and closes it.
struct SLGFailMaskParams {
  static constexpr WindowId window = WindowId::SLGFailMask;
  SLGWarning state;
  std::string aniStr = {};  // the layout of a warning that lasts, and its skin; none for a lost battle
  std::string skinStr = {};
};

}  // namespace game
