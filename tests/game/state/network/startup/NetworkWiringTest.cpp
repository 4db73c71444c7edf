#include "engine/network/HttpRequest.h"
#include "game/common/identity/IMailRuData.h"
#include "game/common/localization/Localizer.h"
#include "game/state/network/proxies/NetworkProxy.h"
#include "game/state/network/requests/RequestContent.h"
#include "game/state/network/startup/NetworkData.h"
#include "game/state/network/startup/NetworkEx.h"
#include "game/state/network/startup/WebService.h"
#include "game/ui/messagebox/MessageBox.h"
#include "platform/Browser.h"
#include "support/FakeNetwork.h"
#include "support/Servers.h"

using namespace Novaru::Core::Network;
using engine::Json;

namespace {
struct Identities : engine::Service, NV::IMailRuData {
    std::string UserID() const override { return "user"; }
    std::string Token() const override { return "once"; }
    std::string Locale() const override { return "en-US"; }
    std::string Currency() const override { return "RUB"; }
    std::string AppID() const override { return {}; }
    std::string UserName() const override { return {}; }
    void OnSuccessPurchase() override {}
    void SetCyclicVariables(JsonPrefs&) override {}
};

std::string CommonFields(Game& game) {
    ServerSystem::HttpRequestContent content;
    game.Get<NetworkData>().FillRequestContent(content);
    return content.Encoded();
}
}  // namespace

TEST(NetworkData, AddsTheCommonFieldsInOrderAndCountsRequests) {
    Game game;
    game.services.Bind<Identities, NV::IMailRuData>();
    EXPECT_THAT(CommonFields(game),
                testing::MatchesRegex("application=[^&]+&version=[^&]+&device=&platform=android&market=ruStore"
                                      "&mailruGCId=user&mailruGCOTP=once&currency=RUB&requestNum=1"));

    FakeNetwork network;
    network.authParams = {{"vkontakte", "7"}, {"api_id", "8"}};
    network.BecomeCurrent();
    game.Get<NetworkData>().SetSessionToken("secret");
    const std::string fields = CommonFields(game);
    EXPECT_THAT(fields, testing::HasSubstr("&device=&vkontakte=7&api_id=8&platform="));
    EXPECT_THAT(fields, testing::EndsWith("&currency=RUB&token=secret&requestNum=2"));
}

TEST(WebService, OpensPagesOfTheServerOrItsProxyWithTheTokenFirstAndAllEscaped) {
    Game game;
    OfferProxies(
        game, Json::Parse(R"({"reverseProxies":[{"serverShortId":"local","endpointWeb":"https://near.example//"}]})"));
    std::vector<std::string> opened;
    game.Get<platform::Browser>().onOpen.Add(engine::On([&](const std::string& url) { opened.push_back(url); }));
    auto& web = game.Get<Novaru::Core::Web::WebService>();
    EXPECT_THROW(web.OpenURL("/page"), std::logic_error);

    game.Until("server").Get<NetworkData>().SetSessionToken("t");
    web.OpenURL("/page", {{"name", "a&token=b"}});
    game.Get<Proxy::NetworkProxy>().SetUserChoice(true);
    web.OpenUrlWithFragment("/page", "top");
    EXPECT_THAT(opened, testing::ElementsAre(game.server.Address() + "/page?token=t&name=a%26token%3Db",
                                             "https://near.example/page?token=t#top"));
}

TEST(NetworkEx, TheForwardProxyAndItsCredentialsApplyOnlyWhileTheProxyIsOn) {
    Game game;
    OfferProxies(game, Json::Parse(R"({"profileServerProxyUrl":"http://ann:pass:word@gate.example:3128"})"));
    auto& proxy = game.Until("country").Get<Proxy::NetworkProxy>();
    engine::HttpProxy handler;
    NetworkEx::ExTryApplyProxy(proxy, handler);
    EXPECT_EQ(handler.address, "");

    proxy.SetUserChoice(true);
    NetworkEx::ExTryApplyProxy(proxy, handler);
    EXPECT_THAT(handler, testing::FieldsAre("http://gate.example:3128", "ann", "pass:word"));
}

TEST(NetworkEx, ABrokenProxyAddressDoesNotBringItsPasswordIntoTheLog) {
    for (const char* address : {"http://ann:hunter2@gate.example:port", "gopher://ann:hunter2@gate.example"}) {
        Game game;
        game.preferences.SetString(Proxy::NetworkProxy::PLAYER_PREFS_KEY, "true");
        OfferProxies(game, Json::Object({{"profileServerProxyUrl", address}}));
        game.Until("servers").Run(5);
        EXPECT_GT(game.Logged("proxy"), 0) << address;
        EXPECT_EQ(game.Logged("hunter2"), 0) << address;
    }
}

TEST(NetworkEx, TellsThePlayerOfAServerErrorInTheBestWordsThatThereAre) {
    Game game;
    const auto& localizer = game.Get<Localizer>();
    EXPECT_EQ(NetworkEx::ExGetLocalizationServerError(localizer, 1015), "Error 1015");

    game.Until("options").RunUntil([&] { return localizer.Loaded(); });
    EXPECT_EQ(NetworkEx::ExGetLocalizationServerError(localizer, 1015), localizer.GetText("serverErrCode_1015"));
    EXPECT_EQ(NetworkEx::ExGetLocalizationServerError(localizer, 77), localizer.GetText("ApplicationError", 77));
    NetworkEx::ExNetworkErrorShow(0);
    game.RunFrames(2);
    EXPECT_EQ(Novaru::MessageBox::MessageBox::Instance->Data().text, localizer.GetText("MB_ServerDataError"));
}
