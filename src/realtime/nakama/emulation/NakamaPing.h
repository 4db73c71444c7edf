#pragma once
#include "realtime/Peer.h"

namespace Nakama::Realtime::Emulation::Name {

/// Measures a region's ping: the time of a request to its server's health check.
class NakamaPing final : public realtime::RegionPing {
public:
    /// What follows a "?" in the address is the server key, which is never sent.
    bool StartPing(const std::string& address) override;
    bool Done() override;

private:
    static engine::Task<bool> PingAsync(std::string address, engine::CancelToken token);

    int _pingId = 0;
    bool _hasResult = false;
    std::optional<engine::Task<bool>> _pingTask;
    engine::CancelSource _cts;
};

}  // namespace Nakama::Realtime::Emulation::Name
