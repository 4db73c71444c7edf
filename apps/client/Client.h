#pragma once
#include "Options.h"
#include "backend/LocalServer.h"
#include "engine/storage/LogFile.h"

/// One run of the game, from its first scene until it quits or has done what the command line asked.
class Client {
public:
    explicit Client(Options options);
    /// Throws what ends it with a failure.
    void Run();

private:
    void StartLocalServerUnlessOneIsConfigured();
    void RunFrame();
    /// Prints the stages that are newly reached. True if the last one that is asked for is among them.
    bool ReportStages();

    Options _options;
    engine::LogFile _logFile;
    engine::LogTarget _console;
    std::optional<backend::LocalServer> _localServer;
    engine::Runtime _runtime;
    std::set<std::string_view> _reached;
    std::chrono::steady_clock::time_point _lastFrame = std::chrono::steady_clock::now();
};
