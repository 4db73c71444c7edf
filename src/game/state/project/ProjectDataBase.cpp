/*
 * Prepares what the project needs at startup: it binds quitting to the game data's event, picks
 * the interface atlas and registers the realtime types. The remaining methods find the current
 * scene's canvas, convert time stamps and quit.
 */
#include "game/state/project/ProjectDataBase.h"

#include "game/common/logging/Log.h"
#include "game/state/config/GameData.h"
#include "game/state/network/sync/IRealtimeTypes.h"
#include "game/state/project/IGameScene.h"
#include "platform/Device.h"

using Novaru::Core::Analysis::Log;

namespace Novaru::ProjectLayer {

constexpr int SHARP_ATLAS_MIN_SCREEN_WIDTH = 1280;

void ProjectDataBase::Initialize() {
    // From here on, raising OnQuitGame ends the game through the virtual QuitGame, so an override
    // takes effect.
    _gameData->OnQuitGame.Add(engine::On<&ProjectDataBase::QuitGame>(this));
    SetGuiAtlasAccordingRamAndRes();
    PhotonSerializersRegistration();
}

ui::Canvas* ProjectDataBase::CurSceneGuiCamera() { return GameData::CurSceneGuiCamera(); }

ui::Canvas* ProjectDataBase::CurSceneUiKitGuiCamera() {
    return IGameScene::Hangar ? IGameScene::Hangar->GuiCamera() : CurSceneGuiCamera();
}

// Being hand-held is the whole test; no sensor is queried.
bool ProjectDataBase::DeviceHasHyroscope() { return platform::Device().IsHandheld(); }

engine::UtcTime ProjectDataBase::UnixTimeStampToDateTime(UnixTimeStamp timeStamp) {
    return ServerClock::UnixTimeStampToDateTime(timeStamp);
}

void ProjectDataBase::SetGuiAtlasAccordingRamAndRes() { DeviceQueries::ChooseGuiAtlas(SHARP_ATLAS_MIN_SCREEN_WIDTH); }

void ProjectDataBase::PhotonSerializersRegistration() { _realtimeTypes->Register(); }

void ProjectDataBase::QuitGame() {
    Log::Error(this, "Exit", {.color = "#F08080"});
    engine::Runtime::Current().Quit();
}

// For callers that have no instance; it bypasses any override of QuitGame.
void ProjectDataBase::QuitGameStatic() {
    engine::LogError("Exit");
    engine::Runtime::Current().Quit();
}

}  // namespace Novaru::ProjectLayer
