#include "Allocations.h"
#include "VeteranInMenu.h"
#include "game/features/hangar/wheel/WheelOfFortuneData.h"
#include "game/ui/pages/GUIPager.h"

namespace {

/// A veteran's game on the wheel's page, with an attempt ready.
struct OpenWheel : VeteranInMenu {
    OpenWheel() {
        GUIPager::SetActivePage("WheelOfFortune");
        RunUntilState(WheelState::ReadyToSpin);
    }
    void RunUntilState(WheelState state) {
        RunUntil([state] { return WheelOfFortuneData::Instance->CurrentState() == state; });
    }
    /// The frames take no game time, so that the hangar's ticks stay out of them; the wheel counts only frames.
    double AllocationsPerFrame(int frames) {
        const std::int64_t before = AllocationCount();
        for (int frame = 0; frame < frames; ++frame) loop.RunFrameAhead(0);
        return double(AllocationCount() - before) / frames;
    }
};

/// A frame of the hangar while the wheel turns, without drawing.
void WheelSpinFrame(benchmark::State& state) {
    constexpr int FRAMES = 40;
    OpenWheel wheel;
    const double whileStanding = wheel.AllocationsPerFrame(FRAMES);
    WheelOfFortuneData::Instance->StartSpin();
    wheel.RunUntilState(WheelState::StoppingInSector);
    wheel.AllocationsPerFrame(FRAMES);  // past the wind-up
    const double whileTurning = wheel.AllocationsPerFrame(FRAMES);
    if (whileTurning > whileStanding) state.SkipWithError("the spin allocates");
    for (auto _ : state) wheel.loop.RunFrameAhead(0);
    state.SetLabel(fmt::format("{} allocations a frame, {} while it stands", whileTurning, whileStanding));
}
BENCHMARK(WheelSpinFrame)->Iterations(100);

}  // namespace
