#pragma once
#include "engine/interface/controls/TouchItem.h"
#include "game/common/exchange/Services.h"
#include "game/ui/buttons/RuntimeTools.h"

class ScrollableVerticalPanel;
namespace Novaru::Global::Messages {
struct ChangeElementStateRequestMessage;
}

/// The column of features at the main menu's right edge: announces its clicks, and gives way to message boxes and
/// tutorials.
class RightPanel : public engine::Component {
public:
    static inline engine::Ref<RightPanel> Instance;

    /// A click that ends a swipe of the column is not meant.
    bool IsSwiping() const;

protected:
    void OnWake() override;
    void OnDestroyed() override;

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
