/*
 * Sends requests through the game's own network calls to a demo::Server and compares what comes
 * back with what the reply files say. A test writes JSON files into an area's replies directory,
 * or overrides them by name with Replace and Change, then sends a request and moves frames or the
 * clock on, since no answer comes in the turn of its request. Refusals and server messages are
 * gathered as text in `arrivals`, in the order in which they came. Connect decides whose answers
 * count and what the server still remembers.
 */
#include "demo/app/server/server.h"
#include <fstream>
#include "host/game_script_handler.h"
#include "protocol/module_11_player.h"
#include "protocol/module_21_activity.h"
#include "protocol/module_24_shop.h"
#include "protocol/module_33_bag.h"
#include "protocol/module_34_hero.h"
#include "records/alliance/data_corps.h"
#include "records/heroes/data_hero.h"
#include "tests/support/demo_game.h"
#include "tests/support/temporary_directory.h"

namespace game {
namespace {

namespace small = host::small;
using Lines = std::vector<std::string>;

struct StandInServer : Game {
  // Stands before `server`, because members are built in this order and the server is given the
  // path; the directory also outlives it.
  TemporaryDirectory directory;
  demo::Server server{directory.path()};
  Lines arrivals;

  StandInServer() {
    server.Connect("Alice", playerId);
    // The id is that of the reply, not of the request: a refused Protocol2402 is noted as "refusal
    // 12402 7". A refused request does not run its reply callback, so this is where a test sees
    // it.
    host::GameScriptHandler::callbackOnResponseError = [this](int64_t id, int64_t code) {
      EndRefusedRequest(id);
      arrivals.push_back(fmt::format("refusal {} {}", id, code));
    };
    host::GameScriptHandler::callbackOnResp = [this](int64_t id, int64_t, std::string_view payload, int64_t code) {
      // Just this message is decoded; another one is noted with an empty list, as in "message
      // 11100 0 []".
      const auto shops = id == 12490 ? host::pb::decodeAny<Message12490>(payload).shopId : std::vector<int64_t>();
      arrivals.push_back(fmt::format("message {} {} [{}]", id, code, fmt::join(shops, " ")));
    };
  }

  // The stream is a temporary, so the file is closed and complete when the statement ends. A
  // second call with the same area and name overwrites the first text.
  void GivenFile(std::string_view area, std::string_view name, std::string_view text) const {
    std::filesystem::create_directories(directory.path() / area / "replies");
    std::ofstream(directory.path() / area / "replies" / name) << text;
  }

