// Applies the player's quality level to the open scene, whether or not the settings page exists.
#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/maps/Map.h"
#include "game/features/settings/Settings.h"
#include "game/state/config/GameData.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/quality/QualityManager.h"

using Novaru::Core::Analysis::Log;

namespace {

/// The name of the object that holds the active scene's level.
std::string LevelObjectName() {
    if (GameData::IsHangarScene())
        return fmt::format("Hangar_{0}_{1}", engine::NameOf(GameData::ClearGameFlags(GameData::CurrentGame())),
                           "Standart");
    // A map named scnb_x has the object Level_x.
    return fmt::format("Level_{0}", engine::Replace(engine::NameOf(GameManager::CurrentMap()), "scnb_", ""));
}

// Takes the map's own root if there is one and searches by name otherwise. The result is null when
// neither is found, and then no materials are swapped.
engine::SceneObject* FindLevelObject() {
    engine::SceneObject* named = Map::LevelObjectsRoot();
    return named ? named : engine::Scenes::Current().Find(LevelObjectName());
}

}  // namespace

engine::Routine Settings::SetQuality(engine::Component&) {
    // Two swaps must not overlap on the same objects. The level of a call skipped during a swap is
    // not lost, because the running call reads the recorded level only when its swap has ended.
    if (std::exchange(*_isSettingQuality, true)) {
        Log::Info(typeid(Settings), "[Settings] SetQuality already in progress, skipping");
        co_return;
    }
    {
        // Clears the mark however the block is left, even when the coroutine is destroyed while
        // waiting; otherwise later calls would be skipped. The block ends before the message goes
        // out, so a listener may start a new change.
        const engine::Finally done([] { *_isSettingQuality = false; });
        _changingObjectMaterialRoutine->Stop();
        if (engine::SceneObject* levelObject = FindLevelObject()) {
            *_changingObjectMaterialRoutine = QualityManager::Instance->ChangeObjectMaterials(levelObject);
            co_await *_changingObjectMaterialRoutine;
        }
        QualityManager::SetQualityLevel(GraphicsLevel());
    }
    if (Instance) Instance->_messageBrokerGlobal->Publish(Novaru::Global::Messages::QualitySettingsChangedMessage{});
    else if (!Map::Instance)  // a battle never has the page
        Log::Error("TODO Split out Settings entity from Settings.HangarPage => Instance == null:True");
}
