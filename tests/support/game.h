/// The game layer in the small host, with the test as its server and its player:
///
///   TEST_CASE_FIXTURE(Game, "a purchase is paid when its reply comes") {
///     GivenRows<ct_shop_goods>({{…}});
///     RequestShopBuy(…);
///     CHECK(Answer<Protocol2402>({.award = …}).buyCount == 2);
///     CHECK(host::small::player.gold == 800);
///   }
///
/// tests/support/screens.h has the words for windows.
#pragma once
#include "core/events.h"
#include "core/network.h"
#include "host/small/globle_func.h"
#include "host/small/log.h"
#include "host/small/network.h"
#include "host/small/player.h"
#include "tests/support/tables.h"

namespace game {

/// The lists that tests compare.
using Numbers = std::vector<int64_t>;
using Texts = std::vector<std::string>;
using Events = std::vector<EventId>;

/// Started and in the city, as a player who owns nothing. The tables are empty, the server is silent, and a text reads
/// as its key with the arguments: "loc_level(3)". The city's own windows are not open, and those of a scene that is
/// entered later are stand-ins (see UseRealWindows). A test fails when it leaves an error in the log.
struct Game {
  static constexpr int64_t playerId = 1001;
  Game();
  ~Game();
};

using host::small::TakeErrors;  // for a test that expects some

// The server

/// The numbers of the requests that wait for an answer, the oldest first.
Numbers WaitingRequests();
/// Takes the oldest of the kind out of the queue. Fails the test when there is none.
host::small::SentRequest TakeRequest(int64_t number);

/// Answers the oldest request of the kind, and returns it.
template <class Request> Request Answer(const typename Request::Reply& reply = {}) {
  const host::small::SentRequest sent = TakeRequest(Request::protocolNumber);
  host::small::DeliverReply(sent, host::pb::encodeAny(reply));
  return host::pb::decodeAny<Request>(sent.bytes);
}
/// For a request whose reply nobody reads.
template <class Request>
  requires(!requires { typename Request::Reply; })
Request Answer() {
  const host::small::SentRequest sent = TakeRequest(Request::protocolNumber);
  host::small::DeliverReply(sent, "");
  return host::pb::decodeAny<Request>(sent.bytes);
}
template <class Request> Request Refuse() {
  const host::small::SentRequest sent = TakeRequest(Request::protocolNumber);
  host::small::DeliverRefusal(Request::protocolNumber, 1);
  return host::pb::decodeAny<Request>(sent.bytes);
}
template <class Message> void ServerSends(int64_t id, const Message& message, int64_t code = 0) {
  host::small::DeliverMessage(id, host::pb::encodeAny(message), code);
}

// The host

/// Lets time pass; with 0 it only lets the host do what was queued.
void Wait(milliseconds time = {});
bool IsScreenBlocked();
/// "" when there was none.
inline std::string LastToast() { return host::small::toasts.Last(); }

/// How often it was delivered since the start or ForgetEvents().
int64_t CountEvents(EventId event);
/// Those of these that were delivered, in the order in which they were.
Events EventsAmong(const Events& events);
void ForgetEvents();
const host::Event* FindLastEvent(EventId event);
/// What the last of its kind has carried.
template <CarriedByEvent Carried> std::optional<Carried> LastEvent() {
  const host::Event* event = FindLastEvent(Carried::event);
  return event ? std::optional(ReadEvent<Carried>(*event)) : std::nullopt;
}

}  // namespace game
