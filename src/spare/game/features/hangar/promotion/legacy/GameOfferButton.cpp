#include "engine/interface/Sprite.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/features/hangar/promotion/OfferButtonBase.h"

namespace Novaru::Offers {

using Global::Messages::PlaySoundMessage;

/// The tile of the older offers manager. It has no default icon, and its click has a sound.
class GameOfferButton : public OfferButtonBase {
protected:
    void ShowIcon() override {
        _iconUp->SetImage(GameOffer().Id);
        if (_iconDown) _iconDown->SetImage(GameOffer().Id);
    }
    void OnClick() override {
        _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
        engine::LogInfo("Offer button clicked");
        OfferButtonBase::OnClick();
    }

private:
    engine::OptionalRef<ui::Sprite> _iconDown;
};

}  // namespace Novaru::Offers

COMPONENT(Novaru::Offers::GameOfferButton, _iconDown);
