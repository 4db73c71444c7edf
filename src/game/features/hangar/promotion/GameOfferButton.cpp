/*
 * Looks up an image under the offer's id and switches exactly one of the two icons on, the game's
 * own or the default.
 */
#include "game/features/hangar/promotion/GameOfferButton.h"

#include "engine/interface/Sprite.h"

COMPONENT(Novaru::Core::NovaruOffer::GameOfferButton, _defaultGameIcon);

namespace Novaru::Core::NovaruOffer {
void GameOfferButton::ShowIcon() {
    const ui::ImagePointer icon = ui::Image::Named(GameOffer().Id);
    _iconUp->SetImage(icon);
    _iconUp->Owner().SetActive(icon != nullptr);
    _defaultGameIcon->SetActive(icon == nullptr);
}
}  // namespace Novaru::Core::NovaruOffer
