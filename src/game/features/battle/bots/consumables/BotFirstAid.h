#pragma once

#include "game/features/battle/bots/consumables/BotConsumable.h"

namespace Bots {

/// A first aid kit for a wounded bot, once in a life. This small one needs no settings.
class BotFirstAid : public BotConsumable {
public:
    static constexpr int MAX_USAGE_COUNT = 10, CODE = 2;
    static constexpr float REMAINING_HEALTH_PART_FOR_ACTIVATION = .5f;

    explicit BotFirstAid(Bots::BotAI& brain);

protected:
    /// `code` is the id of the consumable whose effect it has.
    BotFirstAid(Bots::BotAI& brain, const BaseBotConsumableSettings* settings, int code);
    void Use() override;

    /// The share of his armor below which he uses it.
    float _healthPart = REMAINING_HEALTH_PART_FOR_ACTIVATION;

private:
    bool IsDue() const override;
    void OnRespawn() { _deathClearance = true; }

    int _code = CODE;
    bool _deathClearance = true;
};

/// The big kit follows the bot's settings, and its use is told to all players.
class BotFirstAidBig : public BotFirstAid {
public:
    static constexpr int CODE = 3;

    explicit BotFirstAidBig(Bots::BotAI& brain);

private:
    void Use() override;
};

}  // namespace Bots
