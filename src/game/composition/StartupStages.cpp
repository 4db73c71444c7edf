/*
 * Defines the stages of the start-up, from the first scene to the main menu, as conditions on the
 * game's present state. GameStage::IsReached passes them the current scene's services. They keep
 * no state of their own, so a stage can stop being reached, as the menu does when a battle is
 * being entered.
 */
#include "game/common/status/GameStage.h"
#include "game/features/battle/bots/brain/AutoPlay.h"
#include "game/features/battle/tutorial/BattleTutorial.h"
#include "game/features/hangar/entry/HangarBattleEntry.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/loading/servers/ServerChooser.h"
#include "game/state/config/GameData.h"
#include "game/state/network/startup/AppInitial.h"
#include "game/ui/pages/GUIPager.h"

namespace {
using Services = const engine::Container&;
using Flags = Novaru::Core::Network::AppInitialFlags;

// A condition is a plain function pointer and cannot capture a value, so the flags are a template
// argument and each set of flags gets a function of its own.
template <Flags flags> bool HasAny(Services services) {
    return services.Get<Novaru::Core::Network::AppInitial>().HasAny(flags);
}

bool IsChooserShown(Services services) {
    const auto* chooser = services.Root().GetBelow<Novaru::Loading::ServerChooser>();
    // Without a chooser below the root the stage is simply not reached.
    return chooser && chooser->IsChooseServerVisible();
}

bool IsMenuShown(Services) {
    // The menu's page can be active while the splash screen still covers it.
    if (NovaruSplashScreen::IsShowed()) return false;
    if (HangarBattleEntry::Instance && HangarBattleEntry::Instance->IsBattleEntering()) return false;
    // A page from the queue counts as well, since it may stand in front of the main menu.
    return GUIPager::ActivePageName() == GUIPager::MAIN_MENU || GUIPager::IsQueuedPageActive();
}

std::string_view WhatKeepsFromMenu() {
    // All three must hold: there is a tutorial, it waits for the player, and nobody plays for him.
    // With auto-play on, the answer is empty and the wait goes on.
    const bool isStuck =
        BattleTutorial::Instance && BattleTutorial::Instance->IsWaitingForPlayer() && !Bots::AutoPlay::IsOn();
    return isStuck ? "a new player's lessons wait for him; play them with --auto-play, or click btnSkipLesson" : "";
}

/// In the order in which they are reached.
const GameStage STAGES[] = {
    {"scene", [](Services) { return !engine::Scenes::Current().ActiveName().empty(); }},
    {"country", HasAny<Flags::ServersListUpdateState>},
    {"servers", HasAny<Flags::ServerSelectionState>},
    {"manual", HasAny<Flags::ManualServerSelection>},  // this and the next only where the player has to pick the server
    {"chooser", IsChooserShown},
    {"server", HasAny<Flags::ServerSelectionSuccess>},
    {"options", [](Services services) { return services.Get<GameData>().ServerDataReceived(); }},
    {"hangar", [](Services) { return engine::Scenes::Current().ActiveName() == GameData::HangarSceneName(); }},
    {"menu", IsMenuShown, WhatKeepsFromMenu},
};
}  // namespace
