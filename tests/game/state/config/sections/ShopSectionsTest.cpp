/*
 * Checks how shop data becomes units, modules, crews, kits, discounts and offers. Most tests give
 * literal JSON to Read and inspect the fields; those that need a full catalogue start from
 * ServerOptions. Crews load over several frames, so their fixture drives a Stage and afterwards
 * calls DropRead, which has to take the crews out of the options before later sections see them.
 * Kits are also made straight from JSON, through the factory or a constructor, to test them
 * without a section.
 */
#include "ReadSection.h"
#include "game/state/catalogue/kits/ContentKits.h"
#include "game/state/catalogue/kits/CurrencyKitCommon.h"
#include "game/state/catalogue/kits/Factory.h"
#include "game/state/config/legacy/NovaruOfferGroup.h"
#include "game/state/config/legacy/TanksDataGroup.h"
#include "game/state/config/legacy/VIPRenewalGroup.h"
#include "game/state/config/sections/shops/CrewsGroup.h"
#include "game/state/config/sections/shops/DiscountOfferItemsGroup.h"
#include "game/state/config/sections/shops/KitsGroup.h"
#include "game/state/config/sections/shops/UnitsDataGroup.h"
#include "support/Catalogue.h"

using namespace Novaru::Core;
using namespace Novaru::Core::Engine;
using namespace Novaru::Core::UnitsData::Common;
using namespace Novaru::Core::BankKits::Common;
using engine::Json;
using testing::ElementsAre;

TEST(UnitsDataGroup, ReadsAUnitAndKeepsItWhenTheNextAnswerHasNoCatalogue) {
    // The first unit holds conflicting and odd values on purpose. With hidden at 0 and isHidden at
    // true, hidden decides and the unit is visible. The text "soon" does not count as coming soon,
    // but the number 1 in the second unit does. A tank type may be a name or a number in a text,
    // so "2" gives Light.
    auto section = Read<UnitsDataGroup>(R"({"TanksData":{"tanks":[
        {"id":4,"tankType":"heavy","hidden":0,"isHidden":true,"isVip":true,"comingSoon":"soon","baseMagazine":7.5,
         "baseReloadTime":2.5,"engineUpgrades":[{"primaryGain":5},{},{}],"price":{"value":9,"currency":"gold"}},
        {"id":2,"tankType":"2","comingSoon":1}]}})");
    // The false result says that nothing was taken. All checks below run after this second answer,
    // so they also prove that the units were kept.
    EXPECT_FALSE(Take(section, "{}"));

    const UnitInfoCommon& heavy = section.UnitInfos.at(4);
    EXPECT_EQ(std::tuple(heavy.tankType, heavy.IsHidden, heavy.IsVip, heavy.IsComingSoon),
              std::tuple(UnitType::Heavy, false, true, false));
    EXPECT_EQ(heavy.Price, Gold(9));
    // The answer sends only two base values, but the unit holds all eleven parameters, so lookups
    // do not depend on what was sent.
    EXPECT_EQ(heavy.baseParams.size(), 11u);
    // The magazine is a whole number, and 7.5 is rounded to 8, not cut to 7.
    EXPECT_EQ(heavy.baseParams.at(UnitParameter::Magazine), 8);
    // The highest level is the number of upgrades in the list, and the two empty objects count as
    // well.
    EXPECT_EQ(heavy.moduleUpgradesMaxLevel.at(ModuleType::Engine), 3);
    // The gain that was not sent is written out as 0.0, and the whole number 5 as 5.0, since both
    // are floating-point values.
    EXPECT_EQ(heavy.moduleUpgrades.at(ModuleType::Engine)[0].ToDictionary().ToText(),
              R"({"primaryGain":5.0,"secondaryGain":0.0})");

    const UnitInfoCommon& plain = section.UnitInfos.at(2);
    // Without any upgrades in the answer there is still an entry for each of the five module
    // types.
    EXPECT_EQ(std::tuple(plain.tankType, plain.IsComingSoon, plain.moduleUpgrades.size()),
              std::tuple(UnitType::Light, true, 5u));
    EXPECT_FALSE(plain.Price);
    EXPECT_FALSE(section.UnitModuleInfos);
}

