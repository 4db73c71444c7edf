#pragma once
#include "engine/interface/controls/UpDownButton.h"

/// A button with an activated and a deactivated look. A deactivated button ignores clicks unless `alwaysActiveUIItem`
/// is set.
class ActivatedUpDownButton : public ui::UpDownButton {
public:
    bool Activated() const { return _isActivated; }
    /// Switches between the two looks. Before the button has woken, the value is only stored.
    void SetActivated(bool activated);

protected:
    void OnWake() override;
    virtual void UseActivation(bool fromAwake = false);

private:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    engine::OptionalRef<engine::SceneObject> _activatedGO, _disactivatedGO;
    Objects _activatedObjects, _disactivatedObjects, _objectsToChangeAlpha, _objectsToHide;
    float _activeAlpha = 1, _inactiveAlpha = .6f;
    bool _alwaysActiveUIItem = false;
    bool _isInited = false, _isActivated = true;
};
