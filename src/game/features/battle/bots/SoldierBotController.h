#pragma once

#include "game/features/battle/units/SoldierController.h"

namespace Bots {
class BotAI;
}

/// A soldier who is steered by the brain beside him instead of the controls.
class SoldierBotController : public SoldierController {
public:
    void OnNetworkInstantiate(const realtime::MessageInfo& info) override;
    /// A bot who is out of the fight has no armor.
    void SetIsAvailable(bool isAvailable) override;
    void Respawn(glm::vec3 position, glm::quat rotation, bool restoreLife, bool isFirstTime, int playerId) override;
    void CollideInform(int playerId) override;

    float XAxisControl() const override;
    float YAxisControl() const override;
    float TurretAxisControl() const override;
    bool FirePrimaryBtn() const override { return false; }
    /// His agent walks slower than a player of the same speed runs, and his feet keep its pace.
    void SetRunFactor(float speed) override;

protected:
    void OnWake() override;
    void OnFrame() override;

private:
    void SetShootingMode();
    void FillAI();

    engine::Ref<Bots::BotAI> _soldierBotAI;
};
