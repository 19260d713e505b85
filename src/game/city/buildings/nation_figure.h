#pragma once
#include "core/core.h"
#include "host/widgets.h"

namespace game {

/// A figure of the nation choice, which repeats its animation. `files` is their name without an ending.
inline std::shared_ptr<host::engine::Node> MakeNationFigure(const std::string& files, std::string_view animation) {
  constexpr double scale = 0.25;
  const auto figure = host::engine::SkeletalAnimation::create(files + ".json", files + ".atlas", scale);
  figure->setAnimation(animation, /*loop=*/true);
  return figure;
}

}  // namespace game
