/*
 * Checks the profile on start and, when it marks this battle as the tutorial one, loads a
 * tutorials controller and copies the tutorial's interface model into the battle's GUI.
 * BattleGUI's instance must exist by then, because the copy is made below its owner.
 */
#include "engine/Engine.h"
#include "game/features/battle/hud/BattleGUI.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameManager.h"

/// Makes a new player's battle the tutorial battle.
class BattleTutorialStarter : public engine::Component {
protected:
    void OnStart() override {
        if (_profileInfo->IsBattleTutorial()) AddBattleTutorialComponent();
    }

private:
    void AddBattleTutorialComponent() const;

    engine::Inject<ProfileInfo> _profileInfo;
};

COMPONENT(BattleTutorialStarter);

void BattleTutorialStarter::AddBattleTutorialComponent() const {
    Owner().Load("controller: TutorialsController").SetName("Tutorials controller");
    // The path begins with the current resources folder, so the model comes from whichever project
    // is running.
    const engine::Template model(
        fmt::format("{0}/{1}", GameManager::CurrentResourcesFolder(), "GuiPrefabs/Battle/Tutorials/BattleTutorial"));
    engine::SceneObject& tutorial = model.CopyTo(BattleGUI::Instance->Owner());
    tutorial.SetName("Battle tutorial");
    tutorial.SetIndex(1);  // over the controls, and below the windows
    engine::Preferences::Current().DeleteKey("DefaultButtonSettings");
}
