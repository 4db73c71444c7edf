#pragma once
#include "engine/Engine.h"

/// Who the player is on a social network. There is none while the game runs without one.
class SocialSettings {
public:
    static inline engine::Ref<SocialSettings> Instance;

    /// The current network's identity fields, which go with every request in this order.
    virtual engine::OrderedMap<std::string, std::string> GetAuthParams() const = 0;

protected:
    ~SocialSettings() = default;
};