  // For answers without a delay: the reply must be missing after Settle and there one frame later.
  // A refused, silent or late answer leaves `answer` empty, and REQUIRE ends the test.
  template <class Request> typename Request::Reply Ask(const Request& request) {
    std::optional<typename Request::Reply> answer;
    SendRequest(request, [&](const auto& reply) { answer = reply; });
    small::Settle();
    CHECK_MESSAGE(!answer, "the reply has come in the turn of its request");
    small::AdvanceFrames(1);
    REQUIRE(answer);
    return *answer;
  }
};

TEST_CASE_FIXTURE(StandInServer, "the first answer counts whose request fields, player, alliance and time fit") {
  GivenFile("shop", "Protocol2402.json", R"([
    {"if": {"shopId": 1, "goodsId": 0}, "reply": {"award": {"exp": 1}}},
    {"if": {"shopId": 1}, "time": 3, "reply": {"award": {"exp": 2}}},  // comments are allowed
    {"player": "bob", "time": 1, "reply": {"award": {"exp": 3}}},
    {"alliance": 501, "reply": {"award": {"exp": 5}}},
    {"reply": {"award": {"exp": 4}}}])");
  // No condition in the file names buyCount, so its 9 must not keep an answer from fitting.
  const auto answerTo = [&](int64_t shopId, int64_t goodsId) {
    return Ask(Protocol2402{.shopId = shopId, .goodsId = goodsId, .buyCount = 9}).award->exp;
  };
  CHECK(answerTo(1, 0) == 1);
  // The request for goods 0 has counted too, so this is the second and "time": 3 does not fit yet.
  // It fits the next one, and the one after falls through to the last answer again.
  CHECK(answerTo(1, 5) == 4);
  CHECK(answerTo(1, 5) == 2);
  CHECK(answerTo(1, 5) == 4);
  // Connecting starts the count anew: Bob's first request is "time" 1 although four came before
  // it. The file's "bob" fits "Bob", so case does not matter.
  server.Connect("Bob", playerId);
  CHECK(answerTo(2, 5) == 3);
  CHECK(answerTo(2, 5) == 4);
  // The alliance is looked at when a request comes, so no new Connect is needed. This answer wins
  // because it stands before the one without conditions.
  gCorpsData.corpsId = 501;
  CHECK(answerTo(2, 5) == 5);
}

TEST_CASE_FIXTURE(StandInServer, "single fields of a reply can differ from the files, until these count again") {
  GivenFile("shop", "Protocol3300.json", R"({"reply": {
    "items": [{"itemId": 7, "count": 2}, {"itemId": 8, "count": 3}], "heroEquips": [{"id": 1, "lvl": 4, "lock": true}]}})");
  // List entries are matched by their id: item 8 goes from 3 to 5, item 9 is added and item 7
  // keeps its 2, which makes three.
  server.Change("Protocol3300", R"({"items": [{"itemId": 8, "count": 5}, {"itemId": 9, "count": 1}]})");
  // Adds to the change before instead of replacing it, and leaves the level at 4 because it names
  // just the lock.
  server.Change("Protocol3300", R"({"heroEquips": [{"id": 1, "lock": false}]})");
  const Protocol3300Reply changed = Ask(Protocol3300{});
  REQUIRE(changed.items.size() == 3);
  CHECK(changed.items[0].count == 2);
  CHECK(changed.items[1].count == 5);
  REQUIRE(changed.heroEquips.size() == 1);
  CHECK(changed.heroEquips[0].lvl == 4);
  CHECK_FALSE(changed.heroEquips[0].lock);

  // An empty list empties the field; it is not taken as a list with nothing to merge.
  server.Change("Protocol3300", R"({"items": []})");
  CHECK(Ask(Protocol3300{}).items.empty());
  // Drops the changes made above, so the two items of the file are back.
  server.Replace("Protocol3300", "");
  CHECK(Ask(Protocol3300{}).items.size() == 2);
  CHECK_THROWS_WITH(server.Change("Protocol3300", R"({"item": []})"), doctest::Contains("item"));
}

TEST_CASE_FIXTURE(StandInServer, "each granted request can add to an answer, also after another login of the player") {
  GivenFile("shop", "Protocol2102.json", R"([{"if": {"id": 9}, "refuse": 1}, {}])");
  // The second answer does not compete with the first, which fits as well. It adds its reply once
  // for each granted Protocol2102 with actId 2, and "$id" is the id of that earlier request.
  GivenFile("shop", "Protocol2101.json", R"([
    {"reply": {"activities": {"superGift": {"scoreId": [1], "detail": [{"id": 5, "endTime": 7}, {"id": 6}]}}}},
    {"if": {"activityId": 2}, "each": {"Protocol2102": {"actId": 2}},
     "reply": {"activities": {"superGift": {"scoreId": ["$id"], "detail": [{"id": "$id", "buyCount": 1}]}}}}])");
  // Only the first claim may show up for activity 2: the second belongs to activity 3, and the
  // third is refused because of its id 9.
  for (const Protocol2102& claim : {Protocol2102{.actId = 2, .id = 5}, {.actId = 3, .id = 6}, {.actId = 2, .id = 9}}) {
    SendRequest(claim);
    Wait(100ms);
  }
  const auto packsOf = [&](int64_t activityId) {
    const Protocol2101Reply reply = Ask(Protocol2101{.activityId = activityId});
    Lines packs = {fmt::format("{}", fmt::join(reply.activities->superGift->scoreId, " "))};
    for (const SuperGift& pack : reply.activities->superGift->detail)
      packs.push_back(fmt::format("{}: {} until {}", pack.id, pack.buyCount, pack.endTime.count()));
    return packs;
  };
  // Pack 5 is merged by its id, so it has endTime 7 from the first answer and buyCount 1 from the
  // claim; score 5 is appended to score 1.
  CHECK(packsOf(2) == Lines{"1 5", "5: 1 until 7", "6: 0 until 0"});
  CHECK(packsOf(3) == Lines{"1", "5: 0 until 7", "6: 0 until 0"});
  server.Connect("Alice", playerId);
  CHECK(packsOf(2) == Lines{"1 5", "5: 1 until 7", "6: 0 until 0"});
  // Another player id, so none of Alice's claims count and activity 2 looks like activity 3.
  server.Connect("Bob", playerId + 1);
  CHECK(packsOf(2) == packsOf(3));
}

