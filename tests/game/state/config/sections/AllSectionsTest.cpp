/*
 * Checks that the sections of the options read what they are given and name the exact place of a
 * fault, and that the local server's catalogue agrees with itself. AllSections loads chosen
 * options into a GameDataContainer on a bare Stage. ServerCatalogue builds on it and loads the
 * server's options before each test, so that its tests can compare the filled sections with one
 * another and with the raw JSON: what is sold, given or discounted must exist, have a price and
 * have a name.
 */
#include "game/state/catalogue/kits/ContentKits.h"
#include "game/state/config/GameDataContainer.h"
#include "game/state/config/OptionRecords.h"
#include "game/state/config/sections/contests/WheelOfFortuneGroup.h"
#include "game/state/config/sections/rewards/DailyBattleBonusGroup.h"
#include "game/state/config/sections/shops/CrewsGroup.h"
#include "game/state/config/sections/shops/DiscountOfferItemsGroup.h"
#include "game/state/config/sections/shops/KitsGroup.h"
#include "game/state/config/sections/shops/UnitsDataGroup.h"
#include "support/Catalogue.h"
#include "support/Fuzz.h"

using namespace Novaru::Core;
using namespace Novaru::Core::Engine;
using engine::Json;
using testing::HasSubstr, testing::IsEmpty, testing::UnorderedElementsAre;

namespace {

struct AllSections : testing::Test {
    // Gives false when mandatory sections are missing and throws OptionsError when the content of
    // a section is bad.
    bool Load(const Json& options) { return stage.Await(container.LoadServerOptions(JsonPrefs(options))); }

    Stage stage;
    GameDataContainer& container = stage.services.Create<GameDataContainer>();
};

/// The local server's catalogue, loaded.
struct ServerCatalogue : AllSections {
    // A fatal failure here keeps the test body from running on a half-filled container.
    void SetUp() override { ASSERT_TRUE(Load(options)); }

    // Tells whether the catalogue has the id among things of this kind. A kind without a line of
    // its own is looked up among the decorations, so a new kind must be added above the last
    // return.
    bool Has(BankKits::Common::Content kind, int id) const {
        using enum BankKits::Common::Content;
        if (kind == Crew) return container.Crews().ContainsInfo(id);
        if (kind == Vehicle) return units.UnitInfos.contains(id);
        if (kind == Decal) return std::ranges::count(units.Decals, id, &UnitsData::Common::EntityDataCommon::Id);
        if (kind == Pattern) return std::ranges::count(units.Patterns, id, &UnitsData::Common::EntityDataCommon::Id);
        return units.DecorationsInfos.contains(id);
    }
    // A reward must be worth something as well as exist: money needs a positive price, a
    // consumable a positive amount, and the rest a lifetime. Of these a cam is looked up as a
    // pattern, and whatever remains as a decal.
    bool IsGiven(const Entity::Common::EntityCommon& reward) const {
        using enum Enums::EntityTypes;
        if (reward.Type == money) return reward.SimplePrice.value > 0;
        if (reward.Type == consumable) return units.ConsumableInfos.contains(reward.Id) && reward.Amount > 0;
        return reward.Lifetime > 0 &&
               Has(reward.Type == cam ? BankKits::Common::Content::Pattern : BankKits::Common::Content::Decal,
                   reward.Id);
    }
    bool IsProduct(std::string_view id) const {
        // Compares with the raw product list, where an id must be text to match.
        return std::ranges::any_of(options["DonateCatalog"].Items(),
                                   [&](const Json& product) { return product["id"] == Json(id); });
    }

    const Json options = ServerOptions();
    // Bound before SetUp loads the options, so this relies on the container filling its section in
    // place rather than replacing it.
    const UnitsDataGroup& units = container.UnitsDataGroup();
};

}  // namespace

TEST_F(AllSections, EmptyOptionsSetOnlyThoseThatNeedNoKey) {
    // The load as a whole fails, yet the sections that can do without their key are set and stay
    // so.
    EXPECT_FALSE(Load(Json::Object()));

    std::vector<std::string> set;
    for (const auto& section : container.DataItemsList())
        if (section->IsSet()) set.push_back(section->ParsingKey());
    EXPECT_THAT(set, UnorderedElementsAre("VIPRenewal", "BonusesData", "HangarController", "DonateCatalog",
                                          "DiscountOfferItems", "PushwooshSettings", "PhotonSettings"));
    for (const char* key : {"SocialSettings", "Chat", "ProfileInfo", "Maps", "ClanSettings"})
        EXPECT_EQ(stage.Logged(fmt::format("There is no '{}' section in options from server", key)), 1) << key;
    // One line for each of three missing settings, though the section still counts as set.
    EXPECT_EQ(stage.Logged("Pushwoosh: There is no \""), 3);
}

