#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

struct BattleTaskData;
namespace ui {
class TextMesh;
}

/// One line of the tasks panel.
class BattleTasksPanelItem : public engine::Component {
public:
    static constexpr float SHIFT_ANIMATION_TIME = .3f;

    /// Writes the task's text and progress, and shows the line.
    void SetTaskData(const BattleTaskData& task);
    void SetVisibility(bool isVisible) { _wrapper->SetActive(isVisible); }

    void PutInSlot(std::size_t slot) { Owner().SetPosition(PlaceOf(slot)); }
    /// Begins to slide to a slot, from wherever it is.
    void AnimateItemShift(std::size_t slot);
    bool IsShifting() const { return _shift.IsRunning(); }

private:
    glm::vec3 PlaceOf(std::size_t slot) const { return {0, -float(slot) * _itemSpace, 0}; }
    engine::Routine Shift(glm::vec3 goal);

    engine::Ref<engine::SceneObject> _wrapper, _completedIcon;
    engine::Ref<ui::TextMesh> _lblBattleTask;
    ui::Color _finishedTaskColor;
    float _itemSpace = 0;
    engine::Routine _shift;
};
