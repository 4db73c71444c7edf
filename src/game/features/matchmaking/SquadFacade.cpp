#include "game/features/matchmaking/SquadFacade.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"

using Novaru::Global::Messages::SquadsUpdatedMessage;

COMPONENT(SquadFacade);

void SquadFacade::OnWake() {
    Instance = this;
    _messageBrokerGlobal->Receive<SquadsUpdatedMessage>().Subscribe(
        engine::On(this, [this](const SquadsUpdatedMessage& message) {
            HandleProfileInfoChanges(message.Platoons, message.AreSquadsEnabled, message.Invites);
        }));
}
