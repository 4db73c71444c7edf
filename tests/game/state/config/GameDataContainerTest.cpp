#include "game/state/config/GameDataContainer.h"

#include "game/state/config/legacy/DonateCatalogGroup.h"
#include "game/state/config/legacy/GameDataGroup.h"
#include "game/state/config/sections/game/BotSettingsGroup.h"
#include "support/Stage.h"

using namespace Novaru::Core::Engine;
using Novaru::Core::Bank::Common::NovaruProduct;
using Novaru::Core::Enums::Store;

namespace {

struct GameDataContainerTest : testing::Test {
    bool Load(std::string_view options, engine::CancelToken token = {}) {
        return stage.Await(container.LoadServerOptions(JsonPrefs(options), token));
    }
    Stage stage;
    GameDataContainer& container = stage.services.Bind<GameDataContainer>();
};

}  // namespace

TEST_F(GameDataContainerTest, AMissedSectionFailsTheLoadButLaterOnesAreRead) {
    EXPECT_FALSE(Load(R"({"BotSettings": {"minBotCount": 2}})"));
    EXPECT_FALSE(container.GameData().IsSet());
    EXPECT_TRUE(container.DonateCatalog().IsSet());
    EXPECT_EQ(container.BotSettings().rules.minBotCount, 2);
    EXPECT_EQ(stage.Logged("'GameData' key not found"), 1);
}

TEST_F(GameDataContainerTest, MalformedContentEndsTheLoadAndLeavesTheRestAsItWas) {
    Load(R"({"DonateCatalog": [{"id": "old"}]})");
    for (const char* products : {R"([{"id": "a"}, {"id": "a"}])", R"([{"title": "no id"}])",
                                 R"([{"id": "a", "price": {"currency": "shells"}}])"}) {
        EXPECT_THROW(Load(fmt::format(R"({{"GameData": {{}}, "DonateCatalog": {}, "BotSettings": {{}}}})", products)),
                     std::exception);
        EXPECT_TRUE(container.GameData().IsSet());
        EXPECT_TRUE(container.DonateCatalog().ProductCatalog.contains("old"));
        EXPECT_FALSE(container.BotSettings().IsSet());
    }
}

TEST_F(GameDataContainerTest, CancellingEndsTheLoadBetweenTwoSections) {
    engine::CancelSource source;
    auto load = container.LoadServerOptions(JsonPrefs(R"({"GameData": {}})"), source.Token());
    source.Cancel();
    EXPECT_FALSE(stage.Await(std::move(load)));
    EXPECT_TRUE(container.GameData().IsSet());
    EXPECT_FALSE(container.DonateCatalog().IsSet());
}

TEST_F(GameDataContainerTest, SectionsDoNotCostAFrameEach) {
    const auto load = container.LoadServerOptions(JsonPrefs("{}"));
    int frames = 0;
    for (; !load.IsOver(); ++frames) stage.loop.RunFrameAhead(5);
    EXPECT_LE(frames, 8);
}

TEST_F(GameDataContainerTest, ItsCopyOfTheRulesHasFallbacksOfItsOwn) {
    const GameDataGroup& rules = container.GameData();
    Load(R"({"GameData": {"immortalityTime": 3, "intervalAp": 0.5, "reconnectTimeout": 20}})");
    Load(R"({"GameData": {}})");
    EXPECT_EQ(rules.immortalityTime, 1);
    EXPECT_EQ(rules.intervalAp, 0.5f);
    EXPECT_EQ(rules.reconnectTimeout, 20);
    EXPECT_EQ(rules.battleDuration, 0);
}

TEST_F(GameDataContainerTest, BotsCarryOnlyWhatIsSwitchedOnAndKeepItWhenAnAnswerLacksThem) {
    Load(
        R"({"BotSettings": {"fighterBot": {"useCrews": true, "crews": [{"id": 2, "minLevel": 0}], "useCamouflages": true,
             "decals": [{"id": 1}], "upgrades": {"maxPercent": 60}}}})");
    Load(R"({"BotSettings": {}})");
    const auto& behaviours = container.BotSettings().BotBehaviourTypes;
    const auto& fighter = behaviours.at("fighterBot").value();
    EXPECT_FALSE(behaviours.at("targetBot"));
    EXPECT_EQ(fighter.Crews->at(0).minLevel, 1);
    EXPECT_TRUE(fighter.Camouflages->empty());
    EXPECT_FALSE(fighter.Decals);
    EXPECT_EQ(fighter.upgrades.maxPercent, 60);
}

TEST_F(GameDataContainerTest, ProductsKeepTheirFirstAliasInEachKnownStore) {
    Load(R"({"DonateCatalog": [
        {"id": "a", "type": "vip", "price": {"value": 99}, "bonusPrice": {"value": 9, "currency": "gold"}, "aliases": [
            {"market": "google", "alias": "first"}, {"market": "google", "alias": "second"},
            {"market": "RuStore", "alias": "x"}, {"market": "udp", "alias": ""}]},
        {"id": "b", "type": "pet"}]})");
    const auto& products = container.DonateCatalog().ProductCatalog;
    EXPECT_EQ(products.at("a").Type, NovaruProduct::ProductType::Vip);
    EXPECT_EQ(products.at("b").Type, NovaruProduct::ProductType::Silver);
    EXPECT_FALSE(products.at("a").Price);
    EXPECT_EQ(products.at("a").BonusPrice->value, 9);
    EXPECT_THAT(products.at("a").Aliases, testing::ElementsAre(std::pair(Store::GooglePlay, "first")));
    EXPECT_EQ(stage.Logged("Duplicate alias found: second => GooglePlay"), 1);
}
