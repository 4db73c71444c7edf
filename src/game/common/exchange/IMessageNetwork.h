#pragma once
#include "engine/data/Json.h"

namespace Novaru::GameSession::Network::Abstractions {

/// A message that can travel over the network. Direct subscribers receive it under its dynamic type, even if it was
/// published through a base class.
class IMessageNetwork {
public:
    virtual ~IMessageNetwork() = default;
    virtual engine::Json::List Serialize() const = 0;
    virtual void Deserialize(const engine::Json::List& fields) = 0;
};

}  // namespace Novaru::GameSession::Network::Abstractions
