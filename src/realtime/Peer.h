#pragma once
#include "realtime/wire/Messages.h"

namespace realtime {

NAMED_ENUM(PeerState, int, Disconnected = 0, Connecting = 1, Connected = 3, Disconnecting = 4);

/// Receives what a peer reports, always inside the peer's DispatchIncomingCommands. It may call the peer from there.
class PeerListener {
public:
    virtual void OnStatusChanged(StatusCode status) = 0;
    virtual void OnOperationResponse(OperationResponse response) = 0;
    virtual void OnEvent(EventData event) = 0;

protected:
    ~PeerListener() = default;
};

/// One measurement of a region's ping. The destructor cancels it.
class RegionPing {
public:
    virtual ~RegionPing() = default;
    virtual bool StartPing(const std::string& address) = 0;
    /// Polled once a frame.
    virtual bool Done() = 0;

    bool successful = false;  ///< valid once it is done
};

/// Carries a client's operations to its name, master or game server, and brings their answers back in order.
class Peer {
public:
    virtual ~Peer() = default;

    virtual PeerState State() const = 0;
    /// Reports Connect later, or ExceptionOnConnect.
    virtual bool Connect(const std::string& address, const std::string& proxyAddress, const std::string& appId) = 0;
    /// Reports Disconnect later, unless the peer is disconnected already.
    virtual void Disconnect() = 0;
    /// Drops the connection or the attempt without a report, with the server's time and everything that was not
    /// dispatched yet. The peer can connect again at once.
    virtual void StopThread() = 0;

    /// Returns whether the operation was accepted.
    virtual bool Send(const OperationRequest& request) = 0;
    bool SendOperation(std::uint8_t code, Parameters parameters) { return Send({code, std::move(parameters)}); }
    /// Sends the queued operations: 30 times a second, and on request.
    virtual void SendOutgoingCommands() = 0;
    /// Passes everything that has arrived to the listener, with what arrives meanwhile. Called in every frame.
    virtual void DispatchIncomingCommands() = 0;

    virtual void FetchServerTimestamp() = 0;
    /// The server's clock in seconds; none until this connection has fetched it.
    virtual std::optional<double> ServerTime() const = 0;
    /// In milliseconds; none until this connection has measured it.
    virtual std::optional<int> RoundTripTime() const = 0;
    /// The seconds since the server was last heard, which answers each second in a room.
    virtual double Silence() const { return 0; }
    /// The line is interrupted: what is sent now would arrive seconds later.
    bool IsInterrupted() const { return Silence() > 3; }
    virtual std::unique_ptr<RegionPing> MakeRegionPing() = 0;
};

}  // namespace realtime
