#pragma once

#include "game/common/scene/LiteralKeys.h"
#include "game/features/effects/IUnitBody.h"
#include "game/features/report/PlayerStat.h"
#include "game/features/wire/TankData.h"
#include "realtime/objects/NetworkStream.h"

class MoveStatistic;
class ProfileInfo;
namespace engine {
class Collider;
}
namespace realtime {
class Client;
}

/// A unit of a battle, a player's or a bot's. Every client has a copy of it, and exactly one owns it.
class VehicleController : public engine::Component, public realtime::InstantiateCallback, public IUnitBody {
public:
    using StatisticKey = Novaru::LiteralKeys::StatisticKey;

    /// The parameter `speed` is this many times the metres a second.
    static constexpr float SPEED_RATIO = 10;

    // ---- who it is
    int PlayerId() const { return data.playerId; }
    int TeamId() const { return data.teamId; }
    const std::string& PlayerName() const { return data.playerName; }
    realtime::NetworkView* NetworkView() const { return _networkView.Get(); }
    /// This client owns it: the local player's unit, and on the master every bot.
    bool IsMine() const;
    bool IsBot() const { return _isBot; }
    /// It is the local player's unit.
    virtual bool IsMain() const;
    bool IsMainsFriend() const;
    /// Its row of the score table.
    PlayerStat& Statistics() const { return *_statistics; }
    bool DoubleExperience() const { return _hasDoubleExperience; }
    float Odometer() const { return _odometer; }

    // ---- its parameters, all kept in `data`
    int Armor() const { return data.armor; }
    void SetArmor(int armor) { data.armor = engine::Clamp(armor, 0, data.maxArmor); }
    int MaxArmor() const { return data.maxArmor; }
    void SetMaxArmor(int maxArmor);
    bool IsAlive() const { return Armor() > 0; }
    float Speed() const { return data.speed; }
    void SetSpeed(float speed);
    void SetAttack(int attack) { data.attack = attack; }
    void SetRocketAttack(int attack) { data.rocketAttack = attack; }
    void SetROF(float rate) { data.rof = std::max(rate, 0.f); }
    void SetIRCMROF(float rate) { data.ircmRof = std::max(rate, 0.f); }
    void SetRegeneration(int regeneration) { data.regeneration = regeneration; }
    void SetShield(int shield) { data.shield = shield; }
    void SetTakenDamageRatio(float ratio) { data.takenDamageRatio = ratio; }

    // ---- its presence in the fight
    bool IsAvailable() const { return _isAvailable; }
    /// Also shows or hides it. The owner publishes the change.
    void SetIsAvailable(bool isAvailable);
    /// A copy takes the first availability that its owner has published.
    void SyncExistance(bool exists);

    // ---- what its owner publishes
    /// "sc" for a player's score, "btsc901" for that of bot 901.
    std::string GetStringKey(StatisticKey key) const;
    /// Writes a property of the local player, or for a bot one of the room.
    void SetCustomProperties(StatisticKey key, realtime::Value value);

    // ---- what the kind of unit fills in
    /// The point at which its camera looks.
    virtual glm::vec3 CamSightPoint() const { return {}; }
    virtual engine::Collider* BodyCollider() const { return nullptr; }
    engine::Bounds BodyMeshBounds() const override;
    /// Shows its end when it leaves the battle.
    virtual void Explode() {}
    virtual void MakeRespawn(bool /*isForced*/, bool /*restoreLife*/, bool /*isFirstTime*/) {}

    void OnNetworkInstantiate(const realtime::MessageInfo& info) override;

    TankData data;
    float maxSpeed = 5;  // metres a second
    glm::quat lastRot{1, 0, 0, 0};

protected:
    void OnDestroyed() override;

private:
    bool TakeDescription();
    bool IsSecondCopyOfMyAccount() const;
    void GiveWayToSecondCopy();
    void FillStatistic();
    void SetUpMain();
    void SetMembership();
    void ChooseSide();
    void ApplyAvailability();
    const realtime::Value* Published(StatisticKey key) const;

    engine::Inject<realtime::Client> _client;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<MoveStatistic> _moveStatistic;

    engine::Ref<realtime::NetworkView> _networkView;
    std::shared_ptr<PlayerStat> _statistics = std::make_shared<PlayerStat>();
    int _ownLayer = 0;
    float _odometer = 0;
    bool _isBot = false, _hasJoined = false, _hasDoubleExperience = false;
    bool _isAvailable = false, _isExistanceSynchronized = false;
};
