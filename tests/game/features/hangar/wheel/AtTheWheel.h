#pragma once
#include "../bank/InBank.h"
#include "backend/World.h"
#include "game/features/hangar/wheel/WheelOfFortuneData.h"

/// A veteran's game without advertisements, and with control over the sector that the server draws.
struct AtTheWheel : InBank {
    static constexpr auto ROLL = "/gamble/wheel/roll", REWARD = "/gamble/wheel/reward";

    AtTheWheel() {
        server.Visit([](backend::World& world) { world.options.Set("AdsVideoSettings", engine::Json::Array()); });
    }

    static WheelOfFortuneData& Data() { return *WheelOfFortuneData::Instance; }
    static WheelState State() { return Data().CurrentState(); }

    void Open() { Take("--until menu --click btnPullPanel --click btnWheelOfFortune"); }
    void WaitFor(WheelState state, double seconds = 60) {
        RunUntil([state] { return State() == state; }, seconds);
    }
    void LetServerDraw(int number) {
        server.Visit([number](backend::World& world) {
            for (engine::Json& sector : world.options.Edit("WheelOfFortune").Edit("sectors").EditItems())
                sector.Set("chance", sector["sector"] == number ? 1 : 0);
        });
    }
    /// Skips the wait for the next attempt, too.
    void Spin() {
        RunUntil([] { return State() == WheelState::WaitingNextAttempt || State() == WheelState::ReadyToSpin; });
        Data().SetTimeToNextAttemptOnServer(0);
        WaitFor(WheelState::ReadyToSpin);
        Take("--click btnSpin");
    }
    void Win(int sector) {
        LetServerDraw(sector);
        Spin();
        WaitFor(WheelState::ReadyToGetReward);
    }
    float WheelAngle() { return glm::mod(Find("wheelTransform").Angles().z + 1, 360.f) - 1; }
};
