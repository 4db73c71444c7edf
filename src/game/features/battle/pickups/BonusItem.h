#pragma once

#include "engine/physics/LayerMask.h"
#include "game/common/status/IStatusSource.h"
#include "game/features/battle/units/soldier/SoldierBody.h"
#include "game/features/wire/BonusInfo.h"
#include "game/state/catalogue/consumables/VehicleEffect.h"
#include "realtime/objects/InstantiateCallback.h"

namespace engine {
class MeshRenderer;
class Physics;
}  // namespace engine
namespace realtime {
class Client;
class NetworkObjects;
}  // namespace realtime

/// A pick-up on the map. The master creates it as a room object, and decides who has taken it.
class BonusItem : public engine::Component,
                  public realtime::InstantiateCallback,
                  public IBonusItem,
                  public IStatusSource {
public:
    using BonusType = Novaru::Core::Enums::BonusType;

    /// The timed effect that a template gives its taker.
    struct Boost {
        VehicleEffect::ParameterType type = VehicleEffect::ParameterType::None;
        float factor = 1, duration = 0;
        IEIcon icon = IEIcon::None;
    };

    /// Its view id, by which requests name it.
    int Id() const;
    BonusType Type() const { return _bonusType; }
    const BonusInfo& Info() const { return _info; }
    /// Where it floats above the ground.
    const glm::vec3& BonusPosition() const { return _bonusPosition; }
    glm::vec3 GroundPosition() const { return _bonusPosition - glm::vec3(0, _levitationHeight, 0); }
    bool IsMapBonus() const { return _isMapBonus; }
    /// Whether it was created before the player's own unit.
    bool IsStale() const;

    /// Whether it was granted to a unit, or this client no longer counts it as available.
    bool IsTaken() const { return _isTaken; }
    /// Also hides or shows it.
    void SetIsTaken(bool isTaken);
    bool Visible() const { return _effect->IsActive(); }
    /// A hidden pick-up cannot be touched.
    void SetVisible(bool isVisible);

    /// Called when the unit touches it. Its boost begins at once; the rest is requested from the master.
    void Activate(VehicleController& unit) override;
    /// On the master: destroys it on all clients.
    void RemoveFromRoom();

    void OnNetworkInstantiate(const realtime::MessageInfo& info) override;
    /// "item: Bonus_Health"
    std::vector<std::string> StatusLines() const override;

protected:
    void OnLateFrame() override;
    void OnDestroyed() override;

private:
    bool TakeInfo();
    void Refuse();
    bool SetHeight();
    void ScaleModel();
    float GrownShare() const;
    float ShareNearLens() const;

    engine::Inject<realtime::Client> _client;
    engine::Inject<realtime::NetworkObjects> _networkObjects;
    engine::Inject<engine::Physics> _physics;

    BonusType _bonusType = BonusType::None;
    float _rotationSpeed = 60;  // degrees a second
    float _levitationHeight = 1;
    /// Its kind's own shape.
    engine::OptionalRef<engine::SceneObject> _model;
    engine::Ref<engine::SceneObject> _effect;
    /// Stands in for a real shadow at the lowest quality.
    engine::OptionalRef<engine::SceneObject> _shadow;
    /// The layers of the ground; with none it stays where it was created.
    engine::LayerMask _terrainMask;
    std::vector<Boost> _tankEffect;

    engine::Ref<realtime::NetworkView> _networkView;
    std::vector<engine::Ref<engine::MeshRenderer>> _renderers;
    std::string _templateName;
    BonusInfo _info;
    glm::vec3 _bonusPosition{0};
    bool _isAccepted = false, _isMapBonus = false, _isTaken = false;
};
