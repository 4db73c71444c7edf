/*
 * Carries one tutorial step from its creation to its close. OnWake finds the holder and subscribes
 * to the hangar's messages, and Init builds the parts once. After that Refresh compares the step's
 * tutorial and page with the current ones, and switches the wrapper, the hidden hangar elements
 * and the voice line together. Progress is kept in the shared ProfileInfo: CloseTutorial moves the
 * player on, while Accomplish records a purchase. SetParams has to be called before the first
 * Refresh.
 */
#include "game/features/hangar/tutorial/Tutorial.h"

#include "engine/interface/Anchor.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/exchange/Signals.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/exchange/messages/TutorialMessages.h"
#include "game/features/hangar/leaderboards/ScoresController.h"
#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/hangar/lobby/UserInfoPanel.h"
#include "game/features/hangar/menu/MainMenuButtons.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/menu/RightPanel.h"
#include "game/features/hangar/tutorial/TutorialsController.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Global::Messages;
using engine::SceneObject;

COMPONENT(Tutorial);

namespace {
constexpr auto CHARACTER = "Tutorials/sprCharacterFromRes", ARROW = "Tutorials/ArrowPointerWrapper";
/// An arrow that is not turned points down.
constexpr float POINTS_RIGHT = 90, POINTS_UP_LEFT = -135;
/// The time that the pager's queue has to open a window before the guide speaks.
constexpr double QUIET_SECONDS = .7;
}  // namespace

void Tutorial::SetParams(TutorialPages page, Tutorials index) {
    _page = page;
    _index = index;
}

void Tutorial::OnWake() {
    _holder = Owner().Get<TutorialHolder>();
    DoMessageBrokerSubscriptions();
}

// Where no handler is named, the message leads to Refresh. Overrides have to call this version
// too, or their step would not follow page and index changes.
void Tutorial::DoMessageBrokerSubscriptions() {
    Subscribe<AfterHangarInitMessage, &Tutorial::Init>();
    Subscribe<TutorialIndexChangedMessage>();
    Subscribe<PageChangedMessage>();
    Subscribe<ProfileInfoLoadedFromServerMessage, &Tutorial::ProfileInfoLoadedFromServerMessageHandler>();
    Subscribe<TutorialsInitializedMessage>();
    Subscribe<HangarTutorialSkippedMessage>();
    Subscribe<CamouflageBoughtMessage, &Tutorial::CamouflageBoughtMessageHandler>();
    Subscribe<ModuleReceivedMessage, &Tutorial::ModuleReceivedMessageHandler>();
    Subscribe<UnitBoughtMessage, &Tutorial::UnitBoughtMessageHandler>();
}

// Covers a step that is created after AfterHangarInitMessage has gone out, for instance when the
// previous tutorial closes.
engine::Routine Tutorial::DelayedInit() {
    co_await engine::Until([] { return HangarState::Current && HangarState::Current->IsInitialized(); });
    Init();
}

void Tutorial::Init() {
    // Both the message and DelayedInit lead here. The flag is set before the parts are built, so a
    // second call only refreshes.
    if (!std::exchange(_isInitialized, true)) {
        Owner().SetName(std::string(engine::NameOf(typeid(*this))));
        // The anchors must stand in their places first, because AddArrow converts world points
        // into an anchor's own space.
        for (const auto& anchor : _holder->Anchors()) anchor->Update();
        InstantiateTutorialParts();
    }
    Refresh();
}

// ---- showing

bool Tutorial::IsPageActive() const { return GUIPager::ActivePageName() == engine::NameOf(_page); }

bool Tutorial::IsActive() { return _profileInfo->TutorialIndex() == int(_index) && IsPageActive(); }

void Tutorial::Refresh() {
    if (!_isInitialized) return;
    const bool isShown = IsActive() && (!_button || _button->IsActive());
    _holder->Wrapper().SetActive(isShown);
    AskToMakeWay(isShown);
    const std::optional<VoiceEventKey> voice = Voice();
    // A line stopped during its wait has not set _didPlayVoice, so it starts over the next time
    // the step shows. Once played, it is not repeated.
    if (!isShown) _speaking.Stop();
    else if (voice && !_didPlayVoice && !_speaking.IsRunning()) _speaking = SayWhenUndisturbed(*voice);
}

// Tests each flag as a bit: ScoresAndRightPanel is 3, so 3 & 1 and 3 & 2 pick the scores and the
// right panel, while 3 & 4 is 0 and leaves the unit name alone. The elements are asked to take the
// opposite of the step's own state.
void Tutorial::AskToMakeWay(bool isShown) {
    std::set<std::type_index> recipients;
    const auto add = [&](Hides element, std::type_index type) {
        if (int(HiddenElements()) & int(element)) recipients.insert(type);
    };
    add(Hides::Scores, typeid(ScoresController));
    add(Hides::RightPanel, typeid(RightPanel));
    add(Hides::UnitName, typeid(UserInfoPanel));
    if (recipients.empty()) return;
    _messageBrokerGlobal->Publish(ChangeElementStateRequestMessage{this, std::move(recipients), !isShown});
}

engine::Routine Tutorial::SayWhenUndisturbed(VoiceEventKey voice) {
    co_await engine::Until([] { return !NovaruSplashScreen::IsShowed(); });
    co_await engine::Seconds(QUIET_SECONDS);
    _didPlayVoice = true;
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::CheckBox});
    _messageBrokerGlobal->Publish(VoiceRequiredMessage{int(voice)});
}

