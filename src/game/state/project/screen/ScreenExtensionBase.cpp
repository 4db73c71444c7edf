/*
 * Brings the screen back to the recorded initial resolution, cut to the native aspect ratio where
 * it is wider. CorrectResolution starts a chain of tasks that works out the size, waits some
 * frames, sets it and then announces a window mode change. The chain does nothing unless the
 * component's correction flag is on.
 */
#include "game/state/project/screen/ScreenExtensionBase.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/logging/Log.h"

using Novaru::Core::Analysis::Log;
using Novaru::Global::Messages::WindowModeChangedMessage;

COMPONENT(ScreenExtensionBase, _nativeResolution, _isNeedToCorrectResolution, _delayFrameCount);
COMPONENT(NV::ScreenExtensions::ScreenExtensionLoading);
COMPONENT(NV::ScreenExtensions::ScreenExtensionHangar);
COMPONENT(NV::ScreenExtensions::ScreenExtensionBattle);

void ScreenExtensionBase::ResetFullscreenModeInPrefs() {
    engine::Preferences::Current().SetInt(FULLSCREEN_MODE_PREFS, 1);
}

float ScreenExtensionBase::NativeAspectRatio() const {
    // A height of 0 or less would make the division meaningless, so it is logged and 16:9 is used
    // instead.
    if (_nativeResolution.y > 0) return _nativeResolution.x / _nativeResolution.y;
    Log::Error(engine::Format("NativeResolution.y:{0}!!!", _nativeResolution.y));
    return DEFAULT_ASPECT_RATIO;
}

engine::Flow ScreenExtensionBase::CorrectResolution() { co_await CorrectResolution_Task(UntilDestroyed()); }

engine::Task<> ScreenExtensionBase::CorrectResolution_Task(engine::CancelToken token) {
    if (!_isNeedToCorrectResolution) co_return;
    engine::Resolution wanted = _screenExtensionData->InitialResolution();
    // Only the width shrinks: 2400x1080 has a ratio of about 2.22, above the native 1.78, so the
    // width becomes about 1920. A screen that is no wider than native keeps its size.
    if (float native = NativeAspectRatio(); _screenExtensionData->InitialAspectRatio() > native)
        wanted.width = engine::ToInt(native * float(wanted.height));
    co_await SetFullscreen_Task(wanted, _screen->IsFullScreen(), token);
}

engine::Task<> ScreenExtensionBase::SetFullscreen_Task(engine::Resolution resolution, bool isFullScreen,
                                                       engine::CancelToken token) {
    return ScreenSetResolution_Task(resolution.width, resolution.height, isFullScreen, token);
}

engine::Task<> ScreenExtensionBase::ScreenSetResolution_Task(int width, int height, bool isFullScreen,
                                                             engine::CancelToken) {
    co_await engine::Frames(_delayFrameCount);
    _screen->SetResolution(width, height, isFullScreen);
    // Published even if the full-screen flag is unchanged, so subscribers must expect the message
    // after a mere change of size.
    _messageBrokerGlobal->Publish(WindowModeChangedMessage{});
}
