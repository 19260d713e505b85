#include "core/jump_func.h"
#include "host/small/platform.h"
#include "host/small/world/scenes.h"
#include "protocol/module_11_player.h"
#include "protocol/module_24_shop.h"
#include "protocol/module_33_bag.h"
#include "protocol/module_34_hero.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_item.h"
#include "records/player/data_login.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_function_unlock.h"
#include "tests/support/game.h"

namespace game {
namespace {

namespace small = host::small;

constexpr int64_t worldMapEntry = 6000, ratingPrompt = 1162;

struct Loading : Game {
  static constexpr int64_t unlockLevel = 10;

  Loading() {
    using namespace FUNC_UNLOCK_TYPE;
    for (const int64_t function : {heroBalance, warlordEasy, heroArena, expedition, appointment}) {
      AddRows<ct_function_unlock>({{.ID = function, .unlock = 1, .unlock_para = unlockLevel, .open = 1}});
    }
  }

  static void Start() { small::RunTurn("test", host::GameScriptHandler::callbackOnGameLoading); }
  static int64_t Endings() { return CountEvents(loadingQueueFinished); }

  /// Ends the requests in that way, one by one, until none is left. The queue does not wait for those that are ignored.
  static Numbers EndEach(const std::function<void(int64_t number, const small::SentRequest&)>& end) {
    Numbers sent;
    while (!WaitingRequests().empty()) {
      const int64_t number = sent.emplace_back(WaitingRequests().front());
      const small::SentRequest request = TakeRequest(number);
      if (number == worldMapEntry || number == ratingPrompt) continue;
      CHECK(WaitingRequests().empty());
      CHECK(Endings() == 0);
      end(number, request);
    }
    return sent;
  }
  static Numbers RefuseEach() {
    return EndEach([](int64_t number, const auto&) { small::DeliverRefusal(number, 1); });
  }
};

TEST_CASE_FIXTURE(Loading, "the queue sends what this player needs, in its order and one request at a time") {
  struct Task {
    std::string name;
    int64_t request;
    bool isForEverybody = true;
  };
  // clang-format off
  const Task tasks[] = {
      {"the shared world map", 6000}, {"the package's id", 1170, false}, {"the bag", 3300}, {"the heroes", 3400},
      {"the heroes' symbiosis", 3414, false}, {"the hero handbook", 3412}, {"the equipment workshop", 3446}, {"the recruitment", 3500}, {"the tasks", 3600},
      {"the cosmetics", 1115}, {"the alliance", 3700, false}, {"the alliance's donations", 3708, false},
      {"the alliance's notices", 3731, false}, {"the alliance's rallies", 1851, false}, {"the air command", 3610},
      {"the blocked players", 2907}, {"the world's chat", 2900}, {"the alliance's chat", 2900, false},
      {"the private chats", 2903}, {"the mail", 2200}, {"the events", 2100}, {"the warlord island", 3800, false},
      {"the condition gifts", 3902}, {"the arena's formations", 4000, false}, {"the expedition", 4501, false},
      {"the rating prompt", 1162}, {"the alliance war", 4201, false}, {"the reward for registering", 1127, false}};
  // clang-format on

  bool hasEverything = false;
  SUBCASE("a beginner") {}
  SUBCASE("a member of an alliance with every function, overseas") {
    hasEverything = small::build.isOverSeas = true;
    small::player.level = unlockLevel;
    gCorpsData.corpsId = 5;
    GivenRows<ct_battle_config>({{.id = 242, .value = "1"}});
  }
  Start();
  const Numbers sent = RefuseEach();

  Numbers expected;
  for (const Task& task : tasks) {
    if (task.isForEverybody || hasEverything) expected.push_back(task.request);
  }
  CHECK(sent == expected);
  CHECK(small::log.errors.empty());
  CHECK(Endings() == 1);
}

TEST_CASE_FIXTURE(Loading, "what the player has stays until it is fetched, and a new login offers all again") {
  UpdatePlayerItems({{.itemId = 101, .count = 3}}, {});
  gLoginData.payRebateIsOpen = false;
  gJumpData.jumpId = 7;
  bool isLogin = false;
  SUBCASE("a connection that comes back") {}
  SUBCASE("a login") {
    isLogin = true;
    small::EnterScene(host::SCENE_TYPE::SCENE_LOGIN);
  }
  Start();
  CHECK(gLoginData.payRebateIsOpen == isLogin);
  CHECK((gJumpData.jumpId == -1) == isLogin);
  CHECK(GetItemNum(101) == 3);
  Answer<Protocol3300>({.items = {{.itemId = 102, .count = 1}}});
  CHECK(GetItemNum(101) == 0);
}

TEST_CASE_FIXTURE(Loading, "the queue comes to its end and frees the screen, whatever becomes of its requests") {
  Start();
  SUBCASE("no reply comes") {
    EndEach([](int64_t, const auto&) { Wait(requestTimeout); });
  }
  SUBCASE("no reply can be read, and each comes twice") {
    EndEach([](int64_t, const small::SentRequest& request) {
      small::DeliverReply(request, "\xFF\xFF");
      small::DeliverReply(request, "\xFF\xFF");
    });
    CHECK_FALSE(TakeErrors().empty());
  }
  CHECK(Endings() == 1);
  Wait(requestTimeout);
  CHECK(Endings() == 1);
  CHECK_FALSE(IsScreenBlocked());
}

TEST_CASE_FIXTURE(Loading, "a reply that comes after its task was given up still counts, and starts no task") {
  Start();
  Wait(requestTimeout);
  const size_t waiting = WaitingRequests().size();
  Answer<Protocol3300>({.items = {{.itemId = 101, .count = 3}}});
  CHECK(GetItemNum(101) == 3);
  CHECK(WaitingRequests().size() == waiting - 1);
}

TEST_CASE_FIXTURE(Loading, "a second login takes the place of a queue that still runs") {
  Start();
  const small::SentRequest first = TakeRequest(Protocol3300::protocolNumber);
  small::network.waiting.clear();
  const auto answerFirst = [&] {
    small::DeliverReply(first, host::pb::encodeAny(Protocol3300Reply{.items = {{.itemId = 101, .count = 3}}}));
  };
  SUBCASE("of the same player") {
    ServerSends(loginBegins, Message11100{});
    CHECK(WaitingRequests() == Numbers{Protocol3300::protocolNumber});
    SUBCASE("whose host begins the loading anew") {
      Start();
      Answer<Protocol3300>();
    }
    SUBCASE("whose server has only repeated the message") {}
    answerFirst();
  }
  SUBCASE("of another one, whose queue has not begun yet") {
    small::player.id = playerId + 1;
    answerFirst();
    CHECK(WaitingRequests().empty());
    CHECK(GetItemNum(101) == 0);
    Start();
  }
  CHECK(std::ranges::count(RefuseEach(), Protocol3400::protocolNumber) == 1);
  Wait(requestTimeout);
  CHECK(Endings() == 1);
}

TEST_CASE_FIXTURE(Loading, "a login gives up what was sent before it, and nothing that was sent since") {
  const auto buy = [] { return SendOnce(Protocol2402{.goodsId = 1}); };
  REQUIRE(buy());
  SUBCASE("by the same player, whose connection was lost") {}
  SUBCASE("by another one") { small::player.id = playerId + 1; }
  ServerSends(loginBegins, Message11100{});
  CHECK(buy());
  Start();
  CHECK_FALSE(buy());
}

}  // namespace
}  // namespace game
