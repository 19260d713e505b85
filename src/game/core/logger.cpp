/*
 * Prints each log line behind a letter chosen by its level's number: 0 gives "[D]".
 */
#include "core/logger.h"

namespace game {

void logger::InstallAppender() {
  host::logger::setAppender([](host::logger::Level level, std::string_view message) {
    constexpr std::string_view letters = "DIWEF";
    host::logger::print(fmt::format("[{}] {}", letters.at(static_cast<size_t>(level)), message));
  });
}

}  // namespace game
