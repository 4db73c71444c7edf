/*
 * Runs the purchase behind a frame's button and plays the buying sound only if the result is true.
 */
#include "game/features/hangar/bank/BankLotBase.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/features/hangar/bank/IapManager.h"
#include "game/features/loading/Waiting.h"

using Novaru::Global::Messages::PlaySoundMessage;

COMPONENT(BankLotBase, _bgSprite, _btn);

engine::Flow BankLotBase::Buy(std::string productId, engine::Ref<ui::TouchItem> button) {
    // Lives as long as the coroutine, so it spans the wait and ends on either result.
    const Waiting waiting(&button->Owner());
    if (co_await IapManager::Instance->BuyProductId(productId))
        _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Buying});
}
