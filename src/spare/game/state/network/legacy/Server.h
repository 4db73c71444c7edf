#pragma once
#include <memory>
#include <string>
#include <string_view>

#include "engine/async/Task.h"
#include "game/state/network/servers/WorldRegion.h"

namespace Novaru::Http {

/// A game server as the older request layer knows it. Its copies share the region code once it is learnt.
class ServerBase {
public:
    static constexpr std::string_view URL_OPTIONS_PHOTON = "/options/photon";

    std::string Url() const { return protocol + "://" + domain; }
    /// The realtime region that the server reported; empty until it was asked.
    const std::string& RegionCode() const { return *_regionCode; }
    void SetRegionCode(std::string code) { *_regionCode = std::move(code); }
    /// Asks the server, unless the code is known. Throws when no readable answer comes.
    engine::Task<> ObtainRegionCode() const;

    WorldRegion region;
    std::string protocol;
    std::string photonPostfix;
    std::string domain;  ///< the host, with its port if it has one

protected:
    ServerBase(WorldRegion region, std::string protocol, std::string domain, std::string photonPostfix)
        : region(region),
          protocol(std::move(protocol)),
          photonPostfix(std::move(photonPostfix)),
          domain(std::move(domain)) {}

private:
    std::shared_ptr<std::string> _regionCode = std::make_shared<std::string>();
};

/// An entry of the project's list of servers.
class Server : public ServerBase {
public:
    Server(WorldRegion region, std::string protocol, std::string domain, std::string photonPostfix)
        : ServerBase(region, std::move(protocol), std::move(domain), std::move(photonPostfix)) {}
};

}  // namespace Novaru::Http
