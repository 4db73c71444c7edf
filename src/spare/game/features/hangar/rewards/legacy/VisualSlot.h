#pragma once
#include "engine/Engine.h"
#include "engine/tweens/Tween.h"

/// A slot machine that only looks like one: its three drums always stop on the same faces.
class VisualSlot : public engine::Component {
public:
    /// The drums' faces by their angle around the x axis, in degrees.
    static constexpr std::pair<float, std::string_view> SLOTS_POSITION[] = {
        {0, "grape"},   {40, "cherry"}, {85, "bar"},    {120, "watermelon"}, {166, "star"},
        {200, "seven"}, {240, "plum"},  {280, "lemon"}, {323, "orange"}};

    /// Pulls the handle.
    void OnClick();
    void RotateWheels();
    void ReverseHandle();
    /// Stops the left drum where it stands, and the others at their goals.
    void StopWheels();
    void GoToEndPosition();
    void ResetProgress() { _inProcces = false; }

private:
    engine::Ref<engine::SceneObject> _handle, _wheelLeft, _wheelRight, _wheelCenter;
    engine::Tween _left, _right, _center;
    bool _inProcces = false;
};
