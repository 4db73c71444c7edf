/*
 * Fills the details page of a kit and handles its purchase. UpdateElements runs the base page's
 * refresh, which also updates the awards, and then adds prices, texts and the discount sticker.
 * The end of the countdown and an approved purchase both lead to the main menu. The page without a
 * unit replaces the award labels with a strip, built from the kit's record in the profile.
 */
#include "game/features/hangar/bank/kits/views/BaseKitInfoPage.h"

#include "engine/interface/TextMesh.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/bank/IapManager.h"
#include "game/features/hangar/bank/PriceLocalizationAgent.h"
#include "game/features/hangar/bank/kits/rewards/BaseKitsRewardItemsManager.h"
#include "game/features/loading/Waiting.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"

using namespace BankKits::BaseKit;

COMPONENT(BaseKitInfoPage, _lblMainText, _lblOldPriceValue, _lblNewPriceValue, _lblPurchaseCount, _lblProfit, OnBuy,
          OnExitClicked);
COMPONENT(BaseKitInfoPageWithoutUnit, _rewardItemsManager, _spriteCollections);

void BaseKitInfoPage::UpdateElements() {
    // Must run first: it names the button after the prefab, and the line below replaces that name
    // with the item's id.
    BaseKitPage::UpdateElements();
    const BaseKitModel& kit = Model();
    _btn->Owner().SetName(kit.ItemId());
    UpdatePrices();
    if (_lblMainText) _lblMainText->SetText(kit.GetCurrentLocalizedPhrase());
    // The parent is switched, so the sticker vanishes together with its text when the profit is
    // below 1.
    _lblProfit->Owner().Parent()->SetActive(kit.Profit >= 1);  // the sticker
    _lblProfit->SetText(fmt::format("SALE {}%", kit.Profit));
    if (!_lblPurchaseCount) return;
    // The number of pieces is shown only for a kit without a unit.
    _lblPurchaseCount->Owner().SetActive(kit.UnitId == 0);
    _lblPurchaseCount->SetText(Localizer::Instance->GetText("pieces", kit.MaxPurchaseCount));
}

void BaseKitInfoPage::UpdatePrices() {
    using PriceLocalizationAgent::GetLocalizedString;
    const BaseKitModel& kit = Model();
    if (_lblNewPriceValue) _lblNewPriceValue->SetText(GetLocalizedString(kit.ItemId(), *_lblNewPriceValue));
    if (!_lblOldPriceValue) return;
    // The old price is that of a second product, named by FakeItemId. Without one the label is
    // hidden and no price is looked up.
    _lblOldPriceValue->Owner().SetActive(!kit.FakeItemId.empty());
    if (!kit.FakeItemId.empty()) _lblOldPriceValue->SetText(GetLocalizedString(kit.FakeItemId, *_lblOldPriceValue));
}

void BaseKitInfoPage::TimeIsUp() {
    // The base class deletes the kit; only then does the player leave its page.
    BaseKitPage::TimeIsUp();
    GUIPager::ToMainMenu();
}

engine::Flow BaseKitInfoPage::OnBuy() {
    // Lives in the coroutine until it ends, so it covers the whole awaited purchase.
    const Waiting waiting;
    const bool isApproved = co_await IapManager::Instance->BuyProductId(Model().ItemId());
    if (isApproved && Owner().IsActiveInScene()) GUIPager::ToMainMenu();  // the player may have gone elsewhere
}

void BaseKitInfoPage::OnExitClicked() { GUIPager::Back(); }

void BaseKitInfoPageWithoutUnit::UpdateTimeRemainsLabel(const std::string& countdown) {
    _lblTimeRemains->SetText(countdown);
}

void BaseKitInfoPageWithoutUnit::UpdateAwards() {
    BaseKitModel& kit = Model();
    const engine::Json& records = _profileInfo->kitsDict["Base"];
    // The kit's record is found by its item id, and its position then serves as the index into the
    // same array.
    const auto found =
        std::ranges::find_if(records.Items(), [&](auto& record) { return record["itemId"] == kit.ItemId(); });
    kit.CollectAndValidateRewards(records[std::size_t(found - records.Items().begin())], *_spriteCollections);
    // Sorts the kit's own list by the order of the offer types. Rewards of the same type keep the
    // order in which they were collected.
    std::ranges::stable_sort(kit.Rewards, {}, &RewardContainer::RewardOfferType);
    // The strip receives a copy of the list, so its slow filling does not depend on later changes
    // to the kit's list.
    _rewardItemsManager->InstantiateRewardsObjectsAsync(kit.Rewards);
}
