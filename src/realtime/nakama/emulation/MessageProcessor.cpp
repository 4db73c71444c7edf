/*
 * Moves room traffic between the peer and the match in serialized form. Outgoing operations are
 * serialized when queued, and a flush packs them, behind a ping if one is due, into as few or as
 * many batches as their size demands. Incoming data is decoded singly or as an array, and each
 * message ends up as an event or a response at the peer, or as a pong at the ping service. Buffers
 * circulate between the queue and the spares.
 */
#include "realtime/nakama/emulation/MessageProcessor.h"

#include "realtime/nakama/NakamaPeer.h"
#include "realtime/wire/BatchMessageSerializer.h"

namespace Nakama::Realtime::Emulation::Game {

using namespace realtime;

void MessageProcessor::Enqueue(const OperationRequest& request) {
    _outgoingOperationQueue.push_back(SerializeMessage(request, TakeSpare()));
}

void MessageProcessor::ClearQueue() {
    constexpr std::size_t MAX_SPARES = 16;
    // With 20 operations queued and no spares yet, 16 buffers are kept and the clear below frees
    // the other four.
    for (Bytes& operation : _outgoingOperationQueue)
        if (_spares.size() < MAX_SPARES) _spares.push_back(std::move(operation));
    _outgoingOperationQueue.clear();
}

Bytes MessageProcessor::TakeSpare() {
    if (_spares.empty()) return {};
    Bytes spare = std::move(_spares.back());
    _spares.pop_back();
    return spare;
}

void MessageProcessor::TunnelSingleOperationAsync(NakamaSocket& socket, const OperationRequest& request) {
    _peer.Trace("GameServerEmulation: cmd >>> Tunneling single op {}", request);
    try {
        socket.SendMatchData(OpCodePhotonOperation, SerializeMessage(request));
    } catch (const std::exception& failure) {
        engine::LogError("GameServerEmulation: Error tunneling operation {}: {}", request.code, failure.what());
    }
}

void MessageProcessor::FlushQueueAsync(NakamaSocket& socket) {
    // The ping goes in front of the queue, and makes a batch of its own if nothing else waits.
    // Copying it into a spare leaves the ping service's buffer untouched for the next time.
    if (const Bytes* ping = _pingService.GetPingOperationBytesIfNecessary())
        *_outgoingOperationQueue.insert(_outgoingOperationQueue.begin(), TakeSpare()) = *ping;
    // The span points into the queue, which must not change until the loop ends. Five operations
    // with counts of 3 and 2 leave as two batches in their queued order. Each count has to be at
    // least 1, or the loop would not advance.
    for (std::span<const Bytes> rest = _outgoingOperationQueue; !rest.empty();) {
        // Besides its bytes, each item is charged the largest size that a number can take in the
        // batch.
        const std::size_t count = CountForOneBatch(
            rest, [](const Bytes& item) { return item.size() + BatchMessageSerializer::MAX_NUMBER_SIZE; });
        SendBatch(socket, rest.first(count));
        rest = rest.subspan(count);
    }
    // Runs after failed batches as well: they are logged as lost and not tried again.
    ClearQueue();
}

void MessageProcessor::SendBatch(NakamaSocket& socket, std::span<const Bytes> operations) {
    _peer.Trace("GameServerEmulation: Flushing {} operations in a batch.", operations.size());
    try {
        // The old batch is handed in and comes back refilled, so its memory can be reused.
        _batch = BatchMessageSerializer::Serialize(operations, std::move(_batch));
        socket.SendMatchData(OpCodePhotonOperationBatch, _batch);
    } catch (const std::exception& failure) {
        engine::LogError("GameServerEmulation: Error flushing operation queue: {}. {} operations were lost.",
                         failure.what(), operations.size());
    }
}

void MessageProcessor::Process(std::uint32_t opCode, ByteView data) {
    try {
        if (opCode == OpCodePhotonMessageBatch) ProcessBatch(data);
        if (opCode == OpCodePhotonEvent || opCode == OpCodePhotonResponse)
            ProcessSinglePhotonMessage(DeserializeMessage(data), "IncomingMessageProcessor: cmd <<< Received ");
    } catch (const UnreadableBytes& failure) {
        engine::LogError("IncomingMessageProcessor: Error deserializing tunneled message: {}", failure.what());
    }
}

void MessageProcessor::ProcessBatch(ByteView data) {
    auto messages = DeserializeMessageArray(data);
    if (!messages) return engine::LogWarning("Received message batch with null or non-array payload.");
    _peer.Trace("IncomingMessageProcessor: cmd <<< Received a batch of {} messages.", messages->size());
    for (Message& message : *messages) ProcessSinglePhotonMessage(std::move(message), "    - Batch item: ");
}

void MessageProcessor::ProcessSinglePhotonMessage(Message message, std::string_view logPrefix) {
    if (auto* event = std::get_if<EventData>(&message)) {
        _peer.Trace("{}{} from Actor {}", logPrefix, *event, event->sender);
        // Tracing has to come first, since the move gives the event's content away.
        _peer.EnqueueEvent(std::move(*event));
    } else if (auto* response = std::get_if<OperationResponse>(&message)) {
        // A pong stops here, so the client never sees a response to an operation that it did not
        // send.
        if (response->code == NakamaPingService::OpCodePing) return _pingService.OnPongReceived();
        _peer.Trace("{}{}", logPrefix, *response);
        _peer.EnqueueResponse(std::move(*response));
    } else {
        const Value* value = std::get_if<Value>(&message);
        engine::LogWarning("Unknown message type: {}", !value            ? "OperationRequest"
                                                       : value->IsNull() ? "null"
                                                                         : "Value");
    }
}

}  // namespace Nakama::Realtime::Emulation::Game
