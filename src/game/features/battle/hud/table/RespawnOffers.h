#pragma once
#include "engine/interface/controls/TouchItem.h"
#include "game/state/catalogue/bonuses/BonusType.h"
#include "game/state/project/GameManager.h"

class ActivatedUpDownButton;
class GameData;
class ProfileInfo;
namespace ui {
class Interface;
class TextMesh;
}  // namespace ui

/// What the score table sells to a dead player: a respawn at once, and two bonuses for his next life. Each bonus can
/// be bought once a life, and each purchase doubles the price of the next.
class RespawnOffers : public engine::Component {
public:
    /// Shows which offers the player can pay after this death.
    void Open();

protected:
    void OnWake() override;
    void OnFrame() override;

private:
    using BonusType = Novaru::Core::Enums::BonusType;
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    struct BonusBuyingInfo {
        BonusType type{};
        engine::Ref<ui::TextMesh> priceLabel;
        engine::Ref<ActivatedUpDownButton> button;
        int price = GameManager::BONUS_START_PRICE;
        bool isBlocked = false;
    };

    bool CanPay(int gold) const;
    void RefreshButtons();
    void OnHasten();
    void OnBuyBonusClick(ui::TouchItem::Sender button);
    void Buy(BonusBuyingInfo& offer);
    void OnMyTankRespawned();

    engine::Inject<GameData> _gameData;
    engine::Inject<ui::Interface> _interface;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ActivatedUpDownButton> _btnHasten, _btnBuyBonusAttack, _btnBuyBonusReload;
    engine::Ref<ui::TextMesh> _lblHastenPrice, _lblAttackBonusPrice, _lblReloadBonusPrice;
    Objects _objectsActivatedIfNewbieSandBox, _objectsActivatedIfVip, _objectsDisactivatedIfVip;

    std::array<BonusBuyingInfo, 2> _bonuses;
    int _currentBonusPrice = GameManager::BONUS_START_PRICE;
    bool _bonusBought = false;
};
