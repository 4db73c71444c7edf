/*
 * Collects log lines and rebuilds the visible text from the whole list at most once per frame,
 * however many lines arrive.
 */
#include "game/features/diagnostics/panels/DebugPanel.h"

#include "engine/interface/TextMesh.h"
#include "game/common/logging/legacy/DT.h"

COMPONENT(DebugPanel, _wrapper, _lines, Clear, Toggle);

void DebugPanel::OnWake() {
    // The first panel to wake receives the log; while it is set, another one leaves here with its
    // wrapper untouched.
    if (Instance) return;
    Instance = this;
    _current = this;
    _wrapper->SetActive(DT::useDebugPanelForLogging);
}

void DebugPanel::AddLine(std::string_view line) {
    _listLog.emplace_back(line);
    _hasNews = true;
}

void DebugPanel::Clear() {
    _listLog.clear();
    _hasNews = true;
}

void DebugPanel::OnLateFrame() {
    // Visibility is tested first, so a hidden panel keeps its news and catches up once it is
    // shown.
    if (_wrapper->IsActive() && std::exchange(_hasNews, false)) _lines->SetText(engine::Join(_listLog, "\n"));
}
