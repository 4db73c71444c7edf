/*
 * Links the profile, the rules and the server to the tasks' page. A loaded profile refreshes the
 * model and the badge, and the page too if it is open; opening the page redraws it from the model
 * and marks the tasks as seen. Rewards do not change the model: a single one just hides its card,
 * and the next loaded profile brings the new state.
 */
#include "game/features/hangar/rewards/tasks/QuestsPresenter.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/features/hangar/rewards/RewardFailure.h"
#include "game/features/hangar/rewards/tasks/QuestRewardButton.h"
#include "game/features/hangar/rewards/tasks/QuestsPage.h"
#include "game/state/config/GameDataContainer.h"
#include "game/state/config/sections/rewards/DailyTasksGroup.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/pages/GUIPager.h"

COMPONENT(Novaru::SubCore::Quests::QuestsPresenter);

namespace Novaru::SubCore::Quests {

using namespace Core::Network::ServerSystem;
using namespace Global::Messages;
using engine::On;

static constexpr std::string_view QUESTS_PAGE_NAME = "Quests";

void QuestsPresenter::Initialize(QuestsPage& page) {
    using Self = QuestsPresenter;
    // Set before the subscriptions, since the handlers use the page.
    _questsPage = &page;
    _messageBrokerGlobal->Receive<PageChangedMessage>().Subscribe(On<&Self::OnPageChanged>(this));
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(On<&Self::OnProfileLoaded>(this));
    _messageBrokerGlobal->Receive<ProfileInfoLoadedFromServerMessage>().Subscribe(On<&Self::OnProfileLoaded>(this));
    _messageBrokerHangar->Receive<QuestRewardReceivedMessage>().Subscribe(On<&Self::OnRewardReceived>(this));
}

void QuestsPresenter::OnPageChanged() {
    // Ended on each page change, whichever page follows, so the timer is not updated behind
    // another page and reopening this one does not leave two subscriptions.
    _timerSubscription.End();
    if (GUIPager::ActivePageName() != QUESTS_PAGE_NAME) return;
    _timerSubscription = _messageBrokerGlobal->Receive<HangarTimerTickMessage>().Subscribe(
        On<&QuestsPage::UpdateQuestsTimer>(_questsPage.Get()));
    // Fills the timer at once, without waiting for the first tick.
    _questsPage->UpdateQuestsTimer();
    UpdateQuestsPage();
    // From here on, these tasks count for the badge only if they can be collected.
    _questsModel.SaveQuestsInPrefs();
}

// The model comes first, as both the badge and the page are computed from it. The badge is updated
// on any page, the cards only while theirs is open.
void QuestsPresenter::OnProfileLoaded() {
    _questsModel.UpdateQuestsModel(_profileInfo->questsDict);
    _questsPage->UpdateIndicatedQuestsCount(_questsModel.GetIndicatedQuestsCount());
    if (GUIPager::ActivePageName() == QUESTS_PAGE_NAME) UpdateQuestsPage();
}

// Only hides the card. The model still holds the task as not received, so the button for the whole
// set does not react until a profile is loaded.
void QuestsPresenter::OnRewardReceived(const QuestRewardReceivedMessage& message) {
    _questsPage->HideQuest(message.SlotId);
}

// The order matters: UpdateQuestsView fills the cards, AnimateQuestsProgress then takes its goals
// from their bars, and HasActiveQuests counts the cards that remained visible. Asked earlier, it
// would answer for the previous tasks.
void QuestsPresenter::UpdateQuestsPage() {
    const QuestsModel::Rules& rules = _gameDataContainer->DailyTasksGroup();
    QuestsPage& page = *_questsPage;
    page.UpdateQuestsView(_questsModel.Quests());
    page.SetAllQuestsReward(_questsModel.CanReceiveAllQuestsReward(rules), rules.Reward.value_or(ProfileInfo::Price()));
    page.AnimateQuestsProgress();
    page.SetVipIconAlpha();
    page.UpdatePresetCounter(rules.IsTasksRefreshingEnabled, _questsModel.GetReceivedRewardCountText(rules));
    page.SetQuestsFinishMessage(_questsModel.GetFinishMessageData(rules, page.HasActiveQuests()));
}

// The button is off while the request runs and comes back on only after a failure. After a success
// it stays off until the page is next updated, when the model decides.
engine::Flow QuestsPresenter::SendAllQuestsRewardRequest() {
    _questsPage->SetAllQuestsRewardButtonActive(false);
    // The route is the same as for a single task, but no "slot" field is added.
    const auto request =
        NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor, Core::Quests::RECEIVE_TASK_REWARD_ROUTE);
    // The wait ends with this component, as the code after it uses the page and the broker.
    if (co_await _networkProcessor->Ask(request, UntilDestroyed()))
        co_return _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Buying});
    _questsPage->SetAllQuestsRewardButtonActive(true);
    ShowRewardFailure();
}

}  // namespace Novaru::SubCore::Quests
