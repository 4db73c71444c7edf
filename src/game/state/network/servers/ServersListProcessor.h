#pragma once
#include "game/common/async/DisposableWithCts.h"
#include "game/state/network/Services.h"
#include "game/state/network/servers/ServersListParser.h"

namespace engine {
struct HttpResponse;
}

namespace Novaru::Core::Network {

/// The second start-up stage: applies the cached servers list, then the first verified one that a command server sends.
class ServersListProcessor : public DisposableWithCts {
public:
    static constexpr std::string_view PREFS_LAST_MODIFIED = "ServersList_LastModified";
    static constexpr std::string_view PREFS_SERVERS_LIST = "ServersList_Json";
    static constexpr std::string_view PREFS_PUBLIC_KEY = "ServersList_PublicKey";

protected:
    void OnInjected() override;

private:
    /// An answer whose signature is right.
    struct SuccessResponseResult {
        ServersListDocument Document;
        std::string Json;
        std::int64_t LastModified;  ///< Unix seconds
    };
    using Result = std::optional<SuccessResponseResult>;

    /// The requests of one fetch.
    struct Race {
        std::size_t running;
        engine::Completion<Result> winner = {};
    };

    void RunStage();
    void GetPersistedData();
    bool IsCacheOfAnotherKey() const;
    bool IsFresh() const;
    void UpdateServerList();

    engine::Flow DoRequestsAsync(engine::CancelToken token);
    engine::Flow RunInRace(std::string uri, std::shared_ptr<Race> race, engine::CancelToken token);
    engine::Task<Result> DoRequest(std::string uri, engine::CancelToken token);
    Result ProcessResponse(const std::string& uri, const engine::HttpResponse& response) const;
    bool IsResponseValid(const std::string& uri, const engine::HttpResponse& response) const;
    void Accept(const SuccessResponseResult& result);

    ServersListDocument Parse(std::string_view json) const;
    void ServersListUpdate(const ServerInfos& newServers);
    void ProxyUpdate(const ServersListDocument& document);
    void NakamaUpdate(const ServersListDocument& document);

    engine::Inject<AppInitial> _appInitial;
    engine::Inject<ServersList> _serversList;
    engine::Inject<Proxy::NetworkProxy> _networkProxy;
    engine::Inject<Nakama::NetworkNakamaService> _networkNakamaService;
    engine::Inject<engine::Preferences> _preferences;
    std::int64_t _lastModifiedTimestamp = 0;  // Unix seconds; 0 is unknown
    engine::CancelSource _cts;
};

}  // namespace Novaru::Core::Network
