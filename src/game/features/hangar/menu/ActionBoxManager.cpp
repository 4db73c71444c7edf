#include "game/features/hangar/menu/ActionBoxManager.h"

#include "game/features/hangar/shops/HangarDeliverBox.h"

COMPONENT(ActionBoxManager, _hangarDeliverBox);

void ActionBoxManager::OnStart() {
    if (_hangarDeliverBox) _hangarDeliverBox->Initialize();
}

void ActionBoxManager::SetActiveBtnDeliverFree(bool isActive) {
    if (_hangarDeliverBox) _hangarDeliverBox->SetActiveBtnDeliverFree(isActive);
}
