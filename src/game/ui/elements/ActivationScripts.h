#pragma once
#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/ui/elements/InterfaceElementBase.h"

/// Wraps a sprite as an interface element: the text is its image's name, and only a sliced sprite has a size.
class ActivationScriptSprite final : public InterfaceElementBase {
public:
    explicit ActivationScriptSprite(ui::Sprite& sprite) : InterfaceElementBase(sprite.Owner()), _sprite(&sprite) {}
    ui::Color GetColor() const override { return _sprite ? _sprite->Color() : ui::Color(); }
    void SetColor(const ui::Color& color) override;
    std::string GetText() const override { return _sprite ? _sprite->ImageName() : ""; }
    void SetText(const std::string& text) override;
    glm::vec3 GetSize() const override;
    void SetSize(const glm::vec3& size) override;

private:
    bool CheckSliced() const;

    engine::Ref<ui::Sprite> _sprite;
};

/// Wraps a label as an interface element.
class ActivationScriptTextLabel final : public InterfaceElementBase {
public:
    explicit ActivationScriptTextLabel(ui::TextMesh& label) : InterfaceElementBase(label.Owner()), _textMesh(&label) {}
    ui::Color GetColor() const override { return _textMesh ? _textMesh->Color() : ui::Color(); }
    void SetColor(const ui::Color& color) override;
    std::string GetText() const override { return _textMesh ? _textMesh->Text() : ""; }
    void SetText(const std::string& text) override;

private:
    engine::Ref<ui::TextMesh> _textMesh;
};

/// Wraps an object that draws nothing as an interface element, which can only be moved.
class ActivationScriptTransform final : public InterfaceElementBase {
public:
    using InterfaceElementBase::InterfaceElementBase;
};

namespace MiscToolsCommon {
/// Wraps the object's label if it has one, otherwise its sprite, otherwise the bare object.
std::unique_ptr<InterfaceElementBase> GetSceneObjectInterfaceElement(engine::SceneObject& object);
}  // namespace MiscToolsCommon

namespace InterfaceExtensions {
using Sprite = ActivationScriptSprite;
using TextMesh = ActivationScriptTextLabel;
}  // namespace InterfaceExtensions
