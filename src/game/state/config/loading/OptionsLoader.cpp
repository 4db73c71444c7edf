#include "game/state/config/loading/OptionsLoader.h"

#include "game/state/config/GameData.h"
#include "game/state/config/loading/LoadDialogs.h"
#include "game/state/config/loading/OptionsProcessor.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/network/requests/OptionsLoadRequestWrapper.h"
#include "game/state/network/selection/ServerSelectionService.h"
#include "game/state/network/startup/AppInitial.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/Project.h"

using engine::On;
using Novaru::Core::Network::AppInitialFlags;
namespace NetworkProcessorEx = Novaru::Core::Network::ServerSystem::NetworkProcessorEx;

void OptionsLoader::Initialize() {
    _appInitial->ChangeFlagsRX(AppInitialFlags::OptionsLoadState)
        .Subscribe(On<&OptionsLoader::OptionsLoadStateHandler>(this));
    _requestWrapper->ShowLoadingIndicator = On<&LoadDialogs::ShowLoadingIndicator>(&*_dialogs);
    _requestWrapper->CriticalError = On<&LoadDialogs::CriticalError>(&*_dialogs);
    _requestWrapper->ShowPlayerBannedWindow = On<&LoadDialogs::ShowPlayerBannedWindow>(&*_dialogs);
}

void OptionsLoader::OptionsLoadStateHandler() {
    _ctsReceiveServerData.Cancel();
    ReceiveServerData_Async(_ctsReceiveServerData.Token());
}

engine::Flow OptionsLoader::ReceiveServerData_Async(engine::CancelToken token) {
    co_await _profileInfo->Load_Async();
    _dialogs->ShowLoadingIndicator(true, LoadDialogs::CONNECTING);
    const auto answer = co_await _requestWrapper->ReceiveServerDataAsyncWithRetry(token);
    if (!answer) co_return;

    try {
        if (!co_await _processor->ProcessAnswer(JsonPrefs(answer->Data()), token)) co_return;
    } catch (const std::exception& failure) {
        engine::LogError("[GameData] Exception while processing server data: {}", failure.what());
    }
    _playerId = _profileInfo->profileId;
    if (_processor->CheckCriticalDataLoaded()) _serverSelection->MarkLastServerAttemptAsSuccessful();
    _processor->AnnounceServerData();
}

engine::Task<bool> OptionsLoader::Renew() {
    const int playerId = _profileInfo->profileId;
    const auto [request, timeLimit] = NetworkProcessorEx::CreateRequestOptionsLoad(
        *_networkProcessor, engine::NameOf(Novaru::ProjectLayer::Project::CurrentGame()), true);
    const auto answer = co_await _networkProcessor->Ask(request, engine::CancelToken(*this));
    if (!answer || !co_await _processor->RenewOptions(JsonPrefs(answer->Data()), engine::CancelToken(*this)))
        co_return false;
    _playerId = playerId;
    co_return true;
}

/// After one sale only once, since a server may go on without a new one.
engine::Task<> OptionsLoader::RenewIfOutdated() {
    const std::int64_t saleEnd = _gameData->discounts.offersEndTime;
    const bool hasSaleEnded =
        saleEnd > _lastEndedSale && GameData::CorrectedCurrentTimeStamp().seconds >= double(saleEnd);
    if (!hasSaleEnded && _profileInfo->profileId == _playerId) co_return;
    if (co_await Renew() && hasSaleEnded) _lastEndedSale = saleEnd;
}
