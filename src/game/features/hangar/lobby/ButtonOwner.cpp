/*
 * Connects a feature's buttons, by name, to their handlers through GUIController, once per
 * component.
 */
#include "game/features/hangar/lobby/ButtonOwner.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/ui/buttons/GUIController.h"

COMPONENT(ButtonOwner);

void ButtonOwner::AddButtonsOnce() {
    // The controller is tested first, so a call made too early leaves the flag unset and can be
    // repeated.
    if (GUIController::Instance && !std::exchange(_hasAddedButtons, true)) AddButtons();
}

void ButtonOwner::Listen(const std::string& button, const engine::Callback<const std::string&>& handler) {
    GUIController::Instance->ListenButtonClick(button, handler);
}

void ButtonOwner::PlayOnClick(std::initializer_list<const char*> buttons, Sound sound) {
    // Each handler keeps its own copy of the sound.
    for (const char* button : buttons) Listen(button, engine::On(this, [this, sound] { Play(sound); }));
}

void ButtonOwner::Play(Sound sound) {
    _messageBrokerGlobal->Publish(Novaru::Global::Messages::PlaySoundMessage{sound});
}
