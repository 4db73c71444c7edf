#include "game/features/hangar/leaderboards/AnimatedWindow.h"

#include "engine/interface/controls/Button.h"
#include "engine/tweens/Tweens.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/features/hangar/lobby/HangarState.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Global::Messages;
using engine::On;

COMPONENT(AnimatedWindow, _deltaPosition, _timeToFinish);

static constexpr float SAME_PLACE_SQUARED = 9.9999994e-11f;

void AnimatedWindow::OnInjected() {
    _showPosition = Owner().Position();
    _hidePosition = _showPosition + _deltaPosition;
    Owner().SetPosition(_hidePosition);
    _messageBrokerGlobal->Receive<ScoresBoxActivatedMessage>().Subscribe(On<&AnimatedWindow::OnBoxActivated>(this));
    _messageBrokerGlobal->Receive<PageChangedMessage>().Subscribe(On<&AnimatedWindow::OnPageChanged>(this));
}

// ---- the button

void AnimatedWindow::SetButton(ui::Button& button) {
    _button = &button;
    button.onClick.Add(On<&AnimatedWindow::OnClick>(this));
}

void AnimatedWindow::SuspendButton(bool isSuspended) {
    _isButtonSuspended = isSuspended;
    _button->Owner().SetActive(_isButtonOffered && !isSuspended);
}

/// From now on it does the opposite, which the second half of a double click does not mean.
void AnimatedWindow::ShowButton(bool isOpen) {
    _button->SetKind(isOpen ? "paper" : "raised");
    _button->Guard();
}

/// A beginner is not offered the box in the run's first hangar.
void AnimatedWindow::OnBoxActivated() {
    _isButtonOffered = !*HangarState::FirstEnter || _profileInfo->Level() > _gameData->hideScoresTillLevel ||
                       _preferences->HasKey(REGKEY_SCORES_BOX_STATE);
    SuspendButton(_isButtonSuspended);
    _currentTimeToFinish = 0;
    if (!_isShowed && _preferences->GetInt(REGKEY_SCORES_BOX_STATE) != 0) Btn_OnClick();
}

// ---- sliding

void AnimatedWindow::OnClick() {
    _currentTimeToFinish = _timeToFinish;
    Btn_OnClick();
}

void AnimatedWindow::Btn_OnClick() {
    _messageBrokerGlobal->Publish(HideContextMenuMessage{});
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::CheckBox});
    Complete();
    Slide(!IsAt(_showPosition), _currentTimeToFinish);
}

void AnimatedWindow::Close() {
    Complete();  // it may be closing already
    if (IsShowed()) OnClick();
}

void AnimatedWindow::OnPageChanged(const PageChangedMessage& message) {
    if (message.PreviousPageName != GUIPager::MAIN_MENU) return;
    Complete();
    if (!IsAt(_hidePosition)) Slide(false, 0);
}

bool AnimatedWindow::IsAt(const glm::vec3& position) const {
    const glm::vec3 way = position - Owner().Position();
    return glm::dot(way, way) < SAME_PLACE_SQUARED;
}

void AnimatedWindow::Slide(bool isOpening, float seconds) {
    _preferences->SetInt(REGKEY_SCORES_BOX_STATE, isOpening);
    ShowButton(isOpening);
    if (isOpening) SetShowed(true);

    const glm::vec3 goal = isOpening ? _showPosition : _hidePosition;
    const auto arrive = [this, goal, isOpening] {
        Owner().SetPosition(goal);
        SetShowed(isOpening);
        _messageBrokerGlobal->Publish(TouchableAreaChangedMessage{});
    };
    if (seconds <= 0) return arrive();
    _tween = engine::tweens::Move(Owner(), goal, seconds).OnComplete(On(this, arrive));
}

void AnimatedWindow::SetShowed(bool isShowed) {
    if (std::exchange(_isShowed, isShowed) != isShowed) IsShowedObservable.Raise(isShowed);
}
