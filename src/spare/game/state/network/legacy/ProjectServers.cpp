/*
 * Builds the project's list of game servers, one entry for each of three regions, which Manager
 * searches by region.
 */
#include "game/state/network/legacy/Server.h"
#include "game/state/network/servers/DomainChecker.h"
#include "game/state/project/Project.h"

namespace Novaru::ProjectLayer {
namespace {

Http::Server ServerOf(WorldRegion region, std::string photonPostfix) {
    return {region, DomainChecker::Protocol(), DomainChecker::DomainForUse(Interface::Marrowgate).at(region),
            std::move(photonPostfix)};
}

}  // namespace

const std::vector<Http::Server>& Project::Servers() {
    static engine::PerRun<std::vector<Http::Server>> servers;
    // Filled on first use; later calls return the same list, with the protocol and domains read at
    // that moment.
    if (servers->empty())
        *servers = {ServerOf(WorldRegion::Debug, "d"), ServerOf(WorldRegion::Europe, "e"),
                    ServerOf(WorldRegion::Asia, "a")};
    return *servers;
}

}  // namespace Novaru::ProjectLayer
