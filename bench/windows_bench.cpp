#include <benchmark/benchmark.h>
#include "demo/app/examples.h"
#include "demo/app/players.h"
#include "demo/app/session.h"
#include "demo/app/world_copy.h"
#include "host/small/log.h"
#include "host/small/screen/display.h"
#include "host/small/screen/windows.h"

namespace game {
namespace {

namespace small = host::small;
using Clock = std::chrono::steady_clock;
using Microseconds = std::chrono::duration<double, std::micro>;

/// Listens while an example opens its window, and can then open it in the same way again and again: without the
/// example's own preparations, and with the stand-in server's replies ready.
class Reopening {
 public:
  Reopening(demo::Session& session, const demo::Example& example) : window_(static_cast<int64_t>(example.window)) {
    small::windowWatch.onOpen = [this](int64_t opened, const host::Event& event) {
      if (opened != window_) return;
      event_ = event;
      isScenesOwn_ = Manager().GetWindowByID(window_)->IsDefaultShow();
    };
    small::network.server = [this, server = small::network.server](small::SentRequest request) {
      server({request.bytes, [this, request](int64_t, int64_t, std::string_view reply) {
                replies_[request.bytes] = reply;
                if (request.onReply) request.onReply(0, 0, reply);
              }});
    };
    demo::Open(example);
    session.Settle();
    small::windowWatch.onOpen = nullptr;
    small::network.server = nullptr;
  }

  /// A first opening: the object and its nodes are made, the replies come, its opening animation ends, and it closes.
  Microseconds Run() {
    small::RunTurn("closing", [this] { Manager().CloseWindow(window_); });
    Manager().m_WindowList.erase(window_);

    const Clock::time_point start = Clock::now();
    small::RunTurn("opening", [this] { Open(); });
    Answer();
    small::Advance(small::animationTime);
    small::RunTurn("closing", [this] { Manager().CloseWindow(window_); });
    return Clock::now() - start;
  }

 private:
  static host::WindowManager& Manager() { return host::WindowManager::GetCurrentWindowManager(); }

  void Open() const {
    if (isScenesOwn_) return small::OpenDefaultWindow(Manager(), window_, host::WindowFactory::callbackOnCreateWindow);
    Manager().OpenWindow(window_, event_);
  }

  void Answer() const {
    for (const small::SentRequest& request : std::exchange(small::network.waiting, {})) {
      if (const auto reply = replies_.find(request.bytes); reply != replies_.end())
        small::DeliverReply(request, reply->second);
    }
  }

  const int64_t window_;
  bool isScenesOwn_ = false;
  host::Event event_;
  std::map<std::string, std::string> replies_;  // by the request's bytes
};

struct Measured {
  Microseconds time;
  std::string name;
};

/// The median, in a copy of the world: an example may leave the city, or spend what another needs.
Measured Measure(demo::Session& session, const demo::Example& example) {
  const std::string name = fmt::format("{} {}{}{}", static_cast<int>(example.window), GetWindowName(example.window),
                                       example.name.empty() ? "" : " ", example.name);
  const demo::Ending ending = demo::RunInCopy([&](const demo::Tell& tell) {
    Reopening reopening(session, example);
    std::array<Microseconds, 11> times;
    std::ranges::generate(times, [&] { return reopening.Run(); });
    std::ranges::sort(times);
    tell(std::to_string(times[times.size() / 2].count()));
    for (const std::string& error : small::TakeErrors()) tell(error);
  });
  if (!ending.crash.empty() || ending.notes.size() != 1)
    throw std::runtime_error(fmt::format("{}: {}", name, ending.crash.empty() ? ending.notes.back() : ending.crash));
  return {Microseconds(std::stod(ending.notes.front())), name};
}

/// Each example of each window, and each page of the hubs. The time is that of the slowest; the label names the five
/// slowest.
void OpenEveryWindow(benchmark::State& state) {
  demo::Session session;
  session.Start();
  session.Login(demo::firstPlayer);
  session.hasRealFrames = false;
  std::vector<Measured> all;
  for (auto _ : state) {
    for (const WindowId window : GetRegisteredWindows()) {
      for (const demo::Example& example : demo::ExamplesOf(window)) all.push_back(Measure(session, example));
    }
    std::ranges::sort(all, std::greater(), &Measured::time);
    state.SetIterationTime(std::chrono::duration<double>(all.front().time).count());
  }
  std::string label = fmt::format("{} examples, the median {:.0f} us", all.size(), all[all.size() / 2].time.count());
  for (const auto& [time, name] : std::span(all).first(5)) label += fmt::format("; {} {:.0f} us", name, time.count());
  state.SetLabel(label);
}
BENCHMARK(OpenEveryWindow)->Iterations(1)->UseManualTime()->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
