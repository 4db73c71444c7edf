#pragma once
#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/TouchItem.h"

namespace ui {

/// Takes the keys while it has the focus. Its objects "label", "hint", "caret", "rim" and "reason" show how it stands.
class TextInput : public TouchItem {
public:
    const std::string& Text() const { return _text; }
    /// Cut to the greatest length, on whole letters. Only a new text raises the event, whose handler may set another.
    void SetText(std::string_view text);
    void SetHint(std::string hint) { _hint->SetText(std::move(hint)); }
    /// Why the text will not do; empty if it will. The next change takes it back.
    void SetError(std::string error);
    void SetEnabled(bool enabled) override;
    bool HasFocus() const { return _hasFocus; }
    engine::Event<engine::Ref<TextInput>> onChange, onSubmit;

protected:
    void OnInjected() override { Show(); }
    void OnFocus(bool hasFocus) override;
    void OnType(std::string_view text) override;
    void OnErase() override;
    void OnSubmit() override;

private:
    void Show();
    std::string_view RimColor() const;

    engine::HandlerField _change, _submit;
    engine::Ref<TextMesh> _label, _hint;
    engine::Ref<engine::SceneObject> _caret;
    engine::OptionalRef<Sprite> _rim;
    engine::OptionalRef<TextMesh> _reason;
    std::string _text, _error;
    int _longest = 0;  // in letters; 0: any length
    bool _hasFocus = false;
};

}  // namespace ui
