#pragma once
#include "engine/interface/Ui.h"

/// A text of any length: its object is as high as the text up to a limit, beyond which the text scrolls.
class ScrollingText : public engine::Component {
public:
    /// Shows it from its first line.
    void SetText(std::string text);

private:
    engine::Ref<ui::TextMesh> _label;
    engine::Ref<ui::ScrollArea> _area;
    engine::Ref<engine::SceneObject> _bar;
    float _tallest = 600;
};
