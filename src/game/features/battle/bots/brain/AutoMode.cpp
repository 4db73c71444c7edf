/*
 * Puts a brain on a player's soldier when it starts, adding one if the object has none, and takes
 * it away again with its navigation agent when the component is destroyed.
 */
#include "game/features/battle/bots/brain/AutoMode.h"

#include "engine/navigation/NavAgent.h"
#include "game/features/battle/bots/brain/BotAI.h"
#include "game/features/battle/weapons/shooting/ShootingController.h"

COMPONENT(Bots::AutoMode, kind);

namespace Bots {

void AutoMode::OnStart() {
    _soldier = Owner().Get<SoldierController>();
    _brain = Owner().Get<BotAI>();
    if (!_brain) _brain = &Owner().Add<BotAI>();
    _soldier->SetAutoMode(_brain.Get());
    _soldier->Part<ShootingController>().ShootingStateMachine().SetState(ShootingStates::automatic);
    // The brain looks for this component on its owner and copies `kind` from it here, so `kind`
    // has to be set before OnStart.
    _brain->Initialize(*_soldier);
}

void AutoMode::OnFrame() { _soldier->MarkActivity(); }

void AutoMode::OnDestroyed() {
    if (!_brain) return;
    if (engine::NavAgent* agent = _brain->NavMeshAgent()) agent->Destroy();
    _brain->Destroy();
}

}  // namespace Bots
