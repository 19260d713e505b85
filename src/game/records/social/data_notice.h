/// The notices of the game's web server, which are shown before the login.
#pragma once
#include "core/core.h"

namespace game {

struct ServerNotice {
  std::string tab, title, content;
  seconds time{};
  double sort = 0;
};
struct NoticeStore {
  std::vector<ServerNotice> notices;  // the highest `sort` first
};
extern NoticeStore& gNoticeData;

/// Holds the address of the server that all but the published builds ask.
inline constexpr std::string_view developmentNoticeServerSetting = "developmentNoticeServerUrl";

/// Replaces the notices. `onAlert` runs when the server wants them shown at once. A failure is only printed.
void RequestNotice(Action onAlert);

}  // namespace game
