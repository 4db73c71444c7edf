#include "game/common/status/IStatusSource.h"
#include "game/features/hangar/shops/Shop.h"
#include "game/state/catalogue/crews/CrewsExtensions.h"

/// Tells the step `--read` the installed crew: "crew: id=2 level=1", or "crew: none".
class CrewStatusLine : public engine::Component, public IStatusSource {
public:
    std::vector<std::string> StatusLines() const override {
        const auto crew = Shop::Instance ? Shop::Instance->GetInstalledCrew() : std::nullopt;
        if (!crew) return {"crew: none"};
        const int level = Novaru::Core::Crews::CrewsExtensions::GetActualLevel(crew->Upgrades);
        return {fmt::format("crew: id={} level={}", crew->Id, level)};
    }
};

COMPONENT(CrewStatusLine);
