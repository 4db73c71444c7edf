#include "engine/interface/TextInput.h"

COMPONENT(ui::TextInput, _label, _hint, _caret, _text, _longest, _change);

namespace ui {

void TextInput::SetText(std::string_view text) {
    std::string_view rest = text;
    for (int i = 0; !rest.empty() && (_longest == 0 || i < _longest); ++i) TakeLetter(rest);
    text.remove_suffix(rest.size());
    if (text == _text) return;
    _text = text;
    Show();
    _change(*this);
    onChange.Raise(this);
}

void TextInput::OnErase() {
    std::string_view rest = _text, last = rest;
    while (!rest.empty()) last = rest, TakeLetter(rest);
    SetText(std::string(_text, 0, _text.size() - last.size()));
}

void TextInput::OnFocus(bool hasFocus) {
    _hasFocus = hasFocus;
    Show();
}

void TextInput::Show() {
    _label->SetText(WithoutCodes(_text));
    _hint->Owner().SetActive(_text.empty() && !_hasFocus);
    _caret->SetActive(_hasFocus);
}

}  // namespace ui
