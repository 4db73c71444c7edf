/*
 * Decides which tutorial steps exist in the hangar. Init runs on three messages, reads the
 * profile's tutorial index and hands it to CreateSteps, which adds a group object with its steps
 * and remembers it in _tutorialGroups. When a step closes, its TutorialIndexChangedMessage comes
 * back to Init, and so the next group is made. Two switches can turn off the battle part or the
 * hangar's steps, and FinishAllTutorials ends everything through the same Init.
 */
#include "game/features/hangar/tutorial/TutorialsController.h"

#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ServerMessages.h"
#include "game/common/exchange/messages/TutorialMessages.h"
#include "game/common/logging/Log.h"
#include "game/features/hangar/entry/HangarBattleEntry.h"
#include "game/features/hangar/entry/MapFramesCreator.h"
#include "game/features/hangar/lobby/HangarState.h"
#include "game/features/hangar/menu/MainMenuButtons.h"
#include "game/features/hangar/tutorial/steps/FirstSteps.h"
#include "game/features/hangar/tutorial/steps/GoBackTutorial.h"
#include "game/features/hangar/tutorial/steps/ModuleSteps.h"
#include "game/features/hangar/tutorial/steps/OpenDrawerTutorial.h"
#include "game/features/hangar/tutorial/steps/PatternSteps.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/MapId.h"

using namespace Novaru::Global::Messages;
using engine::SceneObject;
using Novaru::Core::Analysis::Log;

COMPONENT(TutorialsController, _isBattleTutorialOn, _isHangarTutorialOn, _mainMenuButtons);

// Needs a living controller whose buttons are set.
const MainMenuButtons& TutorialsController::MainMenuButtons() { return *Instance->_mainMenuButtons; }

void TutorialsController::OnWake() {
    Instance = this;
    const auto init = engine::On<&TutorialsController::Init>(this);
    _messageBrokerGlobal->Receive<EULAAcceptedMessage>().Subscribe(init);
    _messageBrokerGlobal->Receive<AfterHangarInitMessage>().Subscribe(init);
    _messageBrokerGlobal->Receive<TutorialIndexChangedMessage>().Subscribe(init);
}

void TutorialsController::Init() {
    const bool hasLessons = _profileInfo->TutorialIndex() < int(Tutorials::buyVehicle);
    const bool isLastTipDue = !hasLessons && OpenDrawerTutorial::IsDue();
    if (_profileInfo->TutorialIndex() > int(Tutorials::buyVehicle) && !isLastTipDue) Owner().Destroy();
    if (!_isBattleTutorialOn) {
        _profileInfo->accomplishedTutorials[Tutorials::battleTutorial] = true;
        if (!_isHangarTutorialOn) AccomplishAll();
    }
    if (!_isHangarTutorialOn) return Owner().Destroy();
    // EULAAcceptedMessage brings Init back here once the player agrees.
    if (!_profileInfo->IsEULAaccepted()) return;
    // The index is read again, because marking the battle tutorial above may have moved it on.
    if (hasLessons) CreateSteps(Tutorials(_profileInfo->TutorialIndex()));
    else if (isLastTipDue) CreateSteps(Tutorials::buyVehicle);
    _messageBrokerGlobal->Publish(TutorialsInitializedMessage{});
}

SceneObject& TutorialsController::AddGroup(Tutorials index) {
    return *(_tutorialGroups[index] = &Owner().AddChild(std::string(engine::NameOf(index))));
}

template <class... Steps> SceneObject& TutorialsController::AddGroupOf(Tutorials index) {
    SceneObject& group = AddGroup(index);
    (InstantiateTutorial<Steps>(group), ...);
    return group;
}

void TutorialsController::CreateSteps(Tutorials index) {
    using enum Tutorials;
    // Init can ask for the same tutorial several times, and a known one is not built again. The
    // exception is goToBattle: its group may have been made early, together with enterName, and is
    // made anew if it is gone.
    const auto known = _tutorialGroups.find(index);
    if (known != _tutorialGroups.end() && (index != goToBattle || known->second)) return;
    // A purchase for this tutorial was made by another account.
    if (*Tutorial::RecentlyFinishedTutorialIndex == int(index)) *Tutorial::RecentlyFinishedTutorialIndex = 0;

    if (index == buyVehicle) AddGroupOf<OpenDrawerTutorial>(index);
    else OpenDrawerTutorial::Promise();
    if (index == battleTutorial) EnterTutorialBattle();
    if (index == enterName) AddGroupOf<EnterNameTutorial>(enterName);
    // During enterName the battle step already exists but stays hidden, since its index is not yet
    // the current one.
    if (index == enterName || index == goToBattle) AddGroupOf<GoToBattleTutorial>(goToBattle);
    if (index == vehicleUpgrade) {
        SceneObject& group =
            AddGroupOf<GoToModuleShopTutorial, BuyModuleUpgradeTutorial, GoToBattleAfterModuleUpgradeTutorial>(index);
        // GoBackTutorial serves two tutorials, so its page and index are set here for each of
        // them.
        InstantiateTutorial<GoBackTutorial>(group).SetParams(TutorialPages::Armory, index);
    }
    if (index == buyCamouflage) {
        SceneObject& group =
            AddGroupOf<GoToPatternShopTutorial, BuyPatternTutorial, GoToBattleAfterBuyingCamoTutorial>(index);
        InstantiateTutorial<GoBackTutorial>(group).SetParams(TutorialPages::PatternShop, index);
    }
}

/// If the server lists no map for it, the player stays in the hangar.
void TutorialsController::EnterTutorialBattle() {
    if (!HangarBattleEntry::Instance || !*HangarState::FirstEnter) return;
    try {
        const MapId map = MapFramesCreator::GetTutorialMap();
        // Set only after the lookup, so that a failure leaves the last map as it was.
        _profileInfo->lastMapId = int(map);
        HangarBattleEntry::Instance->EnterBattle(map);
    } catch (const std::out_of_range& failure) {
        Log::Error(this, failure.what());
    }
}

void TutorialsController::DestroyGroup(Tutorials index) {
    // The reference is tested as well, because an entry outlives its group.
    if (const auto group = _tutorialGroups.find(index); group != _tutorialGroups.end() && group->second)
        group->second->Destroy();
}

void TutorialsController::AccomplishAll() {
    // Changes the profile in memory only; FinishAllTutorials saves it afterwards, Init does not.
    for (const Tutorials each : engine::ValuesOf<Tutorials>()) _profileInfo->accomplishedTutorials[each] = true;
}

void TutorialsController::FinishAllTutorials() {
    AccomplishAll();
    *Tutorial::RecentlyFinishedTutorialIndex = 0;  // so that the steps that follow a purchase hide, too
    // Init asks OpenDrawerTutorial::IsDue, so the tip must be dropped before it runs.
    OpenDrawerTutorial::Forget();
    Init();
    // The steps answer this with Refresh, so the marks and the recent index have to be changed
    // before it.
    _messageBrokerGlobal->Publish(HangarTutorialSkippedMessage{});
    _profileInfo->SaveToServer();
}
