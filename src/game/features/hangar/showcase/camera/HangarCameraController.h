#pragma once
#include "engine/interface/Rect.h"
#include "game/common/exchange/Services.h"
#include "game/features/hangar/showcase/camera/HangarCamStates.h"

namespace engine {
class Input;
class Screen;
}  // namespace engine
namespace Novaru::Global::Messages {
struct PageChangedMessage;
}

/// Sits on the wrapper, the point that the hangar's camera hangs on and looks at. It turns the shown item by the
/// player's swipes, and frames the weapon stand while the weapon shop is open.
class HangarCameraController : public engine::Component {
public:
    static inline engine::Ref<HangarCameraController> Instance;

    /// Whether the active page leaves the showcase in view.
    bool CanMoveOnTouch() const;
    /// Flies to the module that the player has clicked, if the model in view has a look point for it.
    void OnModuleClicked(Novaru::Core::UnitsData::Common::ModuleType moduleInView);
    /// Does nothing while the current state must not be left.
    void SetState(HangarCamState& state);
    const HangarCamState& CurrentCamState() const { return *_currentCamState; }

    // ---- for the states
    engine::SceneObject& Cam() const { return *_cam; }
    const HangarCamModuleApproachingState::Limits& ApproachLimits() const { return _approach; }
    /// Enters the idle state that suits the active page.
    void BecomeIdle();
    void ReadSwipe();
    void EaseSpeed();
    void TurnItem() const;

    HangarCamIdleState idleState{*this};
    HangarCamIdleWithoutControlState idleWithoutControlState{*this};
    HangarCamModuleApproachingState moduleApproachingState{*this};
    HangarCamShowingModuleState showingModuleState{*this};
    HangarCamMovingBackState movingBackState{*this};

protected:
    void OnWake() override;
    void OnFrame() override { _currentCamState->Move(); }

private:
    /// What the weapon shop's framing has moved, and from where.
    struct SavedFraming {
        engine::Ref<engine::SceneObject> soldier;
        glm::vec3 soldierPosition, camPosition;
        engine::Placement wrapper;
    };

    void OnHangarStarted();
    void OnPageChanged(const Novaru::Global::Messages::PageChangedMessage& message);
    void OnUnitShown();
    void UpdateTouchableArea();
    void StartWeaponShopFraming();
    void EndWeaponShopFraming();
    void RestartSpin();
    float DefaultSpeed() const { return _saved ? _defaultRotationInWeaponShop : _defaultRotationSpeed; }

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Inject<engine::Input> _input;
    engine::Inject<engine::Screen> _screen;

    engine::Ref<engine::SceneObject> _cam, _weaponsPoint;
    std::string _topPanel;  // the name of an object of the hangar's interface
    int _swipeSpeedQualifier = 3;
    float _defaultRotationSpeed = 0, _defaultRotationInWeaponShop = -25;  // degrees a second
    float _setShopWeaponAngle = 90;
    glm::vec3 _weaponShopCamPos{0, 0, 1.2f};
    HangarCamModuleApproachingState::Limits _approach;

    HangarCamState* _currentCamState = &idleState;
    ui::Rect _touchableArea;  // in the interface's units
    float _idleRotationSpeed = 0, _rotationSpeed = 0;
    std::optional<SavedFraming> _saved;  // only while the weapon shop is open
};
