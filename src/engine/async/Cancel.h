#pragma once
#include <functional>
#include <optional>

#include "engine/core/Event.h"

namespace engine {

/// What a wait throws once its coroutine was ended. No std::exception: handlers of failures let it pass.
struct Cancelled {};

/// As a parameter of a coroutine: ends it when the source cancels. One that is made by default never does.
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

/// Ends what was started with its tokens. As a field it does so when its owner goes.
class CancelSource {
public:
    CancelSource() = default;
    /// Linked: also cancels when one of these does.
    CancelSource(std::initializer_list<CancelToken> others);
    CancelSource(const CancelSource&) = delete;
    ~CancelSource() { Cancel(); }

    CancelToken Token();
    /// Tokens that are taken later start anew, without links and time limit.
    void Cancel();
    void CancelWith(const CancelToken& other);
    /// Real seconds, so that it holds in a pause, too.
    void CancelAfter(double seconds);

private:
    struct End;
    End& Current();
    Pin _end;
};

/// Does something inside the call that cancels a token, unless it is gone by then. A failure is logged.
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
