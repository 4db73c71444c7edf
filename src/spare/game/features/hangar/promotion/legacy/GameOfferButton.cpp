#include "game/features/hangar/promotion/legacy/GameOfferButton.h"

#include "engine/interface/Sprite.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SoundMessages.h"

COMPONENT(Novaru::Offers::GameOfferButton, _iconDown);

namespace Novaru::Offers {
using Global::Messages::PlaySoundMessage;

void GameOfferButton::ShowIcon() {
    _iconUp->SetImage(GameOffer().Id);
    if (_iconDown) _iconDown->SetImage(GameOffer().Id);
}

void GameOfferButton::OnClick() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    engine::LogInfo("Offer button clicked");
    OfferButtonBase::OnClick();
}
}  // namespace Novaru::Offers
