/*
 * Runs the drawer on top of a scroll area whose value is 1 when closed and 0 when fully open;
 * PulledDistance and PullTo convert between that value and a length. AfterHangarInitMessage
 * restores the stored state. After that a click slides the drawer, and letting go picks a side by
 * the distance pulled. _isShow changes only on arrival, through SetShown, while OnLateFrame
 * corrects the position whenever nothing else is moving it.
 */
#include "game/features/hangar/menu/RightPanelController.h"

#include "engine/interface/Element.h"
#include "engine/interface/Interface.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/storage/PrefsExtensions.h"
#include "game/features/hangar/bank/kits/KitsManager.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/hangar/menu/DrawerPanel.h"

using namespace Novaru::Global::Messages;
using BankKits::BaseKit::KitsManager;

COMPONENT(RightPanelController, _btnPull, _scrollableArea, _verticalPanel, _btnBaseKit, _arrowSprite, _indicator,
          _chatIndicator, _wheelOfFortuneIndicator);

static constexpr float HIDE_PANEL_POSITION = 200;  // a closed drawer opens when it is pulled further
static constexpr float KEEP_PANEL_POSITION = 300;  // an open one closes when it is let go before this
static constexpr float CLOSED_LENGTH = 100;        // the pull button and its gap
static constexpr float ARROW_ANGLE = 90;
static constexpr float SLIDE_SECONDS = 1 / 3.f;
static constexpr std::string_view IS_OPEN_KEY = "IsRightPanelOpen";

// The drawer starts closed and SetShown stores only changes, so the first value ever written is
// true. The key's presence therefore proves an opening, even if the stored value is false by now.
bool RightPanelController::HasBeenOpened() { return PrefsExtensions::HasKey(IS_OPEN_KEY); }

void RightPanelController::OnWake() {
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(
        engine::On<&RightPanelController::OnHangarStarted>(this));
    _btnPull->onDown.Add(engine::On<&RightPanelController::OnDown>(this));
    _btnPull->onClick.Add(engine::On<&RightPanelController::OnClick>(this));
    _btnPull->onRelease.Add(engine::On<&RightPanelController::OnUp>(this));
    _scrollableArea->onSwiped.Add(engine::On<&RightPanelController::OnUp>(this));
}

void RightPanelController::OnHangarStarted() {
    // A repeated message must not disturb a drawer that is already open.
    if (_isShow) return;
    _btnBaseKit->SetActive(KitsManager::Instance && !KitsManager::Instance->BaseKits().empty());
    SetVisibleArea(CLOSED_LENGTH);
    if (!PrefsExtensions::GetBool(IS_OPEN_KEY)) return HidePanel();
    _scrollableArea->GlideTo(0, 0);
    ShowPanel();
}

/// The area only limits how far the column can be pulled: it does not clip the tiles below it.
void RightPanelController::SetVisibleArea(float length) {
    engine::Placement place = _scrollableArea->Owner().Place();
    place.size.y = length;
    place.clips = false;
    _scrollableArea->Owner().SetPlace(place);
}

void RightPanelController::OnFrame() {
    const bool hasNews = _chatIndicator->IsActiveInScene() || _wheelOfFortuneIndicator->IsActiveInScene();
    _indicator->SetActive(hasNews && !_isShow);
    // Back closes the drawer only if the pull button is the topmost element at its own middle,
    // that is, if nothing covers it. TakeBackKey is asked last, so the key is not taken when the
    // drawer would not use it.
    const bool isOnTop = _isShow && _interface->Find(ui::RectOf(_btnPull->Owner()).Middle()) == _btnPull.Get();
    if (isOnTop && HangarNavigation::TakeBackKey()) SlideShut();
}

void RightPanelController::OnLateFrame() {
    // A finger, a swipe or a running slide has control of the position, and a correction here
    // would work against it.
    if (_isScrolling || _scrollableArea->IsSwiping() || _moveStream.IsActive()) return;
    if (!_isShow) PullTo(0);
    else if (PulledDistance() < std::min(HIDE_PANEL_POSITION, CalculateHeightPanel())) HidePanel();
}

float RightPanelController::CalculateHeightPanel() const { return _verticalPanel->TilesHeight(); }

float RightPanelController::PulledDistance() const { return (1 - _scrollableArea->Value()) * CalculateHeightPanel(); }

void RightPanelController::PullTo(float distance) {
    const float height = CalculateHeightPanel();
    // The inverse of PulledDistance: with a height of 800, a distance of 200 gives the value 0.75.
    // An empty column has height 0 and counts as closed, which avoids a division by zero.
    _scrollableArea->GlideTo(height > 0 ? 1 - distance / height : 1, 0);
}

void RightPanelController::OnUp() {
    _isScrolling = false;
    const float distance = PulledDistance();
    // The two limits overlap on purpose of direction: let go at 250, an open drawer closes and a
    // closed one opens.
    if (_isShow && distance < KEEP_PANEL_POSITION) SlideShut();
    else if (!_isShow && distance > HIDE_PANEL_POSITION) SlideOpen();
    else PullTo(distance);  // so that it does not roll on
}

void RightPanelController::MoveContent(float destination, void (RightPanelController::*onArrival)()) {
    // Any earlier slide ends first, so that two never pull at once. The start is captured here, so
    // a slide that interrupts another goes on from the drawer's present place.
    _moveStream.End();
    _slide = ui::Easing(SLIDE_SECONDS);
    _moveStream = engine::EveryFrame().Subscribe(engine::On(this, [=, this, start = PulledDistance()](std::int64_t) {
        PullTo(glm::mix(start, destination, _slide.Step()));
        if (!_slide.IsOver()) return;
        // Swiping is enabled on arrival, even if SetActiveArea had switched it off. The arrival
        // method then ends this stream through SetShown.
        SetActiveArea(true);
        (this->*onArrival)();
    }));
}

void RightPanelController::HidePanel() {
    PullTo(0);
    SetShown(false);
}

void RightPanelController::SetShown(bool isShown) {
    _moveStream.End();
    _arrowSprite->SetAngles({0, 0, isShown ? ARROW_ANGLE : -ARROW_ANGLE});
    // Stored only on a change: closing an already closed drawer at startup must not create the key
    // that HasBeenOpened looks for.
    if (std::exchange(_isShow, isShown) != isShown) PrefsExtensions::SetBool(IS_OPEN_KEY, isShown);
}
