#include "engine/interface/controls/UpDownButton.h"

COMPONENT(ui::ItemControl);
COMPONENT(ui::UpDownButton, _upState, _downState);

using engine::On;

namespace ui {

void ItemControl::OnEnabled() {
    TouchItem* item = Item();
    if (!item) return;
    WhileEnabled(item->onDown.Add(On<&ItemControl::OnDown>(this)));
    WhileEnabled(item->onMove.Add(On<&ItemControl::OnMove>(this)));
    WhileEnabled(item->onUp.Add(On<&ItemControl::OnUp>(this)));
    WhileEnabled(item->onRelease.Add(On<&ItemControl::OnRelease>(this)));
}

void UpDownButton::OnEnabled() {
    ItemControl::OnEnabled();
    ShowDown(false);
}

void UpDownButton::ShowDown(bool isDown) {
    if (_upState) _upState->SetActive(!isDown);
    if (_downState) _downState->SetActive(isDown);
}

}  // namespace ui
