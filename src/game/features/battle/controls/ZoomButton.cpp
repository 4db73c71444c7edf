/*
 * Passes clicks on the button to the battle camera and colours the sprite by the zoom state that
 * is reported back.
 */
#include "game/features/battle/controls/ZoomButton.h"

#include "game/features/battle/camera/BattleCamera.h"
#include "game/features/battle/controls/ScreenRect.h"
#include "game/features/battle/input/CursorManager.h"
#include "game/features/battle/input/JoystickController.h"
#include "game/features/events/Dispatcher.h"

using engine::On;

COMPONENT(ZoomButton, _sprZoom, _zoomSprite, _inZoomColor, _nonZoomColor);

void ZoomButton::OnWake() {
    Instance = this;
    _zoomSprite->SetColor(_nonZoomColor);
    _sprZoom->onClick.Add(On<&ZoomButton::ChangeZoomState>(this));
    _sprZoom->onDown.Add(On<&ZoomButton::OnZoomBtnDown>(this));
    Dispatcher::Subscribe(EventId::ZoomStateChanged, On<&ZoomButton::OnZoomStateChanged>(this));
}

ui::Rect ZoomButton::Coord() const { return ScreenRect(_sprZoom->Owner()); }

// The colour follows the event and not the click, so a refused click leaves it alone and a zoom
// started elsewhere still shows.
void ZoomButton::OnZoomStateChanged(bool isZoomed) { _zoomSprite->SetColor(isZoomed ? _inZoomColor : _nonZoomColor); }

void ZoomButton::ChangeZoomState() const {
    if (!CursorManager::IsGUIOnScreen() && JoystickController::CanAct()) BattleCamera::Instance->ChangeZoomState();
}

// Sent on the press itself, even if ChangeZoomState then refuses to switch.
void ZoomButton::OnZoomBtnDown() const { Dispatcher::Send(EventId::BattleBtnPressed); }
