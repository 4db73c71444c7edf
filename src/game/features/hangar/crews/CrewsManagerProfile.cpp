#include "game/common/data/JsonPrefs.h"
#include "game/features/hangar/crews/CrewsManager.h"
#include "game/state/catalogue/crews/CrewsExtensions.h"
#include "game/state/config/sections/shops/CrewsGroup.h"
#include "game/state/profile/ProfileInfo.h"

namespace Novaru::Core::Crews {

using engine::Json;

void CrewsManager::ProfileProxy::State::Add(int first, int second) {
    constexpr std::uint32_t PRIME = 16777619, OFFSET = 2166136261;
    for (const int value : {first, second}) _hashCode = ((_hashCode + OFFSET) ^ std::uint32_t(value)) * PRIME;
}

int CrewsManager::ProfileProxy::InstalledCrewID() const {
    const ProfileInfo& profile = *ProfileInfo::Instance;
    const auto* unit = profile.vehicleUpgrades.Find(profile.CurrentVehicle());
    return unit ? (*unit)->CrewID : CrewKey::EMPTY_ID;
}

CrewKey CrewsManager::ProfileProxy::InstalledCrewKey() const {
    return CrewsExtensions::GetCrewKey(InstalledCrewInfo().get());
}

std::shared_ptr<const CrewInfo> CrewsManager::ProfileProxy::InstalledCrewInfo() const {
    return CrewsExtensions::FindInfo(InstalledCrewID());
}

std::optional<CrewUpgrades> CrewsManager::ProfileProxy::InstalledUpgrades() const {
    const auto record = TryGetUpgrade(InstalledCrewKey());
    return record && !CrewsExtensions::IsServiceTimeOver(*record) ? record : std::nullopt;
}

std::optional<CrewUpgrades> CrewsManager::ProfileProxy::TryGetUpgrade(CrewKey crewKey) const {
    const CrewUpgradesTable& owned = ProfileInfo::Instance->CrewUpgrades;
    const auto found = owned.find(crewKey);
    return found == owned.end() ? std::nullopt : std::optional(found->second);
}

CrewUpgradesTable CrewsManager::ProfileProxy::GetCrewUpgradesDictFromJson(const JsonPrefs& profile) {
    CrewUpgradesTable table;
    const auto take = [&](const Json& record) {
        const auto crew = CrewUpgrades::FromJson(record);
        if (!crew) return;
        table.insert_or_assign(crew->Key(), *crew);
        _crewsState.Add(crew->UnitId, crew->CrewId);
        _crewsState.Add(crew->Level, crew->AwaitedLevel);
        // A crew that is hired again differs only in its times.
        _crewsState.Add(engine::ToInt(crew->LevelUpTime.seconds), engine::ToInt(crew->DeathTime.seconds));
    };
    const Json records = profile.Value("Crews");
    if (_crewsManager.Data()->IsNewFunctionalityEnabled) std::ranges::for_each(records.Items(), take);
    else
        for (const auto& [name, record] : records.Members()) take(record);
    _crewsState.Apply();
    return table;
}

}  // namespace Novaru::Core::Crews
