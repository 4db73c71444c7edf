#include "engine/runtime/Runtime.h"

#include "engine/graphics/Quality.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/World.h"
#include "engine/input/Input.h"
#include "engine/interface/Ui.h"
#include "engine/physics/Physics.h"
#include "engine/sound/Audio.h"
#include "engine/sound/AudioMixer.h"
#include "engine/tweens/Tweener.h"

namespace engine {

Runtime::Runtime(Path dataFolder)
    : _dataFolder(std::move(dataFolder)),
      settings(resources.ReadJson("settings.json")),
      preferences(_dataFolder / "preferences"),
      _project(resources.ReadJson("project.json")),
      _layers(_project) {
    ++runNumber;
    loop.onBetweenFrames.Add(On([this] { scenes.Change(); }));
    ui::LoadLook(resources.Find("look").value());

    services.BindInstance(*this);
    services.BindInstance(random);
    services.BindInstance(settings);
    services.BindInstance(preferences);
    services.BindInstance(scenes);
    services.Bind<ui::Interface>();
    services.Bind<Screen>();
    services.Bind<Quality>();
    services.Bind<World>();
    services.Bind<Physics>();
    services.Bind<Input>();
    services.Bind<AudioMixer>();
    services.Bind<Audio>();
    services.Bind<Tweener>();
    services.Start();
}

Runtime::~Runtime() {
    _isQuitting = true;
    onQuit.Raise();
    preferences.Save();  // now as well, in case the rest goes wrong
    scenes.Unload();
    services.DisposeAll();
    services.Root().DestroyNow();
}

void Runtime::InstallProject() {
    Template installers(_project["projectContext"].AsString());
    services.Install(installers.Text(), installers.File());
}

void Runtime::SetPaused(bool isPaused) {
    if (std::exchange(loop.clock.isPaused, isPaused) == isPaused) return;
    onPause.Raise(isPaused);
    if (isPaused) preferences.Save();
}

}  // namespace engine
