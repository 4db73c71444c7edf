#pragma once
#include "engine/Engine.h"
#include "game/common/exchange/Services.h"
#include "game/state/profile/ProfileEnums.h"

class MainMenuButtons;
class ProfileInfo;

/// Conducts a new player's tutorials in the hangar: sends him into the tutorial battle, and later creates the steps of
/// the first tutorial that he has not accomplished. After the last one comes a tip about the drawer. It destroys itself
/// once there is nothing left.
class TutorialsController : public engine::Component {
public:
    /// The current instance; null once all tutorials are accomplished.
    static inline engine::Ref<TutorialsController> Instance;
    /// The buttons that the steps point at.
    static const ::MainMenuButtons& MainMenuButtons();

    /// Marks every tutorial as accomplished, and saves the profile.
    void FinishAllTutorials();
    /// Removes the steps of one tutorial.
    void DestroyGroup(Tutorials index);

    /// Makes a step on a copy of the holder.
    template <class Step> static Step& InstantiateTutorial(engine::SceneObject& group) {
        return engine::Template("Tutorials/TutorialHolder").CopyTo(group).Add<Step>();
    }

protected:
    void OnWake() override;

private:
    void Init();
    void AccomplishAll();
    void CreateSteps(Tutorials index);
    void EnterTutorialBattle();
    engine::SceneObject& AddGroup(Tutorials index);
    template <class... Steps> engine::SceneObject& AddGroupOf(Tutorials index);

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<ProfileInfo> _profileInfo;

    bool _isBattleTutorialOn = true, _isHangarTutorialOn = true;
    engine::OptionalRef<::MainMenuButtons> _mainMenuButtons;
    /// An entry stays after its group is gone, so that no closed step comes twice in a visit.
    std::map<Tutorials, engine::Ref<engine::SceneObject>> _tutorialGroups;
};
