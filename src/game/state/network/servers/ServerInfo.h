#pragma once
#include "engine/Engine.h"
#include "realtime/ConnectionProtocol.h"

namespace Novaru::Core::Network {

using realtime::ConnectionProtocol;
NAMED_ENUM(PingCondition, int, Good, Medium, Poor);

/// The connection settings for a game server's battles.
struct PhotonSettings {
    std::vector<std::string> Regions;
    ConnectionProtocol Protocol = ConnectionProtocol::Tcp;
    bool AllowBackgroundConnection = false;
    float BackgroundTimeout = 0;
    int BattlePausesCountAllowed = 0;
    std::string Assets;
};

/// One game server. The servers list, the selection and the chooser's buttons share the same record.
class ServerInfo {
public:
    ServerInfo(std::string name, std::string id, bool isDebug, std::string endPoint, std::string endPointWS);

    /// The server's display name.
    const std::string& Name() const { return _name; }
    /// The server's id.
    const std::string& Short() const { return _short; }
    /// A test server, which players are not offered.
    bool IsDebug() const { return _isDebug; }
    /// The server's base address, without a trailing "/".
    const std::string& EndPoint() const { return _endPoint; }
    const std::string& EndPointWS() const { return _endPointWS; }

    /// None until the server has answered a probe.
    const std::optional<PhotonSettings>& Settings() const { return _settings; }
    void SetSettings(PhotonSettings settings) { _settings = std::move(settings); }
    /// Milliseconds to the nearest of its regions; 0 until measured.
    int Ping() const { return _ping; }
    void SetPing(int ping) { _ping = ping; }
    Network::PingCondition PingCondition() const;

    /// Empty unless it takes over another server's players.
    const std::string& ReplacesServerId() const { return _replacesServerId; }
    /// The Unix time, in seconds, until which the replacement is valid.
    std::int64_t ReplacementValidUntil() const { return _replacementValidUntil; }
    void SetReplacement(std::string replacedId, std::int64_t validUntil);

private:
    std::string _name;
    std::string _short;
    bool _isDebug;
    std::string _endPoint;
    std::string _endPointWS;
    std::optional<PhotonSettings> _settings;
    int _ping = 0;
    std::string _replacesServerId;
    std::int64_t _replacementValidUntil = 0;
};

using ServerInfos = std::vector<std::shared_ptr<ServerInfo>>;

/// The first server with this id, or none.
std::shared_ptr<ServerInfo> FindServer(const ServerInfos& servers, std::string_view id);

}  // namespace Novaru::Core::Network
