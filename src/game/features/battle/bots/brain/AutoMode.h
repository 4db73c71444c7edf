#pragma once

#include "engine/Engine.h"
#include "game/features/matchmaking/MatchmakerRule.h"

class SoldierController;

namespace Bots {

class BotAI;

/// Lets a bot's brain steer a player's soldier, for as long as this component is on him. He fires by himself and never
/// counts as idle. The brain chooses goals and targets only while this client is the master.
class AutoMode : public engine::Component {
public:
    /// Changes after the first frame have no effect.
    Novaru::Core::Enums::BotBehaviours kind = Novaru::Core::Enums::BotBehaviours::Agressor;

protected:
    void OnStart() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    engine::Ref<SoldierController> _soldier;
    engine::Ref<BotAI> _brain;
};

}  // namespace Bots