TEST_CASE_FIXTURE(StandInServer, "an answer can depend on the last message and the last granted request of a kind") {
  server.Replace("Protocol2402", R"([
    {"if": {"goodsId": 9}, "refuse": 3},
    {"last": {"Message12490": {"shopId": [4]}}, "reply": {"award": {"exp": 1}}},
    {"last": {"Protocol2402": {"shopId": 0}}, "reply": {"award": {"exp": 2}}},
    {"reply": {"award": {"exp": 3}}}])");
  const auto answerTo = [&](int64_t shopId) { return Ask(Protocol2402{.shopId = shopId}).award->exp; };
  CHECK(answerTo(0) == 3);  // none has come yet
  // Refused, so it does not become the last granted request. That is still the one for shop 0,
  // which is why the next answer is 2.
  SendRequest(Protocol2402{.shopId = 5, .goodsId = 9}, [](const auto&) {});
  small::AdvanceFrames(1);
  CHECK(answerTo(1) == 2);
  // The last granted request is now the one for shop 1, so the third answer no longer fits.
  CHECK(answerTo(0) == 3);
  server.Push(12490, R"({"shopId": [4]})");
  small::AdvanceFrames(1);
  // Both "last" conditions hold here, for the message and for shop 0; the one that stands first
  // wins.
  CHECK(answerTo(0) == 1);
  // The player id is the same, yet message and requests are forgotten: if either were kept, the
  // answer would be 1 or 2.
  server.Connect("Bob", playerId);
  CHECK(answerTo(0) == 3);
}

TEST_CASE_FIXTURE(StandInServer, "values come from the request, the player and the clock") {
  server.Replace("Protocol2402", R"({"reply": {"award": {"exp": "$player", "actExp": "$shopId-1",
                                     "items": [{"itemId": "$goodsId", "count": "$buyCount*10"}]}}})");
  // shopId is left at 0, so "$shopId-1" gives -1, and "$buyCount*10" gives 3 * 10 = 30.
  const Award award = *Ask(Protocol2402{.goodsId = 77, .buyCount = 3}).award;
  CHECK(award == Award{.items = {{.itemId = 77, .count = 30}}, .exp = playerId, .actExp = -1});

  small::SetServerTime(1'000'000ms);
  server.Replace("Protocol1115", R"({"reply": {"headIcons": [{"expireAt": "$now+2h"}]}})");
  CHECK(Ask(Protocol1115{}).headIcons.at(0).expireAt == 1000s + 2h);

  // Set again because the Ask above has moved on by a frame, and the expected time is exact.
  small::SetServerTime(1'000'000ms);
  // A number without a unit counts as seconds, and may have a fraction: 1000 s - 1.5 s = 998'500
  // ms.
  server.Replace("Protocol3300", R"({"reply": {"corpsItems": [{"expireTime": "$now-1.5"}]}})");
  CHECK(Ask(Protocol3300{}).corpsItems.at(0).expireTime == 998'500ms);
}

