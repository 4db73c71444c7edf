#pragma once
#include "engine/interface/Element.h"
#include "game/features/hangar/rewards/tasks/Quest.h"

class ProfileInfo;
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui
namespace Novaru::Core::Quests {
class QuestRewardButton;
}

namespace Novaru::SubCore::Quests {

/// The card of one daily task. It is hidden once the reward is collected.
class QuestPrefab : public engine::Component {
public:
    void Initialize(const Quest& quest);
    /// How much of the bar is filled.
    float Progress() const { return _bar->Size().x / _barWidth; }
    /// Animates the bar from empty to the current progress.
    void AnimateProgress();

private:
    void SetProgress(float share);
    engine::Routine Fill(float goal);
    void SetQuestTextAndColor(const Quest& quest);
    bool IsEliteQuest(const QuestReward& reward) const;
    void SetReceiveButtonActionAndActivity(const Quest& quest);
    void SetAwards(const QuestReward& reward);
    void SetRewardTransparency();

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ui::TextMesh> _lblName, _lblProgress, _countReward, _countVipReward;
    engine::Ref<ui::Sprite> _sprReward, _sprVipReward;
    engine::Ref<engine::SceneObject> _bar;
    engine::Ref<Core::Quests::QuestRewardButton> _receiveButton;
    ui::Color _defaultQuestNameColor, _clanQuestNameColor, _eliteQuestNameColor;
    std::string _eliteQuestNameSuffix;
    float _barWidth = 1;
    int _rewardElitGoldValue = 0, _rewardElitSilverValue = 0;

    engine::Routine _filling;
};

/// Makes the cards from their template.
class QuestFabric {
public:
    explicit QuestFabric(engine::Template prefab = {}) : _prefab(std::move(prefab)) {}
    QuestPrefab& CreateQuest(engine::SceneObject& parent) const { return *_prefab.CopyTo(parent).Get<QuestPrefab>(); }

private:
    engine::Template _prefab;
};

}  // namespace Novaru::SubCore::Quests
