#include "game/composition/steps/Player.h"

#include "engine/async/Idle.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/input/Mouse.h"
#include "engine/interface/Ui.h"
#include "game/common/status/GameStage.h"
#include "game/composition/steps/Reading.h"
#include "game/composition/steps/Tapping.h"

using engine::Runtime;

namespace steps {

namespace {
constexpr double CLICK_PATIENCE = 10, GLANCE = 2, SETTLING = .5, DRAGGING = .5;  // seconds
constexpr double ROUNDING = 1e-6;                                                // of a sum of frame times
constexpr int IDLE_FRAMES = 8;  // an answer takes up to 6 frames to set off the next request
constexpr auto UNLOCK_ACTION = "UnlockMouse";

template <class... Args> [[noreturn]] void Fail(fmt::format_string<Args...> text, Args&&... args) {
    throw std::runtime_error(fmt::format(text, std::forward<Args>(args)...));
}

}  // namespace

void Player::Until(const GameStage& stage) {
    const auto isReached = [&] {
        ReportStagesBefore(stage);
        if (const auto why = stage.WhyUnreachable(); !why.empty())
            Fail("the stage {} will not come: {}", stage.Name(), why);
        return stage.IsReached();
    };
    if (!RunUntil(isReached, _timeout)) {
        if (Runtime::Current().IsQuitting()) Fail("the game quit before the stage {}", stage.Name());
        Fail("{} seconds ran out before the stage {}", _timeout, stage.Name());
    }
    _reported.insert(&stage);
    _host.print(fmt::format("reached: {}", stage.Name()));
    NoteArrival();
}

void Player::ReportStagesBefore(const GameStage& goal) {
    for (const GameStage* stage : GameStage::All()) {
        if (stage == &goal || _reported.contains(stage) || !stage->IsReached()) continue;
        _reported.insert(stage);
        _host.print(fmt::format("reached: {}", stage->Name()));
    }
}

void Player::Click(const std::string& name) {
    if (Touch(name, CLICK_PATIENCE)) return;
    const std::vector<std::string> others = TappableNames();
    if (others.empty()) Fail("{} cannot be clicked, nor can anything else", name);
    Fail("{} cannot be clicked; these can: {}", name, fmt::join(others, ", "));
}

void Player::ClickAway(const std::string& name) {
    for (const double end = engine::Time().unscaled + _timeout; Touch(name, GLANCE);)
        if (engine::Time().unscaled >= end) Fail("{} is still there after {} seconds", name, _timeout);
}

bool Player::Touch(const std::string& name, double patience) {
    engine::InputPlayer& actions = engine::Input::Current().Player();
    const auto tryToTap = [&] {
        if (!engine::Screen::Current().isCursorLocked) return TryToTap(name);
        actions.Hold(UNLOCK_ACTION);
        return false;
    };
    const bool isTouched = RunUntil(tryToTap, patience);
    actions.Hold(UNLOCK_ACTION, 0);
    if (isTouched) Settle();
    return isTouched;
}

void Player::Wait(double seconds) {
    RunUntil([] { return false; }, seconds);
}

void Player::Sleep(double seconds) {
    engine::FrameLoop::Current().RunFrame(engine::Clock::LONGEST_FRAME, seconds);
    Settle();
}

void Player::Hold(engine::Key key, double seconds) {
    engine::Input::Current().ReportKey(key, true);
    Wait(seconds);
    engine::Input::Current().ReportKey(key, false);
    Settle();
}

void Player::Drag(float distance) {
    using enum engine::Touch::Phase;
    const auto report = [distance](engine::Touch::Phase phase, double share) {
        const glm::vec2 point(engine::Lerp(0.f, distance, float(share)), 0);
        engine::Input::Current().ReportFinger(0, phase, engine::Screen::Current().ToPixels(point));
    };
    report(Began, 0);
    RunFrame();
    const double start = engine::Time().unscaled;
    for (double share = 0; share < 1 - ROUNDING && !Runtime::Current().IsQuitting(); RunFrame()) {
        share = (engine::Time().unscaled + engine::Time().unscaledDelta - start) / DRAGGING;
        report(Held, share);
    }
    report(Ended, 1);
    Settle();
}

void Player::Look(const glm::vec2& counts) {
    engine::Input::Current().ReportAxis(engine::Axis::MouseX, counts.x * engine::MOUSE_UNITS_PER_COUNT);
    engine::Input::Current().ReportAxis(engine::Axis::MouseY, -counts.y * engine::MOUSE_UNITS_PER_COUNT);
    Settle();
}

void Player::Type(const std::string& text) {
    const auto fields = Runtime::Current().scenes.FindAll<ui::TextInput>();
    const auto focused = std::ranges::find_if(fields, &ui::TextInput::HasFocus);
    if (focused == fields.end()) Fail("no text field has the focus to type \"{}\" into", text);
    (*focused)->SetText("");
    Runtime::Current().services.Get<ui::Interface>().Type(text);
    Settle();
}

void Player::Read() {
    Wait(_panelsArriveAt - engine::Time().unscaled);
    for (const std::string& line : ReadScreen()) _host.print(line);
}

void Player::Screenshot(const engine::Path& file) {
    Wait(_panelsArriveAt - engine::Time().unscaled);
    _host.savePicture(file);
}

void Player::NoteArrival() { _panelsArriveAt = engine::Time().unscaled + SETTLING; }

void Player::RunFrame() {
    _host.runFrame();
    if (!_refusal.empty()) Fail("{}", std::exchange(_refusal, {}));
}

bool Player::RunUntil(const std::function<bool()>& condition, double seconds) {
    for (const double end = engine::Time().unscaled + seconds - ROUNDING; !condition(); RunFrame())
        if (engine::Time().unscaled >= end || Runtime::Current().IsQuitting()) return false;
    return true;
}

void Player::Settle() {
    int idleFrames = 0;
    const auto isCalm = [&] { return (idleFrames = engine::IsIdle() ? idleFrames + 1 : 0) >= IDLE_FRAMES; };
    RunUntil([&] { return isCalm(), false; }, SETTLING);
    if (!RunUntil(isCalm, _timeout) && !Runtime::Current().IsQuitting())
        Fail("a request is still under way after {} seconds", _timeout);
}

}  // namespace steps
