#include "game/features/ads/playerwon/PlayerWonAdsService.h"

#include "engine/async/UnixTime.h"
#include "engine/video/VideoPlayer.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/features/ads/playerwon/PlayerWonConfigurator.h"
#include "game/state/project/IHangar.h"
#include "game/state/project/sound/MusicBox.h"

using namespace engine;
using Novaru::Global::Messages::EULAAcceptedMessage;

namespace {

/// Not 0, which would stop the music.
constexpr float INAUDIBLE = .001f;

}  // namespace

void PlayerWonAdsService::OnInjected() {
    PlayerWonBridge& bridge = *_playerWonBridge;
    bridge.AuthorizationSucceed.Add(On<&PlayerWonAdsService::OnSuccessfulAuthorization>(this));
    bridge.VideoFinished.Add(On<&PlayerWonAdsService::OnVideoCompleted>(this));
    bridge.VideoAborted.Add(On<&PlayerWonAdsService::OnVideoAborted>(this));
    bridge.OnAuthorizationError.Add(On<&PlayerWonAdsService::LogAdsError>(this));
    bridge.OnSessionError.Add(On<&PlayerWonAdsService::LogAdsError>(this));
    bridge.OnVideoRetrieveError.Add(On<&PlayerWonAdsService::LogAdsWarning>(this));
    bridge.OnVideoPlayError.Add(On<&PlayerWonAdsService::LogAdsError>(this));
    _messageBrokerGlobal->Receive<EULAAcceptedMessage>().Subscribe(
        On<&PlayerWonAdsService::EulaAcceptedMessageHandler>(this));
}

void PlayerWonAdsService::LogAdsError(const std::string& message) {
    if (IsWorking()) LogError("{}", message);
}

void PlayerWonAdsService::LogAdsWarning(const std::string& message) {
    if (IsWorking()) LogWarning("{}", message);
}

// ---- the start

bool PlayerWonAdsService::Initialize(const ::AdsVideoSetting& setting, const CancelToken& token) {
    if (IsWorking()) return _isInitialized;
    AdsVideoSetting = setting;
    Start(token);
    return true;
}

/// A start that was refused is tried again once the player accepts the licence agreement.
void PlayerWonAdsService::EulaAcceptedMessageHandler() {
    if (AdsVideoSetting && !IsWorking()) Start({});
}

void PlayerWonAdsService::Start(const CancelToken& token) {
    _isInitializationInProgress = true;
    _initializationTcs.emplace();
    YieldedStartAsync(token);
}

/// The token only cancels this start, since the next load of the profile cancels the token.
Flow PlayerWonAdsService::YieldedStartAsync(CancelToken /*token*/) {
    const Finally end([this] { EndStart(); });
    co_await Until([] { return bool(IHangar::Current); });
    _playerWonBridge->Init(_cts.Token());
    co_await _playerWonBridge->AuthorizeClientAsync();
    if (_isInitialized) _playerWonBridge->CallSession(PlayerWonConfigurator::GetSessionDetails());
}

/// Completes the waits for the start.
void PlayerWonAdsService::EndStart() {
    _isInitializationInProgress = false;
    if (_initializationTcs) _initializationTcs->Set(_isInitialized);
}

void PlayerWonAdsService::Terminate() {
    if (_show && _playerWonBridge) _playerWonBridge->StopOpportunity(int(VideoAdAbortReason::Other));
    EndShow(false);
    _isInitialized = false;
    EndStart();
    _loadedVideoType = AdsType::None;
    _authorizationDispose.Cancel();
    _cts.Cancel();
}

// ---- the token

/// A video that was loaded with the old token is not offered any more.
void PlayerWonAdsService::OnSuccessfulAuthorization(const PlayerWonAuthorizationData& data) {
    if (!IsWorking()) return;
    PlayerWonConfigurator::SetIdfa(data.Idfa);
    const std::int64_t end = data.TokenCreationDate + data.TokenDuration;
    const auto period = double(end - UnixTime() - TIME_BEFORE_TOKEN_EXPIRATION);
    _authorizationDispose.Cancel();
    RenewAuthorization(std::max(period, SHORTEST_RENEWAL_PERIOD), _authorizationDispose.Token());
    _playerWonBridge->SetClientDetails(PlayerWonConfigurator::GetClientDetails(data.ClientIp, ""));
    _loadedVideoType = AdsType::None;
    _isInitialized = true;
}

