#include "game/features/hangar/wheel/WheelOfFortuneData.h"

#include "engine/text/Format.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/logging/Log.h"
#include "game/features/ads/ThirdPartyAdsManager.h"
#include "game/features/ads/ThirdPartyAdsService.h"
#include "game/state/config/GameData.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/AccountKey.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/IHangar.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/messagebox/MessageBox.h"

using namespace Novaru::Core::Network::ServerSystem;
using namespace Novaru::Global::Messages;
using engine::On;
using engine::Preferences;
using Novaru::Core::Analysis::Log;
using Novaru::Core::Enums::AdsType;
using Novaru::Core::Enums::GamePlacementID;
using Novaru::MessageBox::Inform;
using Novaru::MessageBox::MessageBox;
using enum WheelState;

namespace {
constexpr float REWARD_REQUEST_DELAY = 2;
constexpr auto TIME_ONLINE_KEY = "TimeOnline", TIME_TO_NEXT_ATTEMPT_KEY = "TimeToNextAttempt",
               REWARD_RECEIVED_KEY = "RewardReceived";
constexpr auto PLACEMENT = GamePlacementID::WheelOfFortune;
}  // namespace

void WheelOfFortuneData::Init(engine::Context& instantiator, const engine::CancelToken& token) {
    Instance = &instantiator.Create<WheelOfFortuneData>(token);
}

void WheelOfFortuneData::OnInjected() {
    IHangar::OnTimerTick->Add(On<&WheelOfFortuneData::Tick>(this));
    const auto readProfile = On<&WheelOfFortuneData::ReadProfile>(this);
    _messageBrokerGlobal->Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(readProfile);
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(readProfile);
}

const engine::Json& WheelOfFortuneData::GetSectorsInfo() const { return _gameData->roulettItems; }

void WheelOfFortuneData::SubscribeToChangeWheelState(const engine::Callback<WheelState>& listener) {
    _wheelStateChangedEvent.AddOnce(listener);
    listener(_currentState);
}

void WheelOfFortuneData::SubscribeToTimerTick(const engine::Callback<float>& listener) {
    _timerTickEvent.AddOnce(listener);
    listener(_correctedTimeToNextAttempt);
}

// ---- what the preferences keep

std::string WheelOfFortuneData::KeyOf(std::string_view preference) const {
    return AccountPreference(*_profileInfo, preference);
}

float WheelOfFortuneData::TimeToNextAttemptOnServer() const {
    return Preferences::Current().GetFloat(KeyOf(TIME_TO_NEXT_ATTEMPT_KEY));
}

void WheelOfFortuneData::SetTimeToNextAttemptOnServer(float seconds) {
    Preferences::Current().SetFloat(KeyOf(TIME_TO_NEXT_ATTEMPT_KEY), seconds);
}

float WheelOfFortuneData::TimeOnlineOnClient() const { return Preferences::Current().GetFloat(KeyOf(TIME_ONLINE_KEY)); }

void WheelOfFortuneData::SetTimeOnlineOnClient(float seconds) {
    Preferences::Current().SetFloat(KeyOf(TIME_ONLINE_KEY), seconds);
}

bool WheelOfFortuneData::IsRewardReceived() const {
    return Preferences::Current().GetInt(KeyOf(REWARD_RECEIVED_KEY), 1) == 1;
}

void WheelOfFortuneData::SetIsRewardReceived(bool isReceived) {
    Preferences::Current().SetInt(KeyOf(REWARD_RECEIVED_KEY), isReceived ? 1 : 0);
}

// ---- attempts and their countdown

void WheelOfFortuneData::ReadProfile() {
    if (_lifetime.IsCancelled()) return;
    auto& wheel = _profileInfo->roulettParams;
    _totalAttempts = _gameData->roulettAttemptsCount;
    _leftAttempts = wheel["attempts"];
    if (wheel["sector"] >= 1) _targetSector = wheel["sector"];
    _profileIsLoaded = true;

    const bool isAfterRoll = _currentState == Spin || _currentState == WaitingRewardFromServer;
    const bool isSameDay = GameData::CorrectedCurrentTimeStamp().seconds < _profileInfo->nextDayServerTime &&
                           _profileInfo->dailyBonusIsObtained;
    const bool isWaitKnown = Preferences::Current().HasKey(KeyOf(TIME_TO_NEXT_ATTEMPT_KEY));
    if (isSameDay && !isAfterRoll && isWaitKnown) return;
    SetTimeOnlineOnClient(0);
    SetTimeToNextAttemptOnServer(float(std::max(0.0, wheel["timeout"] - GameData::CurrentTimeStamp().Floor().seconds)));
}

void WheelOfFortuneData::Tick() {
    if (!GameData::IsHangarScene()) return;
    switch (_currentState) {
        case Unavailable:
            if (_gameData->ServerDataReceived() && _profileIsLoaded && _totalAttempts > 0)
                SetWheelState(WaitingNextAttempt);
            break;
        case WaitingNextAttempt:
            if (_leftAttempts >= 1 && _isAppInFocus) CountOnlineSecond();
            break;
        case Spin:
            if (_isRollAnswered) StopOnRolledSector();  // until then the profile may name the sector of an older roll
            break;
        case WaitingRewardFromServer:
            if (_hasRewardInfo) SetWheelState(ReadyToGetReward);
            break;
        case RewardReceived:
            _hasRewardInfo = false;
            SetWheelState(WaitingNextAttempt);
            break;
        default: break;
    }
}

