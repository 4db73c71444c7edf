#pragma once
#include "engine/Engine.h"

/// Mirrors the on-screen controls for a left-handed player.
class SwapControls : public engine::Component {
public:
    /// Moves the objects to the other side of the screen's middle.
    void Swap() const;
    /// Turns the objects over, so that their pictures are mirrored.
    void Rotate() const;

private:
    std::vector<engine::Ref<engine::SceneObject>> _objectsToSwap, _objectsToRotate;
    engine::Ref<engine::SceneObject> _anchorMiddleCenter;
};
