/*
 * Shows the chain of battle quests with its progress, the reward for three quests and the time
 * left until the next day. The whole list is rewritten when the page is enabled and whenever
 * QuestsInfo reports an update, while the timer's text alone follows the hangar's tick. The
 * position of each row against the current quest's index decides its look: earlier rows are
 * completed, the equal one is active, later ones wait.
 */
#include "engine/interface/Element.h"
#include "engine/interface/Sprite.h"
#include "engine/interface/TextMesh.h"
#include "game/features/hangar/rewards/NextDayTimer.h"
#include "game/state/project/IHangar.h"
#include "game/state/quests/QuestsInfo.h"
#include "game/ui/alignment/HorizontalLayout.h"

using engine::On;

/// The older page "Quests": the chain of battle quests, a row each. A hangar has either this page or the daily tasks.
class QuestsUI : public engine::Component {
public:
    static inline engine::Ref<QuestsUI> Instance;

    /// Writes the rows, and marks the completed quests and the current one.
    void MarkerizeQuestList();
    void SetQuestsTimer();

protected:
    void OnWake() override;
    void OnEnabled() override;

private:
    void MarkRow(std::size_t row, const Quest& quest);

    engine::Inject<ProfileInfo> _profileInfo;
    std::vector<engine::Ref<ui::TextMesh>> _questInfo, _questReward;
    std::vector<engine::Ref<ui::Sprite>> _checkBoxes, _questSilverIcons, _questGoldIcons;
    engine::Ref<ui::TextMesh> _timer, _goldReward;
    engine::Ref<engine::SceneObject> _currentQuestArrow;
    std::vector<engine::Ref<engine::SceneObject>> _questsParents;  // where the arrow can stand
    std::vector<engine::Ref<Novaru::Core::UI::Toolkit::HorizontalLayout>> _arrayToAlign;
    ui::Color _activeQuestColor{1, 0.5137f, 0.1764f, 1}, _inactiveQuestColor{1, 1, 1, 0.4f};
};

COMPONENT(QuestsUI, _questInfo, _questReward, _checkBoxes, _questSilverIcons, _questGoldIcons, _timer, _goldReward,
          _currentQuestArrow, _questsParents, _arrayToAlign, _activeQuestColor, _inactiveQuestColor);

void QuestsUI::OnWake() {
    Instance = this;
    // Subscribed on waking and not through WhileEnabled, unlike the timer, so updates of the
    // quests are not tied to the page being enabled.
    QuestsInfo::OnUpdated->Add(On<&QuestsUI::MarkerizeQuestList>(this));
}

void QuestsUI::OnEnabled() {
    WhileEnabled(IHangar::OnTimerTick->Add(On<&QuestsUI::SetQuestsTimer>(this)));
    // Both are called at once, so that the page does not show old texts until the next tick or
    // update.
    SetQuestsTimer();
    MarkerizeQuestList();
}

void QuestsUI::SetQuestsTimer() { _timer->SetText(NextDayTimer(*_profileInfo)); }

void QuestsUI::MarkerizeQuestList() {
    for (const auto& layout : _arrayToAlign)
        if (layout) layout->Align();

    const std::vector<Quest>& quests = QuestsInfo::Quests();
    // The shorter list sets the limit: quests beyond the last label are not shown, and labels
    // beyond the last quest keep their text.
    for (std::size_t row = 0; row < std::min(quests.size(), _questInfo.size()); ++row) MarkRow(row, quests[row]);

    // Once the index runs past the last place, the arrow stays at that place: with 5 places, index
    // 5 gives place 4. The list needs at least one place, or `at` throws.
    const auto place = std::min(std::size_t(QuestsInfo::CurrentQuestIndex()), _questsParents.size() - 1);
    _currentQuestArrow->SetParent(*_questsParents.at(place), engine::Keep::Local);
    _currentQuestArrow->SetPosition({});
    _goldReward->SetText(QuestsInfo::CurRewardForThreeQuests().LocalizedValue());
    ProfileInfo::SetMoneySpecificColorIfCan(_goldReward.Get(), QuestsInfo::CurRewardForThreeQuests());
}

// The reward and check box lists must reach as far as the row, since `at` throws otherwise. The
// icon lists may be shorter.
void QuestsUI::MarkRow(std::size_t row, const Quest& quest) {
    const auto current = std::size_t(QuestsInfo::CurrentQuestIndex());
    const ui::Color color = row == current ? _activeQuestColor : _inactiveQuestColor;
    ui::TextMesh& reward = *_questReward.at(row);
    _questInfo[row]->SetColor(color);
    reward.SetColor(color);
    _checkBoxes.at(row)->SetColor(color);
    // The icons are white shapes that their colour makes silver or gold, so only their alpha may change.
    for (const auto* icons : {&_questSilverIcons, &_questGoldIcons})
        if (row < icons->size()) (*icons)[row]->SetAlpha(row == current ? 1 : _inactiveQuestColor.a);
    if (engine::SceneObject* plus = _checkBoxes[row]->Owner().Child("plus")) {
        // The plus marks a completed quest, so the current row does not have it yet.
        plus->SetActive(row < current);
        if (auto* sprite = plus->Get<ui::Sprite>()) sprite->SetColor(_inactiveQuestColor);
    }

    _questInfo[row]->SetText(quest.LocalizedDescription());
    reward.SetText(_profileInfo->IsPlayerVIP() ? quest.LocalizedVipReward() : quest.LocalizedReward());
    // Comes after SetColor above, because it may replace the row's colour with that of the
    // currency.
    ProfileInfo::SetMoneySpecificColorIfCan(&reward, quest.CurReward());
}
