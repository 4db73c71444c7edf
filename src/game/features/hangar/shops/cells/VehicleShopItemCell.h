#pragma once
#include "game/features/hangar/shops/cells/ShopItemCell.h"
#include "game/state/catalogue/units/UserVehicle.h"

class ProfileInfo;

/// The cell of a unit. It owns the `UserVehicle` that the rest of the hangar refers to.
class VehicleShopItemCell : public ShopItemCell {
public:
    static constexpr std::string_view BUTTON_NAME_PREFIX = "btnVehicle";

    void Set(ShopPage& shop, Item shopItem) override;
    ::UserVehicle* UserVehicle() const { return _userVehicle.Get(); }
    /// Gives the unit the profile's present record of it, and shows its new state.
    void FollowProfile();
    void MarkDoubleExp() { _sprDoubleExp->SetActive(true); }

protected:
    std::string_view ButtonNamePrefix() const override { return BUTTON_NAME_PREFIX; }
    void Refresh() override;
    /// A unit for VIPs needs no level, unlike gear for VIPs.
    bool IsLocked() const override { return ShopItemCell::IsLocked() && !_shopItem->IsForVip(); }

private:
    void TakeRecord();
    void ShowOwnership(const VehicleInfo& unit);

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<::UserVehicle::Factory> _userVehicleFactory;
    engine::Ref<engine::SceneObject> _sprDoubleExp, _comingSoonMark;
    engine::Ref<ui::Sprite> _groupLine;
    std::vector<std::string> _colorsForGroups;
    engine::Owned<::UserVehicle> _userVehicle;
};
