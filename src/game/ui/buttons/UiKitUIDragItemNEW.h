#pragma once
#include "engine/interface/controls/UpDownButton.h"

/// Moves an object with the finger that holds its item: the point that was grabbed stays under the finger.
class UiKitUIDragItemNEW : public ui::ItemControl {
public:
    bool IsDragging() const { return _isBtnActive; }
    /// Ends the drag; the object stays where it is until the next press.
    void LetGo() { _isBtnActive = false; }

protected:
    void OnDisabled() override { LetGo(); }
    void OnDown() override;
    void OnMove() override;
    void OnRelease() override { LetGo(); }

private:
    engine::SceneObject& Target() const { return _targetTransform ? *_targetTransform : Owner(); }

    engine::OptionalRef<engine::SceneObject> _targetTransform;  // the dragged object; defaults to the owner
    glm::vec2 _offset{0};
    bool _isBtnActive = false;
};
