/*
 * Stores at the press how far the object lies from the finger, then adds that offset to each later
 * touch position; depth is kept.
 */
#include "game/ui/buttons/UiKitUIDragItemNEW.h"

COMPONENT(UiKitUIDragItemNEW, _targetTransform);

void UiKitUIDragItemNEW::OnDown() {
    _isBtnActive = true;
    _offset = glm::vec2(Target().WorldPosition()) - Item()->Touch();
}

void UiKitUIDragItemNEW::OnMove() {
    if (_isBtnActive) Target().SetWorldPosition({Item()->Touch() + _offset, Target().WorldPosition().z});
}
