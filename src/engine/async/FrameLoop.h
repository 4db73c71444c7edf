#pragma once
#include <mutex>
#include <queue>
#include <vector>

#include "engine/async/Clock.h"
#include "engine/async/Coroutine.h"
#include "engine/async/DelayedCalls.h"
#include "engine/core/Single.h"

namespace engine {

class Component;
class WorkerPool;

/// The coroutines that wait for a time. They cost nothing until it has come.
class TimeLine {
public:
    void Join(Coroutine& coroutine, double now, double seconds);
    void MoveDue(double now, Line<Coroutine>& to);

private:
    struct Entry {
        double due;
        std::uint64_t number;
        Coroutine* coroutine;
        Life life;  // it may have ended before
        bool operator<(const Entry& other) const { return std::tie(due, number) > std::tie(other.due, other.number); }
    };
    std::uint64_t _lastNumber = 0;
    std::priority_queue<Entry> _entries;
};

/// The steps of a frame for which a coroutine can wait.
/// Frame is the coming step for waits, which may be that of this frame; NextFrame never is.
enum class Step { Physics, Frame, NextFrame, EndOfFrame };

/// Runs the frames. The destructor cancels every coroutine that is still waiting.
class FrameLoop : public Single<FrameLoop> {
public:
    FrameLoop();
    ~FrameLoop();

    Clock clock;
    Event<> onBetweenFrames, onInputSources, onInputStates, onDraw;
    /// The physics simulates and reports its contacts here, in each physics step after OnPhysicsStep.
    Event<> onSimulate;
    /// Raised in this order after the delayed calls: bodies take their drawn poses and agents move, animators pose,
    /// tweens advance.
    Event<> onMove, onAnimate, onTween;
    /// Particles are emitted here, after OnLateFrame, when every effect has been placed.
    Event<> onEmit;
    /// Runs a frame in this order: input, physics steps, OnStart, OnFrame, waits, delayed calls, agents, animators,
    /// tweens, OnLateFrame, particles, drawing, waits for the end, destruction.
    void RunFrame(double seconds) { RunFrame(seconds, seconds); }
    void RunFrame(double unscaledSeconds, double realSeconds);
    /// Runs a frame without waiting until its time has really passed, unless something is `UnderWay`.
    void RunFrameAhead(double seconds);

    void WaitFor(Step step, Coroutine& coroutine) { _lines[std::size_t(step)].Join(coroutine); }
    void WaitFor(Step step, Line<Coroutine>& all) { _lines[std::size_t(step)].TakeOver(all); }
    void WaitForSeconds(double seconds, Coroutine& coroutine) { _scaledTimes.Join(coroutine, clock.scaled, seconds); }
    void WaitForRealSeconds(double seconds, Coroutine& coroutine) { _realTimes.Join(coroutine, clock.real, seconds); }
    const CancelToken& UntilEnd() const { return _untilEnd; }

    void Start(Component& component) { _starting.push_back(&component); }
    WorkerPool& Workers();
    DelayedCalls& Calls() { return _calls; }

private:
    friend void OnMainThread(std::move_only_function<void()> action);
    using Components = std::vector<Component*>;
    static void Wake(Line<Coroutine>& line);
    template <auto Method> static void CallAll(const Components& components, std::string_view name);
    void StartNew();
    void CollectDueWaits();
    void RunWaits();
    void DestroyAndFree();

    CancelSource _run;
    CancelToken _untilEnd = _run.Token();
    std::array<Line<Coroutine>, 4> _lines;
    TimeLine _scaledTimes, _realTimes;
    DelayedCalls _calls;
    Components _starting, _onPhysicsStep, _onFrame, _onLateFrame;
    std::mutex _postMutex;
    std::vector<std::move_only_function<void()>> _posted;
    std::unique_ptr<WorkerPool> _workers;  // made when first used
};

/// From any thread: the main thread runs the action in its next frame.
void OnMainThread(std::move_only_function<void()> action);

}  // namespace engine