TEST(UnitsDataGroup, KeepsDoublePatternsAndTellsNoItemsFromNone) {
    // The two patterns share the id 3 and must both stay, so patterns are kept as a list and not
    // under their ids. The kits differ only in whether items is missing or empty.
    const auto section = Read<UnitsDataGroup>(R"({"TanksData":{
        "patterns":[{"id":3,"armorGain":0.1,"pricesToGroups":[{"value":5,"currency":"Silver"},{"value":6,"currency":"Gold"}]},{"id":3}],
        "kits":[{"id":1},{"id":2,"items":[]}],
        "decorations":[{"id":8,"target":"crew","type":3,"rarity":"EPIC"}]}})");

    ASSERT_EQ(section.Patterns.size(), 2u);
    EXPECT_EQ(section.Patterns[0].Parameters.at(UnitParameter::Armor), 0.1f);
    EXPECT_THAT(section.Patterns[0].PricesToGroups, ElementsAre(Silver(5), Gold(6)));
    // The second pattern sends no gains at all, yet it has the full set of eight parameters.
    EXPECT_EQ(section.Patterns[1].Parameters.size(), 8u);
    // A missing list leaves Items empty, while an empty list gives an Items that has a value with
    // nothing in it. Code that reads Items must keep the two cases apart.
    EXPECT_FALSE(section.ConsumableKitInfos.at(1).Items);
    EXPECT_TRUE(section.ConsumableKitInfos.at(2).Items);
    using namespace Decorations::Common;
    const DecorationsDataCommon& flag = section.DecorationsInfos.at(8);
    // The target is read from small letters, the type from the number 3 and the rarity from
    // capitals.
    EXPECT_EQ(std::tuple(flag.Target, flag.WorkShopType, flag.Rarity),
              std::tuple(DecorationsTarget::Crew, DecorationsType::Flag, DecorationsRarityType::Epic));
}

TEST(UnitsDataGroup, ReadsModulesInAnyLetterCaseButOnlyAllFive) {
    Json options = ServerOptions();
    // This refers into the options, so each edit below stays in force for all later reads in the
    // test.
    Json& modules = options.Edit("TanksData").Edit("modules").Edit(0);
    modules.Edit("cannonInfo").Set("primaryParameter", "rof");
    EXPECT_EQ(Read<UnitsDataGroup>(options.ToText()).UnitModuleInfos.value().Cannon.PrimaryParameter,
              UnitParameter::RoF);

    modules.Edit("armorInfo").Remove("prices");
    // The message names the path to the gap: the element of the list, the module in it and the
    // missing key. A module that is present but incomplete is an error, not a reason to skip it.
    EXPECT_THAT([&] { Read<UnitsDataGroup>(options.ToText()); },
                testing::ThrowsMessage<std::exception>(testing::HasSubstr("modules[0]: armorInfo: 'prices'")));

    // The armor still has no prices here, but nothing is thrown: with one of the five modules
    // missing, the whole set is left empty before that gap matters.
    modules.Remove("reloaderInfo");
    EXPECT_FALSE(Read<UnitsDataGroup>(options.ToText()).UnitModuleInfos);
}

TEST(TanksDataGroup, LeavesTheCrewsToTheirOwnSectionAndRefusesConsumablesThatAreNoList) {
    const Stage stage;
    JsonPrefs options(ServerOptions());
    TanksDataGroup section;
    EXPECT_TRUE(section.TakePrefs(options));
    EXPECT_EQ(section.consumableInfos.at(2).prefabName, "Grenade");
    // The stored copy of the tank data must not hold the crews, because CrewsGroup reads them
    // itself.
    EXPECT_FALSE(section.vehiclesDataStorage.Has("crews"));

    // An object in place of the list does not make the read fail: the section still reports
    // success, drops the consumables it had and logs the wrong format.
    EXPECT_TRUE(Take(section, R"({"TanksData":{"consumables":{}}})"));
    EXPECT_TRUE(section.consumableInfos.empty());
    EXPECT_EQ(stage.Logged("Invalid consumable info format in server data"), 1);
}

namespace {

// Loads crews the way a running game does, over frames of the stage. The stage is declared before
// the section, so it is created first and destroyed last.
struct CrewsSection : testing::Test {
    // The crews are a whole JSON value. The second text is pasted in behind the TanksData object,
    // so it must be empty or begin with a comma.
    void Load(std::string_view crews, std::string_view more = "") {
        JsonPrefs options(fmt::format(R"({{"Crews":{{"isEnabled":true}},"TanksData":{{"crews":{}}}{}}})", crews, more));
        EXPECT_TRUE(stage.Await(section.TryTakePrefs_Async(options)));
        // The crews may be dropped only after the load has finished with them. They are the only
        // member of TanksData here, so an empty object must be left.
        section.DropRead(options);
        EXPECT_EQ(options.ValueObjectDict("TanksData"), Json::Object()) << "later sections see the crews";
    }

