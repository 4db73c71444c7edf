#pragma once

#include "game/features/battle/bots/consumables/BotConsumable.h"

namespace Bots {

/// A mine that a bot lays where he has taken a pick-up, once in a life.
class BotLandmine : public BotConsumable {
public:
    explicit BotLandmine(Bots::BotAI& brain);

private:
    bool IsDue() const override { return _readyToPlant && _deathClearance; }
    void Use() override;
    void OnRespawn();
    void OnBonusPickup() { _readyToPlant = _deathClearance; }

    bool _deathClearance = true, _readyToPlant = false;
};

}  // namespace Bots
