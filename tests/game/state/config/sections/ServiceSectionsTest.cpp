/*
 * Checks sections for chat, matchmaking, social links, advertising and similar services against
 * short JSON answers, above all which fields outlive an answer that leaves them out.
 * ReadThenEmptied sends a section its members and then an empty object under the same key, so what
 * it returns is what the second read left. The other tests use Read for a single answer, call Take
 * repeatedly to build up one section, or construct a setting straight from JSON.
 */
#include "ReadSection.h"
#include "game/state/config/legacy/ChatGroup.h"
#include "game/state/config/legacy/HangarControllerGroup.h"
#include "game/state/config/legacy/PushwooshSettingsGroup.h"
#include "game/state/config/sections/battle/MapsGroup.h"
#include "game/state/config/sections/battle/MatchmakerSettingsGroup.h"
#include "game/state/config/sections/battle/PhotonSettingsGroup.h"
#include "game/state/config/sections/services/AdsServicesGroup.h"
#include "game/state/config/sections/services/AdsVideoSettingsGroup.h"
#include "game/state/config/sections/services/MailruGCGroup.h"
#include "game/state/config/sections/social/BroadcastMessengerGroup.h"
#include "game/state/config/sections/social/ClanSettingsGroup.h"
#include "game/state/config/sections/social/PlatoonsGroup.h"
#include "game/state/config/sections/social/SocialPlatformsGroup.h"
#include "game/state/config/sections/social/SocialSettingsGroup.h"
#include "support/Stage.h"

using namespace Novaru::Core;
using namespace Novaru::Core::Engine;
using testing::ElementsAre, testing::Key, testing::Pair;

namespace {

/// After an answer with these members, and one in which the section is empty.
template <class Section> Section ReadThenEmptied(std::string_view members) {
    Section section;
    // The members must be a whole JSON object with its braces: for a key K and members {"a":1} the
    // text is {"K":{"a":1}}.
    Take(section, fmt::format(R"({{"{}":{}}})", section.ParsingKey(), members));
    // This gives {"K":{}}. The key is still there, which is a different case from an answer
    // without the section.
    Take(section, fmt::format(R"({{"{}":{{}}}})", section.ParsingKey()));
    return section;
}

}  // namespace

// Whether a value is kept is decided for each field, not for each section, so a change to one
// field's reading must not be copied to its neighbours. The values sent first mostly differ from
// those of a reset field, which makes the two outcomes easy to tell apart.
TEST(ServiceSections, KeepSomeValuesAndForgetOthersThatALaterAnswerLacks) {
    const Stage stage;
    // The region is cleared, while the background flag and its timeout of 9 stay.
    const auto photon = ReadThenEmptied<PhotonSettingsGroup>(
        R"({"region":"eu","allowBackgroundConnection":true,"backgroundTimeout":9})");
    EXPECT_EQ(std::tuple(photon.Region, photon.AllowBackgroundConnection, photon.BackgroundTimeout),
              std::tuple("", true, 9));

    // The switch and the lifetime stay, but the player limit falls from 3 to 0 and the friends
    // flag to false.
    const auto squads =
        ReadThenEmptied<PlatoonsGroup>(R"({"isEnabled":true,"lifetime":60,"maxPlayers":3,"isOnlyFriends":true})");
    EXPECT_EQ(std::tuple(squads.IsEnabled, squads.Lifetime, squads.MaxPlayers, squads.IsOnlyFriends),
              std::tuple(true, 60, 0, false));

    const auto hangar = ReadThenEmptied<HangarControllerGroup>(R"({"hideScoresTillLevel":4,"refuellingTime":30})");
    EXPECT_EQ(std::pair(hangar.HideScoresTillLevel, hangar.RefuellingTime), std::pair(4, 0));

    // The app id is cleared and the 8 cycles stay. No answer sends the ratio, so 1.5 is what the
    // section has by itself.
    const auto mail = ReadThenEmptied<MailruGCGroup>(R"({"appId":"a","countOfCycles":8})");
    EXPECT_EQ(std::tuple(mail.AppId, mail.CountOfCycles, mail.MultipleRatio), std::tuple("", 8, 1.5f));

    // The complaint level of 9 is in neither answer; it is the section's own value and must
    // survive both reads.
    const auto chat = ReadThenEmptied<ChatGroup>(R"({"minAccessLevel":1,"isComplaintsEnabled":false})");
    EXPECT_EQ(std::tuple(chat.ChatMinAccessLevel, chat.ChatMinComplainLevel, chat.ChatIsComplaintsEnabled),
              std::tuple(1, 9, false));

    EXPECT_EQ(ReadThenEmptied<ClanSettingsGroup>(R"({"minLevelRequest":5})").MinLevelRequest, 5);
    EXPECT_EQ(ReadThenEmptied<PushwooshSettingsGroup>(R"({"gcmId":"g"})").PushwooshFCMSenderId, "g");
    // The countries outlive the empty answer. The repeated RU is held once, the number 7 becomes a
    // text, and the order is by character code: digits, then capitals, then small letters.
    EXPECT_THAT(ReadThenEmptied<MatchmakerSettingsGroup>(R"({"specialCountries":["RU","RU","by",7]})").SpecialCountries,
                ElementsAre("7", "RU", "by"));
}

