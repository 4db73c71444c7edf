#pragma once
#include "engine/data/Json.h"

namespace Novaru::GameSession::Network::Abstractions {

/// A message that can travel over the network. Direct subscribers get it by its own type, however it was published.
class IMessageNetwork {
public:
    virtual ~IMessageNetwork() = default;
    virtual engine::Json::List Serialize() const = 0;
    virtual void Deserialize(const engine::Json::List& fields) = 0;
};

}  // namespace Novaru::GameSession::Network::Abstractions