TEST_CASE_FIXTURE(StandInServer, "the answers of several areas are joined, and without any the reply is empty") {
  GivenFile("army", "Protocol3400.json", R"({"reply": {"capacity": 10, "heroes": [{"heroId": 1}]}})");
  GivenFile("city", "Protocol3400.json", R"({"player": "Bob", "refuse": 1})");
  GivenFile("heroes", "Protocol3400.json", R"({"reply": {"capacity": 50, "heroes": [{"heroId": 2}]}})");
  Lines remarks;
  server.onExchange = [&](const demo::Exchange& exchange) { remarks.push_back(exchange.remark); };

  // Lists are joined, while of two single values the one from "heroes" replaces that from "army".
  // The refusal in "city" is for Bob and does not touch Alice's answer.
  CHECK(Ask(Protocol3400{}) == Protocol3400Reply{.capacity = 50, .heroes = {{.heroId = 1}, {.heroId = 2}}});
  CHECK(Ask(Protocol2402{}) == Protocol2402Reply{});
  CHECK(remarks == Lines{"", "no file: empty reply"});
}

TEST_CASE_FIXTURE(StandInServer, "an answer can be a refusal, silence, late, and followed by messages") {
  server.Replace("Protocol2402", R"([
    {"time": 1, "refuse": 7},
    {"time": 2, "silence": true},
    {"delay": 3, "then": {"Message12490": {"shopId": ["$shopId", 9]}, "Message11100": {}}}])");
  const auto buy = [&] { SendRequest(Protocol2402{.shopId = 4}, [&](const auto&) { arrivals.push_back("reply"); }); };

  // The three requests meet the three answers in turn: the first is refused, the second stays
  // without an answer, and the third is answered after 3 s.
  buy();
  buy();
  buy();
  CHECK(server.IsBusy());
  Wait(2900ms);
  CHECK(arrivals == Lines{"refusal 12402 7"});
  // An answer held back by "delay" does not count as busy: the third reply is still 100 ms away
  // here.
  CHECK_FALSE(server.IsBusy());
  Wait(100ms);
  CHECK(arrivals == Lines{"refusal 12402 7", "reply", "message 12490 0 [4 9]", "message 11100 0 []"});

  arrivals.clear();
  buy();
  // Drops the answer that is still on its way to Alice. The 5 s below outlast its delay of 3 s, so
  // it would be seen if it came.
  server.Connect("Bob", playerId);
  server.Push(12490, R"({"shopId": [2]})");
  Wait(5s);
  CHECK(arrivals == Lines{"message 12490 0 [2]"});
}

TEST_CASE_FIXTURE(StandInServer, "messages come later, with the time as it is then, until the player leaves") {
  server.Replace("Protocol2402", R"({"delay": 1, "later": [{"after": 10, "Message12490": {"shopId": ["$now"]}},
                                                          {"after": "2m", "Message12490": {"shopId": ["$shopId"]}},
                                                          {"after": "1h", "Message11100": {}}]})");
  small::SetServerTime(500s);
  SendRequest(Protocol2402{.shopId = 4});
  // The clock stands at 510 s now. "after" counts from the reply, which came at 501 s, so the
  // first message is due at 511 s, and its "$now" is 511000 ms.
  Wait(10s);
  CHECK(arrivals.empty());
  CHECK_FALSE(server.IsBusy());
  // Reaches 630 s, past the second message at 501 s + 2 min = 621 s. Its "$shopId" is still that
  // of the request.
  Wait(2min);
  // The message due after an hour is dropped here, so waiting two more hours brings nothing.
  server.Connect("Bob", playerId);
  Wait(2h);
  CHECK(arrivals == Lines{"message 12490 0 [511000]", "message 12490 0 [4]"});
}

