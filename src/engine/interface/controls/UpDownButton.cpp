#include "engine/interface/controls/UpDownButton.h"

COMPONENT(ui::ItemControl);
COMPONENT(ui::UpDownButton, _upState, _downState);

using engine::On;

namespace ui {

void ItemControl::OnEnabled() {
    TouchItem* item = Item();
    if (!item) return;
    item->onDown.Add(On<&ItemControl::OnDown>(this));
    item->onMove.Add(On<&ItemControl::OnMove>(this));
    item->onUp.Add(On<&ItemControl::OnUp>(this));
    item->onRelease.Add(On<&ItemControl::OnRelease>(this));
}

void ItemControl::OnDisabled() {
    TouchItem* item = Item();
    if (!item) return;
    item->onDown.Remove(On<&ItemControl::OnDown>(this));
    item->onMove.Remove(On<&ItemControl::OnMove>(this));
    item->onUp.Remove(On<&ItemControl::OnUp>(this));
    item->onRelease.Remove(On<&ItemControl::OnRelease>(this));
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
