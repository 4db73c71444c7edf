#pragma once
#include "engine/Engine.h"
#include "game/common/time/TimeStamps.h"

class GameData;
class IRealtimeTypes;
class ProfileInfo;
namespace ui {
class Canvas;
}
namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

namespace Novaru::ProjectLayer {

/// The part of the project that all of the maker's games share: the atlas, the realtime types, quitting.
class ProjectDataBase : public engine::Service {
public:
    /// The canvas of the hangar's or the battle's interface; none in any other scene.
    static ui::Canvas* CurSceneGuiCamera();
    /// Like CurSceneGuiCamera, but in the hangar it always returns the hangar's canvas, even if that is null.
    static ui::Canvas* CurSceneUiKitGuiCamera();
    static bool DeviceHasHyroscope();
    static engine::UtcTime UnixTimeStampToDateTime(UnixTimeStamp timeStamp);
    static void QuitGameStatic();

    virtual void SetGuiAtlasAccordingRamAndRes();
    virtual void PhotonSerializersRegistration();
    virtual void QuitGame();

protected:
    void Initialize() override;

    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<IRealtimeTypes> _realtimeTypes;
    engine::Inject<ProfileInfo> _profileInfo;
};

}  // namespace Novaru::ProjectLayer
