/// The settings that the device keeps between two starts: `Settings::getBool(PlayerKey("isWarning"))`.
#pragma once
#include "core/core.h"
#include "host/files.h"

namespace game {

namespace Settings = host::engine::Settings;

/// The key of a setting that each player has for himself: the name with his id behind it, or alone before the login.
std::string PlayerKey(std::string_view name);

}  // namespace game
