#include "game/state/project/Project.h"

#include "game/common/exchange/messages/HangarMessages.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"
#include "game/state/network/legacy/Server.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/ProjectData.h"
#include "support/Game.h"

using namespace Novaru::ProjectLayer;
using Novaru::Core::Enums::GameMode;
using Games = Project::Game;

TEST(Project, KnowsWhichGameItIsAndConvertsByName) {
    EXPECT_TRUE(Project::IsGame(Games(int(Games::Marrowgate) | int(Games::Vantorra))));
    EXPECT_FALSE(Project::IsGame(Games::Vantorra));
    EXPECT_EQ(Project::GameToInterface(Games::MarrowgateAmazon), Interface(7));
    EXPECT_EQ(Project::GameToInterface(Games::BrumalotCN), Interface(0));
    EXPECT_EQ(Project::InterfaceToGame(Interface::Oskavel), Games(4096));
    EXPECT_THROW(Project::GameToInterface(Games::Undefined), std::invalid_argument);
    EXPECT_EQ(Project::InterfaceShortName(), "MRG");
    EXPECT_EQ(Project::GetInterfaceShortName(Interface::Trelmo2), "T");
}

TEST(Project, NamesItsScenesItsPackageAndItsServers) {
    Game game;
    auto& project = game.Get<ProjectData>();
    EXPECT_EQ(project.HangarSceneName(), "Hangar_Marrowgate_Standart");
    EXPECT_EQ(project.GetBundleId(), "com.novaru.marrowgate");
    EXPECT_EQ(Project::AndroidBundleIDs().size(), 28);
    EXPECT_EQ(Project::Servers().at(1).Url(), game.server.Address());
    EXPECT_EQ(GameManager::CurrentResourcesFolder(), "Marrowgate");

    game.scenes.Load("scnb_Marrowgate_1", engine::Template::FromText("map", "ground"));
    game.RunFrames();
    EXPECT_EQ(GameManager::CurrentMap(), MapId(701));
}

TEST(ProjectData, TheModeIsOneThatTheServerOffersAndDeathmatchBeforeTheTutorial) {
    Game game;
    auto& project = game.Get<ProjectData>();
    auto& changes = game.Heard<Novaru::Global::Messages::GameModeChangedMessage>();
    game.Get<GameData>().rules.gameModes = {GameMode::Team};

    project.SetMode(GameMode::Deathmatch);
    project.SetMode(GameMode::Unknown);
    EXPECT_EQ(changes.size(), 1);
    EXPECT_EQ(project.GameModeLocalizationKey(), "lblDeathmatchMode");
    game.Get<ProfileInfo>().accomplishedTutorials[Tutorials::battleTutorial] = true;
    EXPECT_TRUE(project.IsTeamMode());

    game.Get<GameData>().rules.gameModes.clear();
    project.SetMode(GameMode::Team);
    EXPECT_EQ(project.Mode(), GameMode::Deathmatch);
    EXPECT_EQ(changes.size(), 2);
}
