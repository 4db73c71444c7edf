#include "Allocations.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "game/state/project/input/Input.h"
#include "platform/Device.h"
#include "support/Battle.h"

using namespace engine;

/// Three fingers move on the stick, the view and the fire button, a key is held, and the actions are read.
static void ReadingTheControls(benchmark::State& state) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    platform::Device().type = platform::DeviceType::Handheld;
    battle.preferences.SetInt("AutoFire", 0);
    battle.Enter().Run(.5);
    const std::array<glm::vec2, 3> places{{{-700, -300}, {200, 100}, battle.Find("btnFire").WorldPosition()}};
    const auto report = [&](Touch::Phase phase, float shift) {
        for (std::size_t finger = 0; finger < places.size(); ++finger)
            Input::Current().ReportFinger(int(finger), phase, Screen::Current().ToPixels(places.at(finger) + shift));
        battle.loop.onInputSources.Raise();
        battle.loop.onInputStates.Raise();
    };
    Input::Current().ReportKey(Key::D, true);
    report(Touch::Phase::Began, 0);

    int frame = 0;
    RunWithoutAllocating(state, [&] {
        report(Touch::Phase::Held, float(20 + ++frame % 50));
        if (Novaru::Input::GetAxis("Move Forward/Backward") <= 0 || !Novaru::Input::GetButton("Fire Primary"))
            state.SkipWithError("the fingers do nothing");
    });
}
BENCHMARK(ReadingTheControls);