TEST_F(AllSections, OnlySomeAreMissedWhenTheyAreLeftOut) {
    std::vector<std::string> missed;
    // Asks each section by itself, so that one missing section cannot hide the next. Of the 36
    // sections 11 insist on their key; the other 25 may be left out.
    for (const auto& section : container.DataItemsList())
        if (!stage.Await(section->TryTakePrefs_Async(JsonPrefs(Json::Object()))))
            missed.push_back(section->ParsingKey());

    EXPECT_EQ(container.DataItemsList().size(), 36u);
    // The order is that of DataItemsList, where TanksData comes after the other mandatory ones.
    EXPECT_THAT(missed,
                testing::ElementsAre("GameData", "SocialSettings", "Kits", "BotSettings", "MatchmakerSettings",
                                     "TournamentAwards", "Chat", "ProfileInfo", "Maps", "ClanSettings", "TanksData"));
}

TEST_F(AllSections, AFailureNamesSectionEntryAndReason) {
    // The path leads from the section through list and index to the reason, and indexes start at
    // 0: the second of two tanks with id 7 is tanks[1]. The crews' list lies in TanksData, but its
    // faults are reported under Crews, which reads it. Expected texts are fragments, so a case may
    // pin only one end of the message.
    const std::pair<const char*, const char*> CASES[] = {
        {R"({"TanksData":{"tanks":[{"id":7},{"id":7}]}})", "TanksData: tanks[1]: '7' is there twice"},
        {R"({"TanksData":{"tanks":[{"armorUpgrades":[{},3]}]}})", "tanks[0]: armorUpgrades[1]: an object is expected"},
        {R"({"TanksData":{"decorations":[{"target":"Tank","type":"Hat"}]}})", "decorations[0]: 'type' is missing"},
        {R"({"TanksData":{"decals":[{"pricesToGroups":[{"value":1}]}]}})", "decals[0]: pricesToGroups[0]: "},
        {R"({"TanksData":{"kits":[{"items":[1]}]}})", "kits[0]: items[0]: an object is expected"},
        {R"({"Kits":{"Newbie":{"novaru.vip_kit":{"needToShow":1,"availableFrom":0,"availableTo":1}}}})",
         "Kits: Newbie/novaru.vip_kit: 'itemId' is missing"},
        {R"({"Kits":{"Pro":{"novaru.crew_next_kit":{"needToShow":1,"availableFrom":0,"availableTo":1,"content":{"Decorations":5}}}}})",
         "'Decorations' is no list"},
        {R"({"Kits":{"Base":[{"infinite":1}]}})", "Kits: Base[0]: infinite: "},
        {R"({"Kits":{"Base":[{"profit":"much"}]}})", "Base[0]: 'profit'"},
        {R"({"Kits":{"Base":[{"localizationRecords":[{"languageIndex":2},{"languageIndex":2}]}]}})",
         "'English' is there twice"},
        {R"({"DailyBonus":[{"day":1},{"day":1}]})", "DailyBonus[1]: '1' is there twice"},
        {R"({"BonusesData":{"amountDividers":[{},{}]}})", "BonusesData: amountDividers"},
        {R"({"DiscountOfferItems":{"BankOffers":[{"price":{"currency":"Gems"}}]}})",
         "DiscountOfferItems: BankOffers[0]: "},
        {R"({"NovaruOffer":{"games":{"other":{}}}})", "NovaruOffer: games/other: "},
        {R"({"Leagues":{"clanLeagues":[{"award":5}]}})", "Leagues: clanLeagues[0]: "},
        {R"({"AdsVideoSettings":[{"typeAdsService":"Billboard"}]})", "AdsVideoSettings[0]: 'typeAdsService'"},
        {R"({"AdsVideoSettings":[{"typeAdsService":1,"wheelOfFortune":1}]})", "AdsVideoSettings[0]: wheelOfFortune: "},
        {R"({"Crews":{"isEnabled":true},"TanksData":{"crews":{"info":[{"price":{}}]}}})", "Crews: crews/info[0]: "}};
    // These options also lack mandatory sections, yet bad content must throw rather than end in a
    // plain false.
    for (const auto& [options, place] : CASES)
        EXPECT_THAT([&] { Load(Json::Parse(options)); }, testing::ThrowsMessage<OptionsError>(HasSubstr(place)))
            << options;
}

