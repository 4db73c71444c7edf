#include "engine/interface/controls/TextInput.h"

#include "engine/interface/controls/SecretInput.h"
#include "engine/text/Strings.h"

COMPONENT(ui::TextInput, _label, _hint, _caret, _selection, _rim, _text, _longest, _change, _submit);
COMPONENT(ui::SecretInput);

namespace ui {

/// What the field's label shows for a text.
static std::string Shown(const TextInput& field, std::string_view text) {
    if (!field.Owner().Get<SecretInput>()) return WithoutCodes(text);
    return engine::FromCharacters(std::u32string(engine::ToCharacters(text).size(), U'•'));
}

static bool IsPrintable(char32_t character) {
    const bool isControl = character < U' ' || (character >= 0x7F && character < 0xA0);
    return !isControl && character != U'\uFFFD';
}

void TextInput::SetText(std::string_view text) {
    if (_longest > 0) text = engine::FirstCharacters(text, _longest);
    if (text != _text) Change(text, engine::ToCharacters(text).size());
}

void TextInput::Change(std::string_view text, std::size_t caret) {
    if (text == _text) return MoveCaret(caret);
    _text = text;
    MoveCaret(caret);
    _change(*this);
    onChange.Raise(this);
}

void TextInput::SetEnabled(bool enabled) {
    TouchItem::SetEnabled(enabled);
    OnFocus(_hasFocus);
}

void TextInput::OnType(std::string_view text) {
    std::u32string typed = engine::ToCharacters(text);
    std::erase_if(typed,
                  [this](char32_t character) { return !IsPrintable(character) || !_label->Font().Has(character); });
    if (!typed.empty()) Replace(_caretIndex, _caretIndex, std::move(typed));
}

void TextInput::OnSubmit() {
    _submit(*this);
    onSubmit.Raise(this);
}

void TextInput::OnEdit(EditKey key) {
    const std::size_t previous = _caretIndex > 0 ? _caretIndex - 1 : 0, next = std::min(_caretIndex + 1, Length());
    switch (key) {
        case EditKey::Left: return MoveCaret(_isAllSelected ? 0 : previous);
        case EditKey::Right: return MoveCaret(next);
        case EditKey::Home: return MoveCaret(0);
        case EditKey::End: return MoveCaret(Length());
        case EditKey::Backspace: return Replace(previous, _caretIndex, {});
        case EditKey::Delete: return Replace(_caretIndex, next, {});
        case EditKey::SelectAll:
            _caretIndex = Length();
            _isAllSelected = !_text.empty();
            return Show();
    }
}

/// A full field cuts what is inserted, never the text behind the caret.
void TextInput::Replace(std::size_t begin, std::size_t end, std::u32string inserted) {
    std::u32string characters = engine::ToCharacters(_text);
    if (_isAllSelected) {
        begin = 0;
        end = characters.size();
    }
    characters.erase(begin, end - begin);
    if (_longest > 0) inserted = inserted.substr(0, std::size_t(std::max(_longest - int(characters.size()), 0)));
    characters.insert(begin, inserted);
    Change(engine::FromCharacters(characters), begin + inserted.size());
}

void TextInput::MoveCaret(std::size_t index) {
    _caretIndex = index;
    _isAllSelected = false;
    Show();
}

/// Puts the caret into the gap nearest to the tap.
void TextInput::OnClicked() {
    const float x = _label->Owner().ToLocal(glm::vec3(Touch(), 0)).x + _label->Owner().Size().x / 2;
    std::size_t index = Length();
    while (index > 0 && x < (WidthOfFirst(index - 1) + WidthOfFirst(index)) / 2) --index;
    MoveCaret(index);
}

std::size_t TextInput::Length() const { return engine::ToCharacters(_text).size(); }

float TextInput::WidthOfFirst(std::size_t characters) const {
    return _label->Measure(Shown(*this, engine::FirstCharacters(_text, characters))).x;
}

void TextInput::OnFocus(bool hasFocus) {
    _hasFocus = hasFocus && IsEnabled();
    MoveCaret(Length());
}

void TextInput::Show() {
    _label->SetText(Shown(*this, _text));
    _hint->Owner().SetActive(_text.empty() && !_hasFocus);
    _label->SetColor(Color(IsEnabled() ? "paper" : "faint"));
    _caret->SetActive(_hasFocus);
    _caret->SetPosition({WidthOfFirst(_caretIndex), 0, 0});
    if (_selection) _selection->SetActive(_isAllSelected);
    if (_rim) _rim->SetColor(Color(RimColor()));
}

std::string_view TextInput::RimColor() const {
    if (!IsEnabled()) return "disabled";
    return _hasFocus ? "action" : "edge";
}

}  // namespace ui
