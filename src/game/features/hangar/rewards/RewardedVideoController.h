#pragma once
#include "engine/Engine.h"
#include "game/common/ads/GamePlacementID.h"
#include "game/common/exchange/Services.h"
#include "game/state/catalogue/units/data/ModuleType.h"

class ProfileInfo;
class ThirdPartyAdsManager;
class ThirdPartyAdsService;
enum class AdsRewardType;
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
class NetworkRequestWithContent;
}  // namespace Novaru::Core::Network::ServerSystem

/// Offers a video for the free delivery of a module, and one for a second reward after a battle. The server pays when
/// the controller reports that the video was watched to its end.
class RewardedVideoController : public engine::Component {
public:
    /// Shows a video that doubles the last battle's reward.
    void BtnAfterBattleScreenOnOnClick();
    /// Shows a video that delivers the current unit's module.
    void BtnDeliveryOnClick();

protected:
    void OnStart() override;

private:
    using GamePlacementID = Novaru::Core::Enums::GamePlacementID;
    /// The offer that was taken last.
    enum class State { Idle, Delivery, AfterBattle };

    engine::Ref<ThirdPartyAdsService> Service(GamePlacementID placement) const;
    void OnServicesChanged();
    void Publish(GamePlacementID placement, bool hasContent);

    void CheckAfterBattleScreenButton();
    engine::Routine UpdateAsync();
    bool IsDeliveryNear() const;
    engine::Task<bool> PrepareDeliveryVideo();

    void Play(State state, AdsRewardType type);
    engine::Flow OnWatched();
    void OnClosed();
    void OnFailedToShow();
    void WithdrawOffer();
    Novaru::Core::Network::ServerSystem::NetworkRequestWithContent Report(std::string route) const;
    void OnRewarded();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<ThirdPartyAdsManager> _adsManager;

    State _state = State::Idle;
    bool _isAfterBattleTaken = false;  // in this visit of the hangar
    int _awaitingUnit = 0;
    Novaru::Core::UnitsData::Common::ModuleType _awaitedModule{};  // of that unit, when the offer was taken
};
