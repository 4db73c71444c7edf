/*
 * Filters debug channels and writes their lines, with the scene object's path if there is one.
 */
#include "game/common/logging/DT.h"

#include "game/common/logging/Log.h"

bool DT::Passes(int id) {
    const bool isChannel = id > 0 && id < std::ssize(debugsEnabled);
    // Entry 0 turns filtering on; while it is off, every id passes, even one out of range.
    return !debugsEnabled[0] || (isChannel && debugsEnabled[id]);
}

void DT::WriteText(engine::Severity severity, std::string text, const engine::SceneObject* context) {
    engine::LogLine(context ? Novaru::Core::Analysis::WithContext(text, *context) : text, severity);
}
