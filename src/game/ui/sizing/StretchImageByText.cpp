#include "game/ui/sizing/StretchImageByText.h"

#include "game/common/logging/Log.h"
#include "game/common/logging/legacy/DT.h"
#include "platform/Build.h"

COMPONENT(StretchImageByText, _sprite, _addToTextLength, _addToTextHeight, _dontStretchHeight);

using Novaru::Core::Analysis::Log;

void StretchImageByText::OnWake() {
    _textMesh = Owner().Get<ui::TextMesh>();
    if (!_sprite) FindFrame();
    if (!_textMesh) return;
    if (_sprite && platform::Build().isDebug) CheckAnchors();
    _textMesh->onChange.Add(engine::On<&StretchImageByText::StretchImage>(this));
}

void StretchImageByText::FindFrame() {
    auto sprites = Owner().GetAllBelow<ui::Sprite>(engine::Inactive::Too);
    if (auto sliced = std::ranges::find_if(sprites, &ui::Sprite::IsSliced); sliced != sprites.end()) {
        _sprite = *sliced;
        return;
    }
    std::string names = Name();
    const engine::SceneObject* above = Owner().Parent();
    for (int level = 0; above && level < 2; ++level, above = above->Parent()) names += " " + above->Name();
    Log::Error(this, names, {.color = "#F08080"});
}

void StretchImageByText::CheckAnchors() const {
    engine::Align text = Owner().Place().align, frame = _sprite->Owner().Place().align;
    if (text == frame) return;
    DT::LogError(
        "You must setup the same anchor on the text and frame! Cur values: text.anchor = {0}, frame.anchor = {1}", text,
        frame);
}

void StretchImageByText::StretchImage() {
    auto path = [this] { return Owner().FullPath(); };
    if (!_textMesh) return DT::LogError("Object {0}. TextMesh not found on this object! ", path());
    if (!_sprite) return DT::LogError("Label {0}. Image to stretch not found! ", path());
    if (!Owner().IsActive()) return;
    _sprite->Owner().SetActive(!_textMesh->Text().empty());
    Fit(_sprite->Owner());
}

void StretchImageByText::Fit(engine::SceneObject& frame) const {
    glm::vec2 scale = glm::abs(glm::vec2(frame.Scale()));
    if (engine::Approximately(scale.x, 0) || engine::Approximately(scale.y, 0)) {
        frame.SetSize({0, 0});
        DT::LogError("StretchImageByText. Some scale is 0 in object {0}. Hiding frame...", frame.FullPath());
        return;
    }
    glm::vec2 text = ui::RectOf(Owner(), frame.Parent()).Size() / scale;
    frame.SetSize({_addToTextLength + text.x, _dontStretchHeight ? frame.Size().y : _addToTextHeight + text.y});
}
