#pragma once

#include "game/features/battle/units/SoldierController.h"

namespace Bots {
class BotAI;
}

/// A soldier steered by the `BotAI` on the same object, not by the player's controls.
class SoldierBotController : public SoldierController {
public:
    void OnNetworkInstantiate(const realtime::MessageInfo& info) override;
    /// A bot that becomes unavailable also loses its armor.
    void SetIsAvailable(bool isAvailable) override;
    void Respawn(glm::vec3 position, glm::quat rotation, bool restoreLife, bool isFirstTime, int playerId) override;
    void CollideInform(int playerId) override;

    float XAxisControl() const override;
    float YAxisControl() const override;
    float TurretAxisControl() const override;
    bool FirePrimaryBtn() const override { return false; }
    /// Slows the animation down to the pace of the bot's navigation agent: it moves slower than a player with the same
    /// `speed`.
    void SetRunFactor(float speed) override;

protected:
    void OnWake() override;
    void OnFrame() override;

private:
    void SetShootingMode();
    void FillAI();

    engine::Ref<Bots::BotAI> _soldierBotAI;
};
