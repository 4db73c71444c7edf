#pragma once
#include "game/common/exchange/Services.h"
#include "game/features/hangar/rewards/tasks/QuestsModel.h"

class ProfileInfo;
struct QuestRewardReceivedMessage;
namespace Novaru::Core::Engine {
class GameDataContainer;
}
namespace Novaru::Core::Network::ServerSystem {
class INetworkProcessor;
}

namespace Novaru::SubCore::Quests {

class QuestsPage;

/// Updates the tasks' page and badge from the profile, and collects the reward for the whole set.
class QuestsPresenter : public engine::Component {
public:
    void Initialize(QuestsPage& page);
    void UpdateQuestsPage();
    engine::Flow SendAllQuestsRewardRequest();

private:
    void OnPageChanged();
    void OnProfileLoaded();
    void OnRewardReceived(const QuestRewardReceivedMessage& message);

    engine::Inject<Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<Exchange::IMessageBrokerHangar> _messageBrokerHangar;
    engine::Inject<Core::Engine::GameDataContainer> _gameDataContainer;
    engine::Inject<Core::Network::ServerSystem::INetworkProcessor> _networkProcessor;
    engine::Inject<ProfileInfo> _profileInfo;

    engine::Ref<QuestsPage> _questsPage;
    QuestsModel _questsModel;
    engine::Subscription _timerSubscription;  // while the page is shown
};

}  // namespace Novaru::SubCore::Quests
