#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

/// Uniform access to the colour and text of a label, sprite or other interface object.
class InterfaceElement {
public:
    virtual ~InterfaceElement() = default;
    virtual ui::Color GetColor() const = 0;
    virtual void SetColor(const ui::Color& color) = 0;
    virtual std::string GetText() const = 0;
    virtual void SetText(const std::string& text) = 0;
};

/// The base of the wrappers of interface objects. By default an element is white, has no text, and ignores changes.
class InterfaceElementBase : public InterfaceElement {
public:
    explicit InterfaceElementBase(engine::SceneObject& object) : go(&object) {}
    ui::Color GetColor() const override { return {}; }
    void SetColor(const ui::Color&) override {}
    std::string GetText() const override { return {}; }
    void SetText(const std::string&) override {}
    virtual glm::vec3 GetSize() const { return glm::vec3(1); }
    virtual void SetSize(const glm::vec3&) {}

    engine::Ref<engine::SceneObject> go;
};
