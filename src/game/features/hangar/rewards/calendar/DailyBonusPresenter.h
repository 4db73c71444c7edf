#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class ProfileInfo;
class ThirdPartyAdsManager;
class ThirdPartyAdsService;
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
class NetworkRequestWithContent;
}  // namespace Novaru::Core::Network::ServerSystem

namespace Novaru::SubCore::DailyBattleBonus {

class DailyBattleBonusModel;
class DailyBattleBonusPage;

/// Opens the calendar while a reward can be collected, polls for a video that earns the extra reward, and sends the
/// requests for both.
class DailyBonusPresenter : public engine::Component {
public:
    /// The model belongs to the page, which lies on the same object.
    void Initialize(DailyBattleBonusPage& page, const DailyBattleBonusModel& model);

    engine::Flow TakeDailyBonus(engine::CancelToken token, bool isAdsWatched);
    engine::Flow ShowAdsAndTakeDailyBonus(engine::CancelToken token);

    void StartAdsStatusUpdating();
    void StopAdsStatusUpdating() { _adsStatusCheckDisposable.Clear(); }

private:
    void OnTimerTick();
    engine::Ref<ThirdPartyAdsService> AdsService() const;
    bool IsAdsContentReady() const;
    engine::Flow UpdateAdsStatus();
    Core::Network::ServerSystem::NetworkRequestWithContent VideoReport(std::string route) const;

    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Inject<Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<ThirdPartyAdsManager> _adsManager;

    engine::Ref<DailyBattleBonusPage> _dailyBonusPage;
    const DailyBattleBonusModel* _dailyBonusModel = nullptr;
    engine::Subscriptions _adsStatusCheckDisposable;
    bool _isAdsStatusUpdating = false;
    bool _hasUnpaidVideo = false;  // watched to its end, but the server has not paid the extra
};

}  // namespace Novaru::SubCore::DailyBattleBonus
