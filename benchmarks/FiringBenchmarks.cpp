#include "Aim.h"
#include "game/features/effects/PoolObject.h"
#include "realtime/objects/NetworkView.h"
#include "support/FiringRange.h"

namespace {
std::size_t PooledObjects() {
    return engine::Scenes::Current().Root().GetAllBelow<Pool::PoolObject>(engine::Inactive::Too).size();
}

/// A frame without drawing: the player aims at the first of nine others, and they at each other or at the floor.
void FrameOfTen(benchmark::State& state, bool isFiring) {
    FiringRange range;
    std::vector<VehicleController*> units{&range.Me()};
    for (int number = 1; number < 10; ++number) {
        Guest& guest = range.AddTarget();
        VehicleController& unit = Battle::UnitOf(guest);
        const glm::vec3 place = number == 1 ? range.UnderSight(10) - glm::vec3(0, 1, 0) : unit.Position();
        const glm::vec3 aim = number % 2 ? FiringRange::PLACE + glm::vec3(0, 0, 9) : units.back()->AimPoint();
        guest.Stream(unit.NetworkView()->ViewId(),
                     {place, glm::quat(1, 0, 0, 0), glm::vec2(0), glm::vec2(0), aim, aim});
        range.Run(.5);
        units.push_back(&unit);
    }
    for (VehicleController* unit : units) {
        Battle::DataOf(*unit).magazine = 1'000'000;
        unit->Part<IShootable>().FillReloadingData(unit->Data());
        if (isFiring) unit->Part<IShootable>().FireStart();
    }
    range.Run(3);

    const std::size_t pooled = PooledObjects();
    for (auto _ : state) range.RunFrames();
    const auto hasFired = [](const VehicleController* unit) { return unit->Part<FirearmsController>().Progress() < 1; };
    if (isFiring && !std::ranges::all_of(units, hasFired)) state.SkipWithError("not all of them fire");
    // A rare moment may need a few more effects at once than any before it.
    if (PooledObjects() > pooled + pooled / 10)
        state.SkipWithError(fmt::format("the pools keep growing: {}, then {}", pooled, PooledObjects()).c_str());
}

void FrameOfTenAiming(benchmark::State& state) { FrameOfTen(state, false); }
void FrameOfTenFiring(benchmark::State& state) { FrameOfTen(state, true); }

// Few enough frames that nobody is thrown out as idle.
BENCHMARK(FrameOfTenAiming)->Iterations(2000);
BENCHMARK(FrameOfTenFiring)->Iterations(2000);
const bool HAS_AIM = (Aim::Within("FrameOfTenFiring", 1, "FrameOfTenAiming", .1), true);
}  // namespace
