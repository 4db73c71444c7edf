#pragma once
#include "Aim.h"
#include "backend/LocalServer.h"
#include "backend/World.h"
#include "game/common/status/GameStage.h"

constexpr double FRAME = 0.02;

/// A veteran's game in the main menu, without a window.
struct VeteranInMenu : Bench {
    using World = backend::World;

    /// The server's world can be prepared before the game starts.
    explicit VeteranInMenu(const std::function<void(World& world)>& prepare = [](World&) {}) {
        settings.LayOver(server.ClientSettings());
        settings.LayOver(resources.ReadJson("server/veteran.json"));
        server.Configure(settings["server"]);
        server.Visit(prepare);
        InstallProject();
        services.Start();
        LoadFirstScene();
        RunUntil([] { return GameStage::Find("menu")->IsReached(); });
    }
    void RunUntil(const std::function<bool()>& condition) {
        while (!condition()) loop.RunFrameAhead(FRAME);
    }

    backend::LocalServer server{DataFolder()};
};
