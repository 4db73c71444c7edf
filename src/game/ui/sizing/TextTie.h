#pragma once
#include "engine/interface/TextMesh.h"

/// Keeps an object at its distance from one end of a label when the label gets another text.
class TextTie : public engine::Component {
public:
    NAMED_ENUM_MEMBER(Location, int, LeftCenter, RightCenter)

    /// A failure is only logged.
    void SetText(std::string text);
    /// Unless another is set, the label of its own object.
    ui::TextMesh& TextMesh();

private:
    glm::vec3 TiePosition();

    engine::Ref<engine::SceneObject> _tiedObject;
    Location _location = Location::LeftCenter;
    engine::OptionalRef<ui::TextMesh> _textMesh;
};
