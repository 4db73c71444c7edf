/*
 * Switches to the page that suits a kit and then hands the kit to the view on that page. Newbie
 * kits bring their own page name and are told apart by item id, while base kits are told apart by
 * whether they have a unit.
 */
#include "game/features/hangar/bank/kits/views/KitsDetails.h"

#include "game/features/hangar/bank/kits/views/BaseKitInfoPage.h"
#include "game/features/hangar/bank/kits/views/NewbieKitsDetails.h"
#include "game/ui/pages/GUIPager.h"

using BankKits::NewbieKitModel;

COMPONENT(KitsDetails, _vipKitOffer, _goldKitOffer, _vehicleKitOffer, _baseKitOffer, _baseKitOfferWithoutUnit);

void KitsDetails::Show(const std::shared_ptr<NewbieKitModel>& kit) {
    if (!kit) return;
    GUIPager::SetActivePage(kit->Page(), {.ShowBlackAlphaLayer = true});
    // An id that matches none of the three still opens its page, but no view is filled.
    if (kit->ItemId() == NewbieKitModel::VIP_KIT) Instance->_vipKitOffer->Show(kit);
    else if (kit->ItemId() == NewbieKitModel::GOLD_KIT) Instance->_goldKitOffer->Show(kit);
    else if (kit->ItemId() == NewbieKitModel::VEHICLE_KIT) Instance->_vehicleKitOffer->Show(kit);
}

void KitsDetails::Show(const std::shared_ptr<BankKits::BaseKit::BaseKitModel>& kit) {
    if (!kit) return;
    // One flag picks both the page and the view, so the page that opens is the one that gets the
    // kit.
    const bool hasUnit = kit->UnitId != 0;
    GUIPager::SetActivePage(hasUnit ? BASEKIT_PAGENAME : BASEKIT_WITHOUTUNIT_PAGENAME, {.ShowBlackAlphaLayer = true});
    (hasUnit ? Instance->_baseKitOffer : Instance->_baseKitOfferWithoutUnit)->Show(kit);
}
