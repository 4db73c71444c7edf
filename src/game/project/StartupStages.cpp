/*
 * Keeps the table of startup stages, each a name with a test of whether it is reached, and finds
 * them by name.
 */
#include "game/project/StartupStages.h"

namespace {
using Services = const engine::Container&;

const StartupStage STAGES[] = {
    {"scene", [](Services) { return !engine::Scenes::Current().ActiveName().empty(); }},
};
}  // namespace

std::span<const StartupStage> StartupStages() { return STAGES; }

// The result points into the static table, so it stays valid and nobody frees it.
const StartupStage* FindStartupStage(std::string_view name) {
    auto found = std::ranges::find(STAGES, name, &StartupStage::name);
    return found == std::end(STAGES) ? nullptr : found;
}
