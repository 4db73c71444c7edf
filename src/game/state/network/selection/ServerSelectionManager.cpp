#include "game/state/network/selection/ServerSelectionManager.h"

#include "game/common/localization/Localizer.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/network/selection/SelectionStorage.h"
#include "game/state/network/selection/ServerSelectionService.h"
#include "game/state/network/startup/AppInitial.h"
#include "game/state/project/IAlerts.h"

namespace Novaru::Core::Network {

using engine::CancelToken;
using engine::On;
using engine::Task;

namespace {
Task<bool> Ask(std::string question) {
    engine::Completion<MessageBox::MessageBoxAnswer> given;
    IAlerts::Current().ShowMessage(
        MessageBox::MessageBoxType::Question, Localizer::Instance->GetText(question),
        engine::On([given](MessageBox::MessageBoxAnswer answer) mutable { given.Set(answer); }));
    co_return co_await given == MessageBox::MessageBoxAnswer::Yes;
}
}  // namespace

void ServerSelectionManager::OnInjected() {
    _appInitial->ChangeFlagsRX(AppInitialFlags::ServerSelectionState)
        .Subscribe(On<&ServerSelectionManager::ServerSelectionSequence>(this));
    _appInitial->ChangeFlagsRX(AppInitialFlags::ManualServerSelection)
        .Subscribe(On<&ServerSelectionManager::ManualServerSelection>(this));
}

engine::Flow ServerSelectionManager::ServerSelectionSequence() {
    try {
        if (!co_await IsWelcome()) co_return engine::Runtime::Current().Quit();
        if (co_await RunStages(_sequenceCts.Token())) co_return;
    } catch (const std::exception& failure) {
        Log::Exception(failure, "The server could not be selected.");
    }
    _appInitial->AddFlags(AppInitialFlags::ManualServerSelection);
}

/// Says what the settings do to the player's accounts before they do it. False if he would rather not play.
Task<bool> ServerSelectionManager::IsWelcome() {
    constexpr std::string_view KNOWN_RULES_KEY = "KnownRulesAtHome";
    engine::Preferences& preferences = engine::Preferences::Current();
    const std::string rules = engine::Settings::Current()["host"]["rules"].StringOr("");
    if (!rules.empty() && preferences.GetString(KNOWN_RULES_KEY) != rules) {
        if (!co_await Ask("lblForeignRules")) co_return false;
        preferences.SetString(KNOWN_RULES_KEY, rules);
    }
    if (SelectionStorage::IsNewWay())
        IAlerts::Current().ShowMessage(MessageBox::MessageBoxType::Info, Localizer::Instance->GetText("lblChangedWay"));
    co_return true;
}

void ServerSelectionManager::ManualServerSelection() {
    _sequenceCts.Cancel();  // a running search would override the player's choice
    _updateServersCts.Cancel();
    _serverSelectionService->UpdateServersDataAsync(_updateServersCts.Token());
}

Task<bool> ServerSelectionManager::RunStages(CancelToken token) {
    if (_serverSelectionService->IsManualSelectionRequested()) {
        _stage = Stage::Manual;
        _serverSelectionService->ForgetHomeServer();
    }
    while (_stage != Stage::Manual)
        if (co_await RunStage(token)) co_return true;
    co_return false;
}

Task<bool> ServerSelectionManager::RunStage(CancelToken token) {
    switch (_stage) {
        case Stage::NewPlayer:
            _stage = IsNewPlayer() ? Stage::Manual : Stage::Home;
            co_return IsNewPlayer() && co_await TryAutoServerSelection(token);
        case Stage::Home:
            _stage = TryToSelectHomeServer() ? Stage::HomeMigration : Stage::LastServer;
            co_return _stage == Stage::HomeMigration;
        case Stage::HomeMigration:
            _stage = Stage::LastServer;
            co_return co_await TryToMigrateToHomeServerReplacer(token);
        case Stage::LastServer: _stage = Stage::LastServerMigration; co_return TryToReturnOnLastServer();
        case Stage::LastServerMigration:
            _stage = Stage::Manual;
            co_return co_await TryToMigrateOnLastServerReplacement(token);
        case Stage::Manual: break;
    }
    co_return false;
}

bool ServerSelectionManager::IsNewPlayer() const {
    return !_serverSelectionService->IsLastServerSet() && !_serverSelectionService->IsHomeServerSet();
}

Task<bool> ServerSelectionManager::TryAutoServerSelection(CancelToken token) {
    const auto best = co_await _serverSelectionService->FindBestServer(token);
    if (!best) {
        Log::Debug(this, "Could not select best server.", NETWORK);
        co_return false;
    }
    Log::Debug(this, "Select best server: " + *best + ".", NETWORK);
    _serverSelectionService->SetServerAsync(*best, SelectionContext::Automatic);
    co_return true;
}

bool ServerSelectionManager::HasSelectableHomeServer() const {
    const std::string& home = _serverSelectionService->HomeServerId();
    if (home.empty()) {
        Log::Debug(this, "Could not return on home server cause HomeServerId not set", NETWORK);
        return false;
    }
    if (_serverSelectionService->IsServerAvailableInList(home)) return true;
    Log::Debug(this, "Could not return on home server: " + home + " cause server not in server list", NETWORK);
    return false;
}

bool ServerSelectionManager::TryToSelectHomeServer() {
    if (!HasSelectableHomeServer()) return false;
    _serverSelectionService->SetServerAsync(_serverSelectionService->HomeServerId());
    return true;
}

Task<bool> ServerSelectionManager::TryToMigrateToHomeServerReplacer(CancelToken token) {
    if (!HasSelectableHomeServer()) co_return false;
    const std::string home = _serverSelectionService->HomeServerId();
    const auto replacement = co_await _serverSelectionService->TryGetServerReplacement(home, token);
    if (!replacement) {
        Log::Debug(
            this,
            "Could migrate to home server: " + home + " replacement cause could not find replacement server in list.",
            NETWORK);
        co_return false;
    }
    Log::Debug(this, "Migrate on home server: " + home + "  replacement server: " + *replacement + ".", NETWORK);
    _serverSelectionService->SetServerAsync(*replacement, SelectionContext::AutoMigrated,
                                            _serverSelectionService->GetServerDeviceId(home));
    co_return true;
}

bool ServerSelectionManager::TryToReturnOnLastServer() {
    const std::string& last = _serverSelectionService->LastServerId();
    if (last.empty() || !_serverSelectionService->IsServerAvailableInList(last)) {
        Log::Debug(this, "Could not return on last connected server: " + last + " cause server not in list.", NETWORK);
        return false;
    }
    _serverSelectionService->SetServerAsync(last);
    return true;
}

Task<bool> ServerSelectionManager::TryToMigrateOnLastServerReplacement(CancelToken token) {
    const std::string last = _serverSelectionService->LastServerId();
    if (last.empty() || !_serverSelectionService->IsServerAvailableInList(last)) {
        Log::Debug(this, "Could not find replacement for last connected server: " + last + " cause server not in list.",
                   NETWORK);
        co_return false;
    }
    const auto replacement = co_await _serverSelectionService->TryGetServerReplacement(last, token);
    if (!replacement) {
        Log::Debug(this,
                   "Could migrate to last connected server: " + last +
                       " replacement cause could not find replacement server in list.",
                   NETWORK);
        co_return false;
    }
    Log::Debug(this, "Migrate on last server: " + last + " replacement server: " + *replacement + ".", NETWORK);
    _serverSelectionService->SetServerAsync(*replacement, SelectionContext::ManualOnError,
                                            _serverSelectionService->GetServerDeviceId(last));
    co_return true;
}

}  // namespace Novaru::Core::Network
