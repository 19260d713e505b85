/// From message 11100 to event 1000, for a player who owns much. The demo's server is asked once, beforehand; what it
/// has said is then played back at once, so the time is that of the game layer and the host alone.
#include <benchmark/benchmark.h>
#include "bench/large_player.h"
#include "core/events.h"
#include "core/network.h"
#include "demo/app/players.h"
#include "demo/app/session.h"
#include "host/small/log.h"
#include "host/small/world/scenes.h"
#include "records/equipment/data_equip.h"
#include "records/heroes/data_hero.h"
#include "records/player/data_item.h"
#include "records/social/data_mail.h"

namespace game {
namespace {

namespace small = host::small;

/// What the server has said in a login, as bytes.
struct Recording {
  std::vector<std::pair<int64_t, std::string>> messages;  // with their ids
  std::map<std::string, std::string> replies;             // by the request's type
};

Recording RecordLogin() {
  Recording recording;
  demo::Session session;
  StartForLargePlayer(session);
  GiveLargeReplies(session.server);

  auto& onMessage = host::GameScriptHandler::callbackOnResp;
  onMessage = [&, dispatch = onMessage](int64_t id, int64_t second, std::string_view payload, int64_t code) {
    recording.messages.emplace_back(id, payload);
    dispatch(id, second, payload, code);
  };
  small::network.server = [&, serve = small::network.server](const small::SentRequest& sent) {
    serve({sent.bytes, [&, sent](int64_t first, int64_t second, std::string_view reply) {
             recording.replies[host::pb::TypeNameOf(sent.bytes)] = reply;
             sent.onReply(first, second, reply);
           }});
  };
  session.Login(demo::firstPlayer);
  return recording;
}

/// A game at its login scene, whose server is a recording.
class Playback {
 public:
  explicit Playback(const Recording& recording) : recording_(recording) {
    StartForLargePlayer(session_);
    demo::FillHostStores(*demo::FindPlayer(demo::firstPlayer));
    small::network.server = nullptr;
    small::events.listeners.push_back(
        [this](const host::Event& event) { isLoaded_ |= event.GetEvent() == loadingQueueFinished.number; });
  }

  void Login() {
    isLoaded_ = false;
    for (const auto& [id, payload] : recording_.messages) small::DeliverMessage(id, payload);
    small::RunTurn("callbackOnGameLoading", host::GameScriptHandler::callbackOnGameLoading);
    for (auto& waiting = small::network.waiting; !waiting.empty(); waiting.pop_front()) {
      small::DeliverReply(waiting.front(), recording_.replies.at(host::pb::TypeNameOf(waiting.front().bytes)));
    }
  }

  /// Ends the program when something has not arrived: the time would be that of less work.
  void Verify() const {
    for (const std::string& error : small::TakeErrors()) throw std::runtime_error("the login has logged: " + error);
    if (!isLoaded_) throw std::runtime_error("the login has not come to event 1000");
    Expect(heroCount, "heroes", gHeroData.heroes.size());
    Expect(itemCount, "items", gItemData.items.size());
    Expect(pieceCount, "pieces of equipment", gEquipData.equips.size());
    size_t mails = 0;
    for (const auto& [type, mailbox] : gMailData.mailDataCache) mails += mailbox.size();
    Expect(mailCount, "mails", mails);
  }

 private:
  static void Expect(int64_t sent, std::string_view what, size_t stored) {
    if (std::cmp_equal(sent, stored)) return;
    throw std::runtime_error(fmt::format("of {} {} the records have {}", sent, what, stored));
  }

  const Recording& recording_;
  demo::Session session_;
  bool isLoaded_ = false;
};

/// The first of a run, which also reads and indexes tables, and binds each message to its descriptor.
void Login(benchmark::State& state) {
  const Recording recording = RecordLogin();
  for (auto _ : state) {
    state.PauseTiming();
    auto game = std::make_unique<Playback>(recording);
    state.ResumeTiming();
    game->Login();
    state.PauseTiming();
    game->Verify();
    game.reset();
    state.ResumeTiming();
  }
}
BENCHMARK(Login)->Unit(benchmark::kMillisecond);

/// A later one, which first throws the records of the one before away.
void LoginAgain(benchmark::State& state) {
  const Recording recording = RecordLogin();
  Playback game(recording);
  game.Login();
  for (auto _ : state) {
    game.Login();
    state.PauseTiming();
    game.Verify();
    small::Advance(requestTimeout);  // or the timers of the answered requests would pile up
    state.ResumeTiming();
  }
}
BENCHMARK(LoginAgain)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace game
