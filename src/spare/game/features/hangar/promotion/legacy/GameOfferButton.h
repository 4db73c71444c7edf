#pragma once

#include "game/features/hangar/promotion/OfferButtonBase.h"

namespace Novaru::Offers {
/// The tile of the older offers manager. It has no default icon, and its click has a sound.
class GameOfferButton : public OfferButtonBase {
protected:
    void ShowIcon() override;
    void OnClick() override;

private:
    engine::OptionalRef<ui::Sprite> _iconDown;
};
}  // namespace Novaru::Offers
