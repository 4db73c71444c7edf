/*
 * Keeps one instance alive across scenes, which polls the keys each frame and starts a capture
 * when a shot is due. A capture picks a free file name, requests the picture, hides the canvases
 * if asked to until the frame ends, and then checks that the file exists. The list of canvases is
 * rebuilt after each scene load.
 */
#include "game/features/diagnostics/ScreenShoot.h"

#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/interface/Interface.h"
#include "game/common/logging/Log.h"
#include "game/common/math/HelpTools.h"

using namespace engine;
using Novaru::Core::Analysis::Log;

COMPONENT(ScreenShoot, name, scale, instantShotKey, mode2, hideGUI, screenOnStart, useTimer, timerSeconds, timerShotKey,
          slowmoKey, slowmoRatio);

void ScreenShoot::OnWake() {
    // A scene that brings another copy loses that copy, and the first one stays in charge.
    if (_instance) return Owner().Destroy();
    _instance = this;
    Owner().SetParent(_scenes->Survivors());
    _scenes->onLoaded.Add(On<&ScreenShoot::FindGuiCameras>(this));
    FindGuiCameras();
    if (screenOnStart) Capture();
}

void ScreenShoot::OnFrame() {
    // A copy that is not the chosen instance must not react to the keys as well.
    if (_instance.Get() != this) return;
    double& timeScale = Time().scale;
    if (_input->WentDown(slowmoKey)) timeScale = HelpTools::Approximately(timeScale, slowmoRatio) ? 1 : slowmoRatio;
    if (_keys.IsShotDue({instantShotKey, timerShotKey}, useTimer, timerSeconds)) Capture();
}

void ScreenShoot::FindGuiCameras() {
    const std::vector<ui::Canvas*> canvases = _scenes->FindAll<ui::Canvas>(Inactive::Too);
    _guiCameras.assign(canvases.begin(), canvases.end());
}

Routine ScreenShoot::Capture() {
    const std::optional<std::string> fileName = FindFreeFile();
    if (!fileName) co_return Log::Error("error create screenshot: every number is taken for " + name);

    _screen->TakePicture({*fileName, scale, mode2});
    {
        // Leaving this block switches the canvases back on; one that was destroyed during the wait
        // is skipped.
        const Finally showAgain([hidden = HideGuiCameras()] {
            for (const Ref<ui::Canvas>& camera : hidden)
                if (camera) camera->SetEnabled(true);
        });
        co_await EndOfFrame();
    }
    co_await EndOfFrame();
    if (!std::filesystem::exists(*fileName)) co_return Log::Error("error create screenshot " + *fileName);
    Log::Error("create " + *fileName + " complete!");
    // The number advances only after a success, so a failed shot leaves its number to the next.
    ++_index;
}

std::optional<std::string> ScreenShoot::FindFreeFile() {
    constexpr int NUMBERS = 10000;
    const Path base = Runtime::Current().DataFolder() / name;
    std::error_code unused;  // a failure shows when the picture cannot be saved
    std::filesystem::create_directories(base.parent_path(), unused);
    // The search resumes at the last number: if 0 to 2 are taken, it returns the name with 3.
    // After 9999 there is no name left.
    for (; _index < NUMBERS; ++_index)
        if (std::string file = Format("{0}_{1}.png", base.string(), _index); !std::filesystem::exists(file))
            return file;
    return std::nullopt;
}

std::vector<Ref<ui::Canvas>> ScreenShoot::HideGuiCameras() {
    std::vector<Ref<ui::Canvas>> hidden;
    if (mode2 || !hideGUI) return hidden;
    for (const Ref<ui::Canvas>& camera : _guiCameras) {
        // Canvases that were already off stay out of the list, so that they are not switched on
        // afterwards.
        if (!camera || !camera->IsEnabled()) continue;
        camera->SetEnabled(false);
        hidden.push_back(camera);
    }
    return hidden;
}
