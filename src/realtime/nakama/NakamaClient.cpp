/*
 * Sets up the realtime client with a NakamaPeer for the OpenSource back end and leaves the actual
 * connecting to the base class. The overrides add logging and, for rejoining, checks made in
 * advance.
 */
#include "realtime/nakama/NakamaClient.h"

#include "realtime/nakama/NakamaPeer.h"

namespace Nakama::Realtime {

using namespace engine;

NakamaClient::NakamaClient(realtime::AppSettings appSettings, PeerOptions options) : Client(std::move(appSettings)) {
    SetPeer(realtime::Backend::OpenSource, std::make_unique<NakamaPeer>(*this, *this, std::move(options)));
    nameServerHost = "nakama.nameserver";
    LogInfo("NakamaClient initialized with custom NakamaPeer.");
}

bool NakamaClient::ConnectUsingSettings() {
    LogInfo("NakamaClient: Starting the connection flow through the base client's ConnectUsingSettings.");
    return Client::ConnectUsingSettings();
}

bool NakamaClient::ReconnectAndRejoin() {
    // Both checks come before the base call, so a refusal is logged with its cause and leaves the
    // present connection alone.
    if (IsConnected()) {
        LogWarning("ReconnectAndRejoin() failed. Can only connect while in state 'Disconnected'. Current state: {}",
                   NameOf(State()));
        return false;
    }
    // An empty name means that there is no room to return to.
    if (LastRoomName().empty()) {
        LogWarning("ReconnectAndRejoin() failed. Conditions not met. No room has been entered.");
        return false;
    }
    LogInfo("NakamaClient: ReconnectAndRejoin() initiated.");
    return Client::ReconnectAndRejoin();
}

}  // namespace Nakama::Realtime
