/// The web, for platform::httpGet and for downloads: scripted answers or the real network.
#pragma once
#include <vector>
#include "host/platform.h"
#include "host/small/runtime.h"

namespace host::small {

struct HttpRequest {
  std::string address;
  platform::HttpHeaders headers = {};
  Duration timeLimit = std::chrono::minutes(5);  // for all of it
};
struct HttpAnswer {
  int64_t status = 200;  // 0: none came
  std::string body = {};
  Duration delay{0};  // of a scripted one, in the host's time
};

struct Http {
  /// By address. They arrive when time advances: `http.answers[address] = {.body = "{}"}; … AdvanceFrames(1);`
  std::map<std::string, HttpAnswer> answers;
  /// Whether other addresses are asked for real. Otherwise they fail as on a device without a network.
  bool isOnline = false;
  std::vector<HttpRequest> requests;  // all that were made
};
extern Http& http;

/// `onDone` runs once, in a later frame. A real request runs on a thread of its own, which touches nothing of the host.
void Fetch(HttpRequest request, std::function<void(const HttpAnswer&)> onDone);
/// Runs frames, in step with the real clock, until every request has been answered.
void AwaitHttp();

}  // namespace host::small
