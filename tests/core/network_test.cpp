/*
 * Sends requests through the game and plays the server's part by answering, refusing or delaying
 * them. The cases follow what hangs on a request's end: its continuation, the blocked screen, the
 * batch begun by AfterRequestsOf and the check that holds back a repeated request. Time passes
 * only through Wait, so timeouts can be met to the millisecond. The last case looks at
 * continuations that open windows or change the scene after the player has moved on.
 */
#include "core/network.h"
#include "core/scenes.h"
#include "host/small/world/scenes.h"
#include "protocol/module_24_shop.h"
#include "records/player/window_203_custom_reward.h"
#include "tests/support/screens.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game, "a request blocks the screen until its reply has been handled") {
  int64_t zoneDay = 0;
  SendRequest(Protocol2400{}, [&](const Protocol2400Reply& reply) {
    CHECK(IsScreenBlocked());
    zoneDay = reply.zoneDay;
  });
  // This request waits beside the blocking one, so its refusal must leave the other's block in
  // place.
  SendQuietly(Protocol2401{.shopId = 7});
  CHECK(Refuse<Protocol2401>().shopId == 7);
  CHECK_MESSAGE(IsScreenBlocked(), "a quiet request takes away nobody else's indicator");
  Answer<Protocol2400>({.zoneDay = 12});
  CHECK(zoneDay == 12);
  CHECK_FALSE(IsScreenBlocked());
}

TEST_CASE_FIXTURE(Game, "however a request ends, the screen is free, its batch goes on and the next may be sent") {
  int replies = 0, endings = 0;
  bool raises = false;
  const auto send = [&] {
    SendOnce(Protocol2400{}, [&](const auto&) {
      if (raises) throw std::runtime_error("broken");
      ++replies;
    });
  };
  // Runs send at once and counts an ending when all that it sent is over.
  AfterRequestsOf("test", send, [&] { ++endings; });
  // The same request is still on its way, so this call adds nothing, and one number is left
  // waiting.
  send();
  REQUIRE(WaitingRequests() == Numbers{2400});

  // Stays 0 for the endings in which the continuation does not run to its end.
  int expectedReplies = 0;
  SUBCASE("refused") { Refuse<Protocol2400>(); }
  SUBCASE("unreadable") {  // to a window that waits, the same as a refusal
    // These bytes cannot be decoded as a reply, so the continuation is not called; an error is
    // logged and the event of a failed request raised.
    host::small::DeliverReply(TakeRequest(2400), "\xff\xff");
    CHECK(TakeErrors().size() == 1);
    CHECK(CountEvents(EVENT_TYPE::e_event_type_request_msg_error) == 1);
  }
  SUBCASE("its continuation raises") {
    raises = true;
    Answer<Protocol2400>();
    CHECK(TakeErrors().size() == 1);
  }
  SUBCASE("answered twice") {
    // The request is taken once and kept, so that the same one can be answered two times; the
    // second reply must not run the continuation again.
    const auto request = TakeRequest(2400);
    for (int time = 0; time < 2; ++time) host::small::DeliverReply(request, host::pb::encodeAny(Protocol2400Reply{}));
    expectedReplies = 1;
  }
  SUBCASE("answered after the timeout") {
    // One millisecond before the timeout the screen is still blocked, and at the timeout it is
    // free.
    Wait(requestTimeout - 1ms);
    CHECK(IsScreenBlocked());
    Wait(1ms);
    CHECK_FALSE(IsScreenBlocked());
    // The timeout has freed the screen but not dropped the continuation, so the late reply counts.
    Answer<Protocol2400>();
    expectedReplies = 1;
  }
  SUBCASE("answered when another player has logged in") {
    // The reply now belongs to somebody else's session, so its continuation is not run, yet the
    // request still ends.
    host::small::player.id = playerId + 1;
    Answer<Protocol2400>();
  }
  CHECK(replies == expectedReplies);
  CHECK_FALSE(IsScreenBlocked());
  // Long enough for a timeout left over to strike, which would count a second ending.
  Wait(1min);
  CHECK(endings == 1);
  send();
  CHECK(WaitingRequests() == Numbers{2400});
  // Exactly 1 shows that the first request left no block behind and took none away twice.
  CHECK(host::small::indicator.count == 1);
}

TEST_CASE_FIXTURE(Game, "a reply from before a reload of the game changes nothing") {
  SendQuietly(Protocol2400{}, [](const auto&) { FAIL_CHECK("the records are those of another run"); });
  ResetAll();
  Answer<Protocol2400>();
  CHECK(host::small::log.Contains("earlier login"));
}

TEST_CASE_FIXTURE(Game, "a batch waits for the requests that its continuations send, and for no others") {
  bool hasEnded = false;
  AfterRequestsOf(
      "test", [] { SendQuietly(Protocol2400{}, [](const auto&) { SendQuietly(Protocol2401{}); }); },
      [&] { hasEnded = true; });
  // Sent outside the batch and not answered, so the batch could not end if it waited for this one
  // too.
  SendQuietly(Protocol2402{});
  Answer<Protocol2400>();
  CHECK_FALSE(hasEnded);
  Answer<Protocol2401>();
  CHECK(hasEnded);
}

