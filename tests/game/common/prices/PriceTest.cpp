#include "game/common/prices/PriceMultiplier.h"
#include "game/common/prices/SimplePrice.h"
#include "game/state/config/GameData.h"
#include "platform/Device.h"
#include "support/Game.h"

using namespace Novaru::Core::Prices::Common;
using enum PriceCurrency;
using engine::Json;

TEST(Price, NeedsTheNameOfACurrencyButNoAmount) {
    EXPECT_EQ(Price::FromDictionary(Json::Parse(R"({"value":150,"currency":"GOLD"})")), Price(150, Gold));
    EXPECT_EQ(Price::FromDictionary(Json::Parse(R"({"value":"x","currency":"Silver"})")), Price(0, Silver));
    EXPECT_EQ(Price::FromDictionary(Price(7, Gold).ToDictionary()), Price(7, Gold));
    for (const char* text : {R"({"value":150})", R"({"currency":"rubies"})", R"({"currency":7})", "null"})
        EXPECT_THROW(Price::FromDictionary(Json::Parse(text)), std::invalid_argument) << text;
}

TEST(Price, IsShownAsThePlayersCountryWritesIt) {
    const Price price(1234567, Gold);
    EXPECT_EQ(price.LocalizedValue(), "1,234,567");
    Game game;
    platform::Device().locale = "de-DE";
    game.Get<GameData>();
    EXPECT_EQ(price.LocalizedValue(), "1.234.567");
    EXPECT_EQ(price.SpriteName(), "gold");
    EXPECT_EQ(price.ToString(), "(currency: Gold, value = 1234567)");
}

TEST(SimplePrice, FallsBackToSilverWithoutAWord) {
    const LogRecord record;
    const std::pair<const char*, Price> cases[] = {
        {"null", {0, Silver}},
        {R"({"value":5})", {5, Silver}},
        {R"({"value":5,"currency":"rubies"})", {5, Silver}},
        {R"({"value":5,"currency":7})", {5, Silver}},
        {R"({"value":5,"currency":1})", {5, Gold}},
        {R"({"currency":"gold"})", {0, Gold}},
    };
    for (const auto& [text, price] : cases)
        EXPECT_EQ(SimplePrice::FromDictionary(Json::Parse(text)).ToPrice(), price) << text;
    EXPECT_TRUE(record.log.empty());
}

TEST(PriceMultiplier, KeepsWhatItCanReadAndLogsTheRest) {
    const LogRecord record;
    const PriceMultiplier group(Json::Parse(R"({"multiplier":"x","minExperience":1000})"));
    EXPECT_EQ(std::tuple(group.multiplier, group.minExperience, group.maxExperience), std::tuple(1, 1000, 0));
    EXPECT_EQ(record.Logged("Hangar PriceMultiplier parsing errors!!!"), 1);
}
