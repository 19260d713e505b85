/// All that one node does over time.
#pragma once
#include "host/node.h"
#include "host/small/runtime.h"

namespace host::small {

/// Each step ends by a timer of its own, so it ends at its moment however few frames there are. Frames only show the
/// way there.
class Timeline {
 public:
  /// What an action is stopped by.
  struct Handle {
    enum class Kind { Action, Scheduled, Animation } kind;
    int64_t tag = 0;
    std::string key{};
    bool operator==(const Handle&) const = default;
  };
  using Kind = Handle::Kind;

  explicit Timeline(engine::Node& node) : node_(node) {}
  Timeline(const Timeline&) = delete;
  ~Timeline();

  void Start(Handle handle, engine::Action action);
  void Stop(const Handle& handle);
  void StopAll(Kind kind);
  void SetPaused(bool isPaused);
  bool IsPaused() const { return isPaused_; }

 private:
  struct Run;
  void StopIf(const std::function<bool(const Run&)>& matches);
  void BeginStep(Run& run);
  void EndStep(Run& run);
  void StartClock(Run& run);

  engine::Node& node_;
  std::vector<std::shared_ptr<Run>> runs_;
  bool isPaused_ = false;
};

}  // namespace host::small