TEST_CASE_FIXTURE(Game, "a batch waits for one that was begun within it, and for what follows that") {
  bool hasEnded = false;
  const auto beginInner = [] {
    // The second action runs when the inner batch ends, and what it sends must still hold the
    // outer batch open.
    AfterRequestsOf("inner", [] { SendQuietly(Protocol2400{}); }, [] { SendQuietly(Protocol2401{}); });
  };
  AfterRequestsOf("outer", beginInner, [&] { hasEnded = true; });
  Answer<Protocol2400>();
  CHECK_FALSE(hasEnded);
  Refuse<Protocol2401>();
  CHECK(hasEnded);
}

TEST_CASE_FIXTURE(Game, "once holds back the same request, alone every one of its number") {
  CHECK(SendOnce(Protocol2402{.goodsId = 1}));
  // Sameness goes by number and content: goods 1 is held back here, goods 2 passes below.
  CHECK_FALSE(SendOnceQuietly(Protocol2402{.goodsId = 1}));
  CHECK(SendOnce(Protocol2402{.goodsId = 2}));
  CHECK(SendOnce(Protocol2401{}));
  CHECK(SendOnce(Protocol2400{}));
  // Two requests of this number are waiting and one is answered, so SendAlone must still refuse,
  // even for goods that nobody has asked for.
  Answer<Protocol2402>();
  CHECK_FALSE(SendAlone(Protocol2402{.goodsId = 3}));
  Refuse<Protocol2402>();
  CHECK_FALSE(IsOnItsWay<Protocol2402>());
  CHECK(SendAlone(Protocol2402{.goodsId = 3}));
}

TEST_CASE_FIXTURE(Game, "what was sent over a lost connection is given up with it, and a late reply still counts") {
  int replies = 0, endings = 0;
  AfterRequestsOf("test", [&] { SendOnce(Protocol2400{}, [&](const auto&) { ++replies; }); }, [&] { ++endings; });
  GiveUpRequests();
  CHECK(endings == 1);
  CHECK_FALSE(IsScreenBlocked());
  // The request given up no longer holds back an equal one.
  CHECK(SendOnce(Protocol2400{}));
  // The reply goes to the first request, which has the continuation; the second has none, so
  // replies would stay 0 otherwise.
  Answer<Protocol2400>();
  CHECK(replies == 1);
}

TEST_CASE_FIXTURE(Game, "a reply that comes too late, to a player who is elsewhere by then, leads him nowhere") {
  for (const WindowId window : {WindowId::CustomReward, WindowId::Chat, WindowId::Mail}) StandInFor(window);
  int64_t zoneDay = 0, stepsRun = 0;
  bool isChatRead = false;
  // Both parts lead the player somewhere, so neither may happen once he is elsewhere.
  const auto leadOn = [&](const auto&) {
    QueueLoadingStep(5, "a step of that way", {}, [&] { ++stepsRun; });
    ReplaceScene(host::SCENE_TYPE::SCENE_WORLD_MAP);
  };
  // Mixes what must happen in any case, such as storing zoneDay, with steps that lead the player
  // on. When he is elsewhere, the continuation stops at the opening of the chat, so the line after
  // it is not reached.
  SendRequest(Protocol2400{}, [&](const Protocol2400Reply& reply) {
    zoneDay = reply.zoneDay;
    CloseAllWindows();
    OpenWindow(CustomRewardParams{});
    SendRequest(Protocol2401{}, leadOn);
    OpenWindow(WindowId::Chat);
    isChatRead = true;
  });
  // Ends the block, after which the player is free to go elsewhere before the reply comes.
  Wait(requestTimeout);

  bool stillWaits = false;
  SUBCASE("where he has asked") { stillWaits = true; }
  SUBCASE("in another scene") { host::small::EnterScene(host::SCENE_TYPE::SCENE_VISIT_CITY); }
  SUBCASE("in a window") { OpenWindow(WindowId::Mail); }
  SUBCASE("where he has asked, under a notice that goes by itself") {
    // A notice that closes by itself does not count as having gone elsewhere.
    stillWaits = true;
    StandInFor(WindowId::UpdatePlayerFight);
    OpenWindow(WindowId::UpdatePlayerFight);
  }
  // The timeout may have raised events of its own; only those after this point are counted.
  ForgetEvents();
  const bool isInMail = IsWindowShow(WindowId::Mail);

  Answer<Protocol2400>({.zoneDay = 12});
  CHECK(zoneDay == 12);
  CHECK(IsWindowShow(WindowId::CustomReward));
  CHECK(IsWindowShow(WindowId::Chat) == stillWaits);
  CHECK_MESSAGE(isChatRead == stillWaits, "a step is done whole or not at all");
  // A mail window that the player opened himself must survive the call of CloseAllWindows in the
  // late continuation.
  CHECK(IsWindowShow(WindowId::Mail) == isInMail);
  Answer<Protocol2401>();
  Wait(1s);
  CHECK(IsInScene(host::SCENE_TYPE::SCENE_WORLD_MAP) == stillWaits);
  CHECK_MESSAGE(CountEvents(EVENT_TYPE::e_event_type_request_msg_error) == 0, "nothing has failed");
  // Entering the city and waiting gives a queued step the chance to run, so the count shows
  // whether it was queued at all.
  ReplaceScene(host::SCENE_TYPE::SCENE_MAIN_CITY);
  Wait(1s);
  CHECK(stepsRun == (stillWaits ? 1 : 0));
}

}  // namespace
}  // namespace game
