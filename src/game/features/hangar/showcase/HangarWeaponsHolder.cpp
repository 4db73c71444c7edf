#include "game/features/hangar/showcase/HangarWeaponsHolder.h"

#include "game/common/scene/UnusedAssets.h"
#include "game/features/hangar/entry/HangarBattleEntry.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/features/soldier/IKHangarController.h"
#include "game/features/soldier/WeaponKit.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/project/bundles/BundleResourceManager.h"
#include "game/ui/pages/GUIPager.h"
#include "platform/Device.h"

using namespace engine;

COMPONENT(HangarWeaponsHolder, _stand);

namespace {
constexpr int STANDARD_WEAPON = 1, LOW_MEMORY_MB = 4096;

/// Does nothing for a unit whose model is not loaded.
void PutIntoHands(WeaponKit& weapon, const HangarVehicle* vehicle) {
    auto* ikController = vehicle ? vehicle->Owner().GetBelow<IKHangarController>(Inactive::Too) : nullptr;
    if (ikController) weapon.TakeWeapon(ikController, *vehicle->WeaponWrapper());
}
}  // namespace

void HangarWeaponsHolder::OnWake() {
    Instance = this;
    IWeaponDisplay::Current = this;
    const int memory = platform::Device().memoryMB;
    _isLowMemoryDevice = memory >= 1 && memory <= LOW_MEMORY_MB;
    LoadAtCreation();
}

void HangarWeaponsHolder::OnDestroyed() {
    for (const Ref<WeaponKit>& weapon : _weapons | std::views::values)
        if (weapon) weapon->Owner().Destroy();
}

bool HangarWeaponsHolder::IsBattleEntering() const {
    return HangarBattleEntry::Instance && HangarBattleEntry::Instance->IsBattleEntering();
}

// ---- loading

Flow HangarWeaponsHolder::LoadAtCreation() { co_await LoadWeapons(); }

Task<> HangarWeaponsHolder::LoadWeaponsIfNeededAsync() {
    if (!_isLowMemoryDevice || _weaponsLoaded) co_return;
    co_await LoadWeapons();
    _weaponsLoaded = true;
}

Task<> HangarWeaponsHolder::UnloadWeaponsIfNeededAsync() {
    if (!_isLowMemoryDevice || !_weaponsLoaded) co_return;
    DeactivateWeapon();
    UnloadUnusedAssets();
    _weaponsLoaded = false;
}

Task<> HangarWeaponsHolder::LoadWeapons() {
    if (std::exchange(_isInitializing, true)) {
        LogWarning("[HangarWeaponsHolder] Already initializing weapons!");
        co_return;
    }
    const Finally end([holder = Ref<HangarWeaponsHolder>(this)] {
        if (holder) holder->_isInitializing = false;
    });

    const auto models = co_await BundleResourceManager::LoadResourcesAsync<WeaponKit>("weapons");
    std::map<int, Ref<WeaponKit>> weapons;
    for (const Ref<WeaponKit>& model : models) {
        SceneObject& weapon = model->Owner().CopyTo(Owner(), [](SceneObject& copy) { copy.SetActive(false); });
        if (weapons.emplace(model->Id(), weapon.Get<WeaponKit>()).second) {
            co_await NextFrame();
            continue;
        }
        LogError("[HangarWeaponsHolder] Weapon with ID {} already exists! Weapon name: {}", model->Id(), model->Name());
        weapon.Destroy();
    }
    if (weapons.empty()) co_return;

    ReplaceModels(std::move(weapons));
    _isReady = true;
    for (const Activation& activation : std::exchange(_deferredActivations, {})) Activate(activation);
    UnloadUnusedAssets();
}

