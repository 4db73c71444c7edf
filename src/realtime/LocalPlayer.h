#pragma once
#include "engine/Engine.h"

namespace realtime {

/// This client as the other players of a room see it.
class LocalPlayer {
public:
    static inline engine::Ref<LocalPlayer> Instance;

    /// Changes the named ones, all at once. A null removes its key.
    virtual void SetCustomProperties(const engine::Json& properties) = 0;

protected:
    ~LocalPlayer() = default;
};

}  // namespace realtime
