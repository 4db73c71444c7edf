#pragma once
#include "engine/Engine.h"

/// The actions that the player can take on the item in the showcase.
NAMED_ENUM(ActionBoxType, int, None, Buy, Install, Installed, Deliver, Inaccessible, Rent, Renting, Rented, Sale,
           RentSale, KitTank, FreeTank, ComingSoon, BaseKit)

/// The boxes under the showcase, of which at most one is shown.
class ActionBoxes : public engine::Component {
public:
    using Box = engine::Ref<engine::SceneObject>;

    /// Shows the box of this type, and stores it in `currentBox` if it has a price. None, KitTank and BaseKit show no
    /// box.
    void Show(ActionBoxType type, Box& currentBox);
    static void SetCurrentBox(const Box& box, bool activate, Box& currentBox);

private:
    Box _installBox, _installedBox, _saleBuyingBox, _buyingBox, _saleRentBox, _rentBox;
    Box _deliverBox, _rentingBox, _rentedBox, _inaccessibleBox, _recieveFreeTankBox;
    engine::OptionalRef<engine::SceneObject> _comingSoonBox;
};
