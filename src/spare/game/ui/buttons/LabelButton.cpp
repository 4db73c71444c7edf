/*
 * Fills in a missing label reference from the objects below the owner, inactive ones included, and
 * logs an error if there is none.
 */
#include "game/ui/buttons/LabelButton.h"

#include "game/common/logging/legacy/DT.h"

COMPONENT(LabelButton, _textMesh);

void LabelButton::OnInjected() {
    if (!_textMesh) _textMesh = Owner().GetBelow<ui::TextMesh>(engine::Inactive::Too);
    if (!_textMesh) DT::LogError(Owner(), "No TextMesh reference. Trying to find.");
}
