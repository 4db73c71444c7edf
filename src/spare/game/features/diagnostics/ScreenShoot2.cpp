#include "engine/graphics/Screen.h"
#include "game/common/logging/Log.h"
#include "game/features/diagnostics/ShotKeys.h"

/// A simpler camera for one scene: it counts from 0 in every run, and writes over what is there.
class ScreenShoot2 : public engine::Component {
protected:
    void OnStart() override;
    void OnFrame() override;

private:
    void TakeScreenshot();

    engine::Inject<engine::Screen> _screen;
    bool _transparencyCapture = false;
    std::string _name;
    int _quality = 1;  // so many times the screen's size
    bool _screenOnStart = false;
    float _timeScreenShootBase = 1;  // the timer's seconds
    bool _screenTime = false;        // whether it runs
    engine::Key _keyScreenShot = engine::Key::Space, _keyScreenShotTimer = engine::Key::F11;
    ShotKeys _keys{1};
    int _index = 0;
};

COMPONENT(ScreenShoot2, _transparencyCapture, _name, _quality, _screenOnStart, _timeScreenShootBase, _screenTime,
          _keyScreenShot, _keyScreenShotTimer);

void ScreenShoot2::OnStart() {
    if (_screenOnStart) TakeScreenshot();
}

void ScreenShoot2::OnFrame() {
    if (_keys.IsShotDue({_keyScreenShot, _keyScreenShotTimer}, _screenTime, _timeScreenShootBase)) TakeScreenshot();
}

void ScreenShoot2::TakeScreenshot() {
    const std::string fileName = fmt::format("{}_{}.png", _name, _index);
    Novaru::Core::Analysis::Log::Error(fileName);
    _screen->TakePicture({fileName, _quality, _transparencyCapture});
    engine::LogInfo("ScreenShoot_{}_Complete", ++_index);
}
