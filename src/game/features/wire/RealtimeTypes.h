#pragma once
#include "engine/Engine.h"
#include "game/state/network/sync/IRealtimeTypes.h"

/// The types that battles send, each under its code on the wire.
class RealtimeTypes : public engine::Service, public IRealtimeTypes {
public:
    static void RegisterAll();
    void Register() override { RegisterAll(); }
};
