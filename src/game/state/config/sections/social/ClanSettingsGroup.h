#pragma once
#include "game/state/config/GameDataItem.h"

namespace Novaru::Core::Engine {

/// How large a clan may be, and from which levels a player founds or joins one.
class ClanSettingsGroup : public GameDataItemOf<ClanSettingsGroup> {
public:
    ClanSettingsGroup() : GameDataItemOf("ClanSettings") {}
    bool TakePrefs(JsonPrefs& options) override;

    int MaxClanMembers = 10;
    int MinLevelCreator = 1;
    int MinLevelRequest = 1;
};

}  // namespace Novaru::Core::Engine
