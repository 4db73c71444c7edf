#pragma once
#include "game/state/project/screen/ScreenExtensionData.h"

namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

/// Restores the initial resolution in scenes that enable this, narrowed to the game's native aspect ratio.
class ScreenExtensionBase : public engine::Component {
public:
    static constexpr float DEFAULT_ASPECT_RATIO = 1.7777778f;
    static constexpr std::string_view FULLSCREEN_MODE_PREFS = "FullscreenMode";

    static void ResetFullscreenModeInPrefs();
    float NativeAspectRatio() const;
    engine::Flow CorrectResolution();
    engine::Task<> CorrectResolution_Task(engine::CancelToken token);
    engine::Task<> SetFullscreen_Task(engine::Resolution resolution, bool isFullScreen, engine::CancelToken token);
    engine::Task<> ScreenSetResolution_Task(int width, int height, bool isFullScreen, engine::CancelToken token);

protected:
    engine::Inject<engine::Screen> _screen;
    engine::Inject<ScreenExtensionData> _screenExtensionData;

private:
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    glm::vec2 _nativeResolution{1920, 1080};
    bool _isNeedToCorrectResolution = false;
    int _delayFrameCount = 1;
};

namespace NV::ScreenExtensions {

/// The screen extension of the loading scene, which records the display's resolution.
class ScreenExtensionLoading : public ScreenExtensionBase {
protected:
    void OnWake() override { Initialize(); }
    void Initialize() override { _screenExtensionData->SetInitialScreenResolution(_screen->CurrentResolution()); }
};

/// The screen extension of the hangar scene.
class ScreenExtensionHangar : public ScreenExtensionBase {
protected:
    void Initialize() override { CorrectResolution(); }
};

/// The screen extension of a battle scene.
class ScreenExtensionBattle : public ScreenExtensionBase {
protected:
    void OnWake() override { CorrectResolution(); }
    void Initialize() override { CorrectResolution(); }
};

}  // namespace NV::ScreenExtensions
