#pragma once
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// How the realtime service is reached.
class PhotonSettingsGroup : public GameDataItemOf<PhotonSettingsGroup> {
public:
    PhotonSettingsGroup() : GameDataItemOf("PhotonSettings") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::string Region;
    std::string Protocol;
    bool AllowBackgroundConnection = false;
    float BackgroundTimeout = 0;  // in seconds
};

}  // namespace Novaru::Core::Engine
