#pragma once
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// Whether the player's profile is redirected.
class RedirectProfileGroup : public GameDataItemOf<RedirectProfileGroup> {
public:
    RedirectProfileGroup() : GameDataItemOf("RedirectProfile") {}
    bool TakePrefs(JsonPrefs& options) override;

    bool RedirectProfile = false;
};

}  // namespace Novaru::Core::Engine
