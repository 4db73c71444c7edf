#pragma once
#include "engine/Engine.h"
#include "engine/network/DatagramSocket.h"

namespace realtime {

/// A client's line to the name server: matches answers to questions, and takes them from nobody else.
class NameServerLink {
public:
    explicit NameServerLink(engine::DatagramAddress server) : _server(server) {}

    /// The answer, or none if it did not come within so many real seconds.
    static engine::Task<std::optional<engine::Json>> Ask(std::shared_ptr<NameServerLink> link, engine::Json question,
                                                         double seconds, engine::PartOfWait = {});

private:
    void ReceiveAll();

    engine::DatagramAddress _server;
    engine::DatagramSocket _socket;
    std::int64_t _lastNumber = 0;
    std::map<std::int64_t, std::optional<engine::Json>> _openQuestions;
};

}  // namespace realtime
