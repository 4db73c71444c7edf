#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class Checkout;
class GameData;
class ProfileInfo;
namespace ui {
class TextMesh;
}
namespace Novaru::Core::UI::Toolkit {
class UniAligner;
}

/// The window in which a full tank is bought for gold, with the countdown to the next can.
class RefillGasTank : public engine::Component {
public:
    static inline engine::Ref<RefillGasTank> Instance;
    /// Seconds until the tank is full, as of the last tick at which the window was shown and it was not.
    static inline engine::PerRun<int> RefillSecondsRemainingFull;

    /// 450 reads "7:30".
    static std::string GetTimeForTimer(int time);
    /// Does nothing if the tank is full.
    void ShowRefillGasTankWindow();

protected:
    void OnInjected() override;
    void OnWake() override;
    void OnEnabled() override;

private:
    void UpdateFuel();
    engine::Flow BuyFuel();
    void Cancel();
    void InviteFriends();
    void OnFriendInvited();
    void HideInviteButton() { _inviteButton->SetActive(false); }
    void LastFriendInviteChanged();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Checkout> _checkout;
    engine::Ref<ui::TextMesh> _timer, _inviteBonusValue;
    std::vector<engine::Ref<ui::TextMesh>> _lblRefillAllGas;
    engine::Ref<engine::SceneObject> _inviteBonus, _inviteButton;
    engine::OptionalRef<Novaru::Core::UI::Toolkit::UniAligner> _inviteButtonAligner;
};
