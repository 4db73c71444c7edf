/*
 * Builds the map from weapon id to resource path out of the weapon bundle at the first request,
 * and hands out that same map afterwards.
 */
#include "game/features/soldier/BattleWeapons.h"

#include "game/features/soldier/WeaponKit.h"
#include "game/state/project/bundles/BundleResourceManager.h"

using namespace engine;

namespace BattleWeapons {
namespace {
constexpr auto FOLDER = "Marrowgate/Weapon/WeaponSoldier";

Paths FillWeaponsDict() {
    Paths paths;
    const auto models = BundleResourceManager::LoadResources<WeaponKit>(WEAPON_BUNDLE_NAME);
    if (!models) return paths;
    // emplace leaves an existing entry alone, so of two models with one id the first listed keeps
    // its path.
    for (const Ref<WeaponKit>& model : *models)
        if (!paths.emplace(model->Id(), fmt::format("{}/{}", FOLDER, model->Name())).second)
            LogWarning("[FillWeaponsDict] Duplicate weapon id: {}, name: {}. Пропускаем добавление.", model->Id(),
                       model->Name());
    return paths;
}
}  // namespace

const Paths& WeaponPrefabPaths() {
    static PerRun<Paths> paths;
    // An empty map counts as not filled, so a failed load is tried again at the next call.
    if ((*paths).empty()) *paths = FillWeaponsDict();
    return *paths;
}

}  // namespace BattleWeapons
