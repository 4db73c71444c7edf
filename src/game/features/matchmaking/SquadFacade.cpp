/*
 * Connects the squad implementation to profile updates: on waking it becomes the shared instance
 * and passes each squad message on to the derived class.
 */
#include "game/features/matchmaking/SquadFacade.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/state/profile/ProfileInfo.h"

using Novaru::Global::Messages::SquadsUpdatedMessage;

COMPONENT(SquadFacade);

// InSquad comes first because it guards against a null Instance and CaptainId may only be asked in
// a squad.
bool SquadFacade::IsCaptain() { return InSquad() && Instance->CaptainId() == ProfileInfo::Instance->profileId; }

void SquadFacade::OnWake() {
    Instance = this;
    _messageBrokerGlobal->Receive<SquadsUpdatedMessage>().Subscribe(
        engine::On(this, [this](const SquadsUpdatedMessage& message) {
            HandleProfileInfoChanges(message.Platoons, message.AreSquadsEnabled, message.Invites);
        }));
}
