#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

/// Uniform access to the colour, text and size of a label, sprite or other interface object. By default an element is
/// white, has no text, and ignores changes.
class InterfaceElementBase {
public:
    explicit InterfaceElementBase(engine::SceneObject& object) : go(&object) {}
    virtual ~InterfaceElementBase() = default;
    virtual ui::Color GetColor() const { return {}; }
    virtual void SetColor(const ui::Color&) {}
    virtual std::string GetText() const { return {}; }
    virtual void SetText(const std::string&) {}
    virtual glm::vec3 GetSize() const { return glm::vec3(1); }
    virtual void SetSize(const glm::vec3&) {}

    engine::Ref<engine::SceneObject> go;
};
using InterfaceElement = InterfaceElementBase;
