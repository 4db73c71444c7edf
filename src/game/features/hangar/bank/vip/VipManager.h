#pragma once
#include "game/common/exchange/Services.h"
#include "game/features/hangar/bank/vip/VipPrice.h"

class GameData;
class ProfileInfo;
class VipOfferPrefab;
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui
namespace Novaru::Global::Messages {
struct PageChangedMessage;
}

/// The hangar's view of the VIP status: counts its time down, switches its decorations, and withdraws it at its end.
class VipManager : public engine::Component {
public:
    static constexpr float TRANSPARENCY_RATE = 0.3f;
    static inline engine::Ref<VipManager> Instance;

    /// The seconds that are left.
    std::int64_t ExpirationTime() const { return _expirationTime; }
    void SetExpirationTime(std::int64_t seconds) { _expirationTime = std::max<std::int64_t>(seconds, 0); }
    const std::string& ExpirationString() const { return _expirationString; }

    /// Applies a status to the decorations and to the size of the tank.
    void UpdateVipStatus(bool isVip);
    /// One tick of the countdown, which schedules the next.
    void EvaluateExpirationTime();
    /// Marks the unit shop for a VIP if it has units that only VIPs get.
    void CheckVehicleSelectors();
    /// Completes a VIP purchase by reloading the hangar. The local server fills the tank itself, so no button calls it.
    void OnVipPurchased();

    /// The shortest first.
    std::vector<VipPrice> VipPrices;
    /// The VIP shop's lots by product id.
    std::map<std::string, engine::Ref<VipOfferPrefab>, std::less<>> vipOffers;

protected:
    void OnWake() override;

private:
    void ReadPrices();
    std::int64_t SecondsByServerClock() const;
    void ApplyStatus();
    void OnPageChanged(const Novaru::Global::Messages::PageChangedMessage& message);
    void ShowBuyButton();
    void ShowTexts();
    void ShowTime();
    void OnVipPurchaseSucceeded();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<GameData> _gameData;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<engine::SceneObject> _btnBuyVip;
    engine::OptionalRef<engine::SceneObject> _vipIconSquad;
    engine::Ref<ui::TextMesh> _lblBuyVip;
    std::vector<engine::Ref<engine::SceneObject>> _vipIcons, _commonIcons;
    std::vector<engine::Ref<ui::Sprite>> _vipDimmedIcons;
    std::vector<engine::Ref<ui::TextMesh>> _timeLabels;

    std::int64_t _expirationTime = 0;
    std::string _expirationString;
    bool _isTimerTicking = false, _isFirstVipPurchase = false;
};
