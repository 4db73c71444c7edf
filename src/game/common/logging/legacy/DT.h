#pragma once
#include <array>
#include <atomic>

#include "engine/core/Log.h"
#include "engine/text/Format.h"

namespace engine {
class SceneObject;
}

/// The plain log, which the server can redirect to the on-screen panel. Every call takes a message and its parameters
/// as engine::Format does, optionally preceded by the scene object that the line is about.
class DT {
public:
    /// Entry 0 turns channel filtering on; entries 1 to 6 enable the channels of those numbers.
    static inline std::array<bool, 7> debugsEnabled{true, false, false, true, false, false, false};
    static inline std::atomic<bool> useDebugPanelForLogging = false;

    static void Log(const auto&... line) { Write(engine::Severity::Plain, line...); }
    static void LogWarning(const auto&... line) { Write(engine::Severity::Warning, line...); }
    static void LogError(const auto&... line) { Write(engine::Severity::Error, line...); }

    static void CheckLog(int id, const auto&... line) {
        if (Passes(id)) Log(line...);
    }
    static void CheckLogWarning(int id, const auto&... line) {
        if (Passes(id)) LogWarning(line...);
    }
    static void CheckLogError(int id, const auto&... line) {
        if (Passes(id)) LogError(line...);
    }

private:
    static bool Passes(int id);
    static void Write(engine::Severity severity, std::string_view message, const auto&... parameters) {
        WriteText(severity, engine::Format(message, parameters...), nullptr);
    }
    static void Write(engine::Severity severity, const engine::SceneObject& context, std::string_view message,
                      const auto&... parameters) {
        WriteText(severity, engine::Format(message, parameters...), &context);
    }
    static void WriteText(engine::Severity severity, std::string text, const engine::SceneObject* context);
};

/// A numbered channel of DT, silent unless it is switched on.
template <int NUMBER> struct DebugChannel {
    static constexpr int ID = NUMBER;

    static void Log(const auto&... line) { DT::CheckLog(ID, line...); }
    static void LogWarning(const auto&... line) { DT::CheckLogWarning(ID, line...); }
    static void LogError(const auto&... line) { DT::CheckLogError(ID, line...); }
};

using DT1 = DebugChannel<1>;
using DT2 = DebugChannel<2>;
using DT4 = DebugChannel<4>;
using DT5 = DebugChannel<5>;
using DT6 = DebugChannel<6>;

/// The one channel that is on from the start.
struct DT3 : DebugChannel<3> {
    static void LogColored(std::string_view message, std::string_view color, const auto&... parameters) {
        Log(fmt::format("<color={}>{}</color>", color, message), parameters...);
    }
};
