#pragma once
#include "engine/Engine.h"
#include "engine/data/Json.h"
#include "game/common/exchange/Services.h"
#include "game/features/hangar/wheel/WheelState.h"

class GameData;
class ProfileInfo;
class ThirdPartyAdsManager;
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

/// The model of the wheel of fortune: the player's attempts, the online time until the next one, and the requests of a
/// spin. The server draws the sector and pays the prize.
class WheelOfFortuneData : public engine::Service {
public:
    using WheelStateChangedEvent = engine::Event<WheelState>;
    using TimerTickEvent = engine::Event<float>;

    static inline engine::Ref<WheelOfFortuneData> Instance;
    /// Makes a new instance. Cancelling the token ends its subscriptions, its requests and its reward loop.
    static void Init(engine::Context& instantiator, const engine::CancelToken& token);

    explicit WheelOfFortuneData(const engine::CancelToken& token) : _destroyCancellationTokenSource{token} {}

    int GetTotalAttempts() const { return _totalAttempts; }
    int GetLeftAttempts() const { return _leftAttempts; }
    /// The rolled sector, counted from 1; 0 until the server has named it.
    int GetTargetSector() const { return _targetSector; }
    const engine::Json& GetSectorsInfo() const;
    WheelState CurrentState() const { return _currentState; }
    bool HasRewardedVideo() const;

    /// Both call the listener at once with the current value.
    void SubscribeToChangeWheelState(const engine::Callback<WheelState>& listener);
    void SubscribeToTimerTick(const engine::Callback<float>& listener);

    void SetWheelState(WheelState newState);
    void StartSpin();
    /// Shows the player a message about a problem with the spin, at most one for each spin.
    void TellOfTrouble(std::string_view textKey);
    void FinishSpin() { SetWheelState(WheelState::ReadyToGetReward); }
    void ReceiveReward() { SetWheelState(WheelState::RewardReceived); }
    void OnAppFocusChanged(bool isInFocus) { _isAppInFocus = isInFocus; }

    /// Asks for the prize until the server confirms it.
    void RewardRequest();
    /// Calls `RewardRequest` if the prize of an earlier roll is still unconfirmed.
    void StartCheckRewardStatus();
    void StopCheckRewardStatus() { _sendRewardRequestRoutine.Cancel(); }

    // The preferences keep these three for each account by itself.
    float TimeToNextAttemptOnServer() const;
    void SetTimeToNextAttemptOnServer(float seconds);
    float TimeOnlineOnClient() const;
    void SetTimeOnlineOnClient(float seconds);
    bool IsRewardReceived() const;
    void SetIsRewardReceived(bool isReceived);

protected:
    void OnInjected() override;

private:
    std::string KeyOf(std::string_view preference) const;
    void ReadProfile();
    void Tick();
    void CountOnlineSecond();
    void StopOnRolledSector();

    engine::Flow SpinAfterVideo(engine::CancelToken token);
    engine::Flow RollRequest();
    void FailRoll();
    engine::Flow SendRewardRequests(engine::CancelToken token);
    engine::Task<bool> SendRewardRequest();

    engine::Inject<ThirdPartyAdsManager> _adsManager;
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;

    int _totalAttempts = 0, _leftAttempts = 0, _targetSector = 0;
    float _correctedTimeToNextAttempt = 0;
    bool _profileIsLoaded = false, _isAppInFocus = true;
    bool _isRollAnswered = false, _isTroubleTold = false, _hasRewardInfo = false, _wasRewardErrorShow = false;
    WheelState _currentState = WheelState::Unavailable;
    WheelStateChangedEvent _wheelStateChangedEvent;
    TimerTickEvent _timerTickEvent;
    engine::CancelSource _sendRewardRequestRoutine, _destroyCancellationTokenSource;
    engine::CancelToken _lifetime = _destroyCancellationTokenSource.Token();
};
