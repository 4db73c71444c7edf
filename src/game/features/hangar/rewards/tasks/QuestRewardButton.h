#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"

class ActivatedUpDownButton;
class LabelLocalizationAgent;
class ProfileInfo;
namespace ui {
class Button;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

namespace Novaru::Core::Quests {

inline constexpr const char* RECEIVE_TASK_REWARD_ROUTE = "/dailyTasks/receive/reward";

/// The button of a task's card: it collects the reward, or leads to the shop in which the task is done.
class QuestRewardButton : public engine::Component {
public:
    /// `action` must be empty for a finished task: its button then collects the reward.
    void Initialize(int slot, std::string_view action, bool isActionDone);

private:
    /// Returns a callback that opens the shop in which a task with this action is done; none for other tasks.
    engine::Callback<> LinkFor(std::string_view action);
    void OnClick();
    engine::Flow ReceiveReward();
    void GoToBuyFuel();
    void GoToBuyModule();
    void GoToBuyPattern();
    void GoToBuyWeapon();

    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Inject<Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ui::Button> _item;
    engine::Ref<ActivatedUpDownButton> _activatedBtn;
    engine::Ref<LabelLocalizationAgent> _localizationAgent;

    int _questSlotId = 0;
    engine::Callback<> _link;  // none: the button collects the reward
};

}  // namespace Novaru::Core::Quests
