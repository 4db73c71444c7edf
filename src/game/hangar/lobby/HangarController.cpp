/*
 * Starts the hangar step by step over several frames: it waits for the pager, opens the main menu,
 * announces itself and only then lifts the splash screen.
 */
#include "game/hangar/lobby/HangarController.h"

#include "game/exchange/MessageBrokers.h"
#include "game/exchange/messages/HangarMessages.h"
#include "game/project/loading/NovaruSplashScreen.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Global::Messages;

COMPONENT(HangarController);

ui::Canvas* HangarController::GuiCamera() const { return Owner().GetBelow<ui::Canvas>(); }

engine::Flow HangarController::RealStart_Async() {
    // ToMainMenu below needs the pager.
    co_await engine::Until(GUIPager::HasInstance);
    _messageBrokerGlobal->Publish(AfterLocalizationLoadMessage{});
    co_await engine::NextFrame();
    GUIPager::ToMainMenu();
    // Set before the message goes out, so that its receivers already find IsInitialized true.
    _isInitialized = true;
    _messageBrokerGlobal->Publish(AfterHangarInitMessage{});
    co_await engine::Seconds(0.5);
    NovaruSplashScreen::SetActive(false);
    NovaruSplashScreen::SetActiveWaitingIndicator(false);
}
