#include "game/features/hangar/menu/ActionBoxManager.h"

#include "game/features/hangar/shops/boxes/HangarDeliverBox.h"

COMPONENT(ActionBoxManager, _hangarDeliverBox);

void ActionBoxManager::SetActiveBtnDeliverFree(bool isActive) {
    if (_hangarDeliverBox) _hangarDeliverBox->SetActiveBtnDeliverFree(isActive);
}
