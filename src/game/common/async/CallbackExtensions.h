#pragma once
#include "engine/Engine.h"

/// For a long operation that is started anew, or ends with its owner.
namespace ThreadsTasksExtensions {

/// Ends the earlier run, and gives the token for the next.
inline engine::CancelToken CancelWithNew(engine::CancelSource& source) {
    source.Cancel();
    return source.Token();
}
/// Ends the run, if there is one, and leaves no source behind.
inline void DisposeTokenWithCancel(std::optional<engine::CancelSource>& source) { source.reset(); }

}  // namespace ThreadsTasksExtensions

/// For callbacks that may be missing.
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

/// What a callback tells about itself.
namespace DelegateExtensions {

inline std::string_view GetMethodName(const engine::Listener& callback) { return callback.Name(); }

}  // namespace DelegateExtensions
