#pragma once
#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/TouchItem.h"

namespace ui {

/// Takes the keys while it has the focus. Its objects "label", "hint", "caret", "selection" and "rim" show its
/// state. Typed or pasted characters that no font can draw are refused.
class TextInput : public TouchItem {
public:
    TextInput() { _guard = Guarding::Off; }
    const std::string& Text() const { return _text; }
    /// Cut to the greatest length, on whole letters. Only a new text raises the event, whose handler may set another.
    void SetText(std::string_view text);
    void SetHint(std::string hint) { _hint->SetText(std::move(hint)); }
    void SetEnabled(bool enabled) override;
    bool HasFocus() const { return _hasFocus; }
    engine::Event<engine::Ref<TextInput>> onChange, onSubmit;

protected:
    void OnInjected() override { Show(); }
    void OnClicked() override;
    void OnFocus(bool hasFocus) override;
    bool TakesKeys() const override { return _hasFocus; }
    void OnType(std::string_view text) override;
    void OnEdit(EditKey key) override;
    void OnSubmit() override;

private:
    void Change(std::string_view text, std::size_t caret);
    /// Replaces the characters from `begin` up to `end`, or all of them while they are selected.
    void Replace(std::size_t begin, std::size_t end, std::u32string inserted);
    void MoveCaret(std::size_t index);
    std::size_t Length() const;
    float WidthOfFirst(std::size_t characters) const;
    void Show();
    std::string_view RimColor() const;

    engine::HandlerField _change, _submit;
    engine::Ref<TextMesh> _label, _hint;
    engine::Ref<engine::SceneObject> _caret;
    engine::OptionalRef<engine::SceneObject> _selection;
    engine::OptionalRef<Sprite> _rim;
    std::string _text;
    int _longest = 0;             // in letters; 0: any length
    std::size_t _caretIndex = 0;  // the number of characters before the caret
    bool _hasFocus = false, _isAllSelected = false;
};

}  // namespace ui
