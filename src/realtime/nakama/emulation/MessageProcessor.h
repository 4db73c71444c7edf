#pragma once
#include "realtime/nakama/emulation/NakamaPingService.h"

namespace Nakama::Realtime {
class NakamaSocket;
}

namespace Nakama::Realtime::Emulation::Game {

/// Tunnels a room's operations into its match, a batch for each send tick, and decodes what the match sends.
class MessageProcessor {
public:
    MessageProcessor(NakamaPeer& peer, NakamaPingService& pingService) : _peer(peer), _pingService(pingService) {}

    void Enqueue(const realtime::OperationRequest& request);
    void ClearQueue();
    /// Sends one operation ahead of the queue.
    void TunnelSingleOperationAsync(NakamaSocket& socket, const realtime::OperationRequest& request);
    /// Sends a ping that is due and the queue: as one batch, unless they are too much for one message.
    void FlushQueueAsync(NakamaSocket& socket);

    void Process(std::uint32_t opCode, realtime::ByteView data);

private:
    realtime::Bytes TakeSpare();
    void SendBatch(NakamaSocket& socket, std::span<const realtime::Bytes> operations);
    void ProcessBatch(realtime::ByteView data);
    void ProcessSinglePhotonMessage(realtime::Message message, std::string_view logPrefix);

    NakamaPeer& _peer;
    NakamaPingService& _pingService;
    std::vector<realtime::Bytes> _outgoingOperationQueue;
    /// What has been sent is kept for its memory, so that a steady stream allocates nothing.
    std::vector<realtime::Bytes> _spares;
    realtime::Bytes _batch;
};

}  // namespace Nakama::Realtime::Emulation::Game
