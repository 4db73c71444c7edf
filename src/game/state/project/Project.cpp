/*
 * Answers what platform the build targets and which titles the games carry, and passes on the
 * device's SDK level.
 */
#include "game/state/project/Project.h"

#include "game/state/config/DeviceQueries.h"
#include "platform/Build.h"

namespace Novaru::ProjectLayer {

bool Project::IsMobilePlatform() {
    platform::Target target = platform::Build().target;
    return target == platform::Target::Android || target == platform::Target::IOS;
}

int Project::GetSDKLevel() { return DeviceQueries::GetSDKLevel(); }

// The table is built on the first call and lives until the program ends, so callers may keep the
// reference.
const std::map<Project::Game, std::string>& Project::ServiceGameNames() {
    static const std::map<Game, std::string> NAMES{{Game::Marrowgate, "Marrowgate"},
                                                   {Game::MarrowgateAmazon, "Marrowgate Amazon"},
                                                   {Game::Vantorra, "Vantorra"},
                                                   {Game::VantorraAmazon, "Vantorra Amazon"}};
    return NAMES;
}

}  // namespace Novaru::ProjectLayer
