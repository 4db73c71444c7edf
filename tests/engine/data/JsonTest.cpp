#include "support/Fuzz.h"

using engine::Json;

// Neither through a const reference nor in a temporary copy, where the change would be lost.
template <class T> concept Changeable = requires(T&& value) { std::forward<T>(value).Set("key", 1); };
static_assert(Changeable<Json&> && !Changeable<const Json&> && !Changeable<Json>);

TEST(Json, ReadsAndWritesBack) {
    const std::pair<std::string_view, std::string_view> CASES[] = {
        {R"( {"b": 1, "a": [true, null, -2.50], "c": {}} )", R"({"b":1,"a":[true,null,-2.5],"c":{}})"},
        {R"({"a":1,"b":2,"a":3})", R"({"a":3,"b":2})"},
        {R"("я\u00e9\n\"\\\u0001")", "\"яé\\n\\\"\\\\\\u0001\""},
        {"[5.0,5,9223372036854775807]", "[5.0,5,9223372036854775807]"},
        {"[1e3,1.5E-3,9223372036854775808,-99999999999999999999999,7]", "[0,0.0,0,0,7]"},
        {"[1e999 ,100000000000000000000000.0]", "[0,99999999999999991611392.0]"},
        {"\xEF\xBB\xBF 12", "12"},
    };
    for (auto [text, written] : CASES) EXPECT_EQ(Json::Parse(text).ToText(), written) << text;
    EXPECT_EQ(Json::Array({0.1f, 1e-7, std::nan("")}).ToText(), "[0.1,0.0000001,0.0]");
}

TEST(Json, RefusesWhatIsNoJson) {
    for (std::string_view text : {"", "1,2", "1] [2", "[1", R"({"a":})", R"({"a" 1})", "nul", "[tru]", "[1x]", "-",
                                  "1.", "1é", "[1.5é]", "nullé", "trueé", "1\xFF", "1\x01", "\xFF", R"("\ud8")"})
        EXPECT_FALSE(Json::TryParse(text)) << text;
    EXPECT_THROW(Json::Parse(std::string(100'000, '[') + std::string(100'000, ']')), engine::JsonError);
    EXPECT_THROW(Json("5").AsInteger(), engine::JsonError);
}

TEST(Json, AMistakeIsNamedWithItsLine) {
    const std::pair<std::string_view, int> CASES[] = {
        {"{\"a\": 1,\n \"b\": [1, 2,],\n \"c\": 3}", 2}, {"{\"a\": 1\n \"b\": 2,\n \"c\": 3}", 2},
        {"{\"a\": 1,\n \"b: 2,\n \"c\": 3}", 2},         {"{\"a\": 1,\n \"b\": two,\n \"c\": 3}", 2},
        {"{\"a\": 1,\n \"b\": 2,\n \"c\": 3", 3},        {"{\"a\": \"\\\"\",\n \"b\": 1x}", 2},
        {"{\"a\": [1,\n 2 }, \"b\": [3]\n}", 2}};
    for (const auto& [text, line] : CASES) {
        try {
            Json::Parse(text);
            ADD_FAILURE() << text;
        } catch (const engine::JsonError& mistake) {
            EXPECT_TRUE(std::string_view(mistake.what()).starts_with(fmt::format("line {}: ", line))) << text << '\n'
                                                                                                      << mistake.what();
        }
    }
}

TEST(Json, ReadsABrokenCharacterAsTheReplacementCharacter) {
    const std::pair<std::string_view, std::string_view> CASES[] = {
        {"a\xFFz", "a\uFFFDz"},
        {"\xE2\x82", "\uFFFD"},
        {R"(\ud83dz)", "\uFFFDz"},
        {R"(\uDE00\ud83d)", "\uFFFD\uFFFD"},
        {R"(\ud83d\ud83d\ude00)", "\uFFFD\U0001F600"},
        {R"(\\ud83d)", R"(\ud83d)"},
    };
    for (const auto& [written, read] : CASES)
        EXPECT_EQ(Json::Parse(fmt::format(R"({{"{0}":"{0}"}})", written))[read].StringOr("missing"), read);
}

TEST(Json, ShowsAChangeInNoOtherCopy) {
    Json tree = Json::Parse(R"({"tanks":{"crews":[1],"speed":2}})"), tanks = tree["tanks"];
    const Json before = tree;
    EXPECT_FALSE(tree.Remove("guns"));
    EXPECT_EQ(&before.AsObject(), &tree.AsObject()) << "copied before anything has changed";
    Json& crews = tree.Edit("tanks").Edit("crews");
    const Json since = tree;

    tanks.Remove("crews");
    crews.Add(2);
    tree.Edit("new");
    EXPECT_EQ(tree.ToText(), R"({"tanks":{"crews":[1,2],"speed":2},"new":null})");
    EXPECT_EQ(tanks.ToText(), R"({"speed":2})");
    for (const Json& copy : {before, since}) EXPECT_EQ(copy.ToText(), R"({"tanks":{"crews":[1],"speed":2}})");
    EXPECT_TRUE(tree["no"]["such"][3].IsNull());
    EXPECT_THROW(crews.Edit(2), std::out_of_range);
    EXPECT_THROW(tree.Edit("tanks").Edit("speed").Add(1), engine::JsonError);
}

TEST(Json, MergesObjectsAndReplacesAllElseAlsoWithItsOwnParts) {
    Json tree = Json::Parse(R"({"tanks":{"crews":[1],"speed":2}})");
    const Json before = tree;
    tree.Merge(Json::Parse(R"({"tanks":{"crews":[]},"new":1})"));
    EXPECT_EQ(tree.ToText(), R"({"tanks":{"crews":[],"speed":2},"new":1})");
    tree.Merge(tree["tanks"]);
    tree = tree["speed"];
    EXPECT_EQ(tree, 2);
    EXPECT_EQ(before["tanks"]["crews"].Size(), 1u);
}

TEST(Json, EachThreadMayChangeItsOwnCopy) {
    Json tree = Json::Parse(R"({"list":[0]})");
    std::vector<std::jthread> threads;
    threads.reserve(4);
    for (int thread = 0; thread < 4; ++thread)
        threads.emplace_back([own = tree]() mutable {
            for (int i = 1; i <= 500; ++i) {
                const Json earlier = own;
                own.Edit("list").Add(i);
                ASSERT_EQ(earlier["list"].Size(), std::size_t(i));
            }
        });
    for (int i = 1; i <= 500; ++i) tree.Edit("list").Edit(0) = i;
    threads.clear();
    EXPECT_EQ(tree.ToText(), R"({"list":[500]})");
}

TEST(Json, LargeObjectsKeepTheirOrderAndFindEveryKey) {
    Json object;
    for (int i = 1000; i > 0; --i) object.Set(std::to_string(i), i);
    object.Remove("500");
    for (int i = 1; i <= 1000; ++i) ASSERT_EQ(object[std::to_string(i)].IntegerOr(0), i == 500 ? 0 : i);
    EXPECT_EQ(object.Members().begin()->first, "1000");
}

FUZZ(Json, Parse, R"({"a":[1,-2.5,1e9,"x\u00e9\n",{"b":null}],"c":true})") {
    if (auto tree = Json::TryParse(input)) EXPECT_EQ(Json::Parse(tree->ToText()).ToText(), tree->ToText());
}
