#pragma once
#include "engine/Engine.h"

class LabelLocalizationAgent;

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
    /// Names the item above whichever box is shown. Both are keys of the language files; the note may be empty.
    void SetHeading(std::string titleKey, std::string noteKey);

private:
    Box _plate;
    engine::Ref<LabelLocalizationAgent> _lblTitle, _lblNote;
    Box _installBox, _installedBox, _saleBuyingBox, _buyingBox, _saleRentBox, _rentBox;
    Box _deliverBox, _rentingBox, _rentedBox, _inaccessibleBox, _recieveFreeTankBox;
    engine::OptionalRef<engine::SceneObject> _comingSoonBox;
};
