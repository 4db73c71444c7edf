#include "game/features/hangar/shops/pools/BodykitPool.h"

#include "game/state/catalogue/items/IShopSelection.h"
#include "game/state/catalogue/items/PatternInEditor.h"
#include "game/state/catalogue/units/CatalogueImport.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/config/GameData.h"

template <class TBodykit> auto BodykitPool<TBodykit>::GetItems() -> ItemList {
    using Definition = std::conditional_t<std::same_as<TBodykit, Pattern>, PatternInEditor, BodykitInEditor>;
    HelpTools::ImportComponentsBodykitInEditor(_bodykitsInEditor, _gameData->vehiclesDataStorage, ListName());
    std::ranges::stable_sort(_bodykitsInEditor, {}, [](const auto& definition) { return definition->position; });
    ItemList items;
    for (const engine::Ref<BodykitInEditor>& definition : _bodykitsInEditor) {
        if (!definition->Owner().IsActive() || !definition->isLoadedFromServer) continue;
        items.push_back(std::make_shared<TBodykit>(dynamic_cast<const Definition&>(*definition)));
        TryUpdateMaxValues(*definition);
    }
    return items;
}

template <class TBodykit> auto BodykitPool<TBodykit>::GetActualItems() -> ItemList {
    const engine::Ref<UserVehicle>& unit = IShopSelection::CurrentVehicle;
    ItemList items = GetItems();
    std::erase_if(items, [&](const auto& item) {
        return (item->isHidden || item->isSpecial) && !(unit && IsOwned(unit->Upgrades(), item->id));
    });
    return items;
}

template <class TBodykit> void BodykitPool<TBodykit>::TryUpdateMaxValues(const BodykitInEditor& definition) {
    _maxima.armor = std::max(_maxima.armor, definition.armorGain);
    _maxima.damage = std::max(_maxima.damage, definition.damageGain);
    _maxima.speed = std::max(_maxima.speed, definition.speedGain);
    _maxima.rof = std::max(_maxima.rof, definition.rofGain);
    _maxima.magazine = std::max(_maxima.magazine, definition.magazineGain);
    _maxima.reload = std::max(_maxima.reload, definition.reloadTimeGain);
}

bool PatternPool::IsOwned(const VehicleUpgrades& upgrades, int id) const {
    return upgrades.FindCamouflage(id) != nullptr;
}

bool DecalPool::IsOwned(const VehicleUpgrades& upgrades, int id) const { return upgrades.FindDecal(id) != nullptr; }

template class BodykitPool<Pattern>;
template class BodykitPool<Decal>;

COMPONENT(BodykitPool<Pattern>, _bodykitsInEditor);
COMPONENT(BodykitPool<Decal>, _bodykitsInEditor);
COMPONENT(PatternPool);
COMPONENT(DecalPool);
