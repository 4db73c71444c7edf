#include "engine/interface/controls/TextInput.h"

#include "engine/text/Strings.h"

COMPONENT(ui::TextInput, _label, _hint, _caret, _rim, _reason, _text, _error, _longest, _change, _submit);

namespace ui {

void TextInput::SetText(std::string_view text) {
    if (_longest > 0) text = engine::FirstCharacters(text, _longest);
    if (text == _text) return;
    _text = text;
    _error.clear();
    Show();
    _change(*this);
    onChange.Raise(this);
}

void TextInput::SetError(std::string error) {
    _error = std::move(error);
    Show();
}

void TextInput::SetEnabled(bool enabled) {
    TouchItem::SetEnabled(enabled);
    OnFocus(_hasFocus);
}

void TextInput::OnType(std::string_view text) {
    if (_hasFocus && Owner().IsActiveInScene()) SetText(_text + std::string(text));
}

void TextInput::OnSubmit() {
    if (!_hasFocus || !Owner().IsActiveInScene()) return;
    _submit(*this);
    onSubmit.Raise(this);
}

void TextInput::OnErase() {
    if (!_hasFocus || !Owner().IsActiveInScene()) return;
    std::string_view rest = _text, last = rest;
    while (!rest.empty()) last = rest, engine::TakeCharacter(rest);
    SetText(std::string(_text, 0, _text.size() - last.size()));
}

void TextInput::OnFocus(bool hasFocus) {
    _hasFocus = hasFocus && IsEnabled();
    Show();
}

void TextInput::Show() {
    _label->SetText(WithoutCodes(_text));
    _hint->Owner().SetActive(_text.empty() && !_hasFocus);
    _label->SetColor(Color(IsEnabled() ? "paper" : "faint"));
    _caret->SetActive(_hasFocus);
    if (_rim) _rim->SetColor(Color(RimColor()));
    if (_reason) _reason->SetText(_error);
}

std::string_view TextInput::RimColor() const {
    if (!IsEnabled()) return "disabled";
    if (!_error.empty()) return "danger";
    return _hasFocus ? "action" : "edge";
}

}  // namespace ui
