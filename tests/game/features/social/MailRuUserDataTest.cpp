#include "game/features/social/MailRuUserData.h"

#include "game/common/data/JsonPrefs.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/PageMessages.h"
#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "support/Game.h"

namespace {

using engine::Json;
using Novaru::Global::Messages::PageChangedMessage;

TEST(MailRuUserData, IsBoundOnlyWithItsSettings) {
    Game game;
    game.Until("options");
    EXPECT_EQ(game.services.Find<NV::IMailRuData>(), nullptr);
}

TEST(MailRuUserData, SavesAtGrowingIntervalsAfterAPurchaseUntilTheChatOpens) {
    Game game;
    game.settings.LayOver(Json::Parse(R"({"mailRu":{"userId":"7","token":"once"}})"));
    game.Veteran().Until("options");
    EXPECT_EQ(Localizer::Instance->Language(), Localizer::LocalizationLanguage::Russian);
    game.Play("menu");
    auto& data = game.Get<NV::IMailRuData>();
    EXPECT_EQ(std::tuple(data.UserID(), data.Token(), data.Currency()), std::tuple("7", "once", "RUB"));
    EXPECT_EQ(data.UserName(), "");
    EXPECT_TRUE(game.Logged("[MailRu] personalName is empty!"));

    JsonPrefs options(R"({"countOfTryInCycle":2,"waitingTimeInCycle":2})");
    data.SetCyclicVariables(options);
    const auto savesWithin = [&](double seconds) {
        const auto before = game.server.Count("/player/save");
        game.Run(seconds);
        return game.server.Count("/player/save") - before;
    };
    const auto open = [&](const char* page) {
        game.Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(PageChangedMessage{"MainMenu", page});
    };
    game.Run(2);
    data.OnSuccessPurchase();
    EXPECT_EQ(savesWithin(3), 0);
    game.Tap("okButton");
    EXPECT_EQ(savesWithin(6), 2);  // after 2 and 4 seconds
    open("MainMenu");
    EXPECT_EQ(savesWithin(3), 1);  // after 7
    open("Chat");
    EXPECT_EQ(savesWithin(6), 0);
}

}  // namespace
