#pragma once

#include "game/features/battle/shells/ShellType.h"
#include "game/features/effects/PoolObject.h"

class ShellItem;
class VehicleController;
namespace realtime {
class Client;
}

/// A pooled projectile. Derived classes fly it.
class Shell : public Pool::PoolObject {
public:
    static constexpr float SHELL_RADIUS = 0.05f;

    /// The first of the owner's active shells that is a T. Only shells whose item asks for it are tracked.
    template <class T> static T* SelectFirstShellOrDefault(int ownerId) {
        for (const engine::Ref<Shell>& shell : (*_allActiveShells)[ownerId])
            if (auto* found = dynamic_cast<T*>(shell.Get())) return found;
        return nullptr;
    }

    virtual void Activate(const VehicleController& owner, int damage, int hitMask, int victimId, ShellType shellType);
    /// Plays the impact, and returns the shell to its pool.
    void Explosion(glm::vec3 position, bool isUnitHit);

    int Id() const { return _id; }
    int Damage() const { return _damage; }
    int OwnerId() const { return _ownerId; }
    /// This client computes its hits: its owner is the local player, or a bot while this is the master.
    bool IsLocal() const;
    bool BotOwns() const;
    std::string ToString() const;

    void OnTakenFromPool(bool waitForEnd = true) override;
    void OnReturnedToPool() override;
    void OnPreWarm() override { ReturnObject(); }

    float OwnerSpeed = 0;

protected:
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override { StopTracking(); }

    engine::Ref<ShellItem> _shellItem;
    ShellType _shellType = ShellType::Usual;
    int _victimId = 0, _hitMask = 0;
    float _flightDistance = 0;  // metres

private:
    void StartTracking();
    void StopTracking();

    static inline engine::PerRun<int> _currentId;
    static inline engine::PerRun<std::map<int, std::vector<engine::Ref<Shell>>>> _allActiveShells;
    engine::Inject<realtime::Client> _client;
    std::string _shellName;
    int _id = 0, _ownerId = 0, _damage = 0;
};

/// A guided missile, which differs from a plain shell only by its type.
class SACLOSMissile : public Shell {};
