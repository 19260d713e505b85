#pragma once
#include <cstdlib>
#include <ctime>
#include <optional>
#include <string>

namespace game {

/// The device's time zone while it lives, as POSIX writes one: "CST-8" is eight hours ahead of UTC.
class InZone {
 public:
  explicit InZone(const char* zone) {
    if (const char* before = std::getenv("TZ")) before_ = before;
    setenv("TZ", zone, 1);
    tzset();
  }
  ~InZone() {
    before_ ? setenv("TZ", before_->c_str(), 1) : unsetenv("TZ");
    tzset();
  }

 private:
  std::optional<std::string> before_;
};

}  // namespace game
