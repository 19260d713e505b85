/*
 * Runs work so that no exception leaves it, and holds back other work until the outermost guarded
 * call ends. The depth of nested calls tells AtCallbackEnd whether to queue its work or run it at
 * once.
 */
#include "core/guard.h"
#include "core/logger.h"

namespace game {
namespace {

// Not a record: it belongs to the calls in progress, and the game may be reloaded inside one.
struct {
  int depth = 0;
  std::deque<std::pair<const char*, Action>> atEnd;
} callbacks;

bool Catch(std::string_view name, const Action& work) {
  try {
    work();
    return true;
  } catch (const EndOfStep&) {
    return true;
  } catch (const logger::LoggedError&) {
    logger::warn("{} was ended by that error", name);
  } catch (const std::exception& error) {
    host::logger::log(host::logger::Level::Error, fmt::format("{}: {}", name, error.what()));
  } catch (...) {
    host::logger::log(host::logger::Level::Error, fmt::format("{}: unknown error", name));
  }
  return false;
}

}  // namespace

bool RunGuarded(std::string_view name, const Action& work) noexcept {
  ++callbacks.depth;
  const bool isDone = Catch(name, work);
  // The depth is still 1 while queued work runs, so what that work queues joins this same loop.
  // Each entry is taken out before it runs, since it may append to the queue.
  while (callbacks.depth == 1 && !callbacks.atEnd.empty()) {
    const auto [nextName, next] = std::move(callbacks.atEnd.front());
    callbacks.atEnd.pop_front();
    Catch(nextName, next);
  }
  --callbacks.depth;
  return isDone;
}

void AtCallbackEnd(const char* name, Action work) {
  if (callbacks.depth == 0)
    RunGuarded(name, work);
  else
    callbacks.atEnd.emplace_back(name, std::move(work));
}

}  // namespace game
