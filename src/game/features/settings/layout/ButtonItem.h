#pragma once
#include "engine/interface/Ui.h"

class BattleInterfaceSetting;
class UiKitUIDragItemNEW;

/// A button in the layout editor: a press selects it, and the finger drags it.
class ButtonItem : public ui::ItemControl {
public:
    void ButDown();
    void ButUp();
    /// Shows it as selected, and in red where it cannot be dropped.
    void ActivateButton();
    /// Shows it as not selected, and takes it from the finger that may still drag it.
    void UnactivateButton();

protected:
    void OnDown() override { ButDown(); }
    void OnMove() override;
    void OnRelease() override { ButUp(); }

private:
    BattleInterfaceSetting& Editor() const;

    engine::Ref<UiKitUIDragItemNEW> _dragitem;
    engine::Ref<ui::Sprite> _sprite;
};
