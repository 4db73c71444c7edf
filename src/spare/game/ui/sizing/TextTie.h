#pragma once
#include "engine/interface/TextMesh.h"

/// Keeps an object at a fixed distance from one end of a label when the label's text changes.
class TextTie : public engine::Component {
public:
    NAMED_ENUM_MEMBER(Location, int, LeftCenter, RightCenter)

    /// Sets the label's text and moves the tied object. A failure is logged, not thrown.
    void SetText(std::string text);
    /// The label that was set, otherwise the one on this object.
    ui::TextMesh& TextMesh();

private:
    glm::vec3 TiePosition();

    engine::Ref<engine::SceneObject> _tiedObject;
    Location _location = Location::LeftCenter;
    engine::OptionalRef<ui::TextMesh> _textMesh;
};
