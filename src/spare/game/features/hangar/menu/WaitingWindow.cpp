#include "game/features/hangar/menu/WaitingWindow.h"

COMPONENT(WaitingWindow, _wrapper);

void WaitingWindow::OnWake() {
    if (!Instance) Instance = this;
}

void WaitingWindow::WindowWaiting(bool state, engine::Callback<> onCanceled) {
    if (!_wrapper) return;
    _wrapper->SetActive(state);
    _onCanceled = std::move(onCanceled);
}
