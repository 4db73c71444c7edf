/*
 * Builds a server's record, grades its ping and finds records by id.
 */
#include "game/state/network/servers/ServerInfo.h"

#include "engine/network/Uri.h"

namespace Novaru::Core::Network {

namespace {
constexpr int MEDIUM_PING = 100;
constexpr int POOR_PING = 300;
}  // namespace

// Trailing slashes go, so that a path starting with one can be appended to the address.
ServerInfo::ServerInfo(std::string name, std::string id, bool isDebug, std::string endPoint, std::string endPointWS)
    : _name(std::move(name)),
      _short(std::move(id)),
      _isDebug(isDebug),
      _endPoint(engine::WithoutTrailingSlashes(std::move(endPoint))),
      _endPointWS(engine::WithoutTrailingSlashes(std::move(endPointWS))) {}

// 0 to 99 is Good, 100 to 299 Medium, and 300 or more Poor, as is a negative ping.
PingCondition ServerInfo::PingCondition() const {
    if (_ping < 0 || _ping >= POOR_PING) return PingCondition::Poor;
    return _ping < MEDIUM_PING ? PingCondition::Good : PingCondition::Medium;
}

void ServerInfo::SetReplacement(std::string replacedId, std::int64_t validUntil) {
    _replacesServerId = std::move(replacedId);
    _replacementValidUntil = validUntil;
}

// Compares ids exactly, and returns the shared record rather than a copy. The list must hold no
// null entries.
std::shared_ptr<ServerInfo> FindServer(const ServerInfos& servers, std::string_view id) {
    const auto found = std::ranges::find(servers, id, &ServerInfo::Short);
    return found == servers.end() ? nullptr : *found;
}

}  // namespace Novaru::Core::Network