TEST_F(ServerCatalogue, FillsEverySectionWithoutAComplaint) {
    for (const auto& section : container.DataItemsList()) EXPECT_TRUE(section->IsSet()) << section->ParsingKey();
    // The sections log what they miss or fall back on, so an empty log means that the server's
    // options left nothing out that they complain about.
    EXPECT_THAT(stage.log, IsEmpty());
}

TEST_F(ServerCatalogue, HasAPriceForEveryGroupAndEveryLevel) {
    using namespace UnitsData::Common;
    const UnitModuleInfos& modules = units.UnitModuleInfos.value();
    // Each invention time needs the price for speeding it up, so the two lists must be equally
    // long.
    EXPECT_EQ(modules.SpeedupPrices.size(), modules.InventionTime.size());
    for (const auto& [id, unit] : units.UnitInfos) {
        EXPECT_TRUE(unit.Price) << id;
        for (const ModuleDataCommon& module :
             {modules.Cannon, modules.Reloader, modules.Armor, modules.Engine, modules.Tracks}) {
            EXPECT_GT(unit.moduleUpgradesMaxLevel.at(module.Type), 0) << id;
            // A module with a highest level of 5 needs at least five prices, or its last upgrade
            // could not be sold.
            EXPECT_LE(unit.moduleUpgradesMaxLevel.at(module.Type), std::ssize(module.Prices)) << id;
        }
        // Prices are listed by vehicle group, so a unit of group 4 needs four of them in each
        // pattern and decal.
        for (const auto& pattern : units.Patterns) EXPECT_GE(std::ssize(pattern.PricesToGroups), unit.vehicleGroup);
        for (const auto& decal : units.Decals) EXPECT_GE(std::ssize(decal.PricesToGroups), unit.vehicleGroup);
    }
    // Crew upgrades take their times from one shared list, which must reach the highest level of
    // each crew.
    for (const auto& crew : container.Crews().GetInfos())
        EXPECT_LE(crew->CurrentCrewUpgradesMaxLevel(), std::ssize(container.Crews().InventionTimes));
}

TEST_F(ServerCatalogue, GivesAndDiscountsOnlyWhatItHas) {
    using enum BankKits::Common::Content;
    for (const auto& sector : container.WheelOfFortune().RoulettItems)
        EXPECT_TRUE(IsGiven(sector.Entity)) << sector.Sector;
    for (const auto& day : container.DailyBattleBonusGroup().DailyBattleBonusInfos)
        EXPECT_TRUE(IsGiven(day.Entity)) << day.Day;
    for (const auto& [id, kit] : units.ConsumableKitInfos)
        for (const auto& item : kit.Items.value()) EXPECT_TRUE(IsGiven(item)) << id;

    const Json sets = Json::Parse(*engine::ReadFile(engine::Resources::FindFolder() / "server/sales.json"));
    for (const Json& set : sets.Items()) {
        // A fresh group for each set, so that offers of the set before cannot pass for this one's.
        DiscountOfferItemsGroup sale;
        // The section looks for its own key, so the bare set is wrapped in an object under that
        // name.
        ASSERT_TRUE(stage.Await(sale.TryTakePrefs_Async(JsonPrefs(Json::Object({{"DiscountOfferItems", set}})))));
        for (const auto& [kind, offers] : {std::pair(Vehicle, sale.TankOffersList),
                                           {Decal, sale.DecalOffersList},
                                           {Pattern, sale.PatternOffersList},
                                           {Crew, sale.CrewOffersList},
                                           {Decorations, sale.DecorationOffersList}})
            for (const auto& offer : offers) EXPECT_TRUE(Has(kind, offer.IdInt.value())) << offer.id;
        for (const auto& offer : sale.BankOffersList) EXPECT_TRUE(IsProduct(offer.id)) << offer.id;
        for (const auto& offer : sale.VipsOffersList) EXPECT_TRUE(IsProduct(offer.id)) << offer.id;
        for (const Json& offer : set["VIPOffers"].Items()) {
            // The number after the prefix is the length in days. An offer "novaru.7" with a
            // durationDiff of -4 would last 3 days and fail, since a 3-day product exists; with -2
            // it lasts 5 and passes.
            const int days = std::stoi(offer["id"].AsString().substr(std::string("novaru.").size()));
            EXPECT_FALSE((std::set<std::int64_t>{1, 3, 7, 30}).contains(days + offer["durationDiff"].AsInteger()))
                << "a product lies beside it that lasts as long and costs more";
        }
    }
}

