#pragma once
#include "engine/Engine.h"

/// An item that an items panel makes from a template and places.
class ScrollableItem : public engine::Component {
public:
    virtual glm::vec2 Size() const = 0;
    virtual void Initialize(engine::Arguments parameters) = 0;
    virtual void DestroySelf() {}
    virtual void SetPosition(const glm::vec3& position) { Owner().SetPosition(position); }
};
