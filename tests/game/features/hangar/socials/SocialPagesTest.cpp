#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/entry/HangarBattleEntry.h"
#include "game/features/hangar/socials/ProfileSettingsTab.h"
#include "game/features/social/session/SocialNetworkGroup.h"
#include "game/features/social/session/SocialSession.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/MapId.h"
#include "game/state/project/SceneLoader.h"
#include "game/ui/pages/GUIPager.h"
#include "platform/Browser.h"
#include "support/FakeNetwork.h"
#include "support/Game.h"

using engine::On;
using Novaru::Social::SocialPlatform;
using testing::Contains;
using testing::ElementsAre;
using testing::IsSupersetOf;
using testing::Not;

namespace {

/// The veteran's main menu, with a further network that is offered in every language.
struct SocialPages : testing::Test, Game {
    using Game::Run;

    SocialPages() {
        Veteran().Until("options").Get<SocialSession>().AddService(network);
        network.authParams = {{"mailru", "77"}};
        network.player = {.Social = NV::Models::Social{SocialPlatform::Mail, "77", "Anna", "Lee"}};
        Play("menu");
    }
    void OpenTab() { Take("--click btnSettings --click btnSocials"); }
    void LogIn() {
        network.FinishLogin();
        Take("--wait 1 --until menu");
    }
    void OfferGroup(const std::string& id, bool isMember) {
        if (!network.groups) network.groups.emplace();
        network.groups->push_back(std::make_shared<SocialNetworkGroup>(
            SocialNetworkGroupInfo{id, "Group " + id, "vk", "https://groups.example/" + id}, isMember, network));
    }

