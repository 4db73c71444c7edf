#pragma once
#include <gmock/gmock.h>

#include "engine/Engine.h"
#include "engine/interface/Ui.h"
#include "support/TempFolder.h"

/// What was logged. A test that fails prints it.
class LogRecord {
public:
    ~LogRecord();
    /// How many lines hold the text.
    int Logged(std::string_view text) const;
    std::vector<std::string> log, errors;  // all lines; those of error severity

private:
    engine::LogTarget _target{[this](std::string_view line, engine::Severity severity) {
        log.emplace_back(line);
        if (severity == engine::Severity::Error) errors.emplace_back(line);
    }};
};

/// The engine without a window and without the game, with a finger, and a clock that the test drives.
/// Bind what the test needs in `services`; whatever is asked of the stage after that starts it.
/// The files of `tests/data` lie over those of `assets`.
class Stage : public LogRecord, private TempFolder, public engine::Runtime {
public:
    static constexpr double FRAME = 0.02;
    /// On a new device, or on one whose folder the test keeps for a next start.
    explicit Stage(const engine::Path& dataFolder = {});
    virtual ~Stage() = default;

    /// A service of the scene or the project.
    template <class T> T& Get() { return Started().Get<T>(); }
    /// Loads a scene text into the scene, and returns its first object.
    engine::SceneObject& Load(std::string_view text) { return Started().Root().Load(text); }
    template <class T> T& Add() { return Load("object").Add<T>(); }
    /// A part of the interface, on a canvas. "box: Common/MessageBox" shows a template.
    virtual engine::SceneObject& Show(std::string_view text) { return Load("canvas: Canvas").Load(text); }
    /// An object that is active in the scene. Throws if there is none.
    engine::SceneObject& Find(std::string_view name);

    void Tap(const engine::SceneObject& object) { Swipe(object, {0, 0}); }
    void Tap(std::string_view name) { Tap(Find(name)); }
    /// A finger comes down, as soon as what lies there takes presses.
    void Press(int finger, const glm::vec2& point);
    /// A finger comes down in the middle of the object, moves in ten frames, and goes.
    void Swipe(const engine::SceneObject& object, const glm::vec2& by);

    /// Frames run ahead of real time, unless a request or a worker's job is under way.
    void RunFrames(int count = 1);
    void Run(double seconds) { RunFrames(engine::CeilToInt(seconds / FRAME - 1e-6)); }
    /// Throws if it is not so after so many seconds.
    void RunUntil(const std::function<bool()>& condition, double seconds = 60);
    /// The result of a task, or its failure.
    template <class T> T Await(engine::Task<T> task, double seconds = 60) {
        RunUntil([&] { return task.IsOver(); }, seconds);
        return task.Take();
    }

    /// The values that a stream has from now on.
    template <class T, std::same_as<engine::Stream<T>>... More>
    const std::vector<T>& Record(const engine::Stream<T>& stream, const More&... more) {
        auto& ear = Started().Create<Ear<T>>();
        for (const engine::Stream<T>* each : {&stream, &more...}) each->Subscribe(engine::On<&Ear<T>::Hear>(&ear));
        return ear.values;
    }

protected:
    virtual engine::Container& Started();

private:
    template <class T> struct Ear : engine::Service {
        void Hear(const T& value) { values.push_back(value); }
        std::vector<T> values;
    };
};