/// The models of an earlier load serve until this moment, so that the soldier is never seen unarmed.
void HangarWeaponsHolder::ReplaceModels(std::map<int, Ref<WeaponKit>> weapons) {
    const int shownId = _currentWeapon ? _currentWeapon->Id() : 0;
    const bool wasInShop = _currentWeapon && _currentWeapon->IsInShop();
    for (const auto& [id, old] : std::exchange(_weapons, std::move(weapons)))
        if (old) old->Owner().DestroyNow();
    if (shownId == 0) return;
    _currentWeapon = &ModelOrStandard(shownId);
    if (wasInShop) ReleaseWeapon();
    else TakeWeapon();
}

// ---- showing

WeaponKit& HangarWeaponsHolder::operator[](int id) const { return *_weapons.at(id); }

WeaponKit* HangarWeaponsHolder::Find(int id) const { return _weapons.contains(id) ? _weapons.at(id).Get() : nullptr; }

WeaponKit* HangarWeaponsHolder::CurrentWeapon() const { return _currentWeapon.Get(); }

std::string HangarWeaponsHolder::CurrentName() const { return _currentWeapon ? _currentWeapon->Name() : "null"; }

WeaponKit& HangarWeaponsHolder::ModelOrStandard(int id) const {
    if (_weapons.contains(id)) return (*this)[id];
    LogError("[HangarWeaponsHolder] Weapon with ID {} has no model", id);
    return (*this)[STANDARD_WEAPON];
}

void HangarWeaponsHolder::SetActiveWeaponById(int id, HangarVehicle& vehicle) {
    LogInfo("[HangarWeaponsHolder] SetActiveWeaponById (vehicle) id={}, currentWeapon={}", id, CurrentName());
    if (_isReady) Activate({id, &vehicle});
    else _deferredActivations.push_back({id, &vehicle});
}

void HangarWeaponsHolder::Activate(const Activation& activation) {
    if (!activation.vehicle) return;
    WeaponKit& weapon = ModelOrStandard(activation.id);
    // One soldier never holds two weapons.
    if (_currentWeapon && _currentWeapon.Get() != &weapon && _lastArmed == activation.vehicle) DeactivateWeapon();
    _currentWeapon = &weapon;
    _lastArmed = activation.vehicle;
    LogInfo("[HangarWeaponsHolder] Activating weapon {} for vehicle {}", weapon.Name(), _lastArmed->Name());
    PutIntoHands(weapon, _lastArmed.Get());
}

void HangarWeaponsHolder::SetActiveWeaponById(int id) {
    LogInfo("[HangarWeaponsHolder] SetActiveWeaponById id={}, currentWeapon={}", id, CurrentName());
    WeaponKit& weapon = ModelOrStandard(id);
    if (_currentWeapon) {
        LogInfo("[HangarWeaponsHolder] Deactivating current weapon {}", CurrentName());
        _currentWeapon->DeactivateWeapon();
    }
    _currentWeapon = &weapon;
    LogInfo("[HangarWeaponsHolder] Activating weapon {}", weapon.Name());
    if (GUIPager::ActivePageName() == "DecalShop") weapon.ReleaseWeapon();
    else TakeWeapon();
}

void HangarWeaponsHolder::TakeWeapon() {
    LogInfo("[HangarWeaponsHolder] TakeWeapon {}", CurrentName());
    ForceUpdateIK();
}

void HangarWeaponsHolder::ForceUpdateIK() {
    if (!_currentWeapon) return;
    if (Shop::VehicleInView) _lastArmed = Shop::VehicleInView->HangarVehicle;
    PutIntoHands(*_currentWeapon, _lastArmed.Get());
}

void HangarWeaponsHolder::ReleaseWeapon() {
    LogInfo("[HangarWeaponsHolder] ReleaseWeapon {}", CurrentName());
    if (_currentWeapon) _currentWeapon->ReleaseWeapon();
}

void HangarWeaponsHolder::DeactivateWeapon() {
    if (!_currentWeapon) return;
    LogInfo("[HangarWeaponsHolder] DeactivateWeapon {}", CurrentName());
    _currentWeapon->DeactivateWeapon();
    _currentWeapon = nullptr;
}