/// Cancelled by the next token, which starts a renewal of its own.
Flow PlayerWonAdsService::RenewAuthorization(double seconds, CancelToken /*token*/) {
    for (;; seconds = SHORTEST_RENEWAL_PERIOD) {
        co_await RealSeconds(seconds);
        co_await _playerWonBridge->AuthorizeClientAsync();
    }
}

Task<bool> PlayerWonAdsService::WaitForInitializationAsync(Outlives) {
    if (_isInitialized) co_return true;
    if (!_initializationTcs) co_return false;
    Completion<bool> start = *_initializationTcs;
    co_return co_await start;
}

// ---- videos

Task<bool> PlayerWonAdsService::WarmUp(AdsType type, Outlives) {
    if (!co_await WaitForInitializationAsync()) {
        LogError("[PlayerWon] Service not initialized");
        co_return false;
    }
    if (_isVideoLoadingInProgress || _show) co_return false;  // there is only one video player
    if (_loadedVideoType == type) co_return true;
    if (_videoLoadDelayManager.IsBlocked()) co_return false;

    _isVideoLoadingInProgress = true;
    _loadedVideoType = AdsType::None;
    const bool isReady = co_await _playerWonBridge->RetrieveOpportunityFromApiAsync();
    _isVideoLoadingInProgress = false;
    if (!_isInitialized) co_return false;
    if (isReady) _videoLoadDelayManager.UnblockLoading();
    else _videoLoadDelayManager.RegisterLoadFailure();
    _loadedVideoType = isReady ? type : AdsType::None;
    co_return isReady;
}

Task<bool> PlayerWonAdsService::Show(AdsType type, Outlives) {
    if (!co_await WarmUp(type)) co_return false;
    Play();
    if (!_show) co_return false;
    Completion<bool> show = *_show;
    co_return co_await show;
}

Flow PlayerWonAdsService::ShowAndReport(AdsType type, Outlives) {
    const bool isWatched = co_await Show(type);
    ReportClosing(isWatched);  // unless the video's end has done so
}

void PlayerWonAdsService::ShowRewardedVideo(AdsRewardType /*type*/) {
    if (HasRewardedVideos()) Play();
    else OnRewardedVideoFailedToShow.Raise();
}

void PlayerWonAdsService::Play() {
    _shownVideoType = std::exchange(_loadedVideoType, AdsType::None);
    _show.emplace();
    _currentMusicVolume = MusicBox::Volume();
    MusicBox::SetVolume(INAUDIBLE);
    _playerWonBridge->PlayOpportunity(_currentMusicVolume);
    if (_playerWonBridge->VideoPlayer().IsPlaying()) WatchForStandstill();
    else EndShow(false);
}

Flow PlayerWonAdsService::WatchForStandstill() {
    const engine::VideoPlayer& player = _playerWonBridge->VideoPlayer();
    int frame = -1;
    for (double advanced = Time().real; _show; co_await NextFrame()) {
        if (std::exchange(frame, player.Frame()) != player.Frame()) advanced = Time().real;
        if (Time().real - advanced > LONGEST_STANDSTILL)
            _playerWonBridge->StopOpportunity(int(VideoAdAbortReason::Other));
    }
}

void PlayerWonAdsService::EndShow(bool isWatched) {
    if (!_show) return;
    MusicBox::SetVolume(_currentMusicVolume);
    std::exchange(_show, {})->Set(isWatched);
    ReportClosing(isWatched);
    if (_shownVideoType != AdsType::Rewarded) return;
    if (isWatched) OnRewardedVideoFinished.Raise();
    else OnRewardedVideoClosed.Raise();
}
