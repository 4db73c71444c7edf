// What a new entry of the server's lists needs elsewhere, and no other test misses. Its name in every language is the
// matter of ServerCatalogue.
#include "engine/interface/look/Image.h"
#include "engine/text/Strings.h"
#include "game/common/localization/Localizer.h"
#include "game/state/project/MapId.h"
#include "support/Game.h"

using engine::Json;

namespace {
// Both helpers read through the current resources, so each test makes its Game or Stage before it
// calls them.
Json Listed(const std::string& file) { return engine::Resources::Current().ReadJson(file); }
// For a missing file value() throws, which fails the test by itself instead of letting it search
// an empty text.
std::string Text(const std::string& file) { return engine::Resources::Current().Read(file).value(); }
}  // namespace

TEST(NewEntries, AConsumableIsWholeAndHasAnIcon) {
    Game game;
    game.Until("options");
    // Extract logs a "parsing error" for a required value that is missing or has the wrong type,
    // so an incomplete row shows in this count.
    EXPECT_EQ(game.Logged("parsing error"), 0);
    for (const Json& row : Listed("server/options/TanksData.json")["consumables"].Items())
        EXPECT_TRUE(ui::Image::Named(row["icon"].AsString())) << "no icon " << row["icon"].AsString();
}

TEST(NewEntries, ATaskAndAQuestHaveATextForTheirCards) {
    Game game;
    game.Until("options");
    const auto expectText = [](std::string key) {
        // Only the first letter is raised: an action winBattle is looked up as qstWinBattle.
        key.replace(0, 1, engine::ToUpperAscii(key.substr(0, 1)));
        EXPECT_TRUE(Localizer::Instance->ContainsKey("qst" + key)) << "no text qst" << key;
    };
    const Json rules = Listed("server/tasks.json");
    for (const Json& task : rules["tasks"].Items()) expectText(task["action"].AsString());
    for (const Json& quest : rules["quests"].Items()) expectText(quest["name"].AsString());
}

TEST(NewEntries, APatternAndAWeaponLieInTheirShopAndAWeaponInBothBundles) {
    Stage stage;
    const Json goods = Listed("server/options/TanksData.json");
    const std::string patterns = Text("resources/Hangar/Patterns.scene"),
                      weapons = Text("resources/Hangar/Shop/Pools.scene");
    // The line break, the indentation and the underscore fence the id in: 7 is found in a line
    // that begins with 7_, but not in 17_ or 70_.
    for (const Json& row : goods["patterns"].Items())
        EXPECT_TRUE(patterns.contains(fmt::format("\n  {}_", row["id"].AsInteger())))
            << "Hangar/Patterns lacks " << row["description"].AsString();
    for (const Json& row : goods["decals"].Items()) {
        // Weapons are nested one level deeper than patterns, hence four spaces instead of two.
        EXPECT_TRUE(weapons.contains(fmt::format("\n    {}_", row["id"].AsInteger())))
            << "Hangar/Shop/Pools lacks " << row["description"].AsString();
        // The bundles are searched by the row's description, not by its id, so the description has
        // to equal the name there exactly.
        for (const char* bundle : {"weapons", "battle_weapons"})
            EXPECT_TRUE(Listed(fmt::format("AppBundles/marrowgate/{}", bundle)).Has(row["description"].AsString()))
                << bundle << " lacks " << row["description"].AsString();
    }
}

TEST(NewEntries, AMapHasABundleAndMusic) {
    Stage stage;
    const Json dependencies = Listed("AppBundles/manifest.json");
    const std::string music = Text("resources/Common/MusicBox.scene");
    for (const Json& row : Listed("server/options/Maps.json").Items()) {
        const auto id = MapId(row["mapId"].AsInteger());
        // The list may hold random_map, which is exempt from all three checks.
        if (id == MapId::random_map) continue;
        const std::string bundle = engine::ToLowerAscii(fmt::format("marrowgate/{}", engine::NameOf(id)));
        EXPECT_TRUE(stage.resources.Read("AppBundles/" + bundle)) << "no AppBundles/" << bundle;
        EXPECT_TRUE(dependencies.Has(bundle)) << "AppBundles/manifest.json does not name " << bundle;
        // The cast gives the number of the map, under which its tracks are listed. The opening
        // quote keeps 3 from being found in 13.
        EXPECT_TRUE(music.contains(fmt::format("\"{}\": [", int(id)))) << "no tracks for " << engine::NameOf(id);
    }
}
