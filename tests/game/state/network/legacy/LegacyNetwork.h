#pragma once
#include "support/Game.h"

/// The legacy request layer beside a running game, whose other services it uses.
struct LegacyNetwork {
    explicit LegacyNetwork(Game& game) : services(&game.services) {
        services.Install("legacy: LegacyNetworkInstaller");
        services.Start();
    }
    engine::Container services;
};
