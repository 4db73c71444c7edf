/*
 * Turns messages from the hangar's broker into actions: opening pages and shops, offering rewarded
 * videos, playing sounds. The senders know only their message, and the choice of what follows is
 * made here. Initialize subscribes one handler to each type of message, and each handler branches
 * on the button or the content. Sounds go out again as messages, through the global broker.
 */
#include "game/composition/UseCasesConductorHangar.h"

#include "engine/text/Format.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/achievements/Achievments.h"
#include "game/features/hangar/lobby/HangarController.h"
#include "game/features/hangar/lobby/HangarNavigation.h"
#include "game/features/hangar/menu/ActionBoxManager.h"
#include "game/features/hangar/menu/MenuController.h"
#include "game/features/hangar/results/AfterBattleStatistic.h"
#include "game/features/hangar/rewards/RewardedVideoController.h"
#include "game/features/hangar/shops/modules/HangarModuleWindow.h"
#include "game/state/project/web/IWebPageManager.h"
#include "game/ui/pages/GUIPager.h"

using namespace Novaru::Hangar::Messages;
using engine::On;
using Novaru::Core::Enums::GamePlacementID;

namespace {
// The prefix tells in the log which class the line comes from.
void LogError(const std::string& text) { Novaru::Core::Analysis::Log::Error("[UseCasesConductorHangar] " + text); }
}  // namespace

// Subscribes a handler to one type of message and keeps the subscription with the others. The
// template is defined in this source file, so it can be used only here.
template <class Message> void UseCasesConductorHangar::Listen(const engine::Callback<const Message&>& handler) {
    _subscriptions.Add(_messageBrokerHangar->Receive<Message>().Subscribe(handler));
}

void UseCasesConductorHangar::Initialize() {
    Listen<RightPanelButtonsMessage>(On<&UseCasesConductorHangar::OnRightPanelButton>(this));
    Listen<AfterBattleStatisticPageMessage>(On<&UseCasesConductorHangar::OnAfterBattleButton>(this));
    Listen<FromRewardedVideoControllerMessage>(On<&UseCasesConductorHangar::OnVideoAvailability>(this));
    Listen<FromHangarDeliverBoxMessage>(On<&UseCasesConductorHangar::OnDeliverBoxButton>(this));
    Listen<FromStatisticsPageMessages>(On<&UseCasesConductorHangar::OnStatisticsButton>(this));
    Listen<TestMessage>(On<&UseCasesConductorHangar::OnTestMessage>(this));
}

void UseCasesConductorHangar::OnRightPanelButton(const RightPanelButtonsMessage& message) {
    using enum RightPanelButtonsMessage::ButtonType;
    switch (message.Button) {
        // The controller must exist by the time a button is pressed; it is used without a check.
        case btnBaseKit: return HangarController::Instance->Navigation().GoToBank(Bank::Tab::Kits);
        case btnBuyVip: return GoToVipShop();
        // The page opens with a dark layer behind it.
        case btnQuests: Play(Sound::Common); return GUIPager::SetActivePage("Quests", {.ShowBlackAlphaLayer = true});
        default: return;  // handled by the features themselves
    }
}

void UseCasesConductorHangar::OnAfterBattleButton(const AfterBattleStatisticPageMessage& message) {
    using enum AfterBattleStatisticPageMessage::ButtonType;
    switch (message.Button) {
        case btnOkMain:
            Play(Sound::Common);
            // The user info is brought back before the pager returns to the main menu.
            MenuController::ShowUserInfo();
            // Played in addition to the button's own sound, and only if the message asks for it.
            if (message.PlayMoneySound) Play(Sound::Buying);
            return GUIPager::ToMainMenu();
        case btnBuyVip: return GoToVipShop();
        case btnShare: return LogError("case AfterBattleStatisticPageMessage.ButtonType.btnShare");
        case btnGetDoubleReward: return _rewardedVideoController->BtnAfterBattleScreenOnOnClick();
    }
}

// Shows or hides the offer of a video, depending on whether there is one to watch. Placements
// other than module delivery and the end of a battle are ignored.
void UseCasesConductorHangar::OnVideoAvailability(const FromRewardedVideoControllerMessage& message) {
    if (message.GamePlacementID == GamePlacementID::ModuleDelivery) {
        _actionBoxManager->SetActiveBtnDeliverFree(message.HasContent);
        // The text is the opposite of the button. With HasContent true the free delivery button is
        // on and the text is off; with false it is the other way round.
        HangarModuleWindow::SetActiveModuleInfoText(!message.HasContent);
    } else if (message.GamePlacementID == GamePlacementID::AfterBattle && AfterBattleStatistic::Instance) {
        // The check above is needed because the message can arrive while there is no after-battle
        // page.
        AfterBattleStatistic::Instance->ShowHideRewardButton(message.HasContent);
    }
}

// Reacts to the free delivery alone; the box's other buttons do nothing here.
void UseCasesConductorHangar::OnDeliverBoxButton(const FromHangarDeliverBoxMessage& message) {
    if (message.Button == FromHangarDeliverBoxMessage::ButtonType::btnDeliverFree)
        _rewardedVideoController->BtnDeliveryOnClick();
}

void UseCasesConductorHangar::OnStatisticsButton(const FromStatisticsPageMessages& message) {
    using enum FromStatisticsPageMessages::ButtonType;
    // The service is tested in both lines. If it is absent, these two buttons fall through to the
    // test for btnClans, which returns without doing anything.
    if (message.Button == btnAchievements && _achievments) return _achievments->ShowMyAchievments();
    if (message.Button == btnRating && _achievments) return _achievments->ShowMyLeaderboard();
    if (message.Button != btnClans) return;
    Play(Sound::Common);
    // Leaves the statistics page first, so that the player does not come back to it from the
    // clans' web page.
    GUIPager::Back();
    _webPageManager->OpenClansWebPage();
}

void UseCasesConductorHangar::OnTestMessage(const TestMessage& message) {
    // A variant in spite of its name, so it holds one of the bodies at a time and get_if yields
    // null for the others.
    const ITestMessageBody* body = &message.TestMessageBody;
    if (auto* number = std::get_if<TestMessageBody00>(body))
        LogError(engine::Format("Test Message 00 TestInt:{0}", number->TestInt));
    else if (auto* flag = std::get_if<TestMessageBody01>(body))
        LogError(engine::Format("Test Message 01 TestBool:{0}", flag->TestBool));
    else if (auto* fraction = std::get_if<TestMessageBody02>(body))
        LogError(engine::Format("Test Message 02 TestDouble:{0}", fraction->TestDouble));
}

// Shared by the right panel and the after-battle page, so that both play the same sound and take
// the same way to the shop.
void UseCasesConductorHangar::GoToVipShop() {
    Play(Sound::Common);
    HangarController::Instance->Navigation().NavigateToVipShop();
}

// Only publishes a message; whoever listens to the global broker plays the sound, so this class
// needs no link to the audio.
void UseCasesConductorHangar::Play(Sound sound) {
    _messageBrokerGlobal->Publish(Novaru::Global::Messages::PlaySoundMessage{sound});
}
