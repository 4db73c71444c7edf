#include "game/features/hangar/showcase/HangarVehiclesSwitcher.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/scene/ObjectExtensions.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/features/hangar/showcase/HangarSoldier.h"
#include "game/features/hangar/showcase/HangarWeaponsHolder.h"
#include "game/features/soldier/BodykitController.h"
#include "game/features/soldier/WeaponKit.h"
#include "game/state/catalogue/items/Pattern.h"
#include "game/state/catalogue/items/ShopItemPool.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/project/GameManager.h"

using namespace engine;
using ObjectExtensions::GetComponentAsync;

COMPONENT(HangarVehiclesSwitcher);

namespace {
/// A failure of one step is a warning, and the geometry is shown all the same.
void TryStep(std::string_view what, const std::function<void()>& step) {
    try {
        step();
    } catch (const std::exception& failure) {
        LogWarning("[HangarVehiclesSwitcher] Error {}: {}", what, failure.what());
    }
}

void DeactivateCurrentWeapon() {
    if (HangarWeaponsHolder::Instance) HangarWeaponsHolder::Instance->DeactivateWeapon();
}
}  // namespace

std::string HangarVehiclesSwitcher::PathOf(std::string_view resourceName) {
    return fmt::format("{}/{}{}", GameManager::CurrentResourcesFolder(), VEHICLES_PATH, resourceName);
}

void HangarVehiclesSwitcher::Init() {
    _hangarVehicle = Owner().Get<::HangarVehicle>();
    _bodykitController = Owner().Get<BodykitController>();
    if (!_hangarVehicle) LogWarning("[HangarVehiclesSwitcher] HangarVehicle component not found");
    if (!_bodykitController) LogWarning("[HangarVehiclesSwitcher] BodykitController component not found");
}

Task<> HangarVehiclesSwitcher::Init_Async() {
    const Ref<::HangarVehicle> vehicle = co_await GetComponentAsync<::HangarVehicle>(&Owner());
    _bodykitController = co_await GetComponentAsync<BodykitController>(&Owner());
    _hangarVehicle = vehicle;
}

/// Within one frame, so that one soldier takes the other's place on the stand without a gap.
void HangarVehiclesSwitcher::OnEnabled() {
    if (!_hangarVehicle) Init();
    LoadGeometry();
}

void HangarVehiclesSwitcher::OnDisabled() {
    _disableCTS.Cancel();
    StopLoading();
    _isGeometryLoaded = false;
    const bool isSwitchedOff = !Owner().IsBeingDestroyed() && HangarSoldier::Root();  // else the scene is ending
    if (isSwitchedOff) StartUnloading();
}

void HangarVehiclesSwitcher::StopLoading() {
    _loadingCTS.Cancel();
    _isLoading = false;
    ++_loadingId;
}

Task<> HangarVehiclesSwitcher::ForceReload() {
    StopLoading();
    co_await LoadGeometry_Async(_disableCTS.Token());
}

// ---- loading

Task<> HangarVehiclesSwitcher::LoadGeometry_Async(CancelToken token) {
    if (!_hangarVehicle) {
        LogError(
            "[HangarVehiclesSwitcher] HangarVehicle is null in LoadGeometry_Async! Initialization sequence error.");
        co_return;
    }
    if (_isLoading) co_return;
    _isLoading = true;
    _isGeometryLoaded = false;
    const Finally end([self = Ref<HangarVehiclesSwitcher>(this), attempt = ++_loadingId] {
        if (self && self->_loadingId == attempt) self->_isLoading = false;
    });
    _loadingCTS.Cancel();
    _loadingCTS.CancelWith(token);
    try {
        co_await RunAttempt(_loadingCTS.Token());
    } catch (const std::exception& failure) {
        LogError("[Vehicle Loading] Error loading geometry: {}", failure.what());
    }
}

Task<> HangarVehiclesSwitcher::RunAttempt(CancelToken token) {
    DeactivateCurrentWeapon();
    co_await UnloadGeometryAsync();
    const Template model = FindTemplate();
    if (!model) co_return;
    SceneObject* root = HangarSoldier::Root();
    if (!root) co_return LogError("Soldiers root not found!");
    const Ref<SceneObject> instance = co_await ObjectExtensions::InstantiateAsync(model, root, token);
    if (instance) ApplyLoadedGeometry(*instance);
}

void HangarVehiclesSwitcher::LoadGeometry() {
    if (_isLoading || _isGeometryLoaded) return;
    if (const Template model = FindTemplate()) ApplyLoadedGeometry(model.CloneTo(*Owner().Top().Parent()));
}

Template HangarVehiclesSwitcher::FindTemplate() const {
    const std::string path = PathOf(_hangarVehicle->Info()->isComingSoon ? COMING_SOON_NAME : Name());
    Template model = Template::Find(path);
    if (!model) LogError("[HangarVehiclesSwitcher] There is no template at {}", path);
    return model;
}

/// Runs within one frame, so that no check for stray clones finds the instance, and the soldier is never drawn without
/// his weapon.
void HangarVehiclesSwitcher::ApplyLoadedGeometry(SceneObject& instance) {
    DeactivateCurrentWeapon();
    for (SceneObject* part : std::vector(Owner().Children())) part->DestroyNow();
    for (SceneObject* part : std::vector(instance.Children())) part->SetParent(Owner(), Keep::Local);
    instance.DestroyNow();
    _isGeometryLoaded = true;
    if (_bodykitController) TryStep("initializing BodykitController", [this] { _bodykitController->Init(); });
    if (_hangarVehicle) TryStep("processing selector", [this] { Dress(); });
}

void HangarVehiclesSwitcher::Dress() {
    const int unitId = _hangarVehicle->Info()->id;
    UserVehicle* unit = Shop::TryGetVehicle(unitId);
    if (!unit) return;
    TryStep("applying decals", [unit] {
        unit->TryOnCamouflage(ShopItemPool<Pattern>::Find(unit->Upgrades().CamouflageId()));
        unit->TryOnDecal(unit->Upgrades().DecalId());
    });
    _messageBrokerGlobal->Publish(Novaru::Global::Messages::HangarUnitGeometryLoadedMessage{unitId});
}

// ---- unloading

Flow HangarVehiclesSwitcher::StartUnloading() { co_await UnloadGeometryAsync(); }

Task<> HangarVehiclesSwitcher::UnloadGeometryAsync() {
    RescueWeapon();
    const std::vector<Ref<SceneObject>> parts(Owner().Children().begin(), Owner().Children().end());
    for (const Ref<SceneObject>& part : parts) part->SetActive(false);
    for (const Ref<SceneObject>& part : parts) {
        if (!part) continue;
        part->Destroy();
        co_await NextFrame();
    }
}

/// The weapon in his hands belongs to the holder, and would be destroyed with the geometry.
void HangarVehiclesSwitcher::RescueWeapon() const {
    if (Owner().GetBelow<WeaponKit>(Inactive::Too)) DeactivateCurrentWeapon();
}
