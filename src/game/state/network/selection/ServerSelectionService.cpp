#include "game/state/network/selection/ServerSelectionService.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/state/network/NetworkLog.h"
#include "game/state/network/selection/SelectionStorage.h"
#include "game/state/network/servers/ServersList.h"
#include "game/state/network/startup/AppInitial.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/IAlerts.h"

namespace Novaru::Core::Network {

using engine::Format;
using engine::On;
using Flags = AppInitialFlags;

namespace {
bool IsManual(std::optional<SelectionContext> context) {
    return context == SelectionContext::ManualOnError || context == SelectionContext::ManualFromSettings;
}
}  // namespace

ServerSelectionService::ServerSelectionService() { SelectionStorage::MigrateOldestPreference(); }

void ServerSelectionService::Initialize() {
    _serverInfos = _serversList->GetAvailableServers();
    _serverSelectionContextData = SelectionStorage::InitSelectionContext(_serverInfos);
    _appInitial->ChangeFlagsRX(Flags::ServersListUpdatedFromCache | Flags::ServersListUpdateSuccess)
        .Subscribe(On<&ServerSelectionService::OnServerListChanged>(this));
    _appInitial->ChangeFlagsRX(Flags::ManualServerSelection)
        .Subscribe(On<&ServerSelectionService::OnManualServerSelection>(this));
    _profileInfo->AppGuidUpdated.Add(On<&ServerSelectionService::OnAppGuidUpdated>(this));
}

void ServerSelectionService::DisposeInternal() { _isDisposed = true; }

void ServerSelectionService::CheckIsReady() const {
    if (_isDisposed) throw std::logic_error("Service has already been disposed");
    if (!_serverSelectionContextData) throw std::logic_error("Service should be initialized first");
}

const ServerSelectionContextData& ServerSelectionService::Context() const {
    CheckIsReady();
    return *_serverSelectionContextData;
}

ServerSelectionContextData& ServerSelectionService::Context() {
    CheckIsReady();
    return *_serverSelectionContextData;
}

void ServerSelectionService::SaveContext() const { SelectionStorage::SaveContext(Context()); }

const std::string& ServerSelectionService::CurrentServerId() const {
    CheckIsReady();
    return _currentServerId;
}

bool ServerSelectionService::IsServerAvailableInList(std::string_view serverId) const {
    CheckIsReady();
    return FindServer(_serverInfos, serverId) != nullptr;
}

std::string ServerSelectionService::GetServerDeviceId(std::string_view serverId) const {
    const ServerData* record = Context().Find(serverId);
    return record ? record->DeviceId : "";
}

SelectionContext ServerSelectionService::GetSelectionContext(std::string_view serverId) const {
    const ServerData* record = Context().Find(serverId);
    return record ? record->LastSelectionContext : SelectionContext::None;
}

std::string ServerSelectionService::GetDebugString() const {
    if (!_serverSelectionContextData) return "Not initialized";
    std::string text =
        Format("Manual selection requested: {0} Current server: {1}\nLast server: {2} Home server: {3}\nServer data:\n",
               IsManualSelectionRequested(), _currentServerId, LastServerId(), HomeServerId());
    for (const ServerData& record : Context().ServersList) text += record.ToString() + "\n";
    return text;
}

engine::Flow ServerSelectionService::SetServerAsync(std::string serverId, std::optional<SelectionContext> context,
                                                    std::string deviceId) {
    if (!IsServerAvailableInList(serverId)) {
        Log::Error(this, "Could not find server: " + serverId, NETWORK);
        co_return;
    }
    const auto server = FindServer(_serverInfos, serverId);
    ServerData& record = RecordOf(*server, deviceId);
    if (context == SelectionContext::ManualOnError && IsManualSelectionRequested())
        context = SelectionContext::ManualFromSettings;
    if (context) record.LastSelectionContext = *context;
    _currentServerId = serverId;
    if (IsManual(context)) Context().LastServerId = serverId;
    SaveContext();

    _profileInfo->SetAppGuid(record.DeviceId);
    Log::Debug(
        this,
        Format("Set current serverId: {0} deviceId: {1} context: {2}", serverId, Masked(record.DeviceId), context),
        NETWORK);
    _serversList->SetCurrent(FindServer(_serversList->Servers(), serverId));
    Log::Info(this, "Set current server: " + server->Name() + "; ", NETWORK);

    co_await engine::NextFrame();
    _appInitial->AddFlags(Flags::ServerSelectionSuccess);
    _messageBrokerGlobal->Publish(Global::Messages::ProfileServerChoosedMessage{serverId});
}

ServerData& ServerSelectionService::RecordOf(const ServerInfo& server, std::string deviceId) {
    const std::string& id = server.Short();
    if (ServerData* record = Context().Find(id)) {
        if (deviceId.empty() || !record->DeviceId.empty()) return *record;
        Log::Debug(this, "Update deviceId: " + Masked(deviceId) + " for server: " + id, NETWORK);
        record->DeviceId = std::move(deviceId);
        return *record;
    }

    if (deviceId.empty()) {
        deviceId = SelectionStorage::GetLegacyDeviceId(server);
        if (!deviceId.empty())
            Log::Debug(this, "Recover deviceId: " + Masked(deviceId) + " for server: " + id + " from old data.",
                       NETWORK);
    }
    Log::Debug(this, "Create new server context for server: " + id + " with deviceId: " + Masked(deviceId), NETWORK);
    return Context().ServersList.emplace_back(id, std::move(deviceId));
}

void ServerSelectionService::MarkLastServerAttemptAsSuccessful() {
    if (_currentServerId.empty()) return Log::Error(this, "Current server id is null.", NETWORK);
    const SelectionContext context = GetSelectionContext(_currentServerId);
    const bool wasChosenForThePlayer =
        context == SelectionContext::Automatic || context == SelectionContext::AutoMigrated;
    if (wasChosenForThePlayer || (IsManual(context) && !IsHomeServerSet())) {
        Context().HomeServerId = _currentServerId;
        Log::Debug(this, "Set server id: " + _currentServerId + " as home server", NETWORK);
    }
    Context().LastServerId = _currentServerId;
    SetManualSelectionRequestedFlag(false);
}

void ServerSelectionService::ForgetHomeServer() {
    SelectionStorage::ForgetDroppedHomeServer();
    if (!IsHomeServerSet()) return;
    Log::Debug(this, " Forget home server: " + HomeServerId(), NETWORK);
    Context().HomeServerId.clear();
    SaveContext();
}

void ServerSelectionService::SetManualSelectionRequestedFlag(bool isRequested) {
    Log::Debug(this, Format("Set manual selection flag to {0}", isRequested), NETWORK);
    Context().ManualSelectionRequested = isRequested;
    SaveContext();
}

void ServerSelectionService::OnServerListChanged() {
    _serverInfos = _serversList->GetAvailableServers();
    if (SelectionStorage::RestoreDroppedServers(Context(), _serverInfos)) SaveContext();
}

void ServerSelectionService::OnManualServerSelection() { _serversList->SetCurrent(nullptr); }

void ServerSelectionService::OnAppGuidUpdated(const std::string& deviceId) {
    ServerData* record = _currentServerId.empty() ? nullptr : Context().Find(_currentServerId);
    if (!record)
        return Log::Error(this, "Could not update current server deviceId. Current server id is null.", NETWORK);
    if (record->DeviceId == deviceId) return;
    record->DeviceId = deviceId;
    Log::Debug(this, "Update current server: " + _currentServerId + " deviceId: " + Masked(deviceId) + ".", NETWORK);
    if (SelectionStorage::SaveContext(Context())) return;
    IAlerts::Current().ShowMessage(MessageBox::MessageBoxType::Info, Localizer::Instance->GetText("lblAccountNotKept"));
}

}  // namespace Novaru::Core::Network
