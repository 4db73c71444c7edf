#include "game/features/hangar/bank/BankLotBase.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/features/hangar/bank/IapManager.h"
#include "game/features/loading/NovaruSplashScreen.h"

using Novaru::Global::Messages::PlaySoundMessage;

COMPONENT(BankLotBase, _bgSprite, _btn);

void BankLotBase::Buy(const std::string& productId, ui::TouchItem& button) {
    const auto onSuccess = [this] {
        _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Buying});
        NovaruSplashScreen::SetActiveWaitingIndicator(false);
    };
    NovaruSplashScreen::SetActiveWaitingIndicator(true, &button.Owner());
    IapManager::Instance->BuyProductId(productId, engine::On(this, onSuccess));
}
