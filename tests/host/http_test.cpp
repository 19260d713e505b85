/*
 * Checks HTTP requests in two ways: against answers scripted in small::http, which arrive as the
 * simulated clock advances, and against a local web server, where small::AwaitHttp waits for the
 * outcome. Client turns each answer into one text of status and body, so that order, number and
 * content are compared at once. It resets the host before and after each test, because the
 * callbacks of requests under way hold a pointer to it.
 */
#include "host/small/http.h"
#include <future>
#include <nlohmann/json.hpp>
#include "tests/support/web_server.h"

namespace host {
namespace {
using namespace std::chrono_literals;
using Answers = std::vector<std::string>;

struct Client {
  Client() { small::Reset(); }
  ~Client() { small::Reset(); }

  void Get(const std::string& address, const platform::HttpHeaders& headers = {}) {
    const auto thread = std::this_thread::get_id();
    platform::httpGet(address, headers, [this, thread](int64_t status, const nlohmann::json* body) {
      CHECK(std::this_thread::get_id() == thread);
      answers.push_back(fmt::format("{} {}", status, body ? body->dump() : "none"));
    });
  }
  Answers answers;
};

TEST_CASE_FIXTURE(Client, "scripted answers come later, and one that is too late counts as none") {
  // The slow answer is due at 11s but counts as none at 10s, and is not reported a second time
  // when it would have come. The page keeps its status 404 but has no body, since "<html>" is not
  // JSON.
  small::http.answers = {{"http://web/json", {.body = R"({"alert":true})"}},
                         {"http://web/page", {.status = 404, .body = "<html>", .delay = 2s}},
                         {"http://web/slow", {.body = "1", .delay = 11s}}};
  for (const char* address : {"http://web/slow", "http://web/page", "http://web/json", "http://web/other"})
    Get(address);
  small::Settle();
  CHECK(answers.empty());
  small::Advance(9s);
  CHECK(answers == Answers{R"(200 {"alert":true})", "0 none", "404 none"});
  small::Advance(1s);
  CHECK(answers.back() == "0 none");
  small::Advance(1min);
  CHECK(answers.size() == 4);
}

TEST_CASE_FIXTURE(Client, "a real request carries its headers, follows a redirection and is answered on our thread") {
  const WebServer server([](const httplib::Request& request, httplib::Response& response) {
    if (request.path == "/old") return response.set_redirect("/api/notice?page=2");
    response.status = request.path == "/api/notice" ? 200 : 404;
    // The body shows what reached the server: after the redirection the header is still there and
    // page is 2.
    response.body = nlohmann::json{request.get_header_value("Channel"), request.get_param_value("page")}.dump();
  });
  Get(server.Address("/old"), {{"Channel", "store"}});
  CHECK(answers.empty());
  small::AwaitHttp();
  Get(server.Address("?page=1"));
  small::AwaitHttp();
  CHECK(answers == Answers{R"(200 ["store","2"])", R"(404 ["","1"])"});
}

TEST_CASE_FIXTURE(Client, "an address that cannot be asked answers status 0") {
  const WebServer server([](const httplib::Request&, httplib::Response&) {});
  // The server would answer 200, so "0 none" for the last address means that the line break kept
  // it from being asked.
  const Answers addresses = {"", "file:///etc/passwd", "http://127.0.0.1:1/", "http://127.0.0.1:99999999999/",
                             server.Address("/a\r\nChannel: forged")};
  for (const std::string& address : addresses) Get(address);
  small::AwaitHttp();
  CHECK(answers == Answers(addresses.size(), "0 none"));
}

TEST_CASE_FIXTURE(Client, "a silent server is given up at the time limit, and does not hold up a reset") {
  std::promise<void> speak;
  // Holds back every answer until speak is set, which happens only after the elapsed real time is
  // checked.
  const WebServer server([spoken = speak.get_future().share()](const auto&, auto&) { spoken.wait(); });
  const auto start = std::chrono::steady_clock::now();
  std::vector<int64_t> statuses;
  small::Fetch({.address = server.Address("/"), .timeLimit = 20ms},
               [&](const small::HttpAnswer& answer) { statuses.push_back(answer.status); });
  small::AwaitHttp();
  Get(server.Address("/"));
  small::Reset();
  CHECK(std::chrono::steady_clock::now() - start < 5s);
  speak.set_value();
  // Gives the request that Reset dropped some frames in which it could still answer.
  small::AdvanceFrames(3);
  CHECK(statuses == std::vector<int64_t>{0});
  CHECK(answers.empty());
}

}  // namespace
}  // namespace host
