/*
 * Fades the skip button in when a due lesson starts and out when the tutorial is being skipped,
 * each on an event subscribed to on waking. Both fades run through CoroutineHelper rather than on
 * this object, and their routines are kept so that they can be stopped.
 */
#include "game/features/battle/tutorial/SkipLessonButton.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/common/async/CoroutineHelper.h"
#include "game/features/battle/hud/BattleGUI.h"
#include "game/features/battle/input/HintManager.h"
#include "game/features/battle/tutorial/BattleTutorial.h"
#include "game/features/events/Dispatcher.h"
#include "game/state/project/GameIdentity.h"

using namespace engine;

COMPONENT(SkipLessonButton, _btnSkipLesson, _sprButtonUp, _lblSkipLesson, _cursorKeyHint);

void SkipLessonButton::OnWake() {
    Dispatcher::Subscribe(EventId::BattleLessonStarted, On<&SkipLessonButton::OnLessonStarted>(this));
    Dispatcher::Subscribe(EventId::BattleTutorialSkipping, On<&SkipLessonButton::OnSkipping>(this));
}

void SkipLessonButton::OnDestroyed() {
    // The fades don't end with this object, as another host runs them, and they reach into it
    // every frame; so they are stopped by hand.
    CoroutineHelper::Stop(_showingRoutine);
    CoroutineHelper::Stop(_hidingRoutine);
}

void SkipLessonButton::OnLessonStarted(int lesson) {
    // In Vantorra any lesson's start brings the button in, elsewhere only the move lesson's.
    const bool isDue =
        lesson == int(BattleTutorial::BattleLessons::move) || GameIdentity::IsGame(GameIdentity::Game::Vantorra);
    if (!isDue || !_btnSkipLesson) return;
    if (!BattleGUI::IsTargetPlatformForShowingJoysticks()) _cursorKeyHint->Initialize();
    _showingRoutine = CoroutineHelper::Start([this](Component& host) { return FadeIn(host, this); });
}

void SkipLessonButton::OnSkipping() {
    if (_btnSkipLesson)
        _hidingRoutine = CoroutineHelper::Start([this](Component& host) { return FadeOut(host, this); });
}

Routine SkipLessonButton::FadeIn(Component&, Ref<SkipLessonButton> self) {
    self->_btnSkipLesson->SetActive(true);
    for (float alpha = 0; alpha < 1; co_await NextFrame()) {
        self->SetAlpha(alpha);
        // At 1.33 a second the button needs about three quarters of a second to appear.
        alpha += float(Time().delta) * APPEARANCE_SPEED;
    }
}

Routine SkipLessonButton::FadeOut(Component&, Ref<SkipLessonButton> self) {
    co_await Seconds(HIDE_DELAY);
    // Starts from the present alpha, so a half-shown button doesn't flash up first. From full
    // alpha it takes half a second at a speed of 2, after the delay.
    for (float alpha = self->_sprButtonUp->Color().a; alpha > 0; co_await NextFrame()) {
        self->SetAlpha(alpha);
        alpha -= float(Time().delta) * DISAPPEARING_SPEED;
    }
    self->_btnSkipLesson->SetActive(false);
}

void SkipLessonButton::SetAlpha(float alpha) const {
    _sprButtonUp->SetAlpha(alpha);
    _lblSkipLesson->SetAlpha(alpha);
    _cursorKeyHint->Owner().SetAlpha(alpha);
}
