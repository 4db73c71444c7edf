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
    /// Throws the exception that has ended the run.
    void Run();

private:
    void TakeSettingsFiles();
    void NoteHost(const engine::Json& settings);
    void NoteForeignRules(const engine::Json& rules);
    void StartLocalServerUnlessOneIsConfigured();
    void OpenWindow();
    void ShowScene();
    /// Runs the game until the player quits.
    void Play();
    void TakeSteps();
    static void PrintScreen();
    void RunFrame();

    Options _options;
    engine::LogFile _logFile;
    engine::LogStream _errors = engine::LogStream::ToErrors();
    engine::LogTarget _console;
    std::optional<backend::LocalServer> _localServer;
    engine::Runtime _runtime;
    engine::Ref<window::Window> _window;  // none in a headless run without a picture
    engine::FramePacer _pacer;
};
