/*
 * Answers the two name server operations from local data, without any request to a server. The
 * region list comes from the client's Nakama settings, and authentication returns a master server
 * address made from the chosen region. Both answers go through the peer's response queue, as real
 * ones would.
 */
#include "realtime/nakama/emulation/NameServerEmulation.h"

#include "realtime/Client.h"
#include "realtime/nakama/NakamaPeer.h"

namespace Nakama::Realtime::Emulation::Name {

using namespace realtime;
using namespace std::string_literals;

void NameServerEmulation::OnConnect() { _peer.ReportConnect(); }

void NameServerEmulation::OnDisconnect() { _peer.ReportDisconnect(); }

bool NameServerEmulation::OnSendOperation(const OperationRequest& request) {
    switch (request.code) {
        case operation::AUTHENTICATE: OpAuthenticate(request.parameters); return true;
        case operation::GET_REGIONS: OpGetRegions(); return true;
        default: engine::LogWarning("NameServerEmulation: Unhandled {}", ToString(request)); return false;
    }
}

void NameServerEmulation::OpAuthenticate(const Parameters& parameters) {
    engine::LogInfo("NameServerEmulation: Faking OpAuthenticate response to switch to MasterServer.");
    const std::string region = ValueOr(parameters, parameter::REGION, ""s);
    // Region "eu" gives the address "eu.nakama.masterserver". A request without a region still
    // gets a successful answer, with nothing before the first dot.
    _peer.EnqueueResponse({.code = operation::AUTHENTICATE,
                           .parameters = {{parameter::CLUSTER, "default"s},
                                          {parameter::ADDRESS, region + ".nakama.masterserver"},
                                          {parameter::TOKEN, "placeholder"s}}});
}

void NameServerEmulation::OpGetRegions() {
    engine::LogInfo("NameServerEmulation: Faking OpGetRegions response.");
    // The two arrays run in parallel: the address at an index belongs to the region at the same
    // index, so they must be filled together.
    Array regions, addresses;
    for (const auto& [region, server] : _peer.ListenerClient().nakamaSettings.MasterServers()) {
        regions.emplace_back(region);
        // NakamaPing cuts the address at this "?" before it sends its request.
        addresses.emplace_back(server.ToString() + "?" + server.ServerKey);
    }
    // The response still goes out with two empty arrays, so the client is not left waiting.
    if (regions.empty()) engine::LogError("NameServerEmulation: No Nakama regions are configured in the settings.");
    _peer.EnqueueResponse({.code = operation::GET_REGIONS,
                           .parameters = {{parameter::REGION, regions}, {parameter::ADDRESS, addresses}}});
}

}  // namespace Nakama::Realtime::Emulation::Name
