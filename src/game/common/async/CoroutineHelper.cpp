/*
 * Makes the first instance the shared host; later ones destroy their owner.
 */
#include "game/common/async/CoroutineHelper.h"

COMPONENT(CoroutineHelper);

void CoroutineHelper::OnWake() {
    if (_instance) return Owner().Destroy();
    _instance = this;
    Owner().SetParent(engine::Scenes::Current().Survivors());
}
