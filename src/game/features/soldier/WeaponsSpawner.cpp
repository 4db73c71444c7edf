/*
 * Creates the battle model of a soldier's weapon under this object and binds it to him. The first
 * spawn waits for both OnStart and AssignSoldierController, in either order; GetWeapon later
 * replaces the model. Each spawn looks up the weapon's path, removes the old model, then loads and
 * clones the new one over several frames.
 */
#include "game/features/soldier/WeaponsSpawner.h"

#include "game/features/soldier/BattleWeapons.h"
#include "game/features/soldier/WeaponKit.h"
#include "game/state/project/bundles/BundleResourceManager.h"

using namespace engine;

COMPONENT(WeaponsSpawner);

WeaponKit* WeaponsSpawner::CurrentWeapon() const { return _currentWeapon.Get(); }

void WeaponsSpawner::AssignSoldierController(IWeaponBearer& soldier) {
    // True only if OnStart has already passed without a soldier; otherwise OnStart does the first
    // spawn.
    const bool wasIdle = _hasStarted && !_soldierController;
    _soldierController = &soldier;
    if (wasIdle) Replace(true);
}

void WeaponsSpawner::OnStart() {
    _hasStarted = true;
    if (_soldierController) Replace(true);
}

void WeaponsSpawner::Replace(bool startsAiming) {
    // Cancelled before the new token is taken, so that the new spawn does not fall under the old
    // cancellation.
    _spawning.Cancel();
    Spawn(startsAiming, _spawning.Token());
}

Flow WeaponsSpawner::Spawn(bool startsAiming, CancelToken token) {
    co_await CreateWeapon(token);
    if (!startsAiming) co_return;
    if (_currentWeapon) _currentWeapon->SetGravity(false);
    _soldierController->SetIsAiming(true);
}

Task<> WeaponsSpawner::CreateWeapon(CancelToken token) {
    // Ids of zero or below become weapon 1.
    const int id = std::max(1, _soldierController->WeaponId());
    const BattleWeapons::Paths& paths = BattleWeapons::WeaponPrefabPaths();
    const auto found = paths.find(id);
    // The present weapon is still there at this point, so an unknown id leaves it in place.
    if (found == paths.end()) {
        LogError("weapon with id {} does not exist   dictionary length = {}", id, paths.size());
        co_return;
    }
    // "a/b/rifle" gives "rifle". Without a slash, `npos` + 1 wraps to 0 and the whole path is the
    // name.
    const std::string name = found->second.substr(found->second.rfind('/') + 1);
    if (_currentWeapon) {
        _currentWeapon->Owner().Destroy();
        co_await NextFrame();
    }

    const Ref<WeaponKit> model =
        co_await BundleResourceManager::LoadResourceAsync<WeaponKit>(BattleWeapons::WEAPON_BUNDLE_NAME, name);
    if (!model) co_return;
    co_await NextFrame();
    const Ref<SceneObject> weapon = co_await CloneAsync(&model->Owner(), &Owner(), token);
    _currentWeapon = weapon->Get<WeaponKit>();
    co_await NextFrame();

    // Must precede GetWeaponParams, which records the present place as the weapon's default.
    weapon->SetPosition(glm::vec3(0));
    weapon->SetAngles(glm::vec3(0));
    weapon->SetScale(glm::vec3(1));
    _currentWeapon->GetWeaponParams(*_soldierController);
}
