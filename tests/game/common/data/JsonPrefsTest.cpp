/*
 * Checks reading a JSON tree by paths with slashes, where each getter converts to its type and
 * gives a default for what is missing or does not convert. BeginGroup and EndGroup move a position
 * from which later paths and listings start, so the order of calls matters in that test. Text that
 * does not parse is logged, and the object then acts as if it held null.
 */
#include "game/common/data/JsonPrefs.h"

#include "game/common/prices/Price.h"
#include "support/Fuzz.h"
#include "support/Stage.h"

using namespace testing;
using namespace Novaru::Core::Prices::Common;
using engine::Json;

namespace {

constexpr char TREE[] = R"({"a": {"b": [10, {"c": true}], "n": null, "t": "x", "d": {}}, "z": 1})";

TEST(JsonPrefs, FollowsPathsThroughDictionariesAndLists) {
    const JsonPrefs prefs(TREE);
    EXPECT_EQ(prefs.ValueInt("a/b/0"), 10);
    // Empty steps are skipped and an index may carry a plus sign and spaces, so this path reads as
    // a, b, 1, c.
    EXPECT_TRUE(prefs.ValueBool("/a//b/ +1 /c/"));
    EXPECT_TRUE(prefs.Contains("a/n"));
    // A null that is present is a value, so the default 5 is not used.
    EXPECT_EQ(prefs.Value("a/n", 5), Json());
    EXPECT_EQ(prefs.Value("/"), prefs.GetDataAsDictionary());
    // The paths fail in turn at an index past the end, a name and a negative index in a list, a
    // wrong case, and steps below a null and a number.
    for (auto path : {"a/b/2", "a/b/x", "a/b/-1", "A", "a/n/x", "z/0"}) {
        EXPECT_FALSE(prefs.Contains(path)) << path;
        EXPECT_EQ(prefs.ValueString(path, "default"), "default") << path;
    }
}

TEST(JsonPrefs, EntersAlsoMissingGroupsAndLeavesThemNameByName) {
    JsonPrefs prefs(TREE);
    prefs.BeginGroup("a/b");
    // Plain values, null among them, are keys; lists and dictionaries are groups, even empty ones.
    // So 10 is key 0 here and the dictionary is group 1.
    EXPECT_THAT(prefs.ChildKeys(), ElementsAre("0"));
    EXPECT_THAT(prefs.ChildGroups(), ElementsAre("1"));
    // Leaves b only, although a/b was entered in one call.
    prefs.EndGroup();
    EXPECT_EQ(prefs.Group(), "a");
    EXPECT_THAT(prefs.ChildKeys(), ElementsAre("n", "t"));
    EXPECT_THAT(prefs.ChildGroups(), ElementsAre("b", "d"));

    prefs.BeginGroup("missing");
    EXPECT_EQ(prefs.ValueString("t", "default"), "default");
    // The path / means the current group and is contained even though a/missing does not exist.
    EXPECT_TRUE(prefs.Contains("/"));
    // Two calls lead from a/missing back to the root; the third has nothing left to leave and must
    // do no harm.
    for (int times = 0; times < 3; ++times) prefs.EndGroup();
    EXPECT_EQ(prefs.ValueInt("z"), 1);
}

TEST(JsonPrefs, ConvertsWhatItCanAndGivesTheDefaultOtherwise) {
    constexpr int DEFAULT = -77;
    // Marks rows whose value has no truth value, so that ValueBool must give back whichever
    // fallback it gets.
    constexpr std::nullopt_t NO_FLAG = std::nullopt;
    const struct {
        // As numbers, 1e3 and the one with twenty digits read as 0, whereas the text "1e3" gives
        // 1000 as a float or double.
        std::string_view json;
        std::optional<bool> flag;
        // Halves go to the even neighbour: 2.5 gives 2 and 3.5 gives 4. 2147483647.5 would become
        // 2147483648, beyond int, and gives the default.
        int integer;
        float single;
        // A comma between digits is skipped, so "1,5" is 15. The text ",5" is 0.5 as a double, but
        // the default as a float.
        double number;
        std::string_view text;
    } CASES[] = {
        {"null", false, 0, 0, 0, ""},
        {"true", true, 1, 1, 1, "True"},
        {"-3", true, -3, -3, -3, "-3"},
        {"4000000000", true, DEFAULT, 4e9, 4e9, "4000000000"},
        {"2.5", true, 2, 2.5, 2.5, "2.5"},
        {"3.5", true, 4, 3.5, 3.5, "3.5"},
        {"-2.5", true, -2, -2.5, -2.5, "-2.5"},
        {"2147483647.5", true, DEFAULT, 2147483647.5, 2147483647.5, "2147483647.5"},
        {"1e3", false, 0, 0, 0, "0"},
        {"99999999999999999999", false, 0, 0, 0, "0"},
        {R"(" TRUE ")", true, DEFAULT, DEFAULT, DEFAULT, " TRUE "},
        {R"(" +1 ")", NO_FLAG, 1, 1, 1, " +1 "},
        {R"("1e3")", NO_FLAG, DEFAULT, 1000, 1000, "1e3"},
        {R"("1,5")", NO_FLAG, DEFAULT, 15, 15, "1,5"},
        {R"(",5")", NO_FLAG, DEFAULT, DEFAULT, 0.5, ",5"},
        {"[1]", NO_FLAG, DEFAULT, DEFAULT, DEFAULT, "list"},
    };
    for (const auto& [json, flag, integer, single, number, text] : CASES) {
        SCOPED_TRACE(json);
        const JsonPrefs prefs(fmt::format(R"({{"key": {}}})", json));
        for (bool fallback : {false, true}) EXPECT_EQ(prefs.ValueBool("key", fallback), flag.value_or(fallback));
        EXPECT_EQ(prefs.ValueInt("key", DEFAULT), integer);
        EXPECT_EQ(prefs.ValueFloat("key", DEFAULT), single);
        EXPECT_EQ(prefs.ValueDouble("key", DEFAULT), number);
        EXPECT_EQ(prefs.ValueString("key", "default"), text);
    }
    EXPECT_EQ(JsonPrefs("[4000000000]").ValueLong("0"), 4'000'000'000);
    // This is 2 to the power of 63, one more than the greatest std::int64_t.
    EXPECT_EQ(JsonPrefs("[9223372036854775808.0]").ValueLong("0", DEFAULT), DEFAULT);
}

TEST(JsonPrefs, HandsOutContainersWithoutCopyingTheirContent) {
    const JsonPrefs prefs(TREE);
    EXPECT_EQ(&prefs.ValueObjectList("a/b").AsArray(), &prefs.Value("a/b").AsArray());
    EXPECT_EQ(&prefs.ValueObjectDict("a/d").AsObject(), &prefs.Value("a/d").AsObject());
    EXPECT_EQ(prefs.ValueObjectList("a/d"), Json::Array());
    // The default is handed back as it is, even if it is no dictionary.
    EXPECT_EQ(prefs.ValueObjectDict("a/n", 5), Json(5));
}

TEST(JsonPrefs, ReadsPrices) {
    const JsonPrefs prefs(
        R"([{"currency": "gold", "value": "15"}, {"currency": 0}, {"value": 1}, 7, {"currency": "gems"}])");
    EXPECT_EQ(prefs.ValuePrice("0"), Price(15, PriceCurrency::Gold));
    // A currency may be a name or a number, and a missing value counts as 0. Without a currency
    // there is no price, and an unknown name throws.
    EXPECT_EQ(prefs.ValuePrice("1"), Price(0, PriceCurrency::Silver));
    EXPECT_FALSE(prefs.ValuePrice("2"));
    EXPECT_FALSE(prefs.ValuePrice("3"));
    EXPECT_THROW(prefs.ValuePrice("4"), std::invalid_argument);
}

TEST(JsonPrefs, LogsWhatDoesNotParseWithoutItsSecrets) {
    LogRecord record;
    // The closing brace is left out on purpose. The log quotes the text, but with *** in place of
    // the token's value.
    const JsonPrefs prefs(R"({"status": 1, "token": "hush")");
    EXPECT_THAT(record.errors, ElementsAre(StartsWith("JsonPrefs: Can't deserialize JSON data, error: "),
                                           R"(JsonPrefs: Deserialized data is null, {"status": 1, "token": ***)"));
    EXPECT_EQ(prefs.ValueInt("status", 5), 5);
    EXPECT_EQ(prefs.ToString(), "null");

    // Unlike /, an empty path is an error and does not mean the root.
    EXPECT_FALSE(JsonPrefs(TREE).Contains(""));
    EXPECT_EQ(record.Logged("JsonPrefs: Can't read empty or null key!"), 1);
}

FUZZ(JsonPrefs, Read, TREE, R"({"token": "a", "n": ["1,5e3", -2.5, 1e400]})") {
    const engine::LogTarget silence([](auto...) {});
    const JsonPrefs prefs(input);
    for (auto path : {"/", "z", "a/b/0", "n/0", "n/1"}) {
        const std::int64_t number = prefs.ValueLong(path);
        // Both getters have to agree while the number fits an int; beyond that ValueInt gives its
        // default, 0.
        EXPECT_EQ(prefs.ValueInt(path), std::in_range<int>(number) ? number : 0);
        prefs.ValueDouble(path);
        prefs.ValueString(path);
    }
}

}  // namespace

TEST(JsonPrefs, WritesAFloatWithSevenDigitsAndADoubleWithMore) {
    const JsonPrefs prefs(engine::Json::Array({1.f / 3, 0.33333334}));
    EXPECT_EQ(prefs.ValueString("0"), "0.3333333");
    // The float itself is kept: reading it back from its seven digits would give the neighbouring
    // 0.33333331.
    EXPECT_EQ(prefs.ValueFloat("0"), 1.f / 3);
    EXPECT_EQ(prefs.ValueString("1"), "0.33333334");
}
