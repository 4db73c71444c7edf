/*
 * Writes a warning for each new text and remembers it in a set until that set is full.
 */
#include "realtime/types/Dropped.h"

#include "engine/Engine.h"

namespace realtime {

void LogDropped(std::string_view what, std::string_view why) {
    constexpr std::size_t MAX_LINES = 100, MAX_LENGTH = 200;
    static engine::PerRun<std::set<std::string>> logged;
    if (logged->size() == MAX_LINES) return;
    // The :? format escapes line breaks, so a text stays on one line.
    const auto [line, isNew] = logged->insert(fmt::format("Dropped {}: {:?}", what, why.substr(0, MAX_LENGTH)));
    if (isNew) engine::LogLine(*line, engine::Severity::Warning);
}

}  // namespace realtime