TEST(BattleSections, ReadEachBotsWeightsAndTheMaps) {
    using enum Matchmaker::Common::BotChanceKey;
    // The start of a key picks the table: lastRoomChance goes to the general chances, and
    // fighterBotNextRoomChance to the fighter bot's under nextRoomChance. The general
    // nextRoomChance is not sent, so it is 0 although the fighter bot's is 30.
    const auto rule =
        Read<MatchmakerSettingsGroup>(
            R"({"MatchmakerSettings":{"rules":[{"battlesLimit":5,"lastRoomChance":7,"fighterBotNextRoomChance":30}]}})")
            .MatchmakerRules.at(0);
    EXPECT_EQ(std::tuple(rule.BattlesLimit, rule.RoomChances.at(lastRoomChance), rule.RoomChances.at(nextRoomChance)),
              std::tuple(5, 7, 0));
    EXPECT_EQ(rule.FighterBotRoomChances.at(nextRoomChance), 30);
    // No key for this bot is sent, but its table still holds all five entries at 0, so a lookup
    // finds a weight for each of them.
    EXPECT_THAT(rule.TargetBotRoomChances, testing::AllOf(testing::SizeIs(5), testing::Each(Pair(testing::_, 0))));

    // The map is read without an enabled flag and therefore counts as disabled.
    const auto map =
        Read<MapsGroup>(R"({"Maps":[{"mapId":701,"mapLevel":2,"fuelRequired":3,"tutorMap":true}]})").MapsList.at(0);
    EXPECT_EQ(std::tuple(map.MapId, map.MapLevel, map.FuelRequired, map.IsTutorialMap, map.IsEnabled),
              std::tuple(701, 2, 3, true, false));
}

TEST(SocialSections, TakeNumbersAsTextsAndSkipWhatIsNoLink) {
    const auto social =
        Read<SocialSettingsGroup>(R"({"SocialSettings":{"groups":{"vk":123},"vkImages":{"levels":["a",2]}}})");
    EXPECT_THAT(social.SocialGroups, ElementsAre(Pair("vk", "123")));
    EXPECT_THAT(social.VkImagesLevels, ElementsAre("a", "2"));

    // The 5 is not an object and is skipped. Both objects stay, although one has only a name and
    // the other only a url.
    const auto links =
        Read<SocialPlatformsGroup>(R"({"SocialPlatforms":[{"name":"VK"},5,{"url":"u"}]})").SocialGroupLinkCommon;
    ASSERT_EQ(links.size(), 2u);
    // Joining the texts checks the two fields and the order of the links in one comparison.
    EXPECT_EQ(links[0].Name + links[1].Url, "VKu");
}

