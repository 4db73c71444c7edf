#include "engine/async/FrameLoop.h"

#include "engine/async/Worker.h"
#include "engine/scene/Component.h"

namespace engine {

namespace {
constexpr double TOLERANCE = 1e-6;  // neither sums of frame times nor seconds in a float are exact

/// The time at which a wait ends. A duration that is not a number, as 0 / 0, counts as 0: it would block the queue for
/// ever.
double After(double now, double seconds) { return now + std::max(0., seconds); }
}  // namespace

void TimeLine::Join(Coroutine& coroutine, double now, double seconds) {
    _entries.push({After(now, seconds), ++_lastNumber, &coroutine, coroutine.LifeTime()});
}

void TimeLine::MoveDue(double now, Line<Coroutine>& to) {
    for (; !_entries.empty() && _entries.top().due <= now + TOLERANCE; _entries.pop()) {
        const Entry& entry = _entries.top();
        if (entry.life.Holds()) to.Join(*entry.coroutine);
    }
}

FrameLoop::FrameLoop() = default;

FrameLoop::~FrameLoop() {
    _run.Cancel();
    RunWaits();
    DestroyAndFree();
    _workers.reset();  // last, as what ends may have begun work
    SetNow({});
}

void FrameLoop::RunFrameAhead(double seconds) {
    UnderWay::WaitForAll(seconds);
    RunFrame(seconds);
}

void FrameLoop::RunFrame(double unscaledSeconds, double realSeconds) {
    onBetweenFrames.Raise();
    ++clock.frame;
    clock.unscaledDelta = std::min(unscaledSeconds, Clock::LONGEST_FRAME);
    clock.delta = clock.isPaused ? 0 : clock.unscaledDelta * clock.scale;
    clock.scaled += clock.delta;
    clock.unscaled += clock.unscaledDelta;
    clock.real += realSeconds;
    SetNow(Now() + std::chrono::round<Date::duration>(std::chrono::duration<double>(realSeconds)));

    CollectDueWaits();
    onInputSources.Raise();
    onInputStates.Raise();
    while (clock.physics + Clock::PHYSICS_STEP <= clock.scaled + TOLERANCE) {
        clock.physics += Clock::PHYSICS_STEP;
        CallAll<&Component::OnPhysicsStep>(_onPhysicsStep, "OnPhysicsStep");
        onSimulate.Raise();
        Wake(_lines[std::size_t(Step::Physics)]);
    }
    StartNew();
    CallAll<&Component::OnFrame>(_onFrame, "OnFrame");
    RunWaits();
    _calls.Run(clock.scaled + TOLERANCE);
    onMove.Raise();
    onAnimate.Raise();
    onTween.Raise();
    StartNew();  // so that what this frame has made is placed before it is drawn
    CallAll<&Component::OnLateFrame>(_onLateFrame, "OnLateFrame");
    onEmit.Raise();
    onDraw.Raise();
    Wake(_lines[std::size_t(Step::EndOfFrame)]);
    DestroyAndFree();
}

void FrameLoop::Wake(Line<Coroutine>& line) {
    Line<Coroutine> now;  // coroutines that join the line meanwhile wait for the next time
    now.TakeOver(line);
    while (!now.IsEmpty()) now.First().Resume();
}

template <auto Method> void FrameLoop::CallAll(const Components& components, std::string_view name) {
    for (Component* component : components)
        if (component->_isOn) Guard(*component, name, [component] { (component->*Method)(); });
}

void FrameLoop::StartNew() {
    auto add = [](Components& components, Component& component) {
        components.insert(std::ranges::upper_bound(components, component._number, {}, &Component::_number), &component);
    };
    for (std::size_t i = 0; i < _starting.size(); ++i) {  // OnStart may bring more
        Component& component = *_starting[i];
        if (!component._isOn || std::exchange(component._isStarted, true)) continue;
        Guard(component, "OnStart", [&] { component.OnStart(); });
        auto& overrides = component._class->overrides;
        if (overrides.onPhysicsStep) add(_onPhysicsStep, component);
        if (overrides.onFrame) add(_onFrame, component);
        if (overrides.onLateFrame) add(_onLateFrame, component);
    }
    _starting.clear();
}

/// When the frame begins, so that a wait which begins in it does not end in it.
void FrameLoop::CollectDueWaits() {
    auto& due = _lines[std::size_t(Step::Frame)];
    due.TakeOver(_lines[std::size_t(Step::NextFrame)]);
    _scaledTimes.MoveDue(clock.scaled, due);
    _realTimes.MoveDue(clock.real, due);
}

void FrameLoop::RunWaits() {
    std::unique_lock lock(_postMutex);
    auto posted = std::exchange(_posted, {});
    lock.unlock();
    for (auto& action : posted) try {
            action();
        } catch (...) {
            LogFailure("OnMainThread");
        }
    Wake(_lines[std::size_t(Step::Frame)]);
}

void FrameLoop::DestroyAndFree() {
    for (auto destroyed = Object::TakeDestroyed(); !destroyed.empty(); destroyed = Object::TakeDestroyed()) {
        for (Components* components : {&_starting, &_onPhysicsStep, &_onFrame, &_onLateFrame})
            std::erase_if(*components, std::mem_fn(&Component::IsDestroyed));
        for (Object* object : destroyed)
            if (--object->_pins == 0) delete object;
    }
}

WorkerPool& FrameLoop::Workers() {
    if (!_workers) _workers = std::make_unique<WorkerPool>();
    return *_workers;
}

void OnMainThread(std::move_only_function<void()> action) {
    auto& loop = FrameLoop::Current();
    std::lock_guard lock(loop._postMutex);
    loop._posted.push_back(std::move(action));
}

}  // namespace engine
