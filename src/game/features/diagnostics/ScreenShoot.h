#pragma once
#include "game/features/diagnostics/ShotKeys.h"

namespace engine {
class Input;
class Screen;
}  // namespace engine
namespace ui {
class Canvas;
}

/// A developer's tool for numbered screenshots, by key or timer, and for slow motion. It survives scene changes.
class ScreenShoot : public engine::Component {
public:
    std::string name = "Screenshot/Screenshot";  // below the data folder; a number and ".png" are appended
    int scale = 1;
    engine::Key instantShotKey = engine::Key::F12;
    bool mode2 = false;  // the sky is left transparent
    bool hideGUI = false;
    bool screenOnStart = false;
    bool useTimer = false;
    float timerSeconds = 1;
    engine::Key timerShotKey = engine::Key::F11;
    engine::Key slowmoKey = engine::Key::P;
    float slowmoRatio = .1f;

protected:
    void OnWake() override;
    void OnFrame() override;

private:
    void FindGuiCameras();
    engine::Routine Capture();
    std::optional<std::string> FindFreeFile();
    std::vector<engine::Ref<ui::Canvas>> HideGuiCameras();

    static inline engine::Ref<ScreenShoot> _instance;
    engine::Inject<engine::Scenes> _scenes;
    engine::Inject<engine::Screen> _screen;
    engine::Inject<engine::Input> _input;
    std::vector<engine::Ref<ui::Canvas>> _guiCameras;
    ShotKeys _keys;
    int _index = 0;
};
