#pragma once

#include "engine/interface/Ui.h"

namespace engine {
class Input;
}
namespace platform {
class ScreenKeyboard;
}

/// The chat's text field with its send button. It keeps the text within the limits of a message.
class ChatInput : public engine::Component {
public:
    /// A text must have fewer characters than the first, and no more bytes than the second.
    static constexpr std::size_t SIGNLIMIT = 124, BYTELENGTHLIMIT = 148;

    const std::string& Text() const { return _chatInput->Text(); }
    /// Empties the field and takes the focus from it.
    void Clear();
    /// Appends a player's name. A text that consists only of inserted names cannot be sent.
    void InsertNickName(const std::string& nickName);

    /// Below this level the player cannot write, and the empty field tells him so.
    void SetLeastLevel(std::optional<int> level);

    /// Raised by the button, by Return and by the "done" key of a phone's keyboard.
    engine::Event<> onSend;

protected:
    void OnInjected() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    void OnMessageChanged();
    void OnReturn();
    void OpenKeyboard();
    void FollowKeyboard();
    void KeepAboveKeyboard();

    engine::Inject<ui::Interface> _interface;
    engine::Inject<engine::Input> _keys;
    engine::InjectIfBound<platform::ScreenKeyboard> _keyboard;
    engine::Ref<ui::TextInput> _chatInput;
    engine::Ref<ui::Button> _btnSend;
    engine::Ref<engine::SceneObject> _label, _caret;
    std::string _nickNameDelimiter = ", ";

    bool _userTyped = false, _nickClicked = false, _isKeyboardOpen = false;
    std::size_t _safeLength = 0;  // in characters, of the last text that was within the limits
    float _startTextPostition = 0, _restingHeight = 0;
};
