/*
 * Fetches the notices by HTTP and keeps them in `gNoticeData`. RequestNotice builds the address
 * and headers, waits a moment and sends; OnAnswer then checks the status and body before
 * ReadNotices turns the JSON into records. An answer that fails these checks leaves the earlier
 * notices in place.
 */
#include "records/social/data_notice.h"
#include <fmt/core.h>
#include <nlohmann/json.hpp>
#include "core/guard.h"
#include "core/settings.h"
#include "core/text/stringutils.h"
#include "host/logger.h"
#include "host/platform.h"

namespace game {

NoticeStore& gNoticeData = NewRecord<NoticeStore>(Owner::Device);

namespace {

namespace ClientVersion = host::ClientVersion;
using host::logger::print;
using nlohmann::json;

/// A field that is missing, or neither a text nor a number, reads as empty.
std::string TextField(const json& object, const char* name) {
  const auto field = object.find(name);
  if (field == object.end()) return "";
  // A number is turned into its text, so the server may send `sort` as 5 or as "5" and both read
  // the same.
  return field->is_string() ? field->get<std::string>() : field->is_number() ? field->dump() : "";
}

std::vector<ServerNotice> ReadNotices(const json& answer) {
  std::vector<ServerNotice> notices;
  const auto list = answer.find("notices");
  // A missing list gives no notices rather than a failure, and OnAnswer then stores that empty
  // result over the old one.
  if (list == answer.end() || !list->is_array()) return notices;
  for (const json& notice : *list) {
    if (!notice.is_object()) continue;
    notices.push_back({.tab = TextField(notice, "tab"),
                       .title = TextField(notice, "title"),
                       .content = TextField(notice, "content"),
                       .time = seconds(ToCount(TextField(notice, "time"))),
                       .sort = ToReal(TextField(notice, "sort"))});
  }
  // Stable, so notices with an equal `sort` keep the order in which the server listed them.
  std::ranges::stable_sort(notices, std::greater(), &ServerNotice::sort);
  return notices;
}

void OnAnswer(int64_t status, const json* body, const Action& onAlert) {
  constexpr int64_t ok = 200;
  print("======== Get Notice callback");
  if (status != ok) return print("==== Get Notice Error");
  print("======== Get Notice Success");
  if (!body || !body->is_object()) return print("======== Get Notice Success but data is nil");
  gNoticeData.notices = ReadNotices(*body);
  // Only the JSON value true counts, not 1 or "true". The notices are stored first, so `onAlert`
  // already finds the new ones. It is called without a test, so callers have to pass a function.
  if (body->contains("alert") && body->at("alert") == true) onAlert();
}

std::string GetServerAddress() {
  constexpr int64_t published = 2;
  if (ClientVersion::getPublishVersion() == published) return ClientVersion::getServerURL();
  const std::string address = Settings::getString(developmentNoticeServerSetting, "http://localhost:8080/");
  // RequestNotice appends its path directly, so the setting works with or without a final slash.
  return address.ends_with('/') ? address : address + '/';
}

}  // namespace

void RequestNotice(Action onAlert) {
  constexpr double delay = 0.1;  // seconds
  const std::string address = GetServerAddress() + "api/notice";
  const host::platform::HttpHeaders headers = {{"Content-Type", "application/json"},
                                               {"Publisher", ClientVersion::getPublisherName()},
                                               {"Channel", ClientVersion::getChannelName()},
                                               {"BundleID", ClientVersion::getPackageName()}};
  const auto onAnswer = [onAlert](int64_t status, const json* body) { OnAnswer(status, body, onAlert); };
  // Captures copies, because it runs after RequestNotice has returned and its locals are gone.
  const auto send = [=] {
    print("requesting the notices");
    host::platform::httpGet(address, headers, Guarded("the notices", onAnswer));
  };
  print(fmt::format("++++ callbackOnRequestNotice ++++ {} {}", address, ClientVersion::getPublishVersion()));
  host::platform::delay(delay, Guarded("the request for notices", send));
}

}  // namespace game
