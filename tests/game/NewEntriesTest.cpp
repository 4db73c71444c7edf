// Lists that a new entry of the server's options must also be in, and in which nothing else would miss it.
#include "engine/interface/look/Image.h"
#include "engine/text/Strings.h"
#include "game/common/localization/Localizer.h"
#include "game/state/project/MapId.h"
#include "support/Game.h"

using engine::Json;
using testing::HasSubstr;

namespace {
Json Listed(const char* file) { return engine::Resources::Current().ReadJson(file); }

void ExpectText(const std::string& key) { EXPECT_TRUE(Localizer::Instance->ContainsKey(key)) << "no text " << key; }
}  // namespace

TEST(NewEntries, AConsumableIsWholeAndHasAnIconAndAText) {
    Game game;
    game.Until("options");
    EXPECT_EQ(game.Logged("parsing error"), 0);
    for (const Json& row : Listed("server/options/TanksData.json")["consumables"].Items()) {
        EXPECT_TRUE(ui::Image::Named(row["icon"].AsString())) << "no icon " << row["icon"].AsString();
        ExpectText(fmt::format("ConsumableName_{}", row["id"].AsInteger()));
    }
}

TEST(NewEntries, ATaskAndAQuestHaveATextForTheirCards) {
    Game game;
    game.Until("options");
    const Json rules = Listed("server/tasks.json");
    for (const Json& quest : rules["quests"].Items()) ExpectText("qst" + quest["name"].AsString());
    for (const Json& task : rules["tasks"].Items()) {
        std::string action = task["action"].AsString();
        action.replace(0, 1, engine::ToUpperAscii(action.substr(0, 1)));
        ExpectText("qst" + action);
    }
}

TEST(NewEntries, AMapHasABundleAndMusic) {
    Stage stage;
    const Json dependencies = Listed("AppBundles/manifest.json");
    const std::string music = stage.resources.Read("resources/Common/MusicBox.scene").value();
    for (const Json& row : Listed("server/options/Maps.json").Items()) {
        const auto id = MapId(row["mapId"].AsInteger());
        if (id == MapId::random_map) continue;
        const std::string bundle = engine::ToLowerAscii(fmt::format("marrowgate/{}", engine::NameOf(id)));
        EXPECT_TRUE(stage.resources.Read("AppBundles/" + bundle)) << "no AppBundles/" << bundle;
        EXPECT_TRUE(dependencies.Has(bundle)) << "AppBundles/manifest.json does not name " << bundle;
        EXPECT_THAT(music, HasSubstr(fmt::format("\"{}\": [", int(id)))) << "no tracks for " << engine::NameOf(id);
    }
}
