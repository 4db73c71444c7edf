#include "game/features/hangar/shops/cells/VehicleShopItemCell.h"

#include "engine/interface/Sprite.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/features/hangar/shops/cells/ItemPictures.h"
#include "game/features/hangar/showcase/HangarVehiclesHolder.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/profile/ProfileInfo.h"

COMPONENT(VehicleShopItemCell, _sprDoubleExp, _comingSoonMark, _groupLine, _colorsForGroups);

void VehicleShopItemCell::Set(ShopPage& shop, Item shopItem) {
    const auto unit = std::dynamic_pointer_cast<VehicleInfo>(shopItem);
    if (!unit) throw std::invalid_argument("the item is no unit");
    HangarVehiclesHolder::Instance->TryInitHangarVehicleSwitcher(unit->id);
    _userVehicle = _userVehicleFactory->Create(unit);
    TakeRecord();
    ShopItemCell::Set(shop, std::move(shopItem));
}

void VehicleShopItemCell::FollowProfile() {
    TakeRecord();
    if (IsWorking()) Refresh();
}

void VehicleShopItemCell::TakeRecord() {
    const int unitId = _userVehicle->Info().id;
    HangarVehicle* model = HangarVehiclesHolder::Instance->GetByIdOrDefault(unitId);
    if (!model) engine::ThrowMissing("HangarVehicle");
    const auto* upgrades = _profileInfo->vehicleUpgrades.Find(unitId);
    _userVehicle->SetUp(*model, upgrades ? *upgrades : nullptr);
}

void VehicleShopItemCell::Refresh() {
    ShopItemCell::Refresh();
    const VehicleInfo& unit = _userVehicle->Info();
    _sprDoubleExp->SetActive(std::ranges::count(_profileInfo->doubleExpVehicles, unit.id) > 0);
    _comingSoonMark->SetActive(unit.isComingSoon);
    _sprImage->Owner().SetActive(!unit.isComingSoon);
    if (unit.IsPurchased()) _sprImage->Owner().SetAlpha(1);
    if (!unit.isComingSoon) _sprImage->SetImage(ItemPictures::OfSoldier(_userVehicle->HangarVehicle->TechnicalName()));

    const bool hasColor = unit.vehicleGroup >= 1 && unit.vehicleGroup <= std::ssize(_colorsForGroups);
    _groupLine->Owner().SetActive(hasColor);
    if (hasColor) _groupLine->SetColor(ui::Color(_colorsForGroups[std::size_t(unit.vehicleGroup - 1)]));
    ShowOwnership(unit);
}

void VehicleShopItemCell::ShowOwnership(const VehicleInfo& unit) {
    if (unit.isComingSoon) ShowState({"lblMapSoon", "time", "soft"});
    else if (unit.id == _profileInfo->CurrentVehicle()) ShowState({"lblUnitInstalled", "ready", "good"});
    else if (unit.IsPurchased()) ShowState({"lblShopOwned", "", "soft"});
    else if (unit.isSpecial) ShowState({"lblShopInKit", "kit", "attention"});
    else ShowTerms(Shop::PriceOf(unit));
}
