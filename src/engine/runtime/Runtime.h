#pragma once
#include "engine/async/FrameLoop.h"
#include "engine/core/Random.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Scenes.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Resources.h"
#include "engine/storage/Settings.h"

namespace engine {

/// One run of the engine. Holds everything of which there is one instance, bound in the project's container. A program
/// or a test owns it.
class Runtime : public Single<Runtime> {
public:
    /// The folder is for all files that the program writes, such as the preferences.
    explicit Runtime(Path dataFolder);
    /// Raises `onQuit`, destroys the scene and then the project's objects, and saves the preferences.
    ~Runtime();
    const Path& DataFolder() const { return _dataFolder; }

    /// Runs the project's installers; `services.Start()` then sets all of it off.
    void InstallProject();
    void LoadFirstScene() { scenes.Load(_project["firstScene"].AsString()); }

    /// The program ends after this frame.
    void Quit() { _isQuitting = true; }
    bool IsQuitting() const { return _isQuitting; }
    /// The window was put away, or came back. A pause stops game time and saves the preferences.
    void SetPaused(bool isPaused);
    Event<bool> onPause;
    Event<bool> onFocus;  // the window has got the keyboard, or lost it
    Event<> onQuit;

private:
    Path _dataFolder;
    bool _isQuitting = false;

public:
    Resources resources;
    Settings settings;
    Preferences preferences;
    Random random;

private:
    Json _project;
    Layers _layers;

public:
    FrameLoop loop;
    Container services;
    Scenes scenes{services};
};

}  // namespace engine
