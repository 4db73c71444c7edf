#include "game/state/project/Project.h"

#include "game/state/config/DeviceQueries.h"
#include "game/state/network/legacy/Server.h"
#include "game/state/network/servers/DomainChecker.h"
#include "platform/Build.h"

namespace Novaru::ProjectLayer {
namespace {

Http::Server ServerOf(WorldRegion region, std::string photonPostfix) {
    return {region, DomainChecker::Protocol(), DomainChecker::DomainForUse(Interface::Marrowgate).at(region),
            std::move(photonPostfix)};
}

}  // namespace

bool Project::IsMobilePlatform() {
    platform::Target target = platform::Build().target;
    return target == platform::Target::Android || target == platform::Target::IOS;
}

int Project::GetSDKLevel() { return DeviceQueries::GetSDKLevel(); }

const std::map<Project::Game, std::string>& Project::ServiceGameNames() {
    static const std::map<Game, std::string> NAMES{{Game::Marrowgate, "Marrowgate"},
                                                   {Game::MarrowgateAmazon, "Marrowgate Amazon"},
                                                   {Game::Vantorra, "Vantorra"},
                                                   {Game::VantorraAmazon, "Vantorra Amazon"}};
    return NAMES;
}

const std::vector<Http::Server>& Project::Servers() {
    static engine::PerRun<std::vector<Http::Server>> servers;
    if (servers->empty())
        *servers = {ServerOf(WorldRegion::Debug, "d"), ServerOf(WorldRegion::Europe, "e"),
                    ServerOf(WorldRegion::Asia, "a")};
    return *servers;
}

}  // namespace Novaru::ProjectLayer
