/*
 * Prepares the chosen unit for battle and answers questions about the current scene.
 * SetMainVehicle gathers the unit's look, upgrades, crew and calculated parameters into
 * MainVehicle::Chosen. The helpers above it fill a calculator with the base values first, then the
 * gains of modules, camouflage, decal and crew.
 */
#include "game/state/project/GameManager.h"

#include "game/common/scene/LiteralKeys.h"
#include "game/state/catalogue/crews/ICrewSelection.h"
#include "game/state/catalogue/items/IShopSelection.h"
#include "game/state/catalogue/units/HangarVehicle.h"
#include "game/state/catalogue/units/UserVehicle.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculator.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/MainVehicle.h"
#include "game/state/project/Project.h"
#include "game/state/project/SceneLoader.h"
#include "realtime/LocalPlayer.h"

using Novaru::Core::Crews::ICrewSelection;
using Novaru::Core::UPC::UnitParameterCalculator;
using Novaru::LiteralKeys::StatisticKey, Novaru::LiteralKeys::StatisticType;

COMPONENT(GameManager);

namespace {
// The result can be null where the scene offers no such service, so callers test it before use.
const ICrewSelection* Crews() { return engine::Scenes::Current().Services().Find<ICrewSelection>(); }

const ICrewSelection::Item* InstalledCrew() { return Crews() ? Crews()->InstalledItem() : nullptr; }

void FillCrewGains(UnitParameterCalculator& calculator, bool isTutorial) {
    if (!Crews()) return;
    // The tutorial counts its own crew at level 1, whatever is installed. Otherwise the installed
    // crew counts at its level, and without one no gains are added.
    if (isTutorial) calculator.FillCrewGains(Crews()->GetTutorialInfo(), 1);
    else if (const auto* crew = InstalledCrew()) calculator.FillCrewGains(crew->Info.get(), crew->State.Level);
}

Novaru::Core::UnitsData::Common::ParameterTable CalculateParameters(const UserVehicle& unit, bool isTutorial) {
    const VehicleUpgrades& upgrades = unit.Upgrades();
    UnitParameterCalculator& calculator = UnitParameterCalculator::Instance->NewCalculation();
    calculator.FillBaseParameters(unit.Info()).FillModuleGains(unit.Info(), upgrades);
    calculator.FillPatternGains(upgrades.CamouflageId()).FillDecalGains(upgrades.DecalId());
    FillCrewGains(calculator, isTutorial);
    return calculator.Calculate();
}
}  // namespace

// Look and upgrades come from the given vehicle even when the parameters are those of another. A
// battle tutorial shows the standard decal, whatever is fitted. With isTutorial set, the crew's
// upgrades are left out, although the tutorial crew's gains are in the parameters.
void GameManager::SetMainVehicle(const UserVehicle& vehicle, bool isTutorial) {
    const VehicleUpgrades& upgrades = vehicle.Upgrades();
    // The tutorial's unit fights with the parameters of the one that the shop shows.
    const UserVehicle& calculated = IShopSelection::CurrentVehicle ? *IShopSelection::CurrentVehicle : vehicle;
    *MainVehicle::Chosen = MainVehicle{
        .vehiclePrefabName = vehicle.HangarVehicle->Name(),
        .vehicleGroup = vehicle.Info().vehicleGroup,
        .vehicleUpgrades = upgrades,
        .mainVehicleParameters = CalculateParameters(calculated, isTutorial),
        .mainVehicleCamouflageId = upgrades.CamouflageId(),
        .mainVehicleDecalId =
            ProfileInfo::Instance->IsBattleTutorial() ? VehicleUpgrades::STANDARD_DECAL : upgrades.DecalId(),
        .crewUpgrades = !isTutorial && InstalledCrew() ? InstalledCrew()->Upgrades : std::nullopt,
    };
}

void GameManager::ReturnToHangar() { SceneLoader::gotoLoadingScene(); }

MapId GameManager::CurrentMap() {
    const std::string& scene = engine::Scenes::Current().ActiveName();
    // The lookup is by name, so a battle scene must be called exactly like its MapId; in other
    // scenes this method throws.
    if (auto map = engine::FromName<MapId>(scene)) return *map;
    throw std::invalid_argument("the scene '" + scene + "' has no map id");
}

std::string GameManager::CurrentResourcesFolder() {
    // The folder is named like the interface, so a rename of the enumerator must go along with the
    // folder.
    return std::string(engine::NameOf(Novaru::ProjectLayer::Project::CurInterface()));
}

void GameManager::SetPropertiesNUll() {
    if (!realtime::LocalPlayer::Instance) return;
    realtime::Table properties;
    // Going through all enumerators includes a new StatisticKey without further work. Existance is
    // left out of the table, so this call does not touch it, and the rest are sent together with
    // empty values.
    for (const StatisticKey figure : engine::ValuesOf<StatisticKey>())
        if (figure != StatisticKey::Existance) properties.Set(std::string(StatisticType::GetKey(figure)), {});
    realtime::LocalPlayer::Instance->SetCustomProperties(properties);
}
