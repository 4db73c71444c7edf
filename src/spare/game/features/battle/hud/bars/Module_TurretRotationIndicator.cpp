/*
 * Turns a sprite with the turret each frame and fades the linked elements through a small state
 * machine. The indicator is also a touch button: at each update of the input sources, its press is
 * handed to the touch controller as "Center Turret". Changes of visibility go through
 * OnWrapperStateChanged, which decides whether the button is fed at all.
 */
#include "engine/input/CustomController.h"
#include "engine/input/Input.h"
#include "engine/interface/Ui.h"
#include "game/features/battle/controls/ScreenRect.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/BattleGUI.h"
#include "game/features/battle/hud/InterfaceModuleBase.h"
#include "game/features/battle/hud/marks/Pointing.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/battle/weapons/turrets/TurretController.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/input/DeviceSettings.h"
#include "game/state/project/input/Input.h"
#include "game/ui/elements/ConditionHelper.h"
#include "game/ui/elements/StateEventSender.h"

using namespace engine;

/// Shows how far the own unit's turret is turned from its body. It fades in while the turret is turned, and out a while
/// after. Pressing it centres the turret.
class Module_TurretRotationIndicator : public InterfaceModuleBase {
public:
    ui::Rect Coord() const override;

protected:
    void OnWake() override;
    void OnFrame() override;
    void OnWrapperStateChanged(Ref<StateEventSender> sender, bool isShown) override;

private:
    // Idle lasts until the turret is turned, and Wait holds the full alpha until the turret has
    // been straight for long enough. The two fades lead from one to the other.
    enum class AlphaState { Idle, Wait, FadeIn, FadeOut };

    // The indicator gives way to the table: it is hidden while the table is shown and comes back
    // afterwards.
    void OnStatTableChangeVisibility(bool isShown) { SetActive(!isShown); }
    void Fade(bool isTurned, float seconds);
    void SetAlpha(float alpha);
    void FeedButton() const;

    Inject<Input> _input;
    Ref<SceneObject> _sprTurret;
    Ref<ui::TouchItem> _uiitem;
    OptionalRef<InterfaceExtensions::ConditionHelper> _conditionHelper;  // state 1 with touch controls, else 0
    std::vector<Ref<ui::Element>> _objectsToChangeAlpha;
    float _speedOfRisingAlfa = 3, _speedOfFallingAlfa = 1, _waitingTime = 2, _idleAlpha = 0;
    float _permissibleDeviation = 4;  // degrees

    AlphaState _state = AlphaState::Idle;
    float _curAlpha = 0, _counter = 0;
    bool _isButton = false;
};

COMPONENT(Module_TurretRotationIndicator, _sprTurret, _uiitem, _conditionHelper, _objectsToChangeAlpha,
          _speedOfRisingAlfa, _speedOfFallingAlfa, _waitingTime, _idleAlpha, _permissibleDeviation);

void Module_TurretRotationIndicator::OnWake() {
    using Self = Module_TurretRotationIndicator;
    // Returns before anything is subscribed, so the arrival of the own unit does not bring the
    // indicator back.
    if (!_profileInfo->IsBattleTutorialCompleted()) return Owner().SetActive(false);
    InterfaceModuleBase::OnWake();
    // Called once by hand, so that _isButton fits the present visibility without waiting for the
    // first change.
    OnWrapperStateChanged(_wrapper, IsActive());
    Dispatcher::Subscribe(EventId::MainTankAppeared, On<&InterfaceModuleBase::Show>(this));
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, On<&Self::OnStatTableChangeVisibility>(this));
    _input->onSourcesUpdate.Add(On<&Self::FeedButton>(this));
    if (_conditionHelper) _conditionHelper->SetState(BattleGUI::IsTargetPlatformForShowingJoysticks() ? 1 : 0);
    for (const auto& element : _objectsToChangeAlpha) element->SetAlpha(_idleAlpha);
}

ui::Rect Module_TurretRotationIndicator::Coord() const { return ScreenRect(*_sprTurret); }

void Module_TurretRotationIndicator::OnFrame() {
    const VehicleController* own = BattleController::MyVehicle();
    if (!own) return;
    const auto* weapon = own->FindPart<TurretController>();
    // A unit without such a weapon, or whose weapon has no turret object, counts as not turned, so
    // the indicator fades out or stays idle.
    const SceneObject* turret = weapon ? weapon->Turret() : nullptr;
    if (turret) TurnOnScreen(*_sprTurret, -turret->Angles().y);
    // With the default limit of 4, an angle of 5 counts as turned and one of exactly 4 does not.
    Fade(turret && Angle(turret->Forward(), own->Owner().Forward()) > _permissibleDeviation, float(Time().delta));
}

// Changes the state at most once per call and then acts on the new one. With the default values,
// the fade in takes about a third of a second, the wait 2 seconds after the turret is straight
// again, and the fade out one second.
void Module_TurretRotationIndicator::Fade(bool isTurned, float seconds) {
    using enum AlphaState;
    // A turret that is turned during a fade out starts the fade in from the alpha reached so far,
    // without a jump. A fade in is not broken off: it runs to full alpha even if the turret comes
    // straight back.
    if (isTurned && (_state == Idle || _state == FadeOut)) _state = FadeIn;
    else if (_state == FadeIn && _curAlpha >= 1) _state = Wait;
    else if (_state == Wait && _counter >= _waitingTime) _state = FadeOut;
    else if (_state == FadeOut && _curAlpha <= 0) _state = Idle;

    // Any turning during the wait sets the counter back to 0, so only an unbroken time counts. It
    // is also 0 outside of Wait, which makes each wait start afresh.
    _counter = _state == Wait && !isTurned ? _counter + seconds : 0;
    if (_state == FadeIn) SetAlpha(_curAlpha + seconds * _speedOfRisingAlfa);
    if (_state == FadeOut) SetAlpha(_curAlpha - seconds * _speedOfFallingAlfa);
}

void Module_TurretRotationIndicator::SetAlpha(float alpha) {
    // A long frame can overshoot: 0.95 plus 0.05 seconds at a speed of 3 would be 1.1. Clamped to
    // 1, the later fade out does not begin too high.
    _curAlpha = Clamp01(alpha);
    for (const auto& element : _objectsToChangeAlpha) element->SetAlpha(_curAlpha);
}

void Module_TurretRotationIndicator::OnWrapperStateChanged(Ref<StateEventSender> /*sender*/, bool isShown) {
    // This has to come before _isButton changes, because FeedButton sends nothing once it is
    // false.
    if (_isButton) FeedButton();  // lets go of a press that the hiding has ended
    // The setting is read only here, so switching it takes effect at the next change of
    // visibility.
    _isButton = isShown && DeviceSettings::TURRET_BUTTON.IsOn();
}

// Sends both the pressed and the released state, so that letting go is reported too. A press
// counts only while the item is active in the scene. Without a touch controller nothing is sent.
void Module_TurretRotationIndicator::FeedButton() const {
    CustomController* controller = _isButton ? Novaru::Input::TouchController() : nullptr;
    if (controller) controller->SetButton("Center Turret", _uiitem->IsPressed() && _uiitem->Owner().IsActiveInScene());
}
