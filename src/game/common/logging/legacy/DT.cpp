/*
 * Checks numbered channels against the debug switches and sends each formatted line to the panel
 * or to the engine's log.
 */
#include "game/common/logging/legacy/DT.h"

#include <thread>

#include "game/common/logging/ILogPanel.h"
#include "game/common/logging/Log.h"

namespace {

const std::thread::id MAIN_THREAD = std::this_thread::get_id();

/// The panel may only be used on the main thread, but worker threads log, too.
void WriteToPanel(std::string text) {
    if (std::this_thread::get_id() == MAIN_THREAD) return ILogPanel::Log(text);
    engine::OnMainThread([text = std::move(text)] { ILogPanel::Log(text); });
}

}  // namespace

bool DT::Passes(int id) {
    // Entry 0 is the switch itself, so 0 is no channel; with filtering on, an id such as 7 is
    // refused before it can index the array.
    const bool isChannel = id > 0 && id < std::ssize(debugsEnabled);
    return !debugsEnabled[0] || (isChannel && debugsEnabled[id]);
}

void DT::WriteText(engine::Severity severity, std::string text, const engine::SceneObject* context) {
    if (useDebugPanelForLogging) return WriteToPanel(std::move(text));
    engine::LogLine(context ? Novaru::Core::Analysis::WithContext(text, *context) : text, severity);
}
