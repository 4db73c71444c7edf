/*
 * Runs the guided battle from the GUI's start event to the return to the hangar. Init takes the
 * controls away and starts Tutorial, which awaits the touch or the desktop sequence of lessons and
 * then ends the battle. The message and blinking methods are the tools for those sequences. Skip
 * and OnBattleEnd stop the routines through StopLessons, while Complete, on leaving for the
 * hangar, also records the tutorial as done and saves the profile. The flag _areLessonsRunning
 * guards against a second start or a second skip.
 */
#include "game/features/battle/tutorial/BattleTutorial.h"

#include "engine/animation/Animation.h"
#include "engine/graphics/Camera.h"
#include "engine/interface/Anchor.h"
#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/exchange/Signals.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/exchange/messages/TutorialMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/common/status/GameStage.h"
#include "game/features/battle/controls/GUIControlSpriteGroups.h"
#include "game/features/battle/controls/JoystickManager.h"
#include "game/features/battle/core/BattleController.h"
#include "game/features/battle/hud/BattleGUI.h"
#include "game/features/battle/hud/Notifier.h"
#include "game/features/battle/hud/StatTable.h"
#include "game/features/battle/input/JoystickController.h"
#include "game/features/battle/sound/BattleSoundManager.h"
#include "game/features/battle/tutorial/BattleTutorial_PC_Part.h"
#include "game/features/battle/tutorial/SkipLessonButton.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/events/EventPayloads.h"
#include "game/state/profile/BattleStatistics.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/animation/Fading.h"
#include "realtime/Client.h"

using engine::On;
using Groups = GUIControlSpriteGroups;
using Novaru::Global::Messages::VoiceRequiredMessage;

COMPONENT(BattleTutorial, _goalDistanceMoveLesson, _goalShoots, _goalBotKills, _delayBetweenLessons, _anchors, _arrow,
          _arrowCamera, _emersion, _lblTutorMessage, _messageFrame, _skipLessonButton, _battleTutorial_PC_Part,
          _stepSound, Skip);

namespace {
/// After the handlers that show the controls.
constexpr int INIT_PRIORITY = 4;
constexpr int NO_VOICE = -1;
/// How far the notices of pick-ups and kills move to the right, where the commander's widest message does not reach.
constexpr float NOTICES_ASIDE = 190;

const GameStage LESSON("lesson", [](const engine::Container&) {
    return BattleTutorial::Instance && BattleTutorial::Instance->TutorMessageVisible();
});
}  // namespace

void BattleTutorial::SetCurrentBattleLesson(BattleLessons lesson) {
    *_currentBattleLesson = lesson;
    // Sent after the store, so a handler that asks for the current lesson gets the new one.
    Dispatcher::Send(EventId::BattleLessonStarted, EventInfo_I(int(lesson)));
}

bool BattleTutorial::IsCompleted() const { return _profileInfo->IsBattleTutorialCompleted(); }

bool BattleTutorial::IsWaitingForPlayer() const {
    return _areLessonsRunning && !_allBotsDead && CurrentBattleLesson() != BattleLessons::greetings &&
           StatTable::State() != StatTable::TableState::ExitWaiting;
}

std::vector<std::string> BattleTutorial::StatusLines() const {
    if (!_areLessonsRunning) return {};
    return {fmt::format("lesson: {}", engine::NameOf(CurrentBattleLesson()))};
}

// ---- the start

void BattleTutorial::OnWake() {
    Instance = this;
    Dispatcher::Subscribe(EventId::BattleGUIIntialized, On<&BattleTutorial::Init>(this), INIT_PRIORITY);
    Dispatcher::Subscribe(EventId::BattleEnd, On<&BattleTutorial::OnBattleEnd>(this));
    Dispatcher::Subscribe(EventId::SquadBattleEnd, On<&BattleTutorial::OnBattleEnd>(this));
    Dispatcher::Subscribe(EventId::TankKilled, On<&BattleTutorial::CountBotKills>(this));
    Dispatcher::Subscribe(EventId::OnStatTableChangeVisibility, On<&BattleTutorial::OnStatTableChangeVisibility>(this));
    Dispatcher::Subscribe(EventId::OnExitToHangar, On<&BattleTutorial::Complete>(this));
}

void BattleTutorial::Init() {
    // A repeated GUI event during the lessons would otherwise start a second Tutorial and shift
    // the notices again.
    if (std::exchange(_areLessonsRunning, true)) return;
    for (const auto& anchor : _anchors) anchor->Update();
    Groups::SetActiveSpriteGroups(*Groups::AllBlinkingSprites, false);
    Groups::SetActiveTextGroups(*Groups::AllTextLines, false);
    SetActiveControls(false);
    MoveNoticesAside();
    // Cleared for the run, even on a replay; Complete sets it again.
    _profileInfo->accomplishedTutorials[Tutorials::battleTutorial] = false;
    Tutorial();
}

void BattleTutorial::MoveNoticesAside() {
    engine::SceneObject* notices = Notifier::Instance ? Notifier::Instance->Owner().Parent() : nullptr;
    // The shift is relative: an x of 0 becomes 190, and a second call would make it 380.
    if (notices) notices->SetPosition(notices->Position() + glm::vec3(NOTICES_ASIDE, 0, 0));
}

// Joysticks and the own unit are passed over when absent, so a call before the unit exists leaves
// its fire as it is.
void BattleTutorial::SetActiveControls(bool isActive) {
    Groups::SetActiveSpriteGroups(Groups::UpDownJoystickSprites(), isActive);
    if (JoystickManager::Instance)
        for (const auto& joystick : JoystickManager::Instance->Items()) joystick->SetIsOn(isActive);
    if (VehicleController* own = BattleController::MyVehicle()) own->SetPrimaryFireIsOn(isActive);
}

