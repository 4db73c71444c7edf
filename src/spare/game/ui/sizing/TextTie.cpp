#include "game/ui/sizing/TextTie.h"

#include "game/common/logging/legacy/DT.h"

COMPONENT(TextTie, _tiedObject, _location, _textMesh);

ui::TextMesh& TextTie::TextMesh() {
    if (!_textMesh) _textMesh = Owner().Get<ui::TextMesh>();
    return *_textMesh;
}

void TextTie::SetText(std::string text) {
    try {
        glm::vec3 offset = _tiedObject->WorldPosition() - TiePosition();
        TextMesh().SetText(std::move(text));
        _tiedObject->SetWorldPosition(TiePosition() + offset);
    } catch (const std::exception& failure) {
        DT::LogError("Exception in TextTie.SetText()\nMessage = {0}\nStackTrace = {1}", failure.what(),
                     Owner().FullPath());
    }
}

glm::vec3 TextTie::TiePosition() {
    const engine::SceneObject& label = TextMesh().Owner();
    ui::Rect rect = ui::RectOf(label);
    return {_location == Location::LeftCenter ? rect.min.x : rect.max.x, rect.Middle().y, label.WorldPosition().z};
}
