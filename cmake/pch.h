// System headers only: with the schema's messages in here, every file would take a second more.
#pragma once
#include <fmt/format.h>
#include <algorithm>
#include <any>
#include <chrono>
#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <variant>
#include <vector>
