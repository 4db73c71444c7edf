/*
 * Feeds kit descriptions to the parser and checks the models that come out, without the bank's
 * pages. KitsManager keeps its kits between readings, so a second Parse within a test shows what
 * is replaced, updated or left alone. Loose values are converted or skipped, a damaged record
 * stops the reading, and texts fall back step by step when a language lacks them.
 */
#include "game/features/hangar/bank/kits/KitsManager.h"

#include "game/common/localization/Localizer.h"
#include "game/features/hangar/bank/kits/models/NewbieKitModel.h"
#include "support/Game.h"

using namespace BankKits;
using namespace BankKits::BaseKit;

namespace {

// Get returns the same manager on each call, so kits from an earlier Parse are still there for the
// next.
struct KitModels : testing::Test, Game {
    KitsManager& Parse(std::string_view kits) {
        KitsManager& manager = Get<KitsManager>();
        manager.ParseKitsFromJson(JsonPrefs(fmt::format(R"({{"Kits":{}}})", kits)));
        return manager;
    }
};

}  // namespace

TEST_F(KitModels, BaseKitsAreReplacedAndNewbieKitsUpdatedInPlace) {
    // A number, an object without an itemId and a null are skipped. The second "a.b" is merged
    // into the first, so one kit has gold 12, read from a text, and silver 2, cut from 2.5.
    KitsManager& manager = Parse(R"({"Base":[3,{},{"itemId":"a.b","gold":"12","duration":3600},{"itemId":"c"},
        {"itemId":"a.b","silver":2.5}],"Newbie":{"none":null,"a.b":{"needToShow":1,"dailyReward":4,
        "content":{"Vehicle":"12","vehicle":1,"Decal":"x"}}}})");
    ASSERT_EQ(manager.BaseKits().size(), 2u);
    const BaseKitModel& kit = *manager.BaseKits()[0];
    EXPECT_EQ(std::tuple(kit.Gold, kit.Silver, kit.SecondsLeft()), std::tuple(12, 2, 3600));
    ASSERT_EQ(manager.NewbieKits().size(), 1u);
    const auto newbie = manager.NewbieKits().at("a.b");
    EXPECT_TRUE(newbie->NeedToShow());

    // The model fetched above changes in place. A missing needToShow turns it off, while a missing
    // dailyReward keeps its 4, and content that cannot be read leaves the old entry.
    Parse(R"({"Newbie":{"a.b":{"content":{"Crew":[]}}}})");
    EXPECT_FALSE(newbie->NeedToShow());
    EXPECT_EQ(newbie->dailyReward, 4);
    EXPECT_THAT(newbie->content, testing::ElementsAre(std::pair(NewbieKitModel::Content::Vehicle, 12)));

    int deletions = 0;
    manager.OnModelDelete.Add(engine::On([&deletions] { ++deletions; }));
    manager.DeleteModel("a.b");
    // One id names both a base kit and a newbie kit, so one call deletes two models. The base kit
    // "c" remains.
    EXPECT_EQ(deletions, 2);
    EXPECT_EQ(manager.BaseKits().size(), 1u);
    // An empty list clears the base kits, whereas the reading above, without "Base", left them as
    // they were.
    EXPECT_TRUE(Parse(R"({"Base":[]})").BaseKits().empty());
}

TEST_F(KitModels, ADamagedRecordIsLoggedAndEndsTheReading) {
    for (const char* damage : {R"("gold":"much")", R"("priceToDisplay":7)",
                               R"("localizationRecords":[{"languageIndex":2},{"languageIndex":2}])"}) {
        // Cleared in each round, so that the count below belongs to this damage alone.
        log.clear();
        KitsManager& manager = Parse(fmt::format(
            R"({{"Base":[{{"itemId":"a","duration":9223372036854775807,{}}},{{"itemId":"b"}}],"Newbie":{{"c":{{}}}}}})",
            damage));
        // One of three records is left: after the damage in "a", neither "b" nor "c" is read. A
        // language listed twice counts as damage too, while the largest 64-bit duration does not
        // add a second error.
        EXPECT_EQ(manager.BaseKits().size() + manager.NewbieKits().size(), 1u) << damage;
        EXPECT_EQ(Logged("A kit cannot be read"), 1) << damage;
    }
}

TEST_F(KitModels, TextsFallBackToEnglishAndTheTitleToTheName) {
    using enum BaseKitModel::Language;
    // The word "default" counts as no text: the English title gives way to the kit's name and the
    // English url to that of another record. Russian has no body and takes the English one. The
    // unknown index 99 does no harm.
    const auto kit = Parse(R"({"Base":[{"itemId":"a","name":"name","localizationRecords":[{"languageIndex":99},
        {"languageIndex":10,"title":"ja","body":"ja","url":"ja"},{"languageIndex":1,"title":"ru","url":"ru"},
        {"languageIndex":2,"title":"default","body":"en","url":"default"}]}]})")
                         .BaseKits()
                         .at(0);
    for (const auto& [language, texts] :
         {std::pair(Russian, "ru en ru"), {German, "name en ja"}, {Japanese, "name en ja"}}) {
        Get<Localizer>().SetLanguage(language);
        EXPECT_EQ(fmt::format("{} {} {}", kit->GetCurrentLocalizedTitle(), kit->GetCurrentLocalizedPhrase(),
                              kit->GetCurrentUrlForBackgroundSprite()),
                  texts);
    }
}
