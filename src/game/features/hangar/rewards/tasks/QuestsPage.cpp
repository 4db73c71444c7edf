/*
 * Shows what QuestsPresenter hands it and passes the click on the set's reward back to it. The
 * presenter is added to the same object on waking. Cards are made once per slot, then hidden and
 * refilled but not removed, so whether a card is active tells if its task is still open. Layout
 * and HasActiveQuests both rest on that, and need UpdateQuestsView to have run first.
 */
#include "game/features/hangar/rewards/tasks/QuestsPage.h"

#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "engine/interface/controls/ScrollArea.h"
#include "game/features/hangar/rewards/NextDayTimer.h"
#include "game/features/hangar/rewards/tasks/QuestsIndicator.h"
#include "game/features/hangar/rewards/tasks/QuestsPresenter.h"
#include "game/ui/buttons/ActivatedUpDownButton.h"

COMPONENT(Novaru::SubCore::Quests::QuestsPage, _questsPrefab, _barHeight, _scrollArea, _allQuestsRewardAmount,
          _completedQuestsMessage, _timer, _lblPresetCounter, _allQuestsRewardSprite, _vipIcon,
          _allQuestsRewardUpDownButton, _indicator, OnAllQuestsRewardClick);

namespace Novaru::SubCore::Quests {

static constexpr float VIP_ICON_ALPHA = 0.3f;

// The presenter gets the page last, as its subscriptions may call back into it.
void QuestsPage::OnWake() {
    _questsFabric = QuestFabric(_questsPrefab);
    _questsPresenter = &Owner().Add<QuestsPresenter>();
    _questsPresenter->Initialize(*this);
}

// ---- the cards

void QuestsPage::UpdateQuestsView(const std::vector<Quest>& quests) {
    // HideQuest leaves the map's entries in place, so it can be called within this loop.
    for (const auto& [slot, card] : _instantiatedQuests)
        if (!std::ranges::count(quests, slot, &Quest::SlotId)) HideQuest(slot);
    for (const Quest& quest : quests) {
        // A slot seen for the first time gets an empty reference here, which the next line fills.
        engine::Ref<QuestPrefab>& card = _instantiatedQuests[quest.SlotId];
        if (!card) card = &_questsFabric.CreateQuest(_scrollArea->Content());
        // Shows a card that was hidden earlier, or hides it if the reward is already received.
        card->Initialize(quest);
    }
    // Comes after all cards are filled, since only active ones take up room.
    AlignQuests();
}

// Stacks the active cards downwards in the order of their slots. With a height of 100 and the
// second of three cards hidden, the others lie at 0 and -100 and the content is 200 long.
void QuestsPage::AlignQuests() {
    float length = 0;
    for (const auto& [slot, card] : _instantiatedQuests) {
        if (!card->Owner().IsActive()) continue;
        card->Owner().SetPosition({0, -length, 0});
        length += _barHeight;
    }
    _scrollArea->SetContentLength(length);
}

// Empty and full bars are left still. The share is read from the bar, so the cards must have been
// filled before.
void QuestsPage::AnimateQuestsProgress() {
    for (const auto& [slot, card] : _instantiatedQuests)
        if (card->Progress() > 0 && card->Progress() < 1) card->AnimateProgress();
}

// A slot without a card is ignored, as `at` would throw for it. The other cards keep their places
// until the next AlignQuests.
void QuestsPage::HideQuest(int slot) {
    if (_instantiatedQuests.contains(slot)) _instantiatedQuests.at(slot)->Owner().SetActive(false);
}

// False as well when no card has been made yet.
bool QuestsPage::HasActiveQuests() const {
    return std::ranges::any_of(_instantiatedQuests, [](const auto& card) { return card.second->Owner().IsActive(); });
}

// ---- the set

void QuestsPage::SetAllQuestsReward(bool isActive, const Core::Prices::Common::Price& reward) {
    _allQuestsRewardAmount->SetText(reward.LocalizedValue());
    _allQuestsRewardSprite->SetImage(reward.SpriteName());
    SetAllQuestsRewardButtonActive(isActive);
}

// Separate from SetAllQuestsReward so that the presenter can switch the button during a request
// without touching the price.
void QuestsPage::SetAllQuestsRewardButtonActive(bool isActive) { _allQuestsRewardUpDownButton->SetActivated(isActive); }

void QuestsPage::OnAllQuestsRewardClick() { _questsPresenter->SendAllQuestsRewardRequest(); }

void QuestsPage::SetQuestsFinishMessage(const std::optional<std::string>& text) {
    _completedQuestsMessage->Owner().SetActive(text.has_value());
    _completedQuestsMessage->SetText(text.value_or(""));
}

// The icon is fully opaque for a VIP and faded for other players.
void QuestsPage::SetVipIconAlpha() { _vipIcon->SetAlpha(_profileInfo->IsPlayerVIP() ? 1 : VIP_ICON_ALPHA); }

// The text is written even when the counter is hidden.
void QuestsPage::UpdatePresetCounter(bool isShown, std::string text) {
    _lblPresetCounter->Owner().SetActive(isShown);
    _lblPresetCounter->SetText(std::move(text));
}

void QuestsPage::UpdateIndicatedQuestsCount(int count) { _indicator->UpdateCountQuests(count); }

void QuestsPage::UpdateQuestsTimer() { _timer->SetText(NextDayTimer(*_profileInfo)); }

}  // namespace Novaru::SubCore::Quests
