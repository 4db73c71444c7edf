#pragma once
#include "engine/interface/controls/TouchItem.h"

namespace ui {

/// Gives the touch item of its object a look or a behaviour, and follows its events while it is enabled.
class ItemControl : public engine::Component {
public:
    /// None if the object has none.
    TouchItem* Item() const { return Owner().Get<TouchItem>(); }

protected:
    void OnEnabled() override;
    virtual void OnDown() {}
    virtual void OnMove() {}
    virtual void OnUp() {}
    virtual void OnRelease() {}
};

/// Shows one object while its item is pressed, and another while it is not.
class UpDownButton : public ItemControl {
protected:
    void OnEnabled() override;
    void OnDown() override { ShowDown(true); }
    void OnUp() override { ShowDown(false); }

    engine::OptionalRef<engine::SceneObject> _upState, _downState;

private:
    void ShowDown(bool isDown);
};

}  // namespace ui
