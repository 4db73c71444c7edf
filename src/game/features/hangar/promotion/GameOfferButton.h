#pragma once

#include "game/features/hangar/promotion/OfferButtonBase.h"

namespace Novaru::Core::NovaruOffer {
/// An offer's tile. A game without an icon of its own gets the default one.
class GameOfferButton : public OfferButtonBase {
protected:
    void ShowIcon() override;

private:
    engine::Ref<engine::SceneObject> _defaultGameIcon;
};
}  // namespace Novaru::Core::NovaruOffer
