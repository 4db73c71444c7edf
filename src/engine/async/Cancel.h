#pragma once
#include <functional>
#include <optional>

#include "engine/core/Event.h"

namespace engine {

/// Thrown by a wait whose coroutine was cancelled. It is no std::exception, so handlers of failures do not catch it.
struct Cancelled {};

/// A coroutine with a parameter of this type is cancelled when the token's source cancels. A default token is never
/// cancelled.
class CancelToken {
public:
    CancelToken() = default;
    /// Cancels when the object is destroyed: `engine::CancelToken(*this)`.
    explicit CancelToken(const Object& owner) : _end(const_cast<Object*>(&owner)) {}

    bool IsCancelled() const { return _end && !*_end; }
    void ThrowIfCancelled() const {
        if (IsCancelled()) throw Cancelled{};
    }
    /// Calls the other's `OnEnd` inside the call that cancels, or at once if the token is cancelled already.
    void EndsWithThis(Ending& other) const;

private:
    std::optional<Ref<Object>> _end;
};

/// Cancels the coroutines that were given its tokens. The destructor cancels, too, so as a field it ends them with its
/// owner.
class CancelSource {
public:
    CancelSource() = default;
    /// Also cancels when one of these tokens is cancelled.
    CancelSource(std::initializer_list<CancelToken> others);
    CancelSource(const CancelSource&) = delete;
    ~CancelSource() { Cancel(); }

    CancelToken Token();
    /// Tokens that are taken later are not cancelled, and have no links and no time limit.
    void Cancel();
    void CancelWith(const CancelToken& other);
    /// Cancels after this many real seconds, also while the game is paused.
    void CancelAfter(double seconds);

private:
    struct End;
    End& Current();
    Pin _end;
};

/// Runs an action during the cancellation of a token, unless this object is destroyed earlier. An exception is logged.
class WhenCancelled final : Ending {
public:
    WhenCancelled(const CancelToken& token, std::function<void()> action);

private:
    void OnEnd() override;
    std::function<void()> _action;
};

/// Cleans up when a block is left, also by cancellation. A failure is logged: what the action needs may be gone.
class Finally {
public:
    explicit Finally(std::function<void()> action) : _action(std::move(action)) {}
    Finally(const Finally&) = delete;
    ~Finally();

private:
    std::function<void()> _action;
};

}  // namespace engine
