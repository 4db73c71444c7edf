#pragma once
#include "engine/interface/Element.h"

namespace Novaru::Core::UI::Toolkit {
class HorizontalLayout;
}
class ProfileInfo;
struct Quest;
namespace ui {
class Sprite;
class TextMesh;
}  // namespace ui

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
