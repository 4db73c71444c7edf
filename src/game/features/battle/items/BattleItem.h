#pragma once

#include "engine/Engine.h"
#include "game/common/status/IStatusSource.h"
#include "realtime/objects/InstantiateCallback.h"

class ConsumableInfo;
class VehicleController;
namespace realtime {
class Client;
class NetworkObjects;
class NetworkView;
}  // namespace realtime

/// A networked object that a consumable has put into the battle. Its creation data is the player id of the unit that
/// has placed it, and the consumable's id. An item with other data, or with the player id of a unit that its creator
/// does not own, is switched off for good.
class BattleItem : public engine::Component, public realtime::InstantiateCallback, public IStatusSource {
public:
    /// Creates the item of a template on every client, in the name of a unit that this client owns.
    static engine::Ref<engine::SceneObject> Create(realtime::NetworkObjects& objects, std::string_view prefabName,
                                                   const VehicleController& owner, int consumableId,
                                                   const glm::vec3& position);

    /// False before its networked creation, and for an item that was refused.
    bool IsSetUp() const { return _consumableInfo != nullptr; }
    /// The player id of the unit that has placed it.
    virtual int OwnerID() const { return _ownerId; }
    /// Null if that unit is not in the battle.
    VehicleController* OwnerUnit() const;
    /// Throws unless it is set up.
    const ConsumableInfo& GetCounsumableInfo() const;
    /// Whether this client owns the item, and so decides when it acts and when it is removed.
    bool IsMine() const;
    /// Whether this client sends the item's hits. For a bot's item only the present master does, since the other
    /// clients accept a bot's hits from no other player.
    bool DealsDamage() const;
    /// Both by the realtime service's clock.
    double InstantiationTime() const { return _instantiationTime; }
    double NetworkTime() const;

    /// The unit whose parameter scales the damage to this victim; null if that is an owner who has left.
    const VehicleController* SelectPowerContextVeh(const VehicleController& victim) const;
    /// The damage of its blast to a unit; 0 once its owner has left.
    int DamageTo(const VehicleController& victim) const;

    /// On the owning client: removes it from the battle on every client.
    void RemoveFromBattle();

    void OnNetworkInstantiate(const realtime::MessageInfo& info) final;
    /// "item: Landmine"
    std::vector<std::string> StatusLines() const override;

protected:
    /// Runs on every client, once the owner and the consumable are known.
    virtual void OnItemCreated() {}
    /// Paints the parts of its models that have the colour `side` as a friend's or an enemy's, now and when the
    /// player's own unit appears.
    void ShowSide();
    /// Whether it may still make effects: it was not refused, and its scene is not ending.
    bool MayShowEffects() const;
    realtime::NetworkView& View() const;
    /// For a client that has joined after the item's creation, and has taken its own time of joining for it.
    void SetInstantiationTime(double time) { _instantiationTime = time; }

    engine::Inject<realtime::Client> _client;

private:
    std::string_view TakeCreationData(const realtime::MessageInfo& info);

    engine::Inject<realtime::NetworkObjects> _objects;
    std::shared_ptr<const ConsumableInfo> _consumableInfo;
    int _ownerId = 0;
    double _instantiationTime = 0;
    bool _isRemoved = false;
};
