#include "engine/Engine.h"
#include "engine/interface/controls/TouchItem.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/hangar/tutorial/TutorialsController.h"
#include "game/state/profile/ProfileInfo.h"

using engine::On;

/// The button that finishes all tutorials at once. It shows while any of them is left.
class SkipAllTutorialsButton : public engine::Component {
protected:
    void OnWake() override {
        _skipButton->onClick.Add(On<&SkipAllTutorialsButton::FinishAll>(this));
        Dispatcher::Subscribe(EventId::TutorialCompleted, On<&SkipAllTutorialsButton::UpdateVisibility>(this));
        UpdateVisibility();
    }

private:
    void FinishAll() {
        if (TutorialsController::Instance) TutorialsController::Instance->FinishAllTutorials();
        UpdateVisibility();
    }

    void UpdateVisibility() {
        _skipButton->Owner().SetActive(_profileInfo->TutorialIndex() <= int(Tutorials::buyVehicle));
    }

    engine::Inject<ProfileInfo> _profileInfo;
    engine::Ref<ui::TouchItem> _skipButton;
};

COMPONENT(SkipAllTutorialsButton, _skipButton);
