/*
 * Switches the game between a window and the full screen, and sets the button's label to match.
 * ChangeState picks the direction from the screen's present mode, while the label is updated apart
 * from it, in WindowModeChangedMessageHandler.
 */
#include "game/features/battle/hud/Fullscreen.h"

#include "engine/interface/Sprite.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/common/presentation/GameWindow.h"
#include "game/features/battle/controls/ScreenRect.h"
#include "game/features/events/Dispatcher.h"

using engine::Screen;
using Novaru::Global::Messages::PlaySoundMessage;

COMPONENT(Fullscreen, _fullscreenLabelAgent, ChangeState);

void Fullscreen::GoFullscreen() {
    const engine::Resolution display = Screen::Current().CurrentResolution();
    Screen::Current().SetResolution(display.width, display.height, true);
}

void Fullscreen::ChangeState() {
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Common});
    if (Screen::Current().IsFullScreen()) GoWindow();
    else GoFullscreen();
    Dispatcher::Send(EventId::BattleBtnPressed);
}

void Fullscreen::WindowModeChangedMessageHandler() {
    // The label is optional; a button without one has nothing to update.
    if (!_fullscreenLabelAgent) return;
    _fullscreenLabelAgent->SetKey(Screen::Current().IsFullScreen() ? "lblWindow" : "lblFullscreen");
    _fullscreenLabelAgent->LocalizeLabel();
}

ui::Rect Fullscreen::Coord() const {
    // Inactive objects are searched too, because the button hides itself on waking. Without a
    // sprite the button's own object gives the rectangle.
    const auto* sprite = Owner().GetBelow<ui::Sprite>(engine::Inactive::Too);
    return ScreenRect(sprite ? sprite->Owner() : Owner());
}
