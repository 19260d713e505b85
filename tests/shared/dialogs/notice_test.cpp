/*
 * Answers the login's request for notices with chosen HTTP replies and checks what is stored and
 * shown. A reply goes into gNoticeData.notices, and one with an alert and notices opens the layer
 * by itself; otherwise callbackOnOpenNotice does. The notices and the age warning are children of
 * the login window, which is why the fixture opens that first and counts its children.
 */
#include "core/settings.h"
#include "core/timeutils.h"
#include "host/game_script_handler.h"
#include "host/small/http.h"
#include "host/small/platform.h"
#include "records/social/data_notice.h"
#include "tests/support/screens.h"

namespace game {
namespace {

namespace small = host::small;
using namespace host::GameScriptHandler;

struct BeforeLogin : Game {
  // The reply has to be in place before the request is made, and the wait lets it arrive.
  static void ServerAnswers(std::string body, int64_t status = 200) {
    small::http.answers["http://localhost:8080/api/notice"] = {.status = status, .body = std::move(body)};
    callbackOnRequestNotice();
    Wait(1s);
  }
  Seen Layer(std::string_view name) const {
    const host::engine::Node* layer = login->getChildByName(name);
    REQUIRE(layer);
    return Seen(View(dynamic_cast<host::NEAnimNode&>(*layer->getChildren().front())));
  }
  size_t LayerCount() const { return login->getChildren().size(); }
  std::shared_ptr<host::ScriptLayer> login =
      host::WindowManager::GetCurrentWindowManager().OpenWindow(host::WINDOW_TYPE::LAYER_LOGIN);
};

TEST_CASE_FIXTURE(BeforeLogin, "only a published build asks the game's own server for notices") {
  // Without a slash at its end, which the request has to add.
  Settings::setString(developmentNoticeServerSetting, "http://notices.example.org:8080");
  for (const int64_t version : {0, 1, 2}) {
    small::build.publishVersion = version;
    callbackOnRequestNotice();
    Wait(100ms);
    REQUIRE(std::ssize(small::http.requests) == version + 1);
    const std::string server = version == 2 ? small::build.serverURL : "http://notices.example.org:8080/";
    CHECK(small::http.requests.back().address == server + "api/notice");
  }
  CHECK(small::http.requests.back().headers == host::platform::HttpHeaders{{"Content-Type", "application/json"},
                                                                           {"Publisher", "dulm"},
                                                                           {"Channel", "official"},
                                                                           {"BundleID", "com.example.game"}});
}

TEST_CASE_FIXTURE(BeforeLogin, "a failed request keeps the notices, and odd fields cost no other") {
  // Each body meets what the ones before it have left. The second gives "2ac": the 7 is dropped,
  // the number 2 becomes a text, its sort "5" ranks it first, and the two without a sort keep
  // their order. An object in place of the list empties the notices.
  const std::tuple<int64_t, const char*, std::string> answers[] = {
      {200, R"({"alert": true})", ""},
      {200, R"({"notices": [{"tab": "a"}, 7, {"tab": 2, "sort": "5", "title": null}, {"tab": "c"}]})", "2ac"},
      {500, R"({"notices": []})", "2ac"},
      {200, "<html>", "2ac"},
      {200, "null", "2ac"},
      {200, R"({"notices": {"tab": "a"}, "alert": true})", ""}};
  for (const auto& [status, body, expected] : answers) {
    ServerAnswers(body, status);
    std::string tabs;
    for (const ServerNotice& notice : gNoticeData.notices) tabs += notice.tab;
    CHECK(tabs == expected);
  }
  callbackOnOpenNotice();
  CHECK(LayerCount() == 0);
}

TEST_CASE_FIXTURE(BeforeLogin, "the notices show their first four by rank, and stay as they were opened") {
  const seconds noon = timeutils::DateToTimeStamp({.year = 2024, .month = 3, .day = 7, .hour = 12});
  // Doubled braces stand for single ones in fmt, and the one plain pair takes the time. The fifth
  // notice has no sort and so comes last.
  ServerAnswers(fmt::format(R"({{"alert": true, "notices": [
      {{"tab": "low", "title": "Old", "content": "old text", "sort": 3, "time": {}}},
      {{"tab": "high", "title": "New", "content": "new text", "sort": 7}},
      {{"tab": "third", "sort": 2}}, {{"tab": "fourth", "sort": 1}}, {{"tab": "fifth"}}]}})",
                            noon.count()));
  // Arrives while the layer is open: it replaces the stored notices, which the next opening shows,
  // but neither the page in view nor the number of layers.
  ServerAnswers(R"({"alert": true, "notices": [{"tab": "later"}]})");
  CHECK(LayerCount() == 1);
  const Seen seen = Layer("notice");
  CHECK(seen.Text("title_label") == "New");
  CHECK(seen.Says("fourth"));
  CHECK_FALSE(seen.Says("fifth"));

  seen.Press("tag", {.at = "tag_btn2"});
  CHECK(seen.Skin("tag_anim1") + seen.Skin("tag_anim2") == "ordinaryselect");
  CHECK(seen.Text("time_label") == "2024loc_year3loc_month7loc_day1");
  CHECK(seen.Says("old text"));
  CHECK_FALSE(seen.Says("new text"));
  seen.Node("tag_anim2").playAnimation("Push");  // as a tap does
  // The tab is already chosen, yet has to be released, or it would stay pushed in.
  seen.Press("tag", {.at = "tag_btn2"});
  CHECK(seen.Animation("tag_anim2") == "Release");

  seen.Press("guanbi");
  callbackOnOpenNotice();
  CHECK(Layer("notice").Says("later"));
  CHECK_FALSE(Layer("notice").Shows("tag_anim2"));
}

TEST_CASE_FIXTURE(BeforeLogin, "the age warning depends on the channel, and keeps touches from the login") {
  login->OpenTouch();
  for (const auto& [channel, age] : {std::pair("", 8), {"official", 8}, {"honor", 12}, {"quick_morvak", 16}}) {
    callbackOnOpenWarning(channel);
    // A second call while the warning is open adds no layer and leaves the age of the first
    // channel.
    callbackOnOpenWarning("vivo");
    CHECK(LayerCount() == 1);
    CHECK(Layer("warning").Says(fmt::format("loc_age_warning_content_{}", age)));
    CHECK_FALSE(small::TouchScreen({1, 1}).window);
    Layer("warning").Press("guanbi");
    CHECK(small::TouchScreen({1, 1}).window == login);
  }
}

}  // namespace
}  // namespace game
