/// The one place that catches. A raised error ends the callback in progress, or one entry of a fixed list, and nothing
/// more: it is logged, and it never reaches the host.
#pragma once
#include "core/core.h"

namespace game {

/// Thrown, it ends what an error would end, but nothing has failed: the guard takes it in silence.
struct EndOfStep {};

/// False when `work` raised an error.
bool RunGuarded(std::string_view name, const Action& work) noexcept;

/// What every function that is handed to the host is wrapped in. After an error it answers the empty value.
template <class Callback> auto Guarded(const char* name, Callback callback) {
  return [name, callback = std::move(callback)]<class... Arguments>(Arguments&&... arguments)
    requires std::invocable<const Callback&, Arguments...>
  {
    using Result = std::remove_cvref_t<std::invoke_result_t<const Callback&, Arguments...>>;
    if constexpr (std::is_void_v<Result>) {
      RunGuarded(name, [&] { callback(std::forward<Arguments>(arguments)...); });
    } else {
      Result result{};
      RunGuarded(name, [&] { result = callback(std::forward<Arguments>(arguments)...); });
      return result;
    }
  };
}

/// Sets one of the callbacks of the host's GameScriptHandler, guarded under its own name.
#define INSTALL_CALLBACK(name, ...) (::host::GameScriptHandler::name = ::game::Guarded(#name, __VA_ARGS__))

/// Runs it, guarded, when the outermost callback of the host ends; outside one, at once.
void AtCallbackEnd(const char* name, Action work);

}  // namespace game
