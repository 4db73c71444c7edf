/*
 * Turns cancelling into the destruction of a hidden object: a source pins an End, its tokens refer
 * to it, and Cancel destroys it. Links to other tokens live inside the End, so they go with it.
 * Current makes an End when there is none, so a source can be used again after Cancel.
 */
#include "engine/async/Cancel.h"

#include <list>

#include "engine/async/Waits.h"

namespace engine {

void CancelToken::EndsWithThis(Ending& other) const {
    if (IsCancelled()) other.OnEnd();
    else if (_end) (*_end)->EndsWithThis(other);
}

/// The object whose destruction is the cancellation.
struct CancelSource::End : Object {
    Flow After(double seconds) {
        co_await RealSeconds(seconds);
        DestroyNow();
    }
    std::list<WhenCancelled> links;
};

CancelSource::CancelSource(std::initializer_list<CancelToken> others) {
    for (const CancelToken& other : others) CancelWith(other);
}

CancelSource::End& CancelSource::Current() {
    if (!_end.Get()) _end = Pin(*new End);
    return static_cast<End&>(*_end.Get());
}

CancelToken CancelSource::Token() { return CancelToken(Current()); }

void CancelSource::Cancel() {
    // The field is emptied first, so a token taken during the cancellation already belongs to a
    // new End.
    if (Pin end = std::exchange(_end, {}); end.Get()) end.Get()->DestroyNow();
}

void CancelSource::CancelWith(const CancelToken& other) {
    End& end = Current();
    end.links.emplace_back(other, [&end] { end.DestroyNow(); });
}

// The wait is a coroutine of the End, so an earlier Cancel ends it, too.
void CancelSource::CancelAfter(double seconds) { Current().After(seconds); }

WhenCancelled::WhenCancelled(const CancelToken& token, std::function<void()> action) : _action(std::move(action)) {
    token.EndsWithThis(*this);
}

void WhenCancelled::OnEnd() {
    try {
        std::exchange(_action, {})();  // which may destroy this
    } catch (...) {
        LogFailure("WhenCancelled");
    }
}

Finally::~Finally() {
    try {
        _action();
    } catch (...) {
        LogFailure("Finally");
    }
}

}  // namespace engine
