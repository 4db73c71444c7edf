#include "game/features/social/session/SocialSession.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/AccountMessages.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/logging/Log.h"
#include "game/features/loading/Busy.h"
#include "game/features/settings/Settings.h"
#include "game/features/squads/IBattleDeparture.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/network/startup/AppInitial.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/SocialAction.h"
#include "game/state/project/IHangar.h"
#include "game/state/project/ProjectData.h"
#include "game/state/project/SceneLoader.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Core::Network;
using namespace Novaru::Social;
using engine::LogInfo;
using engine::On;
using Novaru::ProjectLayer::ProjectData;

COMPONENT(SocialSession);

namespace {

std::string Describe(const ISocialService& service) { return std::string(engine::NameOf(service.Platform())); }

/// Whether the player is in a battle, or on the way into one. The hangar after it shows the new identity by itself.
bool IsInBattle() {
    const bool isLeaving = IBattleDeparture::Current && IBattleDeparture::Current->IsBattleEntering();
    return isLeaving || SceneLoader::IsBattleShown();
}

/// Starts the hangar afresh, so that every screen shows the new identity. A page that is busy stays until it is done.
engine::Flow ReloadHangar() {
    if (Busy::IsOn()) co_await engine::Until([] { return !Busy::IsOn(); });
    if (IsInBattle()) co_return;
    *SocialSettings::IsHangarReloadRequired = true;
    SceneLoader::ReloadHangar();
}

}  // namespace

void SocialSession::OnInjected() {
    MakeCurrent(_noNetwork, SocialPlatform::Undefined);
    if (!Instance) Instance = this;
}

void SocialSession::OnStart() {
    if (Instance.Get() != this) return;
    CreateServices();
    ListenToPage();
    engine::Scenes::Current().onLoaded.Add(On<&SocialSession::OnActiveSceneChanged>(this));
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::AccountChangedMessage>().Subscribe(
        On(this, [this] { _reportedActions.clear(); }));
    if (_services.empty() && !IsWebPlatform()) CheckInitialization();
}

// ---- the networks

void SocialSession::AddService(ISocialService& service) {
    _services.emplace_back(&service);
    Follow(service);
}

void SocialSession::Follow(ISocialService& service) {
    service.InitializationFinished.Add(On<&SocialSession::OnSocialInitialized>(this));
    service.LoginSucceed.Add(On<&SocialSession::OnSocialLogin>(this));
    service.LogoutSucceed.Add(On<&SocialSession::OnSocialLogout>(this));
}

void SocialSession::SetPlatform(SocialPlatform platform) {
    _platform = platform;
    ISocialService* service = CreateWebService(platform);
    if (!service) return;
    MakeCurrent(*service, platform);
    Follow(*service);
}

void SocialSession::SetPlatform(std::string_view platformName) {
    if (const auto platform = engine::FromName<SocialPlatform>(platformName)) SetPlatform(*platform);
    else Novaru::Core::Analysis::Log::Error(fmt::format("[Social] '{}' is no social platform", platformName));
}

void SocialSession::OnSocialInitialized(ISocialService& service, SocialInitializationState state) {
    LogInfo("[Social] {0}", Describe(service));
    if (state == SocialInitializationState::Error) {
        LogInfo("[Social] {0} initialize error. Remove from services", Describe(service));
        std::erase(_services, engine::Ref<ISocialService>(&service));
    }
    CheckInitialization();
}

/// Sets the platform if no network is logged in. Otherwise the login sets it.
void SocialSession::CheckInitialization() {
    LogInfo("[Social] Start check initialize for social");
    std::string report = "[Social]\n";
    bool isSettled = true;
    for (const auto& service : _services) {
        report += fmt::format("{0} isInitialized = {1} isLoggedIn = {2}\n", Describe(*service),
                              service->IsInitialized(), service->IsLoggedIn());
        if (!service->IsInitialized() || service->IsLoggedIn()) isSettled = false;
    }
    engine::LogLine(report);
    LogInfo("[Social] End check");
    if (isSettled) SendAfterWebPlatformDefined();
}

void SocialSession::SendAfterWebPlatformDefined() {
    if (std::exchange(AfterWebPlatformDefinedSent, true)) return;
    if (!_appInitial) return PublishPlatformDefined();
    _startUpFlags = _appInitial->ChangeFlagsRX(AppInitialFlags::ManualServerSelection)
                        .Subscribe(On<&SocialSession::PublishPlatformDefined>(this));
    LogInfo("[Social] Send AfterWebPlatformDefined");
}

void SocialSession::PublishPlatformDefined() {
    _messageBrokerGlobal->Publish(Novaru::Global::Messages::AfterSocialPlatformDefinedMessage{});
}

// ---- login and logout

void SocialSession::OnSocialLogin(ISocialService& service) {
    const auto network = service.SocialNetworkInfo();
    MakeCurrent(service, network ? network->Platform : service.Platform());
    _reportedActions.clear();
    LoginSucceed->Raise();
    const bool isInHangar = ProjectData::IsHangarScene();
    if (isInHangar) SaveIdentity();
    LogInfo("[Social] {0} OnLoggedIn!", Describe(service));
    SendAfterWebPlatformDefined();
    if (isInHangar) ReloadHangar();
}

engine::Flow SocialSession::SaveIdentity() {
    co_await _profileInfo->Save();
    OnFinishCallback();
}

void SocialSession::OnFinishCallback() {
    if (GUIPager::ActivePageName() == "Settings") Settings::SetFirstSettingsTab();
    UpdateSocialActivityIfRewarded();
}

void SocialSession::OnSocialLogout() {
    MakeCurrent(_noNetwork, SocialPlatform::Undefined);
    LogoutSucceed->Raise();
    ReloadHangar();
}

// ---- what the player does on the network

void SocialSession::OnActiveSceneChanged() {
    if (ProjectData::IsHangarScene()) UpdateSocialActivityIfRewarded();
}

void SocialSession::UpdateSocialActivityIfRewarded() {
    if (_gameData->rules.isBonusForSocialActivityEnabled) _service->UpdateSocialActivity();
}

bool SocialSession::IsBonusForInviteAvailable() const {
    return IHangar::Current && _profileInfo->isFuelForInviteAvailable;
}

void SocialSession::ReportSocialActivity(SocialAction action) {
    if (_reportedActions.insert(action).second) SendActivity(action);
}

engine::Flow SocialSession::SendActivity(SocialAction action) {
    auto request =
        ServerSystem::NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, "/player/socialActivity");
    request.AddField("action", std::string(engine::NameOf(action)));
    const auto answer = co_await _networkProcessor->Ask(request);
    if (!answer) {
        if (!answer.error().IsServerError()) _reportedActions.erase(action);
        co_return;
    }
    co_await _profileInfo->Save();
    auto& activity = _profileInfo->socialActivity;
    if (std::ranges::count(activity, action) == 0) activity.push_back(action);
    _service->UpdateSocialActivity();
}

void SocialSession::ReportSocialActivity(std::string_view actionName) {
    if (const auto action = engine::FromName<SocialAction>(actionName)) ReportSocialActivity(*action);
    else LogInfo("Requested value '{}' was not found.", actionName);
}
