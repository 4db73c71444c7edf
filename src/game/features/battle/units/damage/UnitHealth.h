#pragma once

#include "game/features/battle/shells/ShellType.h"
#include "game/features/battle/units/UnitPart.h"
#include "game/features/report/KillAssist.h"

class GameData;
struct Hit;
struct KillEvent;
struct ShellHitEvent;
namespace realtime {
class Client;
}

/// Computes the damage that a hit does to a unit, and records the damage of each attacker. On the owner it turns each
/// arriving hit into TankTakesDamage, and publishes the armor afterwards.
class UnitHealth : public UnitPart {
public:
    /// The damage that a firearm or a blade deals this unit. It varies by a tenth either way.
    int CalcDamage(int attack, bool critHit) const;
    /// See ITargetable.
    int TakeHit(const Hit& hit) const;

    void RegisterKillAssistDamage(int killerId, int damage) { _killAssist.RegisterDamage(killerId, damage); }
    void ClearKillAssistDamage() { _killAssist.ClearDamage(); }
    /// The damage since its last death, by attacker.
    const engine::OrderedMap<int, int>& KillersDamage() const { return _killAssist.KillersDamage(); }

    void OnUnitCreated() override;
    void OnRespawned(bool) override { ClearKillAssistDamage(); }

private:
    float DamageShare(ShellType shellType) const;
    bool IsCredible(const ShellHitEvent& hit) const;
    void OnShellHit(const ShellHitEvent& hit);
    engine::Routine PublishHealth();
    void OnTankKilled(const KillEvent& kill);
    void ResetGunsight();

    engine::Inject<GameData> _gameData;
    engine::Inject<realtime::Client> _client;
    KillAssist _killAssist;
    engine::Routine _timerToProp;
    bool _hasLoggedBadHit = false;
};
