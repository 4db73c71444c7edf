#pragma once
#include "engine/Engine.h"
#include "game/features/settings/layout/ButtonSettingsJSON.h"

class InterfaceAreaController;
class SwapControls;
namespace ui {
class Interface;
}

/// The editor in which the player moves and resizes copies of the battle's buttons. It is a page in the hangar and a
/// window in a battle, where the real buttons take the places of the copies.
class BattleInterfaceSetting : public engine::Component {
public:
    enum class ButtonState { Idle, Move, Scaling };
    /// In the order of `ButtonSettingsJSON::BUTTONS`.
    using Buttons = std::vector<engine::Ref<engine::SceneObject>>;

    static constexpr float MIN_SIZE = .5f, MAX_SIZE = 2;
    static inline engine::Ref<BattleInterfaceSetting> Instance;
    /// Raised when the layout was saved, or fitted to a new shape of the screen.
    static inline engine::PerRun<engine::Event<>> OnChangeSettings;

    /// Whether the player is moving buttons, in the hangar or in a battle.
    static bool IsArranging();
    /// The copies that this game uses.
    std::span<const engine::Ref<engine::SceneObject>> UsedButtons() const;
    /// Shows the stored layout, and so discards what was not saved.
    void Enable();
    void Show();
    void Hide();
    void HideWithSave();
    /// Shows the designed layout without storing it.
    void ResetSettings();
    /// Exchanges the left hand's controls with the right hand's, unless one would then lie in a red zone.
    void SwapHands();

    // ---- the selected button
    engine::SceneObject* CurTransform() const { return _curTransform.Get(); }
    void SetCurTransform(engine::SceneObject& button);
    void ResetCurTransform();
    /// Whether the button may be dropped where it is.
    bool CanLieHere(const engine::SceneObject& button) const;
    /// If the button lies in a red zone, restores the place and size that it had when it was selected.
    void CorrectPosition();
    void OnBtnUpScaleClick() { Scale(_scaleStep); }
    void OnBtnDownScaleClick() { Scale(-_scaleStep); }

    ButtonState curState = ButtonState::Idle;

protected:
    void OnWake() override;

private:
    void SaveSettings(bool isDefault) const;
    void UpdateSettings(const ButtonSettingsJSON& layout);
    void Scale(float step);
    void Resize(engine::SceneObject& button, const glm::vec2& scale) const;
    void KeepOnScreen(engine::SceneObject& button) const;
    void OnScreenResized();

    engine::Inject<ui::Interface> _interface;
    engine::Inject<engine::Preferences> _preferences;
    engine::Ref<engine::SceneObject> _wrapper, _fireBtn, _punch;
    engine::Ref<InterfaceAreaController> _iac;
    engine::Ref<SwapControls> _swapControls;
    Buttons _buttons;
    std::vector<engine::Ref<engine::SceneObject>> _interfaceElements;  // hidden while the editor is shown
    float _scaleStep = .1f;

    engine::Ref<engine::SceneObject> _curTransform;
    glm::vec3 _normalScale{1}, _normalPosition{0};
};
