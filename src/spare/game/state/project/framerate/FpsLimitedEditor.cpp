/*
 * Switches the screen's vertical sync and target frame rate as the player moves between hangar and
 * battle. The messages subscribed to on waking drive it, and the limits come from the base class.
 */
#include "game/state/project/framerate/FpsLimitedEditor.h"

#include "engine/graphics/Screen.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/logging/Log.h"
#include "game/state/project/framerate/SceneFpsLimiter.h"

using namespace Novaru::Global::Messages;
using Novaru::ProjectLayer::FpsLimiter::FpsLimiterHangar;

COMPONENT(FpsLimitedEditor);

void FpsLimitedEditor::OnWake() {
    // FpsLimiterHangar decides which messages count as entering the hangar.
    FpsLimiterHangar::SubscribeToTriggers(*_messageBrokerGlobal, *this, [this] { OnHangarInit(); });
    // Going to battle alone or with a squad leads to the same handler.
    _messageBrokerGlobal->Receive<WentToBattleMessage>().Subscribe(engine::On<&FpsLimitedEditor::OnWentToBattle>(this));
    _messageBrokerGlobal->Receive<SquadWentToBattleMessage>().Subscribe(
        engine::On<&FpsLimitedEditor::OnWentToBattle>(this));
}

double FpsLimitedEditor::DefaultRefreshRate() const {
    const double rate = _screen->CurrentResolution().refreshRate;
    Novaru::Core::Analysis::Log::Error(engine::ToText(rate));
    return rate;
}

// This and OnWentToBattle set the same two values, so each fully replaces what the other left.
void FpsLimitedEditor::OnHangarInit() {
    _screen->verticalSyncCount = noVerticalSync;
    _screen->targetFrameRate = hangarLimitFPS_Mobile;
}

void FpsLimitedEditor::OnWentToBattle() {
    _screen->verticalSyncCount = everyBlankSync;
    _screen->targetFrameRate = platformsDefaultFrameRate;
}
