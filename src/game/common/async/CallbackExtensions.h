#pragma once
#include "engine/Engine.h"

/// Cancellation helpers for a long operation that is restarted, or ends with its owner.
namespace ThreadsTasksExtensions {

/// Cancels the previous run and returns the token for the next one.
inline engine::CancelToken CancelWithNew(engine::CancelSource& source) {
    source.Cancel();
    return source.Token();
}
/// Ends the run, if there is one, and leaves no source behind.
inline void DisposeTokenWithCancel(std::optional<engine::CancelSource>& source) { source.reset(); }

}  // namespace ThreadsTasksExtensions

/// Helpers that invoke a callback only if it is set.
namespace ActionExtensions {

/// A failure inside the callback reaches the caller.
template <class... Args>
void SafeInvoke(const std::function<void(Args...)>& action, std::type_identity_t<Args>... arguments) {
    if (action) action(std::forward<Args>(arguments)...);
}
template <class... Args>
void SafeInvoke(const engine::Callback<Args...>& action, std::type_identity_t<Args>... arguments) {
    action.template CallUnguarded<Args...>(std::forward<Args>(arguments)...);
}

}  // namespace ActionExtensions

/// Helpers that describe a callback.
namespace DelegateExtensions {

inline std::string_view GetMethodName(const engine::Listener& callback) { return callback.Name(); }

}  // namespace DelegateExtensions
