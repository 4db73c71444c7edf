#pragma once
#include "engine/interface/Ui.h"

/// A text box that grows with its text up to a height limit, beyond which the text scrolls.
class ScrollingText : public engine::Component {
public:
    /// Replaces the text and scrolls to its first line.
    void SetText(std::string text);

private:
    engine::Ref<ui::TextMesh> _label;
    engine::Ref<ui::ScrollArea> _area;
    engine::Ref<engine::SceneObject> _bar;
    float _tallest = 600;
};
