/*
 * Cancels, resumes and ends coroutines. Ties to the run, an object and tokens all lead to Cancel,
 * which sets a flag and has a waiting coroutine resumed, so that its wait throws. Finish passes
 * control to the awaiter, if one still waits. The frame is destroyed only by Free, once the
 * coroutine is over and its Task has let go, in either order.
 */
#include "engine/async/Coroutine.h"

#include <stdexcept>

#include "engine/async/FrameLoop.h"
#include "engine/core/Log.h"

namespace engine {

namespace {
/// "engine::Flow LampSwitch::Blink(int)" is "LampSwitch::Blink".
std::string NameOfFunction(std::string text) {
    constexpr std::string_view NO_SCOPE = "(anonymous namespace)::";
    for (auto at = text.find(NO_SCOPE); at != text.npos; at = text.find(NO_SCOPE)) text.erase(at, NO_SCOPE.size());
    text.resize(std::min(text.find('('), text.size()));
    return text.substr(text.rfind(' ') + 1);
}
}  // namespace

void Coroutine::TieToRun() { EndWith(FrameLoop::Current().UntilEnd()); }

void Coroutine::Belong(const Object& self, bool outlives) {
    _self = Pin(self);
    if (!outlives) EndWith(CancelToken(self));
}

void Coroutine::EndWith(const CancelToken& token) {
    // A tie without a coroutine is free; there are five, so EndWith may run at most five times for
    // one coroutine.
    Tie& tie = *std::ranges::find(_ties, nullptr, &Tie::coroutine);
    tie.coroutine = this;
    token.EndsWithThis(tie);
}

void Coroutine::Cancel() {
    if (std::exchange(_isCancelled, true) || !_isWaiting) return;  // a running one hears of it at its next wait
    if (IsAwaited()) FrameLoop::Current().WaitFor(Step::Frame, *this);
    else Resume();
}

std::coroutine_handle<> Coroutine::GoOn() {
    // It must be off its line before it runs, as FrameLoop::Wake resumes the first one until the
    // line is empty.
    Leave();
    _isWaiting = false;
    return _handle;
}

void Coroutine::Resume() { GoOn().resume(); }

void Coroutine::SetAwaiter(Coroutine& awaiter) {
    if (IsAwaited()) throw std::logic_error(NameOfFunction(_name) + " is awaited already");
    _awaiter = &awaiter;
    _awaiterLife = awaiter._life;
}

void Coroutine::Forget() {
    if (IsAwaited()) _awaiter->Cancel();  // or it would wait for ever
    _awaiterLife = {};
    _isForgotten = true;
    if (IsOver()) return Free();
    if (_isPartOfWait) _isCancelled = true;
    if (_isCancelled && _isWaiting) Resume();
}

std::coroutine_handle<> Coroutine::Finish(std::coroutine_handle<> handle) noexcept {
    _handle = handle;
    _life.End();
    for (Tie& tie : _ties) tie.Leave();
    _self = {};  // or a Task in a field of its object would keep both for ever
    auto next = IsAwaited() ? _awaiter->GoOn() : std::noop_coroutine();
    // Comes last, as it destroys the frame that holds this object; the awaiter's handle was
    // fetched before.
    if (_isForgotten) Free();
    return next;
}

void Coroutine::Free() {
    try {
        ThrowIfFailed();
    } catch (...) {
        LogFailure(NameOfFunction(_name));
    }
    _handle.destroy();
}

}  // namespace engine