engine::Routine BattleTutorial::Tutorial() {
    // The desktop sequence lies in a component of its own, which is why StopLessons has to stop
    // the routines of both.
    if (BattleGUI::IsTargetPlatformForShowingJoysticks()) co_await Lessons();
    else co_await _battleTutorial_PC_Part->Lessons();
    // Reached when the lessons run to their end. StopLessons stops this routine too, so Skipping
    // has to end the battle itself.
    BattleController::EndBattle(EndBattleCause::FinishedTutorial);
}

// ---- messages and blinking

engine::Routine BattleTutorial::ShowTutorMessage(std::string key, std::optional<VoiceEventKey> voice) {
    co_await engine::Seconds(_delayBetweenLessons);
    SetTutorialMessage(key, voice);
}

void BattleTutorial::SetTutorialMessage(const std::string& key, std::optional<VoiceEventKey> voice) {
    _tutorMessageVisible = true;
    _messageShownAt = engine::Time().scaled;
    _lblTutorMessage->SetText(WordsOf(key));
    // Sets the clip's speed and start time, so it has to come before Play.
    SetAnimationDirection(AnimDirections::straight);
    _emersion->Play();
    BattleSoundManager::PlaySimpleSound(_stepSound);
    RequestVoice(voice);
}

void BattleTutorial::RequestVoice(std::optional<VoiceEventKey> voice) const {
    // Published without a voice as well, with -1 as the id.
    _messageBrokerGlobal->Publish(VoiceRequiredMessage{voice ? int(*voice) : NO_VOICE});
}

engine::Routine BattleTutorial::HideTutorMessage() {
    // Dropped before the slide, so the message counts as gone while the panel still moves, and the
    // lesson stage ends with it.
    _tutorMessageVisible = false;
    SetAnimationDirection(AnimDirections::reversed);
    _emersion->Play();
    co_await engine::Seconds(SlideSeconds());
}

/// One clip slides the panel in and, played backwards, out.
void BattleTutorial::SetAnimationDirection(AnimDirections direction) {
    const bool isStraight = direction == AnimDirections::straight;
    _emersion->SetSpeed(_emersion->Clip()->Name(), isStraight ? 1 : -1);
    // Backwards the clip starts at its end: one of .5 seconds runs from .5 down to 0.
    _emersion->SetTime(_emersion->Clip()->Name(), isStraight ? 0 : SlideSeconds());
}

float BattleTutorial::SlideSeconds() const { return _emersion->Clip()->Length(); }

void BattleTutorial::InitBlinkingRoutines(const Groups::Sprites& sprites, BlinkingMode mode) {
    _blinkingRoutines.clear();
    for (const engine::Ref<ui::Element> sprite : sprites)
        _blinkingRoutines.push_back(mode == BlinkingMode::hard
                                        ? MiscToolsCommon::BlinkingRoutine(*this, sprite, BLINKING_INTERVAL)
                                        : MiscToolsCommon::FadingRoutine(*this, sprite, FADING_INTERVAL, 0));
}

void BattleTutorial::StopBlinkingRoutines() {
    for (engine::Routine& blinking : _blinkingRoutines) blinking.Stop();
}

void BattleTutorial::EndBlinking(const Groups::Sprites& sprites) {
    // The blinking stops first, since a running routine could overwrite the alpha and leave a
    // sprite half faded.
    StopBlinkingRoutines();
    for (const auto& sprite : sprites) sprite->SetAlpha(1);
}

// ---- the end

void BattleTutorial::Skip() {
    // StopLessons clears the flag, so a second press while the panel slides out does nothing.
    if (!_areLessonsRunning) return;
    StopLessons();
    // Started after StopLessons, whose StopAllRoutines would stop this routine as well.
    Skipping();
}

engine::Routine BattleTutorial::Skipping() {
    SignalManager::Bus->TryFire(BattleTutorialSkippedSignal{});
    Dispatcher::Send(EventId::BattleTutorialSkipping);
    HideArrow();
    if (_tutorMessageVisible) co_await HideTutorMessage();
    BattleController::EndBattle(EndBattleCause::FinishedTutorial);
}

/// The desktop's runner stops too: else its next step would show a message over the final table.
void BattleTutorial::StopLessons() {
    _areLessonsRunning = false;
    StopAllRoutines();
    _battleTutorial_PC_Part->StopAllRoutines();
}

// Complete repeats both steps, and so does not rely on this handler having run before it.
void BattleTutorial::OnBattleEnd() {
    StopLessons();
    _client->SetOfflineMode(false);
}

void BattleTutorial::OnStatTableChangeVisibility(bool isShown) {
    // The panel is hidden as an object and _tutorMessageVisible stays as it is, so closing the
    // table brings an open message back.
    _lblTutorMessage->Owner().Parent()->SetActive(!isShown);
    if (_skipLessonButton) _skipLessonButton->Owner().SetActive(!isShown);
}

/// A player who leaves before the battle's end is still in the offline room, and needs the lobby in the hangar.
void BattleTutorial::Complete() {
    StopLessons();
    _client->SetOfflineMode(false);
    BattleStatistics::Set("ProperEndBattle", 1);
    _messageBrokerGlobal->Publish(Novaru::Global::Messages::BattleTutorialLeftMessage{});
    // Set before the save, so that the saved profile contains it. This follows the exit event and
    // not the lessons' end, so a skipped tutorial counts as completed too.
    _profileInfo->accomplishedTutorials[Tutorials::battleTutorial] = true;
    _profileInfo->SaveToServer();
}
