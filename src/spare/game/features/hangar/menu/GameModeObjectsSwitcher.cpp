#include "game/features/hangar/menu/GameModeObjectsSwitcher.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/state/project/ProjectData.h"

using namespace Novaru::Global::Messages;

RECORD(GameModeObjectsSwitcher::ModeObjects, gameMode, objects);
RECORD(GameModeObjectsSwitcher::ModeAlpha, gameMode, sprites, alpha);
COMPONENT(GameModeObjectsSwitcher, _alphaObjects, _objects);

void GameModeObjectsSwitcher::OnStart() {
    _messageBrokerGlobal->Receive<GameModeChangedMessage>().Subscribe(
        engine::On<&GameModeObjectsSwitcher::Switch>(this));
    Switch();
}

void GameModeObjectsSwitcher::Switch() {
    for (const ModeObjects& entry : _objects)
        for (const auto& object : entry.objects) object->SetActive(_projectData->IsMode(entry.gameMode));

    for (const ModeAlpha& entry : _alphaObjects) {
        if (!_projectData->IsMode(entry.gameMode)) continue;
        for (const auto& sprite : entry.sprites) sprite->SetAlpha(entry.alpha);
    }
}
