#pragma once
#include "game/state/config/GameDataItem.h"
#include "game/state/config/sections/social/BroadcastActionAreaSettings.h"

namespace Novaru::Core::Engine {

/// Which other players are notified of a player's actions.
class BroadcastMessengerGroup : public GameDataItemOf<BroadcastMessengerGroup> {
public:
    BroadcastMessengerGroup() : GameDataItemOf("BroadcastMessenger") {}
    bool TakePrefs(JsonPrefs& options) override;

    bool IsEnabled = false;
    std::map<Broadcast::Common::ActionArea, Broadcast::Common::BroadcastActionAreaSettings> ActionAreaSettings;
};

}  // namespace Novaru::Core::Engine
