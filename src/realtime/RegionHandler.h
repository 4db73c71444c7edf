#pragma once
#include "engine/Engine.h"

namespace realtime {

class Peer;

/// A place where the realtime service runs rooms.
struct Region {
    std::string code;
    std::string address;
    int ping = 0;  ///< milliseconds; 0 until measured
};

/// The regions that the name server offered on one connection, and their pings.
class RegionHandler : public std::enable_shared_from_this<RegionHandler> {
public:
    /// The ping of a region that does not answer.
    static constexpr int PING_WHEN_FAILED = 1000;

    /// The peer is used only until the connection ends.
    RegionHandler(Peer& peer, std::vector<Region> regions, engine::CancelToken connection)
        : _peer(peer), _regions(std::move(regions)), _connection(connection) {}

    const std::vector<Region>& EnabledRegions() const { return _regions; }
    /// Measures the pings of all regions in parallel. The end of the connection stops it. Does nothing while a
    /// measurement is running.
    void PingRegions();
    bool IsPinging() const { return _regionsBeingPinged > 0; }

private:
    static engine::Flow Ping(std::shared_ptr<RegionHandler> self, std::size_t index, engine::CancelToken connection);

    Peer& _peer;
    std::vector<Region> _regions;
    engine::CancelToken _connection;
    int _regionsBeingPinged = 0;
};

}  // namespace realtime
