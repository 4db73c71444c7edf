/*
 * Writes the label of the key bound to _actionId and _pole, and does so again when the language or
 * the keyboard layout changes, since either can alter the text.
 */
#include "game/features/battle/input/HintManager.h"

#include "engine/input/KeyNames.h"
#include "engine/text/Culture.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"

using namespace engine;
using Novaru::Global::Messages::OnLanguageChangeMessage;

COMPONENT(HintManager, _wrapper, _label, _actionId, _pole, Initialize);

void HintManager::OnWake() {
    _messageBrokerGlobal->Receive<OnLanguageChangeMessage>().Subscribe(On<&HintManager::Initialize>(this));
    onKeyboardLayoutChange->Add(On<&HintManager::Initialize>(this));
}

void HintManager::Initialize() {
    const std::optional<Key> key = KeyboardKeyOf(_actionId, _pole);
    _wrapper->SetActive(key.has_value());
    // Lower case follows the culture's rules, so it can differ between languages.
    if (key) _label->SetText(Culture().ToLower(KeyLabel(*key)));
}
