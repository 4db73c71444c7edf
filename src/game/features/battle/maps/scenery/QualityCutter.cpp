/*
 * Picks one setting from a list by the quality level, at the start and again whenever a message
 * says that the level has changed. Only the chosen setting's two lists are then worked through,
 * not those of the settings below it.
 */
#include "game/features/battle/maps/scenery/QualityCutter.h"

#include "engine/graphics/Quality.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/units/VehicleController.h"

RECORD(QualityCutter::QualityCutterSetting, name, qualityLevel, objectsToEnable, objectsToDisable);
COMPONENT(QualityCutter, _settings);

void QualityCutter::OnInjected() {
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::QualityLevelChangedMessage>().Subscribe(
        engine::On<&QualityCutter::Refresh>(this));
}

/// The highest that is not above the level in force, or else the first.
const QualityCutter::QualityCutterSetting* QualityCutter::ChooseSetting() const {
    if (_settings.empty()) {
        Novaru::Core::Analysis::Log::Error(this, "Quality cutter settings not found!");
        return nullptr;
    }
    const QualityCutterSetting* best = nullptr;
    for (const QualityCutterSetting& setting : _settings)
        if (setting.qualityLevel <= _quality->Level() && (!best || setting.qualityLevel > best->qualityLevel))
            best = &setting;
    // With settings for levels 1 and 3, level 2 takes that of 1; level 0 lies below both and takes
    // whichever stands first in the list.
    return best ? best : &_settings.front();
}

void QualityCutter::Refresh() {
    const QualityCutterSetting* setting = ChooseSetting();
    if (!setting) return;
    // An object that carries a vehicle controller stays, even if it is listed.
    for (const auto& object : setting->objectsToDisable)
        if (object && !object->Get<VehicleController>()) object->Destroy();
    for (const auto& object : setting->objectsToEnable)
        if (object) object->SetActive(true);
}
