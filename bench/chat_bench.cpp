#include <benchmark/benchmark.h>
#include "core/timeutils.h"
#include "core/windows.h"
#include "demo/app/players.h"
#include "demo/app/session.h"
#include "host/pb.h"
#include "host/small/log.h"
#include "host/small/network.h"
#include "host/small/runtime.h"
#include "records/social/window_322_chat.h"

namespace game {
namespace {

/// One of twenty players writes a line or two to the world.
void Arrive(int64_t number) {
  const ChatEnvelope sender{.id = number,
                            .senderId = 2000 + number % 20,
                            .senderName = PlayerText(fmt::format("Player {}", number % 20)),
                            .senderLv = 20,
                            .sendTime = timeutils::ServerTime()};
  const ChatText text{PlayerText(fmt::format("Message {} {}", number, std::string(number % 3 * 15, 'x')))};
  host::small::DeliverMessage(
      12960, host::pb::encodeAny(Message12960{.newMsg = ChatMessage{.baseChat = sender, .text = text}}));
}

/// In the demo's city, with the chat window open above the HUD's preview: the hundred messages that follow so many
/// others, each from its bytes to its row.
void ChatStorm(benchmark::State& state) {
  demo::Session session;
  session.Start();
  session.Login(demo::firstPlayer);
  host::small::RunTurn("opening", [] { OpenWindow(ChatParams{}); });
  int64_t number = 0;
  while (number < state.range(0)) Arrive(++number);
  for (auto _ : state) Arrive(++number);
  for (const std::string& error : host::small::TakeErrors()) state.SkipWithError(error.c_str());
}
BENCHMARK(ChatStorm)->Arg(100)->Arg(5000)->Iterations(100)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
