#pragma once
#include "game/ui/lists/ScrollableItem.h"

/// An item as large as its object, whose name label shows its first parameter.
class SampleLot : public ScrollableItem {
public:
    glm::vec2 Size() const override { return Owner().Size(); }
    void Initialize(engine::Arguments parameters) override;
};
