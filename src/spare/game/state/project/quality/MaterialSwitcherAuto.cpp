/*
 * Puts the materials for the current graphics level on an object, when it is enabled and when the
 * quality level changes.
 */
#include "game/state/project/quality/MaterialSwitcherAuto.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/state/project/SettingsValues.h"

COMPONENT(MaterialSwitcherAuto, _settings);
COMPONENT(SimpleMaterialSwither, _winPhoneMaterial, _placeForMaterial);

void MaterialSwitcherAuto::OnInjected() {
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::QualityLevelChangedMessage>().Subscribe(
        engine::On<&MaterialSwitcherAuto::Switch>(this));
}

void MaterialSwitcherAuto::Switch() {
    const int level = SettingsValues::GraphicsLevel();
    // Stores the new level while comparing the old: going from 0 to 2 dresses the object, and a
    // second call at 2 does nothing.
    if (std::exchange(_currentGraphicsLevel, level) != level) MaterialSwitcher::Dress(Owner(), _settings, level);
}
