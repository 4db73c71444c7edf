#pragma once
#include "engine/interface/controls/TouchItem.h"
#include "game/common/exchange/Services.h"
#include "game/ui/buttons/RuntimeTools.h"

class ScrollableVerticalPanel;
namespace Novaru::Global::Messages {
struct ChangeElementStateRequestMessage;
}

/// The column of feature buttons at the main menu's right edge. It publishes their clicks, and is hidden while a
/// message box is open and during some tutorial steps.
class RightPanel : public engine::Component {
public:
    static inline engine::Ref<RightPanel> Instance;

    /// Whether the column is being swiped; the click that ends a swipe is ignored.
    bool IsSwiping() const;

protected:
    void OnWake() override;

private:
    void SubscribeButtons();
    void OnStateRequested(const Novaru::Global::Messages::ChangeElementStateRequestMessage& request);
    void UpdateVisibility();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Novaru::Exchange::IMessageBrokerHangar> _messageBrokerHangar;

    engine::Ref<ScrollableVerticalPanel> _rightPanel;
    engine::OptionalRef<ui::TouchItem> _btnBaseKit, _btnSale, _btnChat, _btnBuyVip, _btnSocialLogin, _btnMoreGames,
        _btnWheelOfFortune, _btnSupport, _btnDailyBonus, _btnQuests;

    std::vector<engine::Ref<engine::Object>> _panelHiders;
    Novaru::Helpers::RuntimeTools::RuntimeTools::UnsubscribeActions _unsubscribeActions;
};
