/*
 * Supplies the decal versions of the steps that BodyKitShop leaves to its subclasses, from the
 * list of items and the try-on to what follows a successful rent. The page name and the item type
 * are answered here with constants.
 */
#pragma once
#include "game/features/hangar/shops/bodykits/BodyKitShop.h"

/// The page on which decals, a soldier's weapons, are shown on their stand and rented.
class DecalShop : public BodyKitShop {
public:
    // Static constants are not virtual, so code that holds just a BodyKitShop cannot reach them
    // through it.
    static constexpr std::string_view RENT_PATH = "/shop/buyDecal", INSTALL_PATH = "/shop/installDecal";
    static constexpr std::string_view BODYKIT_FIELD_NAME = "decalId";
    // Inline, so that the source files that include this header share one reference.
    static inline engine::Ref<DecalShop> Instance;

    std::string_view GuiPageName() const override { return "DecalShop"; }

protected:
    ItemList ShopItems() const override;
    std::shared_ptr<BankKits::BaseKit::BaseKitModel> BaseKitOf(int itemId) const override;
    int CurrentBodykitId() const override;
    Shop::ItemType TargetMode() const override { return Shop::ItemType::Decal; }
    const PurchasedPattern* GetOwned(int itemId) const override;
    void TryOnBodykit(int itemId) override;
    void FillGains(Calculator& calculator, int itemId) const override;
    const OffersController* Offers() const override;
    bool IsStandard(int itemId) const override;
    void OnRentSuccess(int itemId, int discount) override;
    void FillPanel() override;
    void OnWake() override;
};
