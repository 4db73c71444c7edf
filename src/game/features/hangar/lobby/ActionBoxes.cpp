/*
 * Switches the showcase's boxes so that the one for the given type is on and the others are off.
 * Show sets each box on each call, so nothing about the previous type has to be remembered.
 */
#include "game/features/hangar/lobby/ActionBoxes.h"

#include "game/common/localization/LabelLocalizationAgent.h"

COMPONENT(ActionBoxes, _plate, _lblTitle, _lblNote, _installBox, _installedBox, _saleBuyingBox, _buyingBox,
          _saleRentBox, _rentBox, _deliverBox, _rentingBox, _rentedBox, _inaccessibleBox, _recieveFreeTankBox,
          _comingSoonBox);

void ActionBoxes::Show(ActionBoxType type, Box& currentBox) {
    using enum ActionBoxType;
    // BaseKit has no box either, yet the plate stays on for it.
    _plate->SetActive(type != None && type != KitTank);
    _installBox->SetActive(type == Install);
    _installedBox->SetActive(type == Installed);
    SetCurrentBox(_saleBuyingBox, type == Sale, currentBox);
    SetCurrentBox(_buyingBox, type == Buy, currentBox);
    SetCurrentBox(_saleRentBox, type == RentSale, currentBox);
    SetCurrentBox(_rentBox, type == Rent, currentBox);
    _deliverBox->SetActive(type == Deliver);
    _rentingBox->SetActive(type == Renting);
    _rentedBox->SetActive(type == Rented);
    _inaccessibleBox->SetActive(type == Inaccessible);
    if (_comingSoonBox) _comingSoonBox->SetActive(type == ComingSoon);
    _recieveFreeTankBox->SetActive(type == FreeTank);
}

void ActionBoxes::SetCurrentBox(const Box& box, bool activate, Box& currentBox) {
    // Written only for the box that is turned on, so a type without a price, such as Install,
    // leaves the caller's last box in place.
    if (activate) currentBox = box;
    box->SetActive(activate);
}

void ActionBoxes::SetHeading(std::string titleKey, std::string noteKey) {
    _lblTitle->SetKey(std::move(titleKey));
    _lblNote->Owner().SetActive(!noteKey.empty());
    if (!noteKey.empty()) _lblNote->SetKey(std::move(noteKey));
}
