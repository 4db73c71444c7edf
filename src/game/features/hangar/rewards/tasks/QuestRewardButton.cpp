/*
 * Runs the button of a task's card, which has two roles. Initialize picks the role from the
 * action: a known one stores a link to a shop or the fuel window, and any other leaves the link
 * empty. A click then follows the link or, without one, asks the server for the reward of the
 * stored slot. A paid reward is announced through the hangar broker, on which QuestsPresenter
 * hides the card.
 */
#include "game/features/hangar/rewards/tasks/QuestRewardButton.h"

#include "engine/interface/controls/Button.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/localization/LabelLocalizationAgent.h"
#include "game/features/hangar/bank/RefillGasTank.h"
#include "game/features/hangar/rewards/RewardFailure.h"
#include "game/state/network/requests/NetworkProcessorEx.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"
#include "game/ui/messagebox/Inform.h"
#include "game/ui/pages/GUIPager.h"

COMPONENT(Novaru::Core::Quests::QuestRewardButton, _item, _activatedBtn, _localizationAgent, OnClick);

namespace Novaru::Core::Quests {

using Global::Messages::PlaySoundMessage;

namespace {
constexpr const char* LINK_GROUP_KEY = "lblLinkGroup";
constexpr const char* TAKE_BONUS_KEY = "lblTakeBonus";
}  // namespace

// Actions are compared exactly, case included. An empty or unlisted action gives an empty
// callback, which Initialize and OnClick take as "collect the reward".
engine::Callback<> QuestRewardButton::LinkFor(std::string_view action) {
    if (action == "buyFuel") return engine::On<&QuestRewardButton::GoToBuyFuel>(this);
    if (action == "buyModule") return engine::On<&QuestRewardButton::GoToBuyModule>(this);
    if (action == "buyCamouflage") return engine::On<&QuestRewardButton::GoToBuyPattern>(this);
    if (action == "buyDecal") return engine::On<&QuestRewardButton::GoToBuyWeapon>(this);
    return {};
}

void QuestRewardButton::Initialize(int slot, std::string_view action, bool isActionDone) {
    _questSlotId = slot;
    _link = LinkFor(action);
    const bool isLink = bool(_link);
    Owner().SetName(fmt::format("btnTask_{}", slot));
    _item->SetKind(isLink ? "raised" : "action");
    // An unfinished task without a link, such as "move", gets an inactive button, since there is
    // nothing to collect and nowhere to go.
    _activatedBtn->SetActivated(isLink || isActionDone);
    _localizationAgent->SetKey(isLink ? LINK_GROUP_KEY : TAKE_BONUS_KEY);
    _localizationAgent->LocalizeLabel();
}

void QuestRewardButton::OnClick() {
    if (_link) _link();
    else ReceiveReward();
}

engine::Flow QuestRewardButton::ReceiveReward() {
    // Switched off before the request is sent, and on again only if it fails. After a success it
    // stays off until the next Initialize.
    _activatedBtn->SetActivated(false);
    // Copied because Initialize may give the button another slot while the answer is awaited; the
    // message must name the slot that was asked for.
    const int slot = _questSlotId;
    auto request = Network::ServerSystem::NetworkProcessorEx::CreateRequestWithContent(*_networkProcessor,
                                                                                       RECEIVE_TASK_REWARD_ROUTE);
    request.AddField("slot", slot);
    // The wait is tied to the life of this component, whose members are used after it.
    if (!co_await _networkProcessor->Ask(request, UntilDestroyed())) {
        _activatedBtn->SetActivated(true);
        co_return ShowRewardFailure();
    }
    _messageBrokerHangar->Publish(QuestRewardReceivedMessage{slot});
    _messageBrokerGlobal->Publish(PlaySoundMessage{PlaySoundMessage::ButtonSounds::Buying});
}

/// Opens the window through its own method, which also sets the price, and not through the pager.
void QuestRewardButton::GoToBuyFuel() {
    // A full tank gets a notice in place of the refill window.
    if (_profileInfo->IsFullTank()) return Novaru::MessageBox::Inform("lblTankIsFull");
    RefillGasTank::Instance->ShowRefillGasTankWindow();
}
void QuestRewardButton::GoToBuyModule() { GUIPager::SetActivePage("Armory"); }
void QuestRewardButton::GoToBuyPattern() { GUIPager::SetActivePage("PatternShop"); }
// The action "buyDecal" leads here.
void QuestRewardButton::GoToBuyWeapon() { GUIPager::SetActivePage("DecalShop"); }

}  // namespace Novaru::Core::Quests
