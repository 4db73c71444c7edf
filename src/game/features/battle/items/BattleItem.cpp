/*
 * Creates a consumable's networked object and checks it on arrival. Create packs the owner's
 * player id and the consumable's id; OnNetworkInstantiate unpacks them on each client and either
 * accepts the item and calls OnItemCreated, or switches it off. The stored consumable marks an
 * accepted item: IsSetUp tests it, and IsMine, removal and effects depend on that.
 */
#include "game/features/battle/items/BattleItem.h"

#include "game/common/logging/Log.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/units/effects/EffectParameters.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/matchmaking/IBotRoster.h"
#include "game/features/soldier/SideColor.h"
#include "game/state/catalogue/consumables/ConsumableInfo.h"
#include "game/state/config/GameData.h"
#include "game/state/project/GameManager.h"
#include "realtime/Client.h"
#include "realtime/objects/NetworkObjects.h"

using namespace engine;
using Novaru::Core::Analysis::Log;
using Novaru::Core::Consumables::Common::DamageCalcContext;

COMPONENT(BattleItem);

Ref<SceneObject> BattleItem::Create(realtime::NetworkObjects& objects, std::string_view prefabName,
                                    const VehicleController& owner, int consumableId, const glm::vec3& position) {
    // The order of the two numbers must match TakeCreationData, which reads the player id first
    // and the consumable's id second.
    return objects.Instantiate(fmt::format("{0}/{1}", GameManager::CurrentResourcesFolder(), prefabName), position,
                               owner.Owner().WorldRotation(), {owner.PlayerId(), consumableId});
}

void BattleItem::OnNetworkInstantiate(const realtime::MessageInfo& info) {
    // The time of sending is taken, not that of arrival, so a slow connection does not lengthen
    // the item's life.
    _instantiationTime = info.sentServerTime;
    if (const std::string_view fault = TakeCreationData(info); !fault.empty()) {
        Log::Warning(this, fmt::format("{} of player {} is refused: {}", Name(), View().CreatorActorNumber(), fault));
        return Owner().SetActive(false);
    }
    OnItemCreated();
}

/// Returns what is wrong with the data; empty if nothing is.
std::string_view BattleItem::TakeCreationData(const realtime::MessageInfo& info) {
    const realtime::Array& data = View().InstantiationData();
    if (data.size() != 2 || !data[0].As<int>() || !data[1].As<int>()) return "its data is not two whole numbers";
    const int ownerId = *data[0].As<int>();
    // Only the master creates a bot's items. A client that is still joining accepts any creator, as it does not know
    // the master of that time.
    const bool isByMaster = !BattleController::MyVehicle() || (info.sender && info.sender->IsMasterClient());
    const bool isByOwner = IBotRoster::IsBotId(ownerId) ? isByMaster : ownerId == View().CreatorActorNumber();
    if (!isByOwner) return "it is made in another's name";
    const ConsumableInfo* consumable = GameData::Instance->consumableInfos.Find(*data[1].As<int>());
    if (!consumable) return "its consumable is unknown";

    _ownerId = ownerId;
    // The item holds its own copy, so later changes to the catalogue's entry do not reach it.
    _consumableInfo = std::make_shared<ConsumableInfo>(*consumable);
    return {};
}

VehicleController* BattleItem::OwnerUnit() const { return BattleController::FindVehicle(OwnerID()); }

const ConsumableInfo& BattleItem::GetCounsumableInfo() const {
    if (!_consumableInfo) ThrowMissing("the consumable of an item");
    return *_consumableInfo;
}

realtime::NetworkView& BattleItem::View() const {
    return *Ref<realtime::NetworkView>(Owner().Get<realtime::NetworkView>());
}

// A refused item belongs to no client in this sense, and so RemoveFromBattle leaves it alone.
bool BattleItem::IsMine() const { return IsSetUp() && View().IsMine(); }

// The owner's unit decides while it is in the battle; after that, the item's network owner does.
bool BattleItem::DealsDamage() const {
    const VehicleController* owner = OwnerUnit();
    return owner ? owner->IsMine() : IsMine();
}

double BattleItem::NetworkTime() const { return _client->Time(); }

const VehicleController* BattleItem::SelectPowerContextVeh(const VehicleController& victim) const {
    return GetCounsumableInfo().powerContext == DamageCalcContext::Target ? &victim : OwnerUnit();
}

int BattleItem::DamageTo(const VehicleController& victim) const {
    // This comes before the calculation because SelectPowerContextVeh may return the owner, which
    // would be null. The damage is then 0 even where the victim's parameter would be used.
    if (!OwnerUnit()) return 0;
    const ConsumableInfo& consumable = GetCounsumableInfo();
    // A parameter of 200 and a power value of 0.5 give a damage of 100.
    return ToInt(EffectParameters::GetParameterForCalc(*SelectPowerContextVeh(victim), consumable.powerParameter) *
                 consumable.powerValue);
}

void BattleItem::RemoveFromBattle() {
    // The flag lets only the first call through, as when a turret is shot down and its timer runs
    // out before it is gone. The ownership is tested first, so a call on a copy does not set the
    // flag.
    if (IsMine() && !std::exchange(_isRemoved, true)) _objects->DestroyObject(View());
}

void BattleItem::ShowSide() {
    const VehicleController* owner = OwnerUnit();
    // An item whose owner is not in the battle is painted as an enemy's.
    if (auto* color = Owner().Get<SideColor>()) color->Show(owner && (owner->IsMain() || owner->IsMainsFriend()));
    // Friend or enemy is seen from the player's own unit, so until that exists the colour is
    // provisional and is chosen again when the unit appears.
    if (!BattleController::MyVehicle())
        Dispatcher::Subscribe(EventId::MainTankAppeared, On<&BattleItem::ShowSide>(this));
}

bool BattleItem::MayShowEffects() const {
    return IsSetUp() && !Scenes::Current().Root().IsBeingDestroyed() && !Scenes::Current().Root().IsDestroyed();
}

std::vector<std::string> BattleItem::StatusLines() const {
    if (!IsSetUp()) return {};
    // "Landmine(Clone)" becomes "Landmine"; a name without that ending is kept whole.
    return {"item: " + Name().substr(0, Name().find("(Clone)"))};
}
