#include "engine/Engine.h"
#include "engine/interface/controls/TouchItem.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/hangar/menu/RightPanelController.h"
#include "game/features/hangar/tutorial/TutorialsController.h"
#include "game/features/hangar/tutorial/steps/PatternSteps.h"
#include "game/state/profile/ProfileInfo.h"

using engine::On;

/// The button that finishes all tutorials at once. It shows while any is left that has steps, and makes way for the
/// open drawer.
class SkipAllTutorialsButton : public engine::Component {
protected:
    void OnWake() override {
        _skipButton->onClick.Add(On<&SkipAllTutorialsButton::FinishAll>(this));
        Dispatcher::Subscribe(EventId::TutorialCompleted, On<&SkipAllTutorialsButton::UpdateVisibility>(this));
        UpdateVisibility();
    }
    void OnFrame() override { UpdateVisibility(); }

private:
    void FinishAll() {
        if (TutorialsController::Instance) TutorialsController::Instance->FinishAllTutorials();
        UpdateVisibility();
    }

    void UpdateVisibility() {
        const bool isAnyLeft = _profileInfo->TutorialIndex() < int(Tutorials::buyVehicle) || IsLastTipShown();
        _skipButton->Owner().SetActive(isAnyLeft && !IsDrawerOpen());
    }

    /// The last lesson ends with its purchase, but its tips still lead to a battle, and hide the side panel.
    static bool IsLastTipShown() {
        return BuyPatternTutorial::Instance &&
               *Tutorial::RecentlyFinishedTutorialIndex == int(Tutorials::buyCamouflage);
    }

    bool IsDrawerOpen() const {
        constexpr float BARELY_PULLED = 1;
        return _drawer && _drawer->Owner().IsActiveInScene() && _drawer->PulledDistance() > BARELY_PULLED;
    }

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ui::TouchItem> _skipButton;
    engine::OptionalRef<RightPanelController> _drawer;
};

COMPONENT(SkipAllTutorialsButton, _skipButton, _drawer);
