/*
 * Builds the strip of reward cards in a coroutine, one awaited card at a time, and lays them out
 * once all of them exist. Cards stay inactive until the layout has placed them. A new call cancels
 * the running fill and removes the cards collected so far.
 */
#include "game/features/hangar/bank/kits/rewards/BaseKitsRewardItemsManager.h"

#include "engine/interface/controls/ScrollArea.h"
#include "game/common/scene/ObjectExtensions.h"

using BankKits::BaseKit::BaseKitsRewardItemsManager;
using BankKits::BaseKits::BaseKitDetailsAwardItem;

COMPONENT(BaseKitsRewardItemsManager, _awardPrefab, _rewardsArea, _spaceBetweenItems, _areaPadding);

void BaseKitsRewardItemsManager::InstantiateRewardsObjectsAsync(std::vector<Reward> rewards) {
    // Cancelling comes before the cleanup and before the new token is taken, so the earlier fill
    // adds no card to the cleared list and the new one is not stopped.
    _filling.Cancel();
    DestroyRewardsItems();
    Fill(std::move(rewards), _filling.Token());
}

// Takes the vector by value, because the coroutine reads it again after each suspension, when the
// caller's own may be gone.
engine::Flow BaseKitsRewardItemsManager::Fill(std::vector<Reward> rewards, engine::CancelToken token) {
    for (const Reward& reward : rewards) {
        const auto card = co_await ObjectExtensions::InstantiateAsync(_awardPrefab, &_rewardsArea->Content(), token);
        card->SetActive(false);
        _awardItems.emplace_back(card->Get<BaseKitDetailsAwardItem>())->Initialize(*reward);
    }
    AlignRewardsItems();
}

void BaseKitsRewardItemsManager::DestroyRewardsItems() {
    // The list is emptied before the first card is destroyed, so it holds no reference to a dying
    // card.
    for (const auto& item : std::exchange(_awardItems, {}))
        if (item) item->Owner().Destroy();
}

/// Items that fit the area stand in its middle.
void BaseKitsRewardItemsManager::AlignRewardsItems() {
    if (_awardItems.empty()) return;
    const float width = _awardItems.front()->GetSize().x, step = width + _spaceBetweenItems;
    // With three cards 100 wide, spacing 10 and padding 10, the length is 20 + 330 - 10 - 50 =
    // 290. In a visible length of 400 the first card stands at 10 + 110 / 2 = 65 and the next at
    // 175.
    const float length = 2 * _areaPadding + float(_awardItems.size()) * step - _spaceBetweenItems - width / 2;
    float position = _areaPadding + std::max(0.f, _rewardsArea->VisibleLength() - length) / 2;
    for (const auto& item : _awardItems) {
        item->Owner().SetPosition({position, 0, 0});
        item->Owner().SetActive(true);
        position += step;
    }
    _rewardsArea->SetContentLength(length);
    _rewardsArea->SetValue(0);
}
