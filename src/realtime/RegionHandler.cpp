/*
 * Pings the regions in parallel, one flow for each, and makes the attempts within a flow one after
 * another. The flows share a counter, so a new measurement can start only when the last of them
 * has ended.
 */
#include "realtime/RegionHandler.h"

#include "realtime/Peer.h"

namespace realtime {

namespace {
constexpr int ATTEMPTS = 3;
constexpr double MILLISECONDS = 1000;
}  // namespace

void RegionHandler::PingRegions() {
    if (IsPinging() || _connection.IsCancelled()) return;
    for (std::size_t index = 0; index < _regions.size(); ++index) Ping(shared_from_this(), index, _connection);
}

/// The best of a few attempts counts: a long frame must not make a region look far away.
engine::Flow RegionHandler::Ping(std::shared_ptr<RegionHandler> self, std::size_t index, engine::CancelToken) {
    ++self->_regionsBeingPinged;
    const engine::Finally done([&] { --self->_regionsBeingPinged; });
    // The reference holds across the waits, because the list does not change its size after
    // construction.
    Region& region = self->_regions[index];

    int best = PING_WHEN_FAILED;
    for (int attempt = 0; attempt < ATTEMPTS; ++attempt) {
        const double sentAt = engine::Time().real;
        const auto ping = self->_peer.MakeRegionPing();
        if (!ping->StartPing(region.address)) continue;
        co_await engine::Until([&ping] { return ping->Done(); });
        if (ping->successful) best = std::min(best, int(std::lround((engine::Time().real - sentAt) * MILLISECONDS)));
    }
    // 0 means unmeasured, so a trip of 0.4 ms, rounded to 0, is stored as 1. Without a success
    // 1000 remains.
    region.ping = std::max(best, 1);
}

}  // namespace realtime