TEST_CASE_FIXTURE(StandInServer, "a mistake in a file is named with the file and the field") {
  // In the expected texts, answers are counted from 1 ("answer 2") but list elements from 0
  // ("items[1]", "later[0]").
  const struct {
    const char *file, *text, *expected;
  } cases[] = {
      {"Protocol2402", R"({"reply": {"award": {"items": [{}, {"cuont": 1}]}}})",
       R"(reply.award.items[1]: ItemRecord has no field "cuont"; it has itemId, count, status)"},
      {"Protocol2402", R"({"reply": {"award": {"items": [{"count": "many"}]}}})", "award.items[0].count"},
      {"Protocol2402", R"({"reply": {"award": [{}]}})", "reply.award: it is no list"},
      {"Protocol2402", R"([{}, {"if": {"shop": 1}}])", R"(answer 2: if: Protocol2402 has no field "shop")"},
      {"Protocol2402", R"({"player": "Bob", "reply": {"award": {"exp": "$count"}}})", R"(has no field "count")"},
      {"Protocol2402", R"({"reply": {"award": {"exp": "$now+soon"}}})", "reply.award.exp: a time is written like"},
      {"Protocol2402", R"({"award": {}})", R"("award" is none of if, player, alliance)"},
      {"Protocol2402", R"({"refuse": true})", R"("refuse" takes an error code)"},
      {"Protocol2402", R"({"refuse": 1, "reply": {}})", "only one of"},
      {"Protocol2402", R"({"player": "Eve"})", R"(player "Eve" is none of Alice, Bob)"},
      {"Protocol2402", R"({"then": {"Message1": {}}})", "no server message Message1"},
      {"Protocol2402", R"({"later": [{"Message11100": {}}]})", "later[0]: an entry is written"},
      {"Protocol2402", R"({"later": [{"after": 1, "Message12490": {"shop": 1}}]})", "later[0].Message12490: "},
      {"Protocol2402", "{\n\"reply\": {,}}", "line 2"},
      {"Protocol2402Reply", "{}", "no request and no server message"},
      {"Message11101", R"({"if": {}})", "has no request"},
  };
  for (const auto& [file, text, expected] : cases) {
    // Removes the file of the case before, whose mistake would otherwise be found again and break
    // the count of one.
    std::filesystem::remove_all(directory.path() / "shop");
    GivenFile("shop", fmt::format("{}.json", file), text);
    // No request is sent, so mistakes also show in answers that would not fit the connected
    // player, like the one for Bob.
    const Lines mistakes = server.CheckFiles();
    REQUIRE_MESSAGE(mistakes.size() == 1, std::string(text));
    CHECK(mistakes[0].c_str() == doctest::Contains(fmt::format("shop/replies/{}.json", file).c_str()));
    CHECK(mistakes[0].c_str() == doctest::Contains(expected));
  }
}

TEST_CASE_FIXTURE(StandInServer, "a request whose file is broken is refused, and the mistake is logged") {
  GivenFile("shop", "Protocol2402.json", R"({"reply": {"prize": 1}})");
  SendRequest(Protocol2402{});
  Wait(1s);
  // To the game this is a refusal like others, with code -1; what is wrong in the file stands in
  // the log.
  CHECK(arrivals == Lines{"refusal 12402 -1"});
  CHECK(TakeErrors().at(0).c_str() == doctest::Contains("Protocol2402.json: reply: Protocol2402Reply has no field"));
}

TEST_CASE_FIXTURE(DemoGame, "the stand-in server refuses to feed a hero whose model or level no table has") {
  const HeroRecord ofUnknownModel{.heroId = 9001, .modelId = 999'999, .level = 1};
  const HeroRecord ofUnknownLevel{.heroId = 9001, .modelId = 501, .level = -5, .star = 5};
  std::string remark;
  server.onExchange = [&](const demo::Exchange& exchange) { remark = exchange.remark; };
  for (const HeroRecord& hero : {ofUnknownModel, ofUnknownLevel}) {
    UpdateOneHeroData(hero);
    RequestHeroLevelUp(hero.heroId, {});
    Settle();
    CHECK(remark == "refused with code 1");
    // Without this, the second hero could pass on the remark left by the first.
    remark.clear();
  }
}

}  // namespace
}  // namespace game
