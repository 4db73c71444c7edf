#pragma once
#include "engine/data/Json.h"

/// The chain of battle quests, which the server keeps in the profile.
class QuestsInfo {
public:
    /// Rebuilds the chain from the profile's "Quests".
    virtual void FromDictionary(const engine::Json& quests) = 0;

protected:
    ~QuestsInfo() = default;
};
