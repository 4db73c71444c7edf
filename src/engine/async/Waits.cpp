#include "engine/async/Waits.h"

namespace engine {

Task<> Until(std::function<bool()> condition, PartOfWait) {
    while (!condition()) co_await NextFrame();
}

Task<> Frames(int count, PartOfWait) {
    for (int i = 0; i < count; ++i) co_await NextFrame();
}

/// The token is wrapped, as a plain one would end this coroutine.
Task<> Cancellation(std::optional<CancelToken> token, PartOfWait) {
    Completion<> done;
    WhenCancelled cancelled(*token, [&done] { done.Set(); });
    co_await done;
}

Task<> AllOf(std::vector<Task<>> parts, PartOfWait) {
    for (Task<>& part : parts) co_await part;
}

}  // namespace engine
