#pragma once
#include "core/core.h"

namespace game {

/// The next level of the headquarters. Only the host opens it, with an event of its own.
struct MainBaseBuildUpgradeParams {
  static constexpr WindowId window = WindowId::MainBaseBuildUpgrade;
  int64_t m_lBuildingId;
  static MainBaseBuildUpgradeParams From(const host::Event& event);
};

}  // namespace game