TEST_F(ServerCatalogue, SellsKitsOfWhatItHas) {
    using namespace BankKits::Common;
    for (const auto& [type, kits] : container.Kits().BankKits) {
        // Compared with the raw answer, so that a kit dropped while reading does not go unnoticed.
        EXPECT_EQ(kits.size(), options["Kits"][engine::NameOf(type)].Size());
        for (const auto& [product, kit] : kits) {
            EXPECT_TRUE(IsProduct(product)) << product;
            const auto* withContent = dynamic_cast<const ContentKit*>(kit.get());
            // Kits of other types carry no content to look up; that their product exists has been
            // checked by now.
            if (!withContent) continue;
            for (const auto& [kind, ids] : withContent->Content)
                for (int id : kind == Content::Decorations ? std::get<1>(ids) : std::vector{std::get<0>(ids)})
                    EXPECT_TRUE(Has(kind, id)) << product;
        }
    }
    // A UnitId of "0" means that the kit has no vehicle. It is tested first, so that 0 is never
    // looked up among the units.
    for (const BaseKitModelCommon& kit : container.Kits().BaseKits)
        EXPECT_TRUE(IsProduct(kit.ItemId) && (kit.UnitId == "0" || Has(Content::Vehicle, std::stoi(kit.UnitId))))
            << kit.Name;
}

TEST_F(ServerCatalogue, KeepsItsKitsWhenALaterAnswerHasABadOne) {
    Json later = options;
    // One kit without its itemId is enough to refuse the whole later answer.
    later.Edit("Kits").Edit("Newbie").Edit("novaru.vip_kit").Remove("itemId");
    EXPECT_THROW(Load(later), OptionsError);
    // Both types of kits from the first load must still be there: a failed reading may not leave
    // the shop empty.
    EXPECT_EQ(container.Kits().BankKits.size(), 2u);
}

TEST(StartUp, BeginsABaseKitsSaleAtTheServersTime) {
    Game game;
    const auto& kit = game.Until("options").Get<GameDataContainer>().Kits().BaseKits.at(0);
    // Cut to whole seconds to match the kit's start. The 60 seconds allow for the time between the
    // server's start and this check.
    const auto serverTime = std::chrono::floor<std::chrono::seconds>(GameData::ServerTime());
    EXPECT_NEAR(kit.AvailableFrom(), serverTime.time_since_epoch().count(), 60);
}

TEST_F(ServerCatalogue, HasItsNamesInEveryLanguage) {
    // Gathers the text keys of units, consumables, consumable kits, patterns, decals and crews
    // first, so that each language file is read just once.
    std::vector<std::string> keys;
    for (const auto& [id, unit] : units.UnitInfos) keys.push_back(unit.vehicleName);
    for (const auto& [id, consumable] : units.ConsumableInfos) keys.push_back(consumable.localizationKey);
    for (const auto& [id, kit] : units.ConsumableKitInfos) keys.push_back(kit.LocalizationKey);
    for (const auto& pattern : units.Patterns) keys.push_back(pattern.Description);
    for (const auto& decal : units.Decals) keys.push_back(decal.Description);
    for (const auto& crew : container.Crews().GetInfos()) keys.push_back(crew->CrewName);

    for (const auto& file : std::filesystem::directory_iterator(engine::Resources::FindFolder() / "languages")) {
        const std::string texts = *engine::ReadFile(file.path());
        // The line break and the equals sign make the key match whole: "tank_1" is found neither
        // in "big_tank_1=" nor in "tank_10=". A key on the very first line of a file would not be
        // found, as no line break comes before it.
        for (const std::string& key : keys)
            EXPECT_TRUE(texts.contains("\n" + key + "=")) << key << " in " << file.path();
    }
}

FUZZ(OptionsSections, Read, ServerOptions().ToText()) {
    Stage stage;
    // Input that is not JSON is not dropped but becomes null, so the sections also meet options
    // that are no object at all.
    const JsonPrefs options(Json::TryParse(input).value_or(nullptr));
    for (const auto& section : stage.services.Create<GameDataContainer>().DataItemsList()) {
        try {
            // Each section gets its own copy, because a reader keeps its place in the groups and a
            // section that throws may leave it deep inside one.
            JsonPrefs reader = options;
            section->TakePrefs(reader);
        } catch (const std::exception&) {  // NOLINT(bugprone-empty-catch): the load fails, as it should
        }
    }
}
