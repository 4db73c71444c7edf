#include "Aim.h"
#include "game/state/catalogue/units/TankModules.h"
#include "game/state/catalogue/units/VehicleInfo.h"
#include "game/state/catalogue/units/parameters/UnitParameterCalculatorSoldier.h"
#include "game/state/config/GameDataContainer.h"
#include "game/state/profile/VehicleUpgrades.h"
#include "support/ServerOptions.h"

using engine::Json;

namespace {

/// The local server's options, with its units and gear repeated under new ids until they fill 5 MB.
std::string LargeAnswer() {
    Json options = ServerOptions();
    const Json original = options["TanksData"];
    int id = 1000;
    for (std::size_t size = options.ToText().size(); size < 5'000'000;) {
        for (const char* list : {"tanks", "patterns", "decals", "consumables"}) {
            for (Json entry : original[list].Items()) {
                entry.Set("id", ++id);
                size += entry.ToText().size();
                options.Edit("TanksData").Edit(list).Add(entry);
            }
        }
    }
    return options.ToText();
}

}  // namespace

static void ParseOptionsOf5MB(benchmark::State& state) {
    const std::string answer = LargeAnswer();
    for (auto _ : state) benchmark::DoNotOptimize(Json::Parse(answer));
}
BENCHMARK(ParseOptionsOf5MB);

static void ParseAndLoadAllSectionsOf5MB(benchmark::State& state) {
    Bench bench;
    auto& container = bench.services.Create<Novaru::Core::Engine::GameDataContainer>();
    const std::string answer = LargeAnswer();
    for (auto _ : state) {
        auto load = container.LoadServerOptions(JsonPrefs(answer));
        while (!load.IsOver()) bench.loop.RunFrame(0.02);
        if (!load.Take()) state.SkipWithError("a section is missing");
    }
}
AIM(ParseAndLoadAllSectionsOf5MB, Within, 3, "ParseOptionsOf5MB");

static void ParametersOf200Units(benchmark::State& state) {
    Bench bench;
    auto& calculator = bench.services.Create<Novaru::UPC::UnitParameterCalculatorSoldier>();
    const Json catalogue = ServerOptions()["TanksData"];
    bench.services.Root().Load("modules").Add<TankModuleInfos>().LoadFromDictionary(catalogue["modules"][0]);
    std::vector<std::pair<VehicleInfo, VehicleUpgrades>> units;
    while (units.size() < 200) {
        VehicleInfo info;
        info.LoadFromDictionary(catalogue["tanks"][units.size() % catalogue["tanks"].Size()]);
        units.emplace_back(info, VehicleUpgrades::GetFullModuleUpgrades(info));
    }
    for (auto _ : state) {
        for (const auto& [info, upgrades] : units) {
            calculator.NewCalculation().FillBaseParameters(info).FillModuleGains(info, upgrades);
            benchmark::DoNotOptimize(
                calculator.FillPatternGains(upgrades.CamouflageId()).FillDecalGains(upgrades.DecalId()).Calculate());
        }
    }
}
AIM(ParametersOf200Units, Under, 1);
