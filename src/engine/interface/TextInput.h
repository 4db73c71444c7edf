#pragma once
#include "engine/interface/TextMesh.h"
#include "engine/interface/TouchItem.h"

namespace ui {

/// Takes the keys while it has the focus. Its objects "label", "hint" and "caret" show how it stands.
class TextInput : public TouchItem {
public:
    const std::string& Text() const { return _text; }
    /// Cut to the greatest length, on whole letters. Only a new text raises the event, whose handler may set another.
    void SetText(std::string_view text);
    void SetHint(std::string hint) { _hint->SetText(std::move(hint)); }
    bool HasFocus() const { return _hasFocus; }
    engine::Event<engine::Ref<TextInput>> onChange;

protected:
    void OnInjected() override { Show(); }
    void OnFocus(bool hasFocus) override;
    void OnType(std::string_view text) override { SetText(_text + std::string(text)); }
    void OnErase() override;

private:
    void Show();

    engine::HandlerField _change;
    engine::Ref<TextMesh> _label, _hint;
    engine::Ref<engine::SceneObject> _caret;
    std::string _text;
    int _longest = 0;  // in letters; 0: any length
    bool _hasFocus = false;
};

}  // namespace ui
