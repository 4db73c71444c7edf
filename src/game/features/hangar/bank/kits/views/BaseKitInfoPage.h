#pragma once
#include "game/features/hangar/bank/kits/views/BaseKitPage.h"

namespace BankKits::BaseKit {

class BaseKitsRewardItemsManager;

/// The details of a base kit, with its text, its prices and the button that buys it.
class BaseKitInfoPage : public BaseKitPage {
protected:
    void UpdateElements() override;
    void TimeIsUp() override;

private:
    void UpdatePrices();
    engine::Flow OnBuy();
    void OnExitClicked();

    engine::OptionalRef<ui::TextMesh> _lblMainText, _lblOldPriceValue, _lblNewPriceValue, _lblPurchaseCount;
    engine::Ref<ui::TextMesh> _lblProfit;
};

/// The details of a base kit that holds no unit: it lists the goods in a strip.
class BaseKitInfoPageWithoutUnit : public BaseKitInfoPage {
private:
    void UpdateTimeRemainsLabel(const std::string& countdown) override;
    void UpdateAwards() override;

    engine::Ref<BaseKitsRewardItemsManager> _rewardItemsManager;
    engine::Ref<Novaru::SubCore::SpriteCollectionsContainer> _spriteCollections;
};

}  // namespace BankKits::BaseKit
