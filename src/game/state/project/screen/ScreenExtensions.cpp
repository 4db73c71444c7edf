/*
 * Polls the screen once a frame and compares its size and window mode with the last ones seen. A
 * new size starts a routine that waits, narrows a handheld's screen if needed and then publishes;
 * a new mode is handled and published at once. Narrowing also hangs directly on the resize event,
 * apart from the polling. While either routine runs, polling pauses.
 */
#include "game/state/project/screen/ScreenExtensions.h"

#include "engine/graphics/Camera.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/logging/Log.h"
#include "platform/Device.h"

using Novaru::Core::Analysis::Log;
using namespace Novaru::Global::Messages;

COMPONENT(ScreenExtensions);

ScreenExtensions::AspectRatio ScreenExtensions::Aspect() {
    float aspect = engine::Ref<engine::Camera>(engine::Camera::Main())->Aspect();
    // The tolerance lets rounded ratios match: 1024x768 gives 1.3333, which is within 0.01 of
    // 1.33. Whatever is neither 4:3 nor 16:10, even a much wider screen, counts as 16:9.
    if (std::abs(aspect - 1.33f) < 0.01f) return AspectRatio::FourToThree;
    return std::abs(aspect - 1.6f) < 0.01f ? AspectRatio::SixteenToTen : AspectRatio::SixteenToNine;
}

void ScreenExtensions::OnWake() {
    // Size and mode are taken before polling begins, so that the starting values are not
    // themselves reported as a change.
    _size = _screen->Size();
    _state = StateNow();
    // This component publishes the same message itself; the handler only logs, so no loop arises.
    _messageBrokerGlobal->Receive<WindowModeChangedMessage>().Subscribe(
        engine::On(this, [this] { Describe("ScreenExtensions.WindowModeChangedMessageHandler: "); }));
    _screen->onResize.Add(engine::On<&ScreenExtensions::Narrow>(this));
    Describe("ScreenExtensions.Awake: ");
    if (NeedsNarrowing()) _narrowScreenFix = FixForNarrowScreen();
}

void ScreenExtensions::OnFrame() {
    // Returning before the comparisons leaves _size and _state at their old values, so a change
    // made during a routine is still noticed once it has ended.
    if (_narrowScreenFix.IsRunning() || _resolutionChangingRoutine.IsRunning()) return;
    // The exchange returns the old size while storing the new one, so each change is seen once.
    if (std::exchange(_size, _screen->Size()) != _screen->Size()) _resolutionChangingRoutine = OnResolutionChange();
    if (std::exchange(_state, StateNow()) != StateNow()) OnWindowModeChange();
}

/// On a desk the window has the shape that the player gave it.
bool ScreenExtensions::NeedsNarrowing() const { return platform::Device().IsHandheld() && IsNarrowScreen(); }

engine::Routine ScreenExtensions::FixForNarrowScreen() {
    Log::Debug(this, "ScreenExtensions.FixForNarrowScreen");
    Narrow();
    co_await engine::Frames(2);
}

/// The window may give the screen its full width at any time, and no frame shall show it.
void ScreenExtensions::Narrow() {
    if (!NeedsNarrowing()) return;
    const int height = _screen->Height();
    // The height and the mode stay: a handheld's 2400x1080 becomes about 1920x1080.
    _screen->SetResolution(engine::ToInt(float(height) * THE_MOST_NARROW_RESOLUTION), height, _screen->IsFullScreen());
}

engine::Routine ScreenExtensions::OnResolutionChange() {
    co_await engine::Frames(2);
    // Waiting for the fix before publishing lets subscribers find the narrowed size.
    if (NeedsNarrowing()) co_await (_narrowScreenFix = FixForNarrowScreen());
    Describe("ScreenExtensions.OnResolutionChange: ");
    _messageBrokerGlobal->Publish(ResolutionChangedMessage{});
}

void ScreenExtensions::OnWindowModeChange() {
    if (_state == State::Fullscreen) {
        // Entering full screen replaces the window's size with the one that CurrentResolution
        // reports; going back to a window leaves the size alone.
        _screen->SetResolution(_screen->CurrentResolution().width, _screen->CurrentResolution().height, true);
        Log::Debug(this, "ScreenExtensions: Window mode changed to fullscreen");
    } else {
        Log::Debug(this, "ScreenExtensions: Window mode changed to window");
    }
    _messageBrokerGlobal->Publish(WindowModeChangedMessage{});
}

void ScreenExtensions::Describe(std::string_view occasion) const {
    Log::Debug(this, fmt::format("{}{}x{}, full screen: {}", occasion, _screen->Width(), _screen->Height(),
                                 _screen->IsFullScreen()));
}
