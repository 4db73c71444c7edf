#pragma once
#include "game/state/profile/IBattleWallet.h"

class ProfileInfo;
namespace Novaru::Global::Messages {
struct ProfileMoneyChangeMessage;
}
namespace Novaru::Exchange {
class IMessageBrokerGlobal;
}

/// The player's gold and silver during a battle: the profile's, with what he has earned and spent in it.
class BattleWallet : public engine::Component, public IBattleWallet {
public:
    /// Null outside a battle scene.
    static inline engine::Ref<BattleWallet> Instance;

    int CurrentClientGold() const override { return _currentClientGold; }
    int Silver() const { return _silver; }
    /// Takes gold off the profile and off this wallet. False, and nothing is taken, if the player cannot pay.
    bool SpendGold(int gold);

    /// Raised when one of the amounts may have changed.
    engine::Event<> onChanged;

protected:
    void OnInjected() override;
    void OnWake() override;

private:
    void OnMainTankAppeared();
    void OnGoldAcquired(int amount);
    void OnSilverAcquired(int amount);
    void OnProfileMoneyChange(const Novaru::Global::Messages::ProfileMoneyChangeMessage& money);
    void SetCurrentClientGold(int gold);
    void SetSilver(double silver);

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    int _currentClientGold = 0, _silver = 0;
    int _silverEarnedInBattle = 0, _previousProfileSilver = 0;
};
