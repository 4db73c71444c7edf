#pragma once
#include "realtime/Peer.h"

namespace realtime {

class OfflineServer;

/// Carries a client's operations to rooms inside this process, as the same bytes that a socket would carry.
class OfflinePeer final : public Peer {
public:
    static constexpr const char* MASTER_ADDRESS = "offline.masterserver";

    /// Peers that share a server meet in its rooms.
    OfflinePeer(PeerListener& listener, std::shared_ptr<OfflineServer> server);
    ~OfflinePeer() override;

    PeerState State() const override { return _state; }
    bool Connect(const std::string& address, const std::string& proxyAddress, const std::string& appId) override;
    void Disconnect() override;
    void StopThread() override;

    bool Send(const OperationRequest& given) override;
    void SendOutgoingCommands() override;
    void DispatchIncomingCommands() override;

    void FetchServerTimestamp() override {}
    std::optional<double> ServerTime() const override;
    std::optional<int> RoundTripTime() const override { return 0; }
    std::unique_ptr<RegionPing> MakeRegionPing() override;

private:
    friend class OfflineServer;

    void Answer(const OperationResponse& response) { _incoming.emplace_back(Share(response)); }
    void Deliver(const Bytes& bytes);

    PeerListener& _listener;
    std::shared_ptr<OfflineServer> _server;
    std::uint64_t _session = 0;  ///< 0 between connections
    PeerState _state = PeerState::Disconnected;
    bool _isAtGameServer = false;
    std::vector<OperationRequest> _outgoing;
    std::deque<std::variant<StatusCode, SharedBytes>> _incoming;
};

}  // namespace realtime