void WheelOfFortuneData::CountOnlineSecond() {
    SetTimeOnlineOnClient(TimeOnlineOnClient() + 1);
    _correctedTimeToNextAttempt = TimeToNextAttemptOnServer() - TimeOnlineOnClient();
    if (!(_correctedTimeToNextAttempt >= 0)) {
        _correctedTimeToNextAttempt = 0;
        SetWheelState(ReadyToSpin);
    }
    _timerTickEvent.Raise(_correctedTimeToNextAttempt);
}

// ---- a spin

void WheelOfFortuneData::StartSpin() {
    _targetSector = 0;
    SetWheelState(Spin);
}

void WheelOfFortuneData::SetWheelState(WheelState newState) {
    if (newState == _currentState || _lifetime.IsCancelled()) return;
    if (newState == Spin && _currentState == ReadyToSpin) {
        if (HasRewardedVideo()) return void(SpinAfterVideo(_lifetime));
        RollRequest();
    }
    if (newState == ReadyToGetReward && _currentState == StoppingInSector) {
        newState = WaitingRewardFromServer;
        RewardRequest();
    }
    _currentState = newState;
    _wheelStateChangedEvent.Raise(newState);
}

bool WheelOfFortuneData::HasRewardedVideo() const {
    const engine::Ref<ThirdPartyAdsService> service = _adsManager->GetServiceByGamePlacementID(PLACEMENT);
    return service && service->HasAdContentForGamePlacement(PLACEMENT, AdsType::Rewarded);
}

engine::Flow WheelOfFortuneData::SpinAfterVideo(engine::CancelToken) {
    bool isReady = false, isShown = false;
    try {
        const engine::Ref<ThirdPartyAdsService> service = _adsManager->GetServiceByGamePlacementID(PLACEMENT);
        isReady = co_await service->WarmUpAdPlacementAsync(PLACEMENT, AdsType::Rewarded);
        if (isReady) isShown = co_await service->ShowAdForGamePlacementAsync(PLACEMENT, AdsType::Rewarded);
    } catch (const std::exception&) {
        engine::LogFailure("WheelOfFortuneData::SpinAfterVideo");
    }
    Log::Error(engine::Format("m_isReadyToShow:{0}", isReady) + engine::Format(" | m_isShowedSuccess:{0}", isShown));

    _currentState = WaitingFinishAds;
    SetWheelState(isShown ? Spin : ReadyToSpin);
    if (isShown) RollRequest();
}

engine::Flow WheelOfFortuneData::RollRequest() {
    _isRollAnswered = _isTroubleTold = false;
    StopCheckRewardStatus();  // the server pays an older prize with the roll
    // Only a request with content keeps its number when it is retried. Without, each lost answer would cost an attempt.
    const auto request = NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/gamble/wheel/roll");
    if (!co_await _networkProcessor->Ask(request, _lifetime)) co_return FailRoll();
    _isRollAnswered = true;
    _hasRewardInfo = false;
    SetIsRewardReceived(false);
}

void WheelOfFortuneData::StopOnRolledSector() {
    if (_targetSector < 1 || std::cmp_greater(_targetSector, GetSectorsInfo().Items().size())) return FailRoll();
    SetTimeOnlineOnClient(0);
    SetWheelState(StoppingInSector);
}

void WheelOfFortuneData::FailRoll() {
    TellOfTrouble("lblSpinFailed");
    Log::Error("Internal Error (Wheel of Fortune)");
    SetWheelState(WaitingNextAttempt);
    RewardRequest();  // updates the attempts, and pays the prize if only the answer was lost
    _wasRewardErrorShow = true;
}

void WheelOfFortuneData::TellOfTrouble(std::string_view textKey) {
    if (!std::exchange(_isTroubleTold, true)) Inform(textKey);
}

// ---- the prize

void WheelOfFortuneData::StartCheckRewardStatus() {
    if (!IsRewardReceived() && _currentState != Spin && _currentState != StoppingInSector) RewardRequest();
}

void WheelOfFortuneData::RewardRequest() {
    StopCheckRewardStatus();
    _wasRewardErrorShow = false;
    _sendRewardRequestRoutine.CancelWith(_lifetime);
    SendRewardRequests(_sendRewardRequestRoutine.Token());
}

engine::Flow WheelOfFortuneData::SendRewardRequests(engine::CancelToken) {
    while (!co_await SendRewardRequest()) co_await engine::Seconds(REWARD_REQUEST_DELAY);
}

/// Whether the prize has been paid. The answer also counts if the loop has been stopped meanwhile.
engine::Task<bool> WheelOfFortuneData::SendRewardRequest() {
    const auto request = NetworkProcessorEx::CreateRequest(*_networkProcessor, "/gamble/wheel/reward");
    if (co_await _networkProcessor->Ask(request, _lifetime)) {
        _hasRewardInfo = true;
        SetIsRewardReceived(true);
        co_return true;
    }
    if (!_wasRewardErrorShow && !MessageBox::IsShown()) {
        _wasRewardErrorShow = true;
        Inform("lblPrizeDelayed");
    }
    co_return false;
}