TEST(BroadcastMessengerGroup, GivesEveryAreaItsChannels) {
    using namespace Broadcast::Common;
    const auto areas =
        Read<BroadcastMessengerGroup>(R"({"BroadcastMessenger":{"hangar":{"lifetime":30,"friends":true,"clan":true}}})")
            .ActionAreaSettings;

    const BroadcastActionAreaSettings& hangar = areas.at(ActionArea::Hangar);
    // The mask 6 is binary 110: two bits for the two channels that are on, with the bit for
    // Country left out.
    EXPECT_EQ(hangar.ChannelsActivityMask(), 6);
    EXPECT_THAT(hangar.GetActiveChannelsList(), ElementsAre(Channel::Friends, Channel::Clan));
    // Only the end of the text is compared, so whatever comes before the lifetime is free to
    // change. The flags are written as True and False with a capital.
    EXPECT_THAT(hangar.ToString(),
                testing::EndsWith("SettingsLifeTime : 30\nCountry : False\nFriends : True\nClan : True\n"));
    // The answer does not mention this area, but it has an entry with a lifetime of 55, so callers
    // can look it up without a check.
    EXPECT_EQ(areas.at(ActionArea::Account).LifeTime, 55);
}

TEST(AdsServicesGroup, KnowsFourNetworks) {
    auto section = Read<AdsServicesGroup>(
        R"({"AdsServices":{"TapJoy":{"a":1},"ApplovinMax":{"beforeBattle":true},"GoogleAdMob":{},"Other":{}}})");
    // TapJoy is kept apart in TapJoyPrefs and Other is dropped. GoogleAdMob gets an entry even
    // though its object is empty.
    EXPECT_THAT(section.AdsServicesCommon, ElementsAre(Key("ApplovinMax"), Key("GoogleAdMob")));
    EXPECT_TRUE(section.AdsServicesCommon.at("ApplovinMax").BeforeBattle);

    // An empty answer clears the map of networks but leaves the TapJoy options from the first one.
    Take(section, R"({"AdsServices":{}})");
    EXPECT_TRUE(section.AdsServicesCommon.empty());
    EXPECT_EQ(section.TapJoyPrefs.value().ValueInt("a"), 1);
}

TEST(AdsVideoSettingsGroup, OrdersTheNetworksOfAllAnswersByPriority) {
    AdsVideoSettingsGroup section;
    // Each answer brings one network, and the section must add it to the earlier ones instead of
    // replacing them. Naming std::pair in the first element fixes the list's type, so the others
    // can be plain braces.
    for (const auto& [name, priority] : {std::pair("a", 3), {"b", 1}, {"c", 2}, {"d", 1}})
        Take(section,
             fmt::format(R"({{"AdsVideoSettings":[{{"adsUnitID":"{}","priority":{},"typeAdsService":"playerwon",
            "wheelOfFortune":true,"dailyBattleBonus":false,"appIDs":[]}}]}})",
                         name, priority));

    std::string order;
    for (const AdsVideoSetting& network : section.AdsVideoSettingInfos) order += network.AdsUnitId;
    // Lower numbers come first. The networks b and d both have priority 1 and stay in the order in
    // which they arrived, followed by c with 2 and a with 3.
    EXPECT_EQ(order, "bdca");
}

TEST(AdsVideoSetting, TakesTheFirstUnitOfASlotAndTheLastKey) {
    using enum Enums::PlacementType;
    // Rewarded1 occurs in both apps: the unit "a" of the first is kept and "c" is ignored. The
    // secret key goes the other way, and the last one wins. A placement type may be a name or a
    // number, so 1 gives Interstitial, while the text "rewarded2" ends up under None.
    const AdsVideoSetting network(
        engine::Json::Parse(R"({"typeAdsService":2,"wheelOfFortune":true,"dailyBattleBonus":false,"appIDs":[
        {"secret_key":"one","placements":[{"type":"Rewarded1","id":"a"},{"type":"rewarded2","id":"b"}]},
        {"secret_key":"two","placements":[{"type":"Rewarded1","id":"c"},{"type":1,"id":"d"}]}]})"));

    EXPECT_EQ(network.SecretKey, "two");
    EXPECT_THAT(network.AdsPlacements, ElementsAre(Pair(None, "b"), Pair(Interstitial, "d"), Pair(Rewarded1, "a")));
}
