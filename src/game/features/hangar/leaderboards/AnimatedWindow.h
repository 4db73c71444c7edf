#pragma once
#include "engine/Engine.h"
#include "engine/tweens/Tween.h"
#include "game/common/exchange/Services.h"

class GameData;
class ProfileInfo;
namespace Novaru::Global::Messages {
struct PageChangedMessage;
}
namespace ui {
class Button;
}

/// Slides the leaderboards box in and out, and remembers whether the player left it open.
class AnimatedWindow : public engine::Component {
public:
    static constexpr std::string_view REGKEY_SCORES_BOX_STATE = "ScoresBoxState";

    /// Takes the button that toggles the box. It stays hidden until the box is built.
    void SetButton(ui::Button& button);
    /// Hides the button while another component has requested that the box be hidden.
    void SuspendButton(bool isSuspended);
    bool IsShowed() const { return _isShowed; }
    /// Opens a closed box, and closes an open one.
    void Btn_OnClick();
    void Close();
    /// Finishes a running slide at once.
    void Complete() { _tween.Complete(); }

    /// Raised with each new value of IsShowed.
    engine::Event<bool> IsShowedObservable;

protected:
    void OnInjected() override;
    void OnEnabled() override { Complete(); }
    void OnDisabled() override { Complete(); }

private:
    void OnClick();
    void OnBoxActivated();
    void OnPageChanged(const Novaru::Global::Messages::PageChangedMessage& message);
    bool IsAt(const glm::vec3& position) const;
    void Slide(bool isOpening, float seconds);
    void SetShowed(bool isShowed);
    void ShowButton(bool isOpen);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<engine::Preferences> _preferences;
    glm::vec3 _deltaPosition{0};  // from the shown position to the hidden one
    float _timeToFinish = .18f;

    engine::Ref<ui::Button> _button;
    glm::vec3 _showPosition{0}, _hidePosition{0};
    engine::Tween _tween;
    float _currentTimeToFinish = 0;
    bool _isShowed = false, _isButtonOffered = false, _isButtonSuspended = false;
};
