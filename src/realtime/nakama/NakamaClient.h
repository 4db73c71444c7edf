#pragma once
#include "realtime/Client.h"
#include "realtime/nakama/PeerOptions.h"

namespace Nakama::Realtime {

/// The realtime client with the emulation as the peer of its open-source back end.
class NakamaClient : public realtime::Client {
public:
    explicit NakamaClient(realtime::AppSettings appSettings = {}, PeerOptions options = {});

    bool ConnectUsingSettings() override;
    bool ReconnectAndRejoin() override;
};

}  // namespace Nakama::Realtime