    Stage stage;
    CrewsGroup section;
};

}  // namespace

TEST_F(CrewsSection, ReplacesRepeatedIdsOrdersByPositionAndTakesTheOffers) {
    // Crew 7 is listed twice, and the second entry replaces the first with its name and position.
    // Crew 3 has position 1, while 7 and 9 share position 5, which gives the order 3, 7, 9. The
    // offer with the text "9" finds crew 9, the one for 4 has no crew and creates none, and the
    // one without an id is ignored.
    Load(
        R"({"info":[{"id":7,"name":"old"},{"id":3,"position":1},{"id":9,"position":5},{"id":7,"position":5,"name":"new"}],
                                  "speedupUpgradesPrices":{"inventionTime":[1,60],"prices":[2]}})",
        R"(,"DiscountOfferItems":{"CrewOffers":[{"id":"9","discount":30,"endTime":2000000100},{"id":4},{"discount":5}]})");

    EXPECT_THAT(section.SortedByPosition, ElementsAre(section[3], section[7], section[9]));
    EXPECT_EQ(section[7]->CrewName, "new");
    EXPECT_FALSE(section[4]);
    // The default is the crew that the answer lists first, not the first by position, which would
    // be 3.
    EXPECT_EQ(section.DefaultID, 7);
    EXPECT_TRUE(section[9]->HasActiveDiscount());
    EXPECT_FALSE(section[3]->Discount);
    EXPECT_THAT(section.InventionTimes, ElementsAre(1, 60));
}

TEST_F(CrewsSection, BuildsOneCrewAFrameAndNoneWhileCrewsAreOff) {
    // The text is a format that is used twice. It is not a compile-time constant, so fmt needs
    // fmt::runtime to accept it.
    const char* OPTIONS =
        R"({{"Crews":{{"isEnabled":{}}},"TanksData":{{"crews":{{"info":[{{"id":1}},{{"id":2}}]}}}}}})";
    // Switching crews off still makes the section set, so IsSet does not tell whether there are
    // crews to look up.
    stage.Await(section.TryTakePrefs_Async(JsonPrefs(fmt::format(fmt::runtime(OPTIONS), false))));
    EXPECT_TRUE(section.IsSet());
    EXPECT_FALSE(section.ContainsInfo(1));

    const auto load = section.TryTakePrefs_Async(JsonPrefs(fmt::format(fmt::runtime(OPTIONS), true)));
    // The load is not awaited, so the test can stop in the frame where crew 1 appears. Crew 2 is
    // not there yet, and IsHasInfos must stay false until the last crew is built.
    stage.RunUntil([&] { return section.ContainsInfo(1); });
    EXPECT_FALSE(section.ContainsInfo(2) || section.IsHasInfos);
    stage.RunFrames(2);
    EXPECT_TRUE(section.ContainsInfo(2) && section.IsHasInfos);
}

TEST_F(CrewsSection, ReplacesAllCrewsOfARunningHangarInOneFrame) {
    Load(R"({"info":[{"id":1},{"id":2}]})");
    const auto load = section.TryTakePrefs_Async(JsonPrefs(
        R"({"Crews":{"isEnabled":true},"TanksData":{"crews":{"info":[{"id":1},{"id":3}]}},
            "DiscountOfferItems":{"CrewOffers":[{"id":1,"discount":30,"endTime":2000000100}]}})"));
    // Crew 2 is missing from the new answer, so it marks the old state. As long as it is there,
    // crew 3 must not be, which shows that the new crews are collected aside and swapped in
    // together. The discount has to arrive in that same frame.
    while (section.ContainsInfo(2)) {
        EXPECT_TRUE(section.ContainsInfo(1) && !section.ContainsInfo(3));
        stage.RunFrames();
    }
    EXPECT_TRUE(section.ContainsInfo(3) && section[1]->HasActiveDiscount());
}

