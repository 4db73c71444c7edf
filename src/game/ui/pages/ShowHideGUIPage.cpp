#include "game/ui/pages/ShowHideGUIPage.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"

using namespace Novaru::Global::Messages;

COMPONENT(ShowHideGUIPage, _defaultPagePosition, MoveToDefaultPositionAndShow, Hide);

void ShowHideGUIPage::OnWake() {
    _messageBrokerGlobal->Receive<AfterLocalizationLoadMessage>().Subscribe(
        engine::On<&ShowHideGUIPage::OnLocalizationLoaded>(this));
}

void ShowHideGUIPage::MoveToDefaultPositionAndShow() {
    MoveToDefaultPosition();
    Owner().SetActive(true);
}

void ShowHideGUIPage::OnLocalizationLoaded() {
    MoveToDefaultPosition();
    Hide();
}
