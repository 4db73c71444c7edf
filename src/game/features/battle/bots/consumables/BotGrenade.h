#pragma once

#include "game/features/battle/bots/consumables/BotConsumable.h"

class BotGrenadeSettings;

namespace Bots {

/// A grenade for a target in range, at most one between two reloads.
class BotGrenade : public BotConsumable {
public:
    explicit BotGrenade(Bots::BotAI& brain);

private:
    bool IsDue() const override;
    void Use() override;
    void OnReloadComplete() { _permissionToThrow = true; }

    const BotGrenadeSettings* _botGrenadeSettings;
    bool _permissionToThrow = true;
};

}  // namespace Bots
