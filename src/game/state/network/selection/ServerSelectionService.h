#pragma once
#include "game/common/async/DisposableWithCts.h"
#include "game/state/network/Services.h"
#include "game/state/network/selection/ServerSelectionContextData.h"
#include "game/state/network/selection/TestServerResult.h"

namespace Novaru::Core::Network {

/// Chooses the run's game server, and remembers the home server, the last one and the player's device id on each.
/// An empty id is none. Functions that need the context throw before Initialize and after the service is disposed.
class ServerSelectionService : public DisposableWithCts {
public:
    using SelectionContext = Network::SelectionContext;
    static constexpr int FIND_BEST_SERVER_TIME_LIMIT_IN_MILLISECONDS = 20000;

    ServerSelectionService();

    bool IsHomeServerSet() const { return !HomeServerId().empty(); }
    const std::string& HomeServerId() const { return Context().HomeServerId; }
    bool IsLastServerSet() const { return !LastServerId().empty(); }
    const std::string& LastServerId() const { return Context().LastServerId; }
    bool IsManualSelectionRequested() const { return Context().ManualSelectionRequested; }
    const std::string& CurrentServerId() const;
    bool IsServerAvailableInList(std::string_view serverId) const;
    std::string GetServerDeviceId(std::string_view serverId) const;
    SelectionContext GetSelectionContext(std::string_view serverId) const;
    std::string GetDebugString() const;

    /// Makes the server current and copies its device id to the profile; the start-up continues one frame later.
    /// `deviceId` is used only if the server has none yet.
    engine::Flow SetServerAsync(std::string serverId, std::optional<SelectionContext> context = {},
                                std::string deviceId = {});
    /// Called once the options have loaded: only a server that delivers them becomes the home server.
    void MarkLastServerAttemptAsSuccessful();
    void ForgetHomeServer();
    /// Sets whether the player is asked to choose a server at the next start.
    void SetManualSelectionRequestedFlag(bool isRequested);

    // ---- probing the servers, in ServerSearch.cpp
    engine::Task<TestServerResult> TestServer(std::string serverId, engine::CancelToken token);
    /// Of the servers that answer in time, the one with the nearest region; among equals the quickest.
    engine::Task<std::optional<std::string>> FindBestServer(engine::CancelToken token);
    /// The first server that replaces this one, directly or through others, and answers or is being deployed.
    engine::Task<std::optional<std::string>> TryGetServerReplacement(std::string serverId, engine::CancelToken token);
    /// Measures every server for the chooser, and adds PingsUpdated within the time limit, whatever was measured.
    engine::Flow UpdateServersDataAsync(engine::CancelToken token);

protected:
    void Initialize() override;
    void DisposeInternal() override;

private:
    /// A server that answered its probe.
    struct Answer {
        std::shared_ptr<ServerInfo> server;
        std::int64_t elapsedMilliSeconds;
    };
    using Answers = std::vector<Answer>;

    void CheckIsReady() const;
    const ServerSelectionContextData& Context() const;
    ServerSelectionContextData& Context();
    void SaveContext() const;
    void OnServerListChanged();
    void OnManualServerSelection();
    void OnAppGuidUpdated(const std::string& deviceId);
    ServerData& RecordOf(const ServerInfo& server, std::string deviceId);

    engine::Task<std::optional<Answers>> MeasureInTime(std::string timeLimitWarning, engine::CancelToken token);
    engine::Task<std::optional<Answers>> Measure(engine::CancelToken token);
    engine::Task<> Probe(std::shared_ptr<ServerInfo> server, std::shared_ptr<Answers> answers,
                         engine::CancelToken token);
    std::optional<int> PingOf(const ServerInfo& server) const;
    void UpdatePing();
    void CollectReplacers(const std::string& serverId, const std::string& deviceId, ServerInfos& replacers) const;

    engine::Inject<ServersList> _serversList;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<PhotonPingManager> _photonPingManager;
    engine::Inject<ServerTester> _serverTester;
    engine::Inject<AppInitial> _appInitial;
    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    ServerInfos _serverInfos;  // the selectable ones
    std::optional<ServerSelectionContextData> _serverSelectionContextData;
    std::string _currentServerId;
    bool _isDisposed = false;
};

}  // namespace Novaru::Core::Network
