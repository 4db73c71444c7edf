/*
 * Answers for camouflage patterns what BodyKitShop asks of its subclasses: which are sold, worn
 * and owned, and what they add. OnWake copies the static request constants into inherited fields,
 * so they take effect once the page has woken.
 */
#pragma once
#include "game/features/hangar/shops/bodykits/BodyKitShop.h"

/// The page on which camouflage patterns are tried on and rented.
class PatternShop : public BodyKitShop {
public:
    static constexpr std::string_view RENT_PATH = "/shop/buyCamouflage", INSTALL_PATH = "/shop/installCamouflage";
    static constexpr std::string_view BODYKIT_FIELD_NAME = "camouflageId";
    // Set by OnWake, so code that runs before the page wakes must not rely on it.
    static inline engine::Ref<PatternShop> Instance;

    std::string_view GuiPageName() const override { return "PatternShop"; }

protected:
    ItemList ShopItems() const override;
    std::shared_ptr<BankKits::BaseKit::BaseKitModel> BaseKitOf(int itemId) const override;
    int CurrentBodykitId() const override;
    Shop::ItemType TargetMode() const override { return Shop::ItemType::Pattern; }
    const PurchasedPattern* GetOwned(int itemId) const override;
    void TryOnBodykit(int itemId) override;
    void FillGains(Calculator& calculator, int itemId) const override;
    const OffersController* Offers() const override;
    // Just publishes the selection; TryOnBodykit is what changes the vehicle's look.
    void OnSelected(int itemId) override;
    void OnRentSuccess(int itemId, int discount) override;
    void FillPanel() override;
    void OnWake() override;
};