TEST_F(CrewsSection, KeepsWhatABadAnswerDoesNotReach) {
    // This answer is complete and sets what the next two must leave alone. The second has
    // invention times without prices, so its 9 is not taken, and the third has an object where the
    // list of crews belongs.
    Load(R"({"info":[{"id":1}],"speedupUpgradesPrices":{"inventionTime":[5],"prices":[2]}})");
    Load(R"({"speedupUpgradesPrices":{"inventionTime":[9]}})");
    Load(R"({"info":{}})");

    EXPECT_TRUE(section.ContainsInfo(1));
    EXPECT_THAT(section.InventionTimes, ElementsAre(5));
    // Each of the two bad answers has one fault in the crews and one in the prices, which makes
    // four different lines, each logged once.
    for (const char* line : {"Invalid info in key 'crews/info'", "Invalid info in key 'speedupUpgradesPrices'",
                             "There is no data in key 'crews/info'", "No value with key 'speedupUpgradesPrices'"})
        EXPECT_EQ(stage.Logged(line), 1) << line;
}

TEST(KitFactory, MakesOnlyTheKitsThatATypeHasFromObjectsThatAreComplete) {
    // The object has all that any of these kits needs, so a kit that is not made in the table
    // below is refused for its type and key alone.
    Json kit = Json::Parse(
        R"({"needToShow":true,"availableFrom":5,"availableTo":9,"displayedAmount":1,"dailyReward":2,"duration":3})");
    // The same key can be valid for one type and not for another: the VIP kit exists for Newbie
    // only and the silver kit for Pro only.
    const std::tuple<KitsType, const char*, bool> CASES[] = {
        {KitsType::Newbie, "novaru.vip_kit", true},        {KitsType::Pro, "novaru.vip_kit", false},
        {KitsType::Newbie, "novaru.silver_kit", false},    {KitsType::Pro, "novaru.silver_kit", true},
        {KitsType::Newbie, "novaru.vehicle_kit", true},    {KitsType::Pro, "novaru.vehicle_after_next_kit", true},
        {KitsType::Newbie, "novaru.crew_next_kit", false}, {KitsType::Base, "novaru.gold_kit", false}};
    for (const auto& [type, key, isMade] : CASES) {
        const auto made = Factory::Get(type, key, kit);
        ASSERT_EQ(bool(made), isMade) << key;
        if (made) EXPECT_EQ(std::pair(made->AvailableFrom(), made->AvailableTo()), std::pair(5L, 9L)) << key;
    }
    // The object names no currency, so silver must come from the key. The cast to a reference
    // throws if the factory made another class.
    EXPECT_EQ(dynamic_cast<CurrencyKitCommon&>(*Factory::Get(KitsType::Pro, "novaru.silver_kit", kit)).Currency,
              Silver(0).currency);

    // The removals add up: the gold kit is refused without its daily reward, and the crew kit
    // below is tried without an end time as well.
    kit.Remove("dailyReward");
    EXPECT_FALSE(Factory::Get(KitsType::Pro, "novaru.gold_kit", kit));
    kit.Remove("availableTo");
    EXPECT_FALSE(Factory::Get(KitsType::Newbie, "novaru.crew_kit", kit));
}

TEST(KitContent, SkipsWhatIsNoExactNameOrNoNumber) {
    // Names must match exactly, so "Vehicle" is read and "vehicle" is skipped. The text "12"
    // counts as a number, but 1.5 is not a whole one, and the decal gets no entry. In the list
    // only "x" is left out.
    const VehicleKitCommon kit(
        KitsType::Newbie, "",
        Json::Parse(R"({"content":{"Vehicle":"12","vehicle":13,"Decal":1.5,"Decorations":[5,"x","7"]}})"));

    EXPECT_EQ(kit.Content.size(), 2u);
    EXPECT_EQ(std::get<int>(kit.Content.at(Content::Vehicle)), 12);
    EXPECT_THAT(std::get<std::vector<int>>(kit.Content.at(Content::Decorations)), ElementsAre(5, 7));
}

