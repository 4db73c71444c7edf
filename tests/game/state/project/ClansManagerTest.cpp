#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/Browser.h"
#include "support/Game.h"

using namespace Novaru::Exchange;
using namespace Novaru::Global::Messages;
using Novaru::Hangar::Messages::HangarSettingsMessage;

TEST(ClansManager, KeepsTheProfilesClanInStepWithTheServers) {
    Game game;
    auto& profile = game.Play("menu").Get<ProfileInfo>();
    auto& changes = game.Heard<ClanChangedMessage>();
    const auto receive = [&](std::string_view clan) {
        profile.clanInfoDict = engine::Json::Parse(clan);
        game.Get<IMessageBrokerGlobal>().Publish(ProfileInfoLoadedFromServerMessage{});
        return changes.size();
    };
    constexpr auto OWLS = R"({"id": "7", "name": "Owls", "league": 2, "rank": "commander"})";

    EXPECT_EQ(receive("{}"), 0u);
    EXPECT_EQ(receive(OWLS), 1u);
    EXPECT_EQ(receive(OWLS), 1u);
    EXPECT_EQ(profile.Clan().value().Id, 7);
    EXPECT_EQ(profile.Clan()->League, Novaru::Core::Enums::League::Silver);
    EXPECT_EQ(profile.Clan()->PlayerRank, NV::Models::Rank::Commander);
    EXPECT_EQ(receive("{}"), 2u);
    EXPECT_FALSE(profile.Clan());
}

TEST(ClansManager, OpensTheAccountPageForItsButtonOnly) {
    Game game;
    std::vector<std::string> opened;
    game.Play("menu").Get<platform::Browser>().onOpen.Add(
        engine::On([&](const std::string& address) { opened.push_back(address); }));
    for (auto button : engine::ValuesOf<HangarSettingsMessage::ButtonType>())
        game.Get<IMessageBrokerHangar>().Publish(HangarSettingsMessage{button});
    game.Run(1);
    EXPECT_THAT(opened, testing::ElementsAre(testing::HasSubstr("/public/profile/")));
}
