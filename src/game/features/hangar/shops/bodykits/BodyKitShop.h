#pragma once
#include "game/features/hangar/shops/Checkout.h"
#include "game/features/hangar/shops/ShopOf.h"
#include "game/features/hangar/shops/cells/BodykitShopItemCell.h"

class Bodykit;
class HangarRentBox;
class PurchasedPattern;
enum class ActionBoxType : int;
namespace Novaru::Core::UPC {
class UnitParameterCalculator;
}
namespace Novaru::SubCore::SpecialOffers {
class ShopOffer;
class SpecialOffersController;
}  // namespace Novaru::SubCore::SpecialOffers

/// The base of the shops whose items are tried on, rented and installed for the current unit. They share one table of
/// cells and the same ids, so a shop reads the table only while it is open.
class BodyKitShop : public ShopOf<BodykitShopItemCell> {
public:
    /// 0 until the page has been opened.
    int BodyKitInViewId() const { return _bodykitInViewId; }
    void OnCellSelected(int itemId) override;
    /// Selects the item's cell; nothing happens for an id without a cell, or while the page is closed.
    void SelectBodyKit(int itemId) { SelectBodykit(itemId, false, true); }
    /// Builds the row ahead of the page's first opening, with its pictures.
    engine::Task<> ForcedFillPanel_Async();
    /// Whether the current unit, which must exist, has rented the item.
    bool IsOwned(int itemId) const { return GetOwned(itemId) != nullptr; }
    /// Brings the cells and the box of the open page up to date.
    void UpdateActionBoxState();

protected:
    using Calculator = Novaru::Core::UPC::UnitParameterCalculator;
    using OffersController = Novaru::SubCore::SpecialOffers::SpecialOffersController;

    virtual int CurrentBodykitId() const = 0;
    virtual Shop::ItemType TargetMode() const = 0;
    /// The current unit's rent of the item; null if it has none.
    virtual const PurchasedPattern* GetOwned(int itemId) const = 0;
    /// Shows the item on the stand. An unknown id shows the default look.
    virtual void TryOnBodykit(int itemId) = 0;
    /// Puts the item's gains in place of those of the installed one.
    virtual void FillGains(Calculator& calculator, int itemId) const = 0;
    virtual const OffersController* Offers() const = 0;
    /// Whether every unit has the item, listed or not.
    virtual bool IsStandard(int /*itemId*/) const { return false; }
    virtual void OnSelected(int /*itemId*/) {}
    virtual void OnRentSuccess(int itemId, int discount) = 0;

    void FillPanel() override;
    void OnWake() override;
    void OnOpened() override;
    void OnClosed() override;

    std::string _rentPath, _installPath, _bodykitFieldName;

private:
    /// Null without a cell.
    const Bodykit* BodykitInView() const;
    const Novaru::SubCore::SpecialOffers::ShopOffer* OfferInView() const;
    bool CanWear(int itemId) const { return IsOwned(itemId) || IsStandard(itemId); }
    void LogUnknownItem() const;
    void OnUnitInstalled();
    void OnUnitChanged();

    void SelectBodykit(int itemId, bool immediately, bool playSound);
    void ShowBodykit();
    ActionBoxType BoxFor(const Bodykit& item) const;
    void ShowPrice(const Bodykit& item);
    void ShowRentingInfo();
    void MarkCells();
    void EndBodykitTrial();

    void OnBaseKitDetails();
    engine::Flow OnRentClick();
    engine::Flow OnResumeRentingClick();
    std::vector<Checkout::Field> ItemInView() const;
    void OnInstallSuccess();

    engine::Inject<Calculator> _calculator;
    int _bodykitInViewId = 0;
    int _comparedId = 0;  // what was installed when the bars were filled
};