TEST(KitsGroup, StartsABaseKitsSaleWhenItIsRead) {
    // The clock must exist before the kits are read, since a base kit's sale starts at the time of
    // reading.
    const GameWithClock game;
    const auto section = Read<KitsGroup>(R"({"Kits":{"offersCycle":4,"Newbie":{"unknown":{}},"Base":[{},3,
        {"itemId":"pack","tankId":6,"duration":86400,"localizationRecords":[{"languageIndex":2,"title":"default","body":"Hi"},{"languageIndex":99},{}]},
        {"duration":-5},{"duration":1.5}]}})");

    EXPECT_EQ(section.OffersCycle, 4);
    EXPECT_TRUE(section.BankKits.empty());
    // Of the five elements, the empty object and the 3 are dropped. The kits with bad durations
    // stay, behind the complete one.
    ASSERT_EQ(section.BaseKits.size(), 3u);
    const BaseKitModelCommon& kit = section.BaseKits[0];
    // The numeric tank id is held as a text, and the sale ends 86400 seconds, one day, after its
    // start.
    EXPECT_EQ(std::tuple(kit.ItemID, kit.UnitId, kit.AvailableFrom(), kit.AvailableTo()),
              std::tuple("pack", "6", game.START, game.START + 86400));
    // Language 99 and the record without a language are dropped. In the one that is left, the
    // title "default" stands for no title and is read as empty.
    ASSERT_EQ(kit.LocalizationRecords.size(), 1u);
    const auto& english = kit.LocalizationRecords.at(Localization::Common::LocalizationLanguage::English);
    EXPECT_EQ(english.Title + "|" + english.Body, "|Hi");
    // A negative or fractional duration starts no sale, so neither kit gets an end time.
    EXPECT_EQ(section.BaseKits[1].AvailableTo() + section.BaseKits[2].AvailableTo(), 0);
}

TEST(DiscountOfferItemsGroup, ReadsOffersAndKeepsOnlyTheSalesEnd) {
    auto sale =
        Read<DiscountOfferItemsGroup>(R"({"DiscountOfferItems":{"endTime":99,"isNewYear":true,"holiday":"spring",
        "TankOffers":[{"id":42,"discount":15,"endTime":7},{"id":" 42"},{"id":"-3"}],
        "VIPOffers":[{"id":"novaru.7_vip","durationDiff":3}],
        "BankOffers":[{"price":{"value":5,"currency":"gold"}},{"price":{"currency":""}}]}})");

    const auto& offers = sale.TankOffersList;
    EXPECT_EQ(std::tuple(offers[0].IdInt, offers[0].IdString, offers[0].discount, offers[0].endTime),
              std::tuple(42, "42", 15, 7));
    // A discount or an end time that is not sent becomes -1, which keeps it apart from a real 0.
    EXPECT_EQ(std::tuple(offers[1].discount, offers[1].endTime), std::tuple(-1, -1));
    // A number is taken only from an id made of digits alone: a leading space, a minus sign or a
    // product name leaves IdInt without one.
    EXPECT_FALSE(offers[1].IdInt || offers[2].IdInt || sale.VipsOffersList[0].IdInt);
    EXPECT_EQ(sale.VipsOffersList[0].durationDiff, 3);
    EXPECT_EQ(sale.BankOffersList[0].price, Gold(5));
    EXPECT_FALSE(sale.BankOffersList[1].price);

    // Only the end time of 99 survives the empty answer. The New Year flag, the holiday and the
    // tank offers go back to their defaults.
    Take(sale, R"({"DiscountOfferItems":{}})");
    EXPECT_EQ(std::tuple(sale.OffersEndTime, sale.IsNewYear, sale.Holiday, sale.TankOffersList.size()),
              std::tuple(99, false, "none", 0u));
}

TEST(OfferSections, ReadGamesInTheirOrderAndRenewalsByProduct) {
    // The games keep the order of the answer, so "b" stays before "a". A game without the enabled
    // flag is off.
    const auto games = Read<NovaruOfferGroup>(R"({"NovaruOffer":{"games":{
        "b":{"enabled":true,"price":{"value":20,"currency":"Gold"}},"a":{"price":{"currency":"Silver"}}}}})")
                           .GamesOffers;
    ASSERT_EQ(games.size(), 2u);
    EXPECT_EQ(std::tuple(games[0].Id, games[0].Enabled, games[0].Award, games[1].Enabled),
              std::tuple("b", true, Gold(20), false));

    auto renewal = Read<VIPRenewalGroup>(R"({"VIPRenewal":{"items":{"novaru.7_vip":777}}})");
    EXPECT_EQ(renewal.Novaru7_vip, 777);
    // An answer without the section sets the renewal back to 0 instead of keeping the 777.
    Take(renewal, "{}");
    EXPECT_EQ(renewal.Novaru7_vip, 0);
}
