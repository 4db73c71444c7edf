#pragma once
#include "game/state/network/servers/ServerInfo.h"

namespace Novaru::Core::Network {

/// A game server's answer to a probe.
struct PhotonOptions {
    /// Names are matched in any letter case. Throws JsonError for a member that does not convert.
    static PhotonOptions FromJson(const engine::Json& answer);
    /// Its regions are the additional ones, then the main one, each once.
    PhotonSettings ToSettings() const;

    std::string Region = "eu";
    std::vector<std::string> AdditionalRegions;
    int Protocol = 1;
    bool AllowBackgroundConnection = false;
    float BackgroundTimeout = 60;
    int BattlePausesCountAllowed = 2;
    std::string Assets;
};

}  // namespace Novaru::Core::Network
