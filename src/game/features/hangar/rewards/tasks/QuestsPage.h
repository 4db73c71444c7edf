#pragma once
#include "game/features/hangar/rewards/tasks/QuestPrefab.h"

class ActivatedUpDownButton;
namespace ui {
class ScrollArea;
}

namespace Novaru::SubCore::Quests {

class QuestsIndicator;
class QuestsPresenter;

/// The page "Quests": a card for each daily task, and the reward for the whole set.
class QuestsPage : public engine::Component {
public:
    /// Fills the card of each task's slot, which is made if it is missing, and hides the other cards.
    void UpdateQuestsView(const std::vector<Quest>& quests);
    void AlignQuests();
    void AnimateQuestsProgress();
    void HideQuest(int slot);
    bool HasActiveQuests() const;

    void SetAllQuestsReward(bool isActive, const Core::Prices::Common::Price& reward);
    void SetAllQuestsRewardButtonActive(bool isActive);
    /// `nullopt` hides the message.
    void SetQuestsFinishMessage(const std::optional<std::string>& text);
    void SetVipIconAlpha();
    void UpdatePresetCounter(bool isShown, std::string text);
    void UpdateIndicatedQuestsCount(int count);
    void UpdateQuestsTimer();

protected:
    void OnWake() override;

private:
    void OnAllQuestsRewardClick();

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Template _questsPrefab;
    float _barHeight = 0;  // from one card to the next
    engine::Ref<ui::ScrollArea> _scrollArea;
    engine::Ref<ui::TextMesh> _allQuestsRewardAmount, _completedQuestsMessage, _timer, _lblPresetCounter;
    engine::Ref<ui::Sprite> _allQuestsRewardSprite, _vipIcon;
    engine::Ref<ActivatedUpDownButton> _allQuestsRewardUpDownButton;
    engine::Ref<QuestsIndicator> _indicator;

    QuestFabric _questsFabric;
    engine::Ref<QuestsPresenter> _questsPresenter;
    std::map<int, engine::Ref<QuestPrefab>> _instantiatedQuests;  // by slot
};

}  // namespace Novaru::SubCore::Quests
