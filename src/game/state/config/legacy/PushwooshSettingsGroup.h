#pragma once
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// The game's account with the push service.
class PushwooshSettingsGroup : public GameDataItemOf<PushwooshSettingsGroup> {
public:
    PushwooshSettingsGroup() : GameDataItemOf("PushwooshSettings") {}
    bool TakePrefs(JsonPrefs& options) override;

    std::string PushwooshAppCode;
    std::string PushwooshFCMSenderId;
    std::string PushwooshApiToken;
};

}  // namespace Novaru::Core::Engine
