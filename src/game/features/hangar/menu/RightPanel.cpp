/*
 * Turns clicks on the column's buttons into hangar messages and decides whether the column is
 * visible. Two things can hide it: an open message box, and senders that have asked for it to be
 * hidden. Both end in UpdateVisibility, which works out the state afresh, so the order in which
 * they come and go does not matter.
 */
#include "game/features/hangar/menu/RightPanel.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/ui/messagebox/MessageBox.h"
#include "game/ui/scrolling/ScrollableVerticalPanel.h"

using namespace Novaru::Global::Messages;
using Novaru::Hangar::Messages::RightPanelButtonsMessage;
using Novaru::Helpers::RuntimeTools::RuntimeTools;

COMPONENT(RightPanel, _rightPanel, _btnBaseKit, _btnSale, _btnChat, _btnBuyVip, _btnSocialLogin, _btnMoreGames,
          _btnWheelOfFortune, _btnSupport, _btnDailyBonus, _btnQuests);

void RightPanel::OnWake() {
    Instance = this;
    _messageBrokerGlobal->Receive<MessageBoxChangeVisibilityMessage>().Subscribe(
        engine::On<&RightPanel::UpdateVisibility>(this));
    _messageBrokerGlobal->Receive<ChangeElementStateRequestMessage>().Subscribe(
        engine::On<&RightPanel::OnStateRequested>(this));
    SubscribeButtons();
}

void RightPanel::SubscribeButtons() {
    using enum RightPanelButtonsMessage::ButtonType;
    const std::pair<engine::Ref<ui::TouchItem>, RightPanelButtonsMessage> buttons[] = {
        {_btnBaseKit, {btnBaseKit}},
        {_btnSale, {btnSale}},
        {_btnChat, {btnChat}},
        {_btnBuyVip, {btnBuyVip}},
        {_btnSocialLogin, {btnSocialLogin}},
        {_btnMoreGames, {btnMoreGames}},
        {_btnWheelOfFortune, {btnWheelOfFortune}},
        {_btnSupport, {btnSupport}},
        {_btnDailyBonus, {btnDailyBonus}},
        {_btnQuests, {btnQuests}}};
    for (const auto& [button, message] : buttons) {
        // The message is captured by copy, because the array it comes from lasts only until this
        // method returns.
        auto publish = engine::On(this, [this, message] { _messageBrokerHangar->Publish(message); });
        RuntimeTools::Subscribe(button, publish, _unsubscribeActions);
    }
}

// Without a scroll area the column counts as not being swiped.
bool RightPanel::IsSwiping() const { return _rightPanel->scrollableArea && _rightPanel->scrollableArea->IsSwiping(); }

void RightPanel::OnStateRequested(const ChangeElementStateRequestMessage& request) {
    if (!request.ForMe(typeid(RightPanel))) return;
    // The sender's old entry is removed first, so it is listed at most once. If A asks twice to
    // hide the panel, one request from A to show it is enough; if B is hiding it too, it stays
    // hidden until B also lets go.
    const bool wasHiding = std::erase(_panelHiders, request.Sender) > 0;
    if (!request.State) _panelHiders.push_back(request.Sender);
    // A request to show from a sender that was not hiding the panel changes nothing.
    if (wasHiding || !request.State) UpdateVisibility();
}

void RightPanel::UpdateVisibility() {
    Owner().SetActive(!Novaru::MessageBox::MessageBox::IsShown() && _panelHiders.empty());
}
