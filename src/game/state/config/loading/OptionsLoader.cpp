#include "game/state/config/loading/OptionsLoader.h"

#include "game/state/config/loading/LoadDialogs.h"
#include "game/state/config/loading/OptionsProcessor.h"
#include "game/state/network/requests/OptionsLoadRequestWrapper.h"
#include "game/state/network/selection/ServerSelectionService.h"
#include "game/state/network/startup/AppInitial.h"
#include "game/state/profile/ProfileInfo.h"

using engine::On;
using Novaru::Core::Network::AppInitialFlags;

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
    if (_processor->CheckCriticalDataLoaded()) _serverSelection->MarkLastServerAttemptAsSuccessful();
    _processor->AnnounceServerData();
}
