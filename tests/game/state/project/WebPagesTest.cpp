/*
 * Opens the game's web pages through a browser that merely records addresses, and checks their
 * form, what the player sees meanwhile and what happens on return. A page opens some frames after
 * the request, so the test waits on the indicator, the list of addresses or the message box. The
 * steps build on one another: the failing request comes after two good ones, and the saves are
 * counted last.
 */
#include "game/common/identity/Clan.h"
#include "game/features/loading/NovaruSplashScreen.h"
#include "game/features/loading/WaitingIndicatorBase.h"
#include "game/state/network/startup/NetworkData.h"
#include "game/state/project/web/IWebPageManager.h"
#include "game/ui/messagebox/MessageBox.h"
#include "platform/Browser.h"
#include "support/Game.h"

TEST(WebPages, AClansNameStaysOneSegmentAndComingBackToTheHangarSaves) {
    Game game;
    game.Play("hangar");
    std::vector<std::string> opened;
    game.Get<platform::Browser>().onOpen.Add(
        engine::On([&](const std::string& address) { opened.push_back(address); }));
    NV::Models::Clan clan;
    clan.Name = "../Iron Fox?x=1#";
    auto& pages = game.Get<IWebPageManager>();
    // Three requests in a row may open a single page; the later ones fall into the wait for the
    // first.
    for (int impatientClick = 0; impatientClick < 3; ++impatientClick) pages.OpenParticularClanWebPage(clan);
    EXPECT_TRUE(NovaruSplashScreen::Instance->WaitingIndicator()->IsShowed());
    game.RunUntil([&] { return !NovaruSplashScreen::Instance->WaitingIndicator()->IsShowed(); });
    pages.OpenClansWebPage();
    pages.OpenURL("file:///etc/passwd");
    game.RunUntil([&] { return opened.size() == 2; });
    // The slash, space, question mark, equals sign and hash of the name are escaped, so it can
    // neither end the path nor add a query. The file address is not among the two.
    EXPECT_THAT(opened, testing::ElementsAre(
                            testing::HasSubstr("/public/profile/searchClans/..%2FIron%20Fox%3Fx%3D1%23?token="),
                            testing::HasSubstr("/public/profile/searchClans?token=")));
    EXPECT_EQ(game.Logged("searchClans"), 0);
    // The token in the address must not be that of the session.
    for (const std::string& address : opened)
        EXPECT_FALSE(address.contains(game.Get<Novaru::Core::Network::NetworkData>().SessionToken()));

    game.server.Script("/player/pageKey", backend::Fault::Status(500));
    pages.OpenClansWebPage();
    game.RunUntil(Novaru::MessageBox::MessageBox::IsShown);
    EXPECT_EQ(opened.size(), 2) << "the player is told why no page opens";

    int saves = game.server.Count("/player/save");
    // The focus comes back twice, but one save is enough.
    for (int i = 0; i < 2; ++i) {
        game.onFocus.Raise(true);
        game.Run(5);
    }
    EXPECT_EQ(game.server.Count("/player/save"), saves + 1);
}
