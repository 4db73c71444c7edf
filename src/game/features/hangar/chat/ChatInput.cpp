#include "game/features/hangar/chat/ChatInput.h"

#include "engine/input/Input.h"
#include "engine/text/Strings.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "platform/Device.h"
#include "platform/ScreenKeyboard.h"

using engine::Key;
using engine::On;

COMPONENT(ChatInput, _chatInput, _btnSend, _label, _caret, _nickNameDelimiter);

static constexpr float KEYBOARD_SHARE = .6f;  // of the screen's height

static bool IsTooLong(std::string_view text) {
    return text.size() > ChatInput::BYTELENGTHLIMIT || engine::ToCharacters(text).size() >= ChatInput::SIGNLIMIT;
}

void ChatInput::OnInjected() {
    _chatInput->onChange.Add(On<&ChatInput::OnMessageChanged>(this));
    _chatInput->onSubmit.Add(On<&ChatInput::OnReturn>(this));
    _chatInput->onClick.Add(On<&ChatInput::OpenKeyboard>(this));
    _btnSend->onClick.Add(On(this, [this] { onSend.Raise(); }));
    _startTextPostition = _label->Position().x;
    _restingHeight = Owner().Position().y;
}

void ChatInput::Clear() {
    _userTyped = false;
    _chatInput->SetText("");
    _interface->ClearFocus();
}

void ChatInput::SetLeastLevel(std::optional<int> level) {
    auto& hint = *_chatInput->Owner().Get<LabelLocalizationAgent>();
    hint.SetKey(level ? "lblInaccessible" : "lblChatInputHint");
    if (level) hint.SetParameter(std::to_string(*level));
    _chatInput->SetEnabled(!level);
}

void ChatInput::InsertNickName(const std::string& nickName) {
    if (!_chatInput->IsEnabled()) return;
    _nickClicked = true;
    _chatInput->SetText(Text() + nickName + _nickNameDelimiter);
    _nickClicked = false;
}

void ChatInput::OnMessageChanged() {
    std::string text = Text();
    if (!text.empty() && !_nickClicked) _userTyped = true;
    if (IsTooLong(text)) {
        for (std::size_t length = _safeLength; IsTooLong(text); --length) text = engine::FirstCharacters(text, length);
        return _chatInput->SetText(text);  // which calls this method again
    }
    if (!text.empty()) _safeLength = engine::ToCharacters(text).size();
    _btnSend->SetEnabled(_userTyped && !text.empty());
    if (_isKeyboardOpen && _keyboard->Text() != text) _keyboard->SetText(text);
}

// ---- keys

/// A field that has the focus takes Return for itself, so each press arrives on one of the two ways only.
void ChatInput::OnFrame() {
    if (_isKeyboardOpen) FollowKeyboard();
    if (!_keys->WentDown(Key::Return) && !_keys->WentDown(Key::KeypadEnter)) return;
    const bool isCovered = _interface->Find(ui::RectOf(_chatInput->Owner()).Middle()) != _chatInput.Get();
    if (!isCovered) OnReturn();
}

void ChatInput::OnReturn() {
    if (_userTyped) onSend.Raise();
}

void ChatInput::OpenKeyboard() {
    if (!_keyboard) return;
    _keyboard->Open(Text());
    _isKeyboardOpen = true;
}

void ChatInput::FollowKeyboard() {
    using enum platform::ScreenKeyboard::State;
    _chatInput->SetText(_keyboard->Text());
    const auto state = _keyboard->CurrentState();
    _isKeyboardOpen = state == Open;
    if (state == Done) onSend.Raise();
}

/// A phone's keyboard covers the lower part of the screen while the player writes.
void ChatInput::KeepAboveKeyboard() {
    const bool isCovered = platform::Device().IsHandheld() && _chatInput->HasFocus();
    const float height = isCovered ? _interface->Size().y * KEYBOARD_SHARE : _restingHeight;
    if (Owner().Position().y != height) Owner().SetPosition({Owner().Position().x, height, 0});
}

/// Moves a long text to the left, so that the caret stays in the field.
void ChatInput::OnLateFrame() {
    KeepAboveKeyboard();
    const float fieldLength = _label->Parent()->Size().x - _caret->Size().x;
    const float x = _startTextPostition - std::max(_caret->Position().x - fieldLength, 0.f);
    if (_label->Position().x != x) _label->SetPosition({x, 0, 0});
}
