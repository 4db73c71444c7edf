#pragma once
#include "game/state/config/GameDataItem.h"
#include "game/state/config/rules/GameRules.h"

namespace Novaru::Core::Engine {

/// The container's own copy of the game's rules. It starts from few built-in values and never reads the immortality.
class GameDataGroup : public GameDataItemOf<GameDataGroup>, public GameRules {
public:
    GameDataGroup();
    bool TakePrefs(JsonPrefs& options) override;

    float intervalAp = 0;
    float intervalCp = 0;
    float timeMp = 0;
};

}  // namespace Novaru::Core::Engine
