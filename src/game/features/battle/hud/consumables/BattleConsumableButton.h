#pragma once

#include "engine/interface/Ui.h"

class ActivatedUpDownButton;
class BattleConsumable;
class HintManager;
class ProgressBar;

/// The button of one consumable in battle: its icon, how many are left, and its cooldown.
class BattleConsumableButton : public engine::Component {
public:
    enum class ButtonState { Active, Reloading, Disabled };

    /// Binds it to the own unit's consumable of that id; a negative id, or one that the unit lacks, empties it.
    void Init(int id);
    bool IsEmpty() const { return _id < 0; }
    ButtonState State() const { return _state; }
    void SetState(ButtonState state);
    /// Shows whether its consumable is ready.
    void RespawnCooldown();

    /// A click uses the consumable only while the cursor is free.
    void OnClick();
    void ActivateThisButtonWithoutMouse();

protected:
    void OnFrame() override;

private:
    /// Null for an empty button, and once the own unit is gone.
    BattleConsumable* Data() const;

    engine::Ref<engine::SceneObject> _countWrapper;
    engine::Ref<ui::TextMesh> _lblCount;
    engine::Ref<ui::Sprite> _sprite;
    engine::Ref<ActivatedUpDownButton> _activatedScript;
    engine::Ref<ProgressBar> _bar;
    engine::OptionalRef<HintManager> _hintManager;
    int _id = -1;
    ButtonState _state = ButtonState::Disabled;
};
