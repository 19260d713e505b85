#include "host/small/http.h"
#include <httplib.h>
#include <csignal>
#include <future>
#include <list>
#include <utility>

namespace host::small {

Http& http = NewState<Http>();

namespace {
using namespace std::chrono_literals;
using Clock = std::chrono::steady_clock;
using OnDone = std::function<void(const HttpAnswer&)>;

constexpr size_t maxBodySize = 64 << 20;
constexpr std::chrono::seconds maxSilence = 10s;
const HttpAnswer noAnswer{.status = 0};

/// Where "http://name:port" ends and the path begins; nothing for an address that is not of the web.
std::optional<size_t> FindPath(std::string_view address) {
  // A line break would end the request's first line and let the rest pass for headers.
  if (std::ranges::any_of(address, [](unsigned char byte) { return byte < ' '; })) return std::nullopt;
  for (const std::string_view scheme : {"http://", "https://"}) {
    if (address.starts_with(scheme)) return std::min(address.find_first_of("/?", scheme.size()), address.size());
  }
  return std::nullopt;
}

/// A real request on its way. The thread has the client and the request to itself until it has ended.
class Transfer {
 public:
  Transfer(HttpRequest request, size_t pathStart, OnDone onDone)
      : client_(request.address.substr(0, pathStart)),
        deadline_(Clock::now() + request.timeLimit),
        onDone_(std::move(onDone)),
        answer_(std::async(std::launch::async, &Transfer::Run, this, std::move(request), pathStart)) {}
  ~Transfer() {
    while (!HasEnded(1ms)) client_.stop();
  }

  bool HasEnded(Duration patience = 0ms) const {
    return !answer_.valid() || answer_.wait_for(patience) == std::future_status::ready;
  }
  /// Hands over the answer when it has come or its time is up. The caller does not wait for a thread that is late.
  void Poll() {
    if (!onDone_ || (!HasEnded() && Clock::now() < deadline_)) return;
    Schedule(0s, std::bind_front(std::exchange(onDone_, nullptr), HasEnded() ? answer_.get() : noAnswer));
  }
  bool IsOver() const { return !onDone_ && HasEnded(); }

 private:
  HttpAnswer Run(const HttpRequest& request, size_t pathStart) try {
    // Writing to a connection that the server has closed would otherwise end the process.
    sigset_t brokenPipe;
    sigemptyset(&brokenPipe);
    sigaddset(&brokenPipe, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);

    client_.set_connection_timeout(maxSilence);
    client_.set_read_timeout(maxSilence);
    client_.set_write_timeout(maxSilence);
    client_.set_follow_location(true);

    std::string path = request.address.substr(pathStart);
    if (!path.starts_with('/')) path.insert(0, "/");
    std::string body;
    const auto result = client_.Get(path, httplib::Headers(request.headers.begin(), request.headers.end()),
                                    [this, &body](const char* bytes, size_t size) {
                                      body.append(bytes, size);
                                      return body.size() <= maxBodySize && Clock::now() < deadline_;
                                    });
    return result ? HttpAnswer{.status = result->status, .body = std::move(body)} : noAnswer;
  } catch (const std::exception&) {  // the library raises for some malformed answers
    return noAnswer;
  }

  httplib::Client client_;
  const Clock::time_point deadline_;
  OnDone onDone_;  // empty once it has been handed its answer
  std::future<HttpAnswer> answer_;
};

struct Network {
  std::list<Transfer> transfers;
  TimerId polling = 0;
  int64_t unanswered = 0;
};
Network& network = NewState<Network>();

void PollTransfers() {
  for (Transfer& transfer : network.transfers) transfer.Poll();
  network.transfers.remove_if([](const Transfer& transfer) { return transfer.IsOver(); });
  if (network.transfers.empty()) Cancel(std::exchange(network.polling, 0));
}

/// False for an address that cannot be asked.
bool StartTransfer(const HttpRequest& request, const OnDone& onDone) try {
  const std::optional<size_t> pathStart = FindPath(request.address);
  if (!pathStart) return false;
  network.transfers.emplace_back(request, *pathStart, onDone);
  if (!network.polling) network.polling = EveryFrame([](double) { PollTransfers(); });
  return true;
} catch (const std::logic_error&) {  // a port that is no number of a port
  return false;
}

}  // namespace

void Fetch(HttpRequest request, OnDone onDone) {
  http.requests.push_back(request);
  ++network.unanswered;
  const OnDone finish = [onDone = std::move(onDone)](const HttpAnswer& answer) {
    --network.unanswered;
    onDone(answer);
  };
  if (const auto scripted = http.answers.find(request.address); scripted != http.answers.end()) {
    const HttpAnswer& answer = scripted->second;
    const bool isInTime = answer.delay <= request.timeLimit;
    Schedule(std::min(answer.delay, request.timeLimit), std::bind_front(finish, isInTime ? answer : noAnswer));
  } else if (!http.isOnline || !StartTransfer(request, finish)) {
    Schedule(0s, std::bind_front(finish, noAnswer));
  }
}

void AwaitHttp() {
  while (network.unanswered > 0) {
    if (!network.transfers.empty()) network.transfers.back().HasEnded(frameTime);
    AdvanceFrames(1);
  }
}

}  // namespace host::small
