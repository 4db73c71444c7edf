/*
 * Passes colour, text and size through to a sprite or label, and picks the wrapper that suits an
 * object. Calls on a wrapper whose target reference is null do nothing or return defaults.
 */
#include "game/ui/elements/ActivationScripts.h"

void ActivationScriptSprite::SetColor(const ui::Color& color) {
    if (_sprite) _sprite->SetColor(color);
}

void ActivationScriptSprite::SetText(const std::string& text) {
    // An empty text keeps the current image.
    if (_sprite && !text.empty()) _sprite->SetImage(text);
}

// Reading the size of an unsliced sprite also logs an error, through CheckSliced, and yields 1 on
// each axis.
glm::vec3 ActivationScriptSprite::GetSize() const { return CheckSliced() ? glm::vec3(go->Size(), 1) : glm::vec3(1); }

void ActivationScriptSprite::SetSize(const glm::vec3& size) {
    if (CheckSliced()) go->SetSize(size);
}

bool ActivationScriptSprite::CheckSliced() const {
    if (!_sprite) return false;
    if (_sprite->IsSliced()) return true;
    engine::LogError("Unsupported Sprite Type! You must assign needed action to {0}.",
                     engine::NameOfType<ui::Sprite>());
    return false;
}

void ActivationScriptTextLabel::SetColor(const ui::Color& color) {
    if (_textMesh) _textMesh->SetColor(color);
}

void ActivationScriptTextLabel::SetText(const std::string& text) {
    if (_textMesh) _textMesh->SetText(text);
}

std::unique_ptr<InterfaceElementBase> MiscToolsCommon::GetSceneObjectInterfaceElement(engine::SceneObject& object) {
    // The label is tried first, so on an object with both, text and colour go to the label and the
    // sprite stays untouched.
    if (auto* label = object.Get<ui::TextMesh>()) return std::make_unique<ActivationScriptTextLabel>(*label);
    if (auto* sprite = object.Get<ui::Sprite>()) return std::make_unique<ActivationScriptSprite>(*sprite);
    return std::make_unique<ActivationScriptTransform>(object);
}
