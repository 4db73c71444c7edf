#pragma once
#include "engine/interface/controls/Button.h"

/// A marker that slides to the chosen tab of the offers.
class OffersCategorySelector : public engine::Component {
protected:
    void OnStart() override;
    void OnEnabled() override { ShowChosenTab(); }

private:
    engine::Flow ShowChosenTab();
    void MoveSelector(engine::Ref<ui::Toggle> tab);
    engine::Routine MoveTo(glm::vec3 destination);

    engine::Ref<ui::ToggleGroup> _offersTabButtons;
    engine::Routine _currentTween;
};
