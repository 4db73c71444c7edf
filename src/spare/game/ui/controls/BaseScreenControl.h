#pragma once
#include "engine/Engine.h"
#include "engine/interface/Sprite.h"
#include "engine/interface/controls/TouchItem.h"

namespace engine {
class Screen;
}

namespace Novaru::ScreenControls {

/// A control on the screen that can be pressed, and that the game can make unusable for a while.
class BaseScreenControl : public engine::Component {
public:
    /// Raised when the control becomes usable or unusable, with the new state.
    engine::Event<engine::Ref<BaseScreenControl>, bool> StateChangedAction;

    void Activate();
    void Deactivate();
    /// Whether the control is usable: switched on by the game, and enabled.
    bool IsActive() const { return _isActive && _isEnabled; }
    void SetIsActive(bool isActive);
    bool IsEnabled() const { return _isEnabled; }
    void SetIsEnabled(bool isEnabled);
    bool IsPressed() const { return _uiItem && _uiItem->IsPressed(); }
    /// The touch area in pixels: the sprite's rectangle plus a margin.
    const ui::Rect& Area() const { return _area; }

protected:
    void OnEnabled() override;
    void OnDisabled() override { Disabled(); }
    void OnDestroyed() override { Destroyed(); }

    virtual void Init();
    virtual void Destroyed();
    virtual void Enabled();
    virtual void Disabled();
    virtual void OnStateChanged();
    virtual void OnDown() { Log("OnDown"); }
    virtual void OnUp() { Log("OnUp"); }
    virtual void OnClick() { Log("OnClick"); }
    virtual void OnRelease() { Log("OnRelease"); }
    virtual void Log(std::string_view message) const;
    void CalcArea();

    engine::OptionalRef<ui::TouchItem> _uiItem;
    engine::OptionalRef<ui::Sprite> _controlSprite;

private:
    engine::Inject<engine::Screen> _screen;
    float _areaExtendQualifier = .07f;
    ui::Color _colorNormalState, _colorDisabledState;
    ui::Rect _area;
    bool _isDebugEnabled = true, _isInitialized = false, _isEnabled = false, _isActive = true;
};

}  // namespace Novaru::ScreenControls
