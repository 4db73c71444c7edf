#pragma once
#include "game/features/hangar/bank/kits/rewards/BaseKitDetailsAwardItem.h"

namespace ui {
class ScrollArea;
}

namespace BankKits::BaseKit {

/// The strip of a kit's rewards.
class BaseKitsRewardItemsManager : public engine::Component {
public:
    /// Replaces the items, one a frame, and shows them when all are there. Cancels an earlier call that is still
    /// running.
    void InstantiateRewardsObjectsAsync(std::vector<Reward> rewards);

private:
    engine::Flow Fill(std::vector<Reward> rewards, engine::CancelToken token);
    void DestroyRewardsItems();
    void AlignRewardsItems();

    engine::Template _awardPrefab;
    engine::Ref<ui::ScrollArea> _rewardsArea;
    float _spaceBetweenItems = 10, _areaPadding = 10;
    std::vector<engine::Ref<BaseKits::BaseKitDetailsAwardItem>> _awardItems;
    engine::CancelSource _filling;
};

}  // namespace BankKits::BaseKit
