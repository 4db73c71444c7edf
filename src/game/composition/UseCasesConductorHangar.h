#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"

class Achievments;
class ActionBoxManager;
class IWebPageManager;
class RewardedVideoController;

/// Turns the messages of the hangar's buttons into the actions of the features that they concern.
class UseCasesConductorHangar : public engine::Service {
protected:
    void Initialize() override;
    void Dispose() override { _subscriptions.Clear(); }

private:
    using Sound = Novaru::Global::Messages::PlaySoundMessage::ButtonSounds;

    template <class Message> void Listen(const engine::Callback<const Message&>& handler);
    void OnRightPanelButton(const Novaru::Hangar::Messages::RightPanelButtonsMessage& message);
    void OnAfterBattleButton(const Novaru::Hangar::Messages::AfterBattleStatisticPageMessage& message);
    void OnVideoAvailability(const Novaru::Hangar::Messages::FromRewardedVideoControllerMessage& message);
    void OnDeliverBoxButton(const Novaru::Hangar::Messages::FromHangarDeliverBoxMessage& message);
    void OnStatisticsButton(const Novaru::Hangar::Messages::FromStatisticsPageMessages& message);
    void OnTestMessage(const Novaru::Hangar::Messages::TestMessage& message);
    void GoToVipShop();
    void Play(Sound sound);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Inject<ActionBoxManager> _actionBoxManager;
    engine::Inject<RewardedVideoController> _rewardedVideoController;
    engine::Inject<IWebPageManager> _webPageManager;
    engine::Inject<Achievments> _achievments;  // empty once it has removed itself
    engine::Subscriptions _subscriptions;
};