    FakeNetwork network{SocialPlatform::Mail};
};

TEST(SocialPagesAlone, PromiseNoRewardWithoutANetworkToLink) {
    Game game;
    game.Veteran().Play("menu").Take("--click btnPullPanel");
    EXPECT_THAT(game.Read(), Not(Contains("text: 7")));
    game.Take("--click btnSocialLogin");
    EXPECT_THAT(game.Read(), IsSupersetOf({"page: Socials", "button: btnOpenGameAccount"}));
    EXPECT_THAT(game.Read(), Not(Contains("text: 7")));
}

TEST_F(SocialPages, OfferVkAndOkInRussianOnly) {
    FakeNetwork vk;
    Get<SocialSession>().AddService(vk);
    scenes.Find<ProfileSettingsTab>()->Initialize();
    Take("--click btnPullPanel --click btnSocialLogin");
    const auto english = Read();
    EXPECT_THAT(english,
                IsSupersetOf({"page: Socials", "button: btnOpenGameAccount", "button: btnLoginMail", "text: 7"}));
    EXPECT_THAT(english, Not(Contains("button: btnLoginVk")));

    Get<Localizer>().SetLanguage(Localizer::LocalizationLanguage::Russian);
    Run(1);
    EXPECT_THAT(Read(), Contains("button: btnLoginVk"));
}

TEST_F(SocialPages, WaitForOneLoginUntilItFailsOrThePlayerIsBackWithoutIt) {
    OpenTab();
    Take("--click btnLoginMail --click btnLoginMail");
    EXPECT_EQ(network.logins, 1);
    network.LoginFail.Raise();
    Take("--click btnLoginMail");
    EXPECT_EQ(network.logins, 2);

    engine::Runtime::Current().onFocus.Raise(true);
    Take("--click btnLoginMail --wait 1");
    EXPECT_EQ(network.logins, 2) << "the outcome has a second to arrive";
    Take("--click btnLoginMail");
    EXPECT_EQ(network.logins, 3);
}

TEST_F(SocialPages, ALoginIsPaidAndReloadsTheHangarOnceAndALogoutKeepsTheAccount) {
    std::vector<std::string> loaded;
    scenes.onLoaded.Add(On([&](const std::string& name) { loaded.push_back(name); }));
    OpenTab();
    Take("--click btnLoginMail");
    LogIn();
    EXPECT_THAT(loaded, ElementsAre("LoadingScene", testing::_));
    EXPECT_EQ(Get<ProfileInfo>().Gold(), 5007);
    EXPECT_TRUE(Get<ProfileInfo>().isSocialActivated);
    EXPECT_FALSE(scenes.Root().Below("btnSocialLogin")->IsActive());

    OpenTab();
    EXPECT_THAT(Read(), testing::AllOf(Contains("text: Anna Lee"), Not(Contains("button: btnOpenGameAccount"))));
    Take("--click btnLogout --click btnNo");
    EXPECT_TRUE(SocialSettings::IsLoggedIn());
    Take("--click btnLogout --click btnYes --wait 1 --until menu");
    EXPECT_FALSE(SocialSettings::IsLoggedIn());
    Get<ProfileInfo>().SaveToServer();
    Run(1);
    EXPECT_EQ(server.Received("/player/save").back().Field("mailru"), "");
    EXPECT_EQ(Get<ProfileInfo>().Gold(), 5007);
    EXPECT_TRUE(scenes.Root().Below("btnSocialLogin")->IsActive());
}

TEST_F(SocialPages, ALoginThatEndsAfterToBattleDoesNotCallThePlayerBack) {
    OpenTab();
    Take("--click btnLoginMail");
    HangarBattleEntry::Instance->EnterBattle(MapId::scnb_Marrowgate_1);
    Run(.5);
    network.FinishLogin();
    RunUntil([] { return *SceneLoader::PreviousScene == "scnb_Marrowgate_1"; }, 5);
    EXPECT_TRUE(SocialSettings::IsLoggedIn());
}

TEST_F(SocialPages, JoiningTheGamesGroupIsReportedOnceHoweverOftenThePlayerDeclined) {
    Get<GameData>().social.socialGroups.Set("vk", 5);
    OfferGroup("5", false);
    LogIn();
    OpenTab();
    Take("--click btnJoinGroup --click btnNo --click btnJoinGroup --click btnYes");
    EXPECT_THAT(network.askedGroups, ElementsAre("5"));
    network.GroupJoined.Raise("6");
    EXPECT_THAT(Read(), Contains("button: btnJoinGroup"));

    network.GroupJoined.Raise("5");
    Run(2);
    EXPECT_EQ(server.Count("/player/socialActivity"), 1);
    EXPECT_EQ(Get<ProfileInfo>().Gold(), 5057);
    EXPECT_THAT(Get<ProfileInfo>().socialActivity, ElementsAre(Novaru::Social::SocialAction::joined));

    std::string opened;
    Get<platform::Browser>().onOpen.Add(On([&](const std::string& address) { opened = address; }));
    Take("--click btnOpenGroup");
    EXPECT_EQ(opened, "https://groups.example/5");
}

TEST_F(SocialPages, TheSuggestionOffersTheSameAndCanBeSkipped) {
    GUIPager::SetActivePage("LinkSuggestion", {.ShowBlackAlphaLayer = true});
    EXPECT_THAT(Read(), IsSupersetOf({"button: btnOpenGameAccount", "button: btnLoginMail"}));
    Take("--click btnOpenGameAccount");
    EXPECT_THAT(Read(), Contains("page: GameAccount"));
    GUIPager::SetActivePage("LinkSuggestion", {.ShowBlackAlphaLayer = true});
    Take("--click btnSkip");
    EXPECT_THAT(Read(), Contains("page: MainMenu"));
    EXPECT_FALSE(GUIPager::BlackAlphaLayer()->IsActive());

    OfferGroup("9", true);
    LogIn();
    GUIPager::SetActivePage("LinkSuggestion");
    EXPECT_THAT(Read(), IsSupersetOf({"button: btnLogout", "button: btnOpenGroup", "text: Group 9"}));
}

TEST_F(SocialPages, OpenForWhatNeedsANetworkWhileNobodyIsLoggedIn) {
    bool isAnswered = false;
    SocialSettings::GetSocialService().Post("text", {}, On([&] { isAnswered = true; }));
    EXPECT_THAT(Read(), Contains("page: Socials"));
    EXPECT_FALSE(isAnswered);
}

}  // namespace