// ---- moving on

void Tutorial::CloseTutorial() {
    // Messages also reach steps whose turn has not come, such as the battle step during enterName;
    // those must not mark anything.
    if (_profileInfo->TutorialIndex() != int(_index)) return;
    if (TutorialsController::Instance) TutorialsController::Instance->DestroyGroup(_index);
    Owner().Destroy();
    _profileInfo->accomplishedTutorials[_index] = true;
    Refresh();
    // Read after the mark is set, so that the signal and the message both carry the new index. The
    // message makes TutorialsController::Init create the next steps.
    const int next = _profileInfo->TutorialIndex();
    SignalManager::Bus->TryFire(HangarTutorialStepCompletedSignal{next});
    _messageBrokerGlobal->Publish(TutorialIndexChangedMessage{next});
    _profileInfo->SaveToServer();
}

/// Does not start the next tutorial: the controller creates its steps when the hangar is loaded again.
void Tutorial::Accomplish(Tutorials purchase) {
    _profileInfo->accomplishedTutorials[purchase] = true;
    *RecentlyFinishedTutorialIndex = int(purchase);
    _profileInfo->SaveToServer();
    Refresh();
}

// ---- the parts

SceneObject& Tutorial::AddCharacter() {
    const glm::vec3 point = TutorialsController::MainMenuButtons().VehicleShopBtn().WorldPosition() +
                            glm::vec3(_tutorialSettigns->CharacterXOffset(), 0, 0);
    return MenuController::InstantiateTutorialPart(*_holder, CHARACTER, int(CamAnchors::upperLeft), point,
                                                   _tutorialSettigns->CharacterYOffset(), {}, "Character", false);
}

void Tutorial::AddGuide(const std::string& messageKey) {
    SceneObject& character = AddCharacter();
    AddMessage(character, messageKey, _tutorialSettigns->MessageXOffset(), _tutorialSettigns->MessageYOffset());
}

void Tutorial::AddMessage(SceneObject& character, const std::string& key, float x, float height) {
    // The height counts from the guide: with him at a local y of -300, a height of 200 puts the
    // message at -100.
    MenuController::InstantiateTutorialPart(*_holder, _tutorialSettigns->TutorialMessagePath(),
                                            int(CamAnchors::middleLeft), character.WorldPosition() + glm::vec3(x, 0, 0),
                                            character.Position().y + height, {}, key, true, &character);
}

SceneObject& Tutorial::AddArrow(SceneObject& button, CamAnchors anchor, const glm::vec2& offset, float angle,
                                const std::string& name) {
    const glm::vec3 tip = button.WorldPosition() + glm::vec3(offset, 0);
    // CamAnchors serves as the index here, so the holder must list its anchors in the enum's
    // order; at() throws if one is missing.
    const float height = _holder->Anchors().at(std::size_t(anchor))->Owner().ToLocal(tip).y;
    SceneObject& arrow =
        MenuController::InstantiateTutorialPart(*_holder, ARROW, int(anchor), tip, height, {0, 0, angle}, name, false);
    // Without a target, TutorialArrow would switch its pointer off on the next late frame.
    arrow.Get<TutorialArrow>()->PointAt(button, offset);
    return arrow;
}

SceneObject& Tutorial::AddArrowAbove(SceneObject& button) {
    // Counts from the button's middle: for a height of 80 and a setting of 10, the tip stands 50
    // above it.
    const glm::vec2 offset(0, button.Size().y / 2 + _tutorialSettigns->ArrowYOffset());
    return AddArrow(button, CamAnchors::lowerLeft, offset, 0, "ArrowPointerWrapper");
}

void Tutorial::AddButtonArrow(SceneObject& button) {
    _button = &button;
    AddArrowAbove(button);
}

void Tutorial::AddBuyButtonArrow(SceneObject& button, float yCorrection) {
    const glm::vec2 offset(-_tutorialSettigns->BuyBtnArrowXOffset(),
                           _tutorialSettigns->BuyBtnArrowYOffset() + yCorrection);
    AddArrow(button, CamAnchors::lowerLeft, offset, POINTS_RIGHT, {});
}

void Tutorial::AddBackArrow() {
    const glm::vec2 offset(_tutorialSettigns->BackArrowXOffset(), _tutorialSettigns->BackArrowYOffset());
    // Down is -90 degrees; turning by -135 gives -225, the same as 135, which is up and to the
    // left.
    AddArrow(TutorialsController::MainMenuButtons().BackBtn(), CamAnchors::upperLeft, offset, POINTS_UP_LEFT,
             "backArrow");
}

void Tutorial::AddArrowLeftOf(SceneObject& button) {
    const glm::vec2 offset(-button.Size().x / 2 + _tutorialSettigns->ArrowYOffset(), 0);
    AddArrow(button, CamAnchors::upperLeft, offset, POINTS_RIGHT, "ArrowPointerWrapper");
}

void Tutorial::PlaceCellArrow(SceneObject* cell) {
    // The old arrow goes even if the cell stays the same, so the step keeps one at most.
    if (_cellArrow) _cellArrow->Destroy();
    _cellArrow = cell ? &AddArrowAbove(*cell) : nullptr;
    Refresh();
}
