#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/ScoreMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/exchange/messages/TutorialMessages.h"
#include "game/features/hangar/crews/views/CrewButtonBase.h"
#include "game/features/hangar/crews/views/CrewDisplay.h"
#include "game/features/hangar/crews/views/CrewSceneView.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/documents/VisualElementEx.h"

namespace Novaru::SubCore::Crews {

using namespace Global::Messages;
using Core::UI::Elements::VisualElementEx::SetStyleClass;
using engine::On;

/// A crew button with a second one beside it, which shows or hides the crew's picture in the hangar.
class CrewButtonWithSceneView : public CrewButtonBase {
protected:
    void OnWake() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void UpdateStateHandler(CrewFlags flags, const CrewState& state) override;
    void TickHandler(CrewFlags flags, const CrewState& state) override;

private:
    void Display(bool isDisplayed);
    void OnToggleClick();
    void OnScoresDisplayed(const ChangeDisplayScoresMessage& message) { Display(!message.IsDisplay); }
    void OnOverlayShown(bool isShown) { Display(!isShown); }
    void OnLanguageChange();

    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::InjectIfBound<CrewSceneView> _crewSceneView;
    engine::Subscriptions _disposable;
};

void CrewButtonWithSceneView::OnWake() {
    if (!_crewsVM) Owner().Destroy();
}

void CrewButtonWithSceneView::OnEnabled() {
    if (!TakeDocument() || !_crewsVM) return;
    Connect(_root->Below<ui::Button>("cb-button"));
    _root->Below<ui::Button>("cb-toggle-group").onClick.Add(On<&CrewButtonWithSceneView::OnToggleClick>(this));

    auto& broker = *_messageBrokerGlobal;
    _disposable.Add(broker.Receive<HangarTutorialSkippedMessage>().Subscribe(On(this, [this] { Display(true); })));
    _disposable.Add(
        broker.Receive<ChangeDisplayScoresMessage>().Subscribe(On<&CrewButtonWithSceneView::OnScoresDisplayed>(this)));
    _disposable.Add(
        broker.Receive<OnLanguageChangeMessage>().Subscribe(On<&CrewButtonWithSceneView::OnLanguageChange>(this)));
    _disposable.Add(NovaruSplashScreen::Instance->IsShowedObservable().Subscribe(
        On<&CrewButtonWithSceneView::OnOverlayShown>(this)));
}

void CrewButtonWithSceneView::OnDisabled() {
    _disposable.Clear();
    CrewButtonBase::OnDisabled();
}

/// A hidden root is shown again by the state update that the event triggers.
void CrewButtonWithSceneView::Display(bool isDisplayed) {
    if (!isDisplayed) _root->SetActive(false);
    else if (!_root->IsActive() && _profileInfo->IsTutorialAccomplished(Tutorials::buyCamouflage))
        _crewsVM->SendEvent();
}

/// The header follows the language by itself; the crew's name comes with the state.
void CrewButtonWithSceneView::OnLanguageChange() {
    if (_root->IsActive()) _crewsVM->SendEvent();
}

void CrewButtonWithSceneView::UpdateStateHandler(CrewFlags flags, const CrewState& state) {
    _root->SetActive(true);
    _root->Below<ui::TextMesh>("cb-name").SetText(CrewDisplay::NameOf(state));
    _root->Below<ui::TextMesh>("cb-level-progress").SetText("");
    ShowState(flags, state);
    SetStyleClass(*_root, "cb-flag-down", _crewSceneView->IsShow());
}

void CrewButtonWithSceneView::TickHandler(CrewFlags flags, const CrewState& state) {
    CrewButtonBase::TickHandler(flags, state);
    if (HasAny(flags, CrewFlags::WaitingNextLevel))
        _root->Below<ui::TextMesh>("cb-level-progress").SetText(CrewDisplay::Countdown(state.NextLevelDeliveryTime));
}

void CrewButtonWithSceneView::OnToggleClick() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::CheckBox});
    _crewSceneView->SetIsShow(!_crewSceneView->IsShow());
    SetStyleClass(*_root, "cb-flag-down", _crewSceneView->IsShow());
}

}  // namespace Novaru::SubCore::Crews

COMPONENT(Novaru::SubCore::Crews::CrewButtonWithSceneView);
