#include "Aim.h"
#include "Allocations.h"
#include "backend/LocalServer.h"
#include "game/common/status/GameStage.h"
#include "game/features/hangar/wheel/WheelOfFortuneData.h"
#include "game/ui/pages/GUIPager.h"

namespace {

constexpr double FRAME = 0.02;

/// A veteran's game on the wheel's page, with an attempt ready.
struct OpenWheel : Bench {
    OpenWheel() {
        settings.LayOver(server.ClientSettings());
        settings.LayOver(resources.ReadJson("server/veteran.json"));
        server.Configure(settings["server"]);
        InstallProject();
        services.Start();
        LoadFirstScene();
        while (!GameStage::Find("menu")->IsReached()) loop.RunFrameAhead(FRAME);
        GUIPager::SetActivePage("WheelOfFortune");
        RunUntil(WheelState::ReadyToSpin);
    }
    void RunUntil(WheelState state) {
        while (WheelOfFortuneData::Instance->CurrentState() != state) loop.RunFrameAhead(FRAME);
    }
    /// The frames take no game time, so that the hangar's ticks stay out of them; the wheel counts only frames.
    double AllocationsPerFrame(int frames) {
        const std::int64_t before = AllocationCount();
        for (int frame = 0; frame < frames; ++frame) loop.RunFrameAhead(0);
        return double(AllocationCount() - before) / frames;
    }

    backend::LocalServer server{DataFolder()};
};

/// A frame of the hangar while the wheel turns, without drawing.
void WheelSpinFrame(benchmark::State& state) {
    constexpr int FRAMES = 40;
    OpenWheel wheel;
    const double whileStanding = wheel.AllocationsPerFrame(FRAMES);
    WheelOfFortuneData::Instance->StartSpin();
    wheel.RunUntil(WheelState::StoppingInSector);
    wheel.AllocationsPerFrame(FRAMES);  // past the wind-up
    const double whileTurning = wheel.AllocationsPerFrame(FRAMES);
    if (whileTurning > whileStanding) state.SkipWithError("the spin allocates");
    for (auto _ : state) wheel.loop.RunFrameAhead(0);
    state.SetLabel(fmt::format("{} allocations a frame, {} while it stands", whileTurning, whileStanding));
}
BENCHMARK(WheelSpinFrame)->Iterations(100);

}  // namespace
