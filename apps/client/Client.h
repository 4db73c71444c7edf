#pragma once
#include "Options.h"
#include "backend/LocalServer.h"
#include "engine/graphics/FramePacer.h"
#include "engine/storage/LogFile.h"
#include "engine/window/Window.h"

/// One run of the game, from its first scene until it quits or has done what the command line asked.
class Client {
public:
    explicit Client(Options options);
    /// Throws what ends it with a failure.
    void Run();

private:
    void StartLocalServerUnlessOneIsConfigured();
    void OpenWindow();
    void ShowScene();
    void Play();
    void Click(const std::string& name);
    /// Runs frames until nothing moves any more, or until it is plain that something always will.
    void Settle();
    void TakeScreenshot();
    void RunFrame();
    /// Prints the stages that are newly reached. True if the last one that is asked for is among them.
    bool ReportStages();

    Options _options;
    engine::LogFile _logFile;
    engine::LogTarget _console;
    std::optional<backend::LocalServer> _localServer;
    engine::Runtime _runtime;
    std::set<std::string_view> _reached;
    engine::Ref<window::Window> _window;  // none in a headless run without a picture
    engine::FramePacer _pacer;
};
