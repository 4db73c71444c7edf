#include "game/common/scene/MiscToolsCommon.h"

#include "game/common/collections/OrderedLinkedList.h"
#include "game/common/collections/SafeSequence.h"
#include "game/common/scene/LiteralKeys.h"
#include "support/Stage.h"

using namespace testing;
using namespace std::chrono;
using namespace MiscToolsCommon;
using namespace Novaru::LiteralKeys;

namespace {

TEST(TimeStamps, OfTheGameCountFrom1971AndDoNotMixWithUnixTime) {
    EXPECT_EQ(ConvertToUnixTimestamp(sys_days(2000y / 1 / 1)).seconds, 915'148'800);
    EXPECT_EQ(ConvertToUnixTimestamp(sys_days(1971y / 1 / 1) + 1900ms).seconds, 1);
    EXPECT_EQ(ConvertToUnixTimestamp(sys_days(1971y / 1 / 1) - 100ms).seconds, -1);
    EXPECT_EQ(GameTimeStamp{0}.As<UnixTimeStamp>().seconds, 31'536'000);
    EXPECT_GT(UnixTimeStamp{1e300}.ToUtc(), sys_days(3000y / 1 / 1));
    static_assert(!std::three_way_comparable_with<GameTimeStamp, UnixTimeStamp>);
}

TEST(TimeStamps, FollowTheTimeZoneOfTheDevice) {
    setenv("TZ", "MSK-3", true);
    tzset();
    EXPECT_EQ(unixOrigin().seconds, -10'800);
    EXPECT_EQ(TimestampToDate({60}), local_days(1971y / 1 / 1) + 3h + 1min);
    EXPECT_EQ(TimestampToDate({60}, true), local_days(1971y / 1 / 1) + 1min);
}

TEST(MiscToolsCommon, RoundsToStepsWithHalvesDown) {
    const struct {
        int value, step;
        bool alwaysDown;
        int rounded;
    } CASES[] = {{7, 5, false, 5},   {8, 5, false, 10}, {10, 20, false, 0}, {11, 20, false, 20},
                 {-8, 5, false, -5}, {9, 5, true, 5},   {10, 5, true, 10}};
    for (auto [value, step, alwaysDown, rounded] : CASES) EXPECT_EQ(Round(value, step, alwaysDown), rounded) << value;
    EXPECT_THROW(Round(1, 0), std::invalid_argument);
}

TEST(MiscToolsCommon, MeasuresAngles) {
    EXPECT_THAT((std::array{WrapAngle(190), WrapAngle(540), WrapAngle(-270)}), ElementsAre(-170, 180, -270));
    EXPECT_FLOAT_EQ(AngleSigned({0, 0, 1}, {1, 0, 0}, {0, 1, 0}), 90);
    EXPECT_FLOAT_EQ(AngleSigned({0, 0, 1}, {1, 0, 0}, {0, -1, 0}), -90);
}

TEST(MiscToolsCommon, MasksTakeANameThatIsNoLayerAsBit31) {
    Stage stage;
    const int mask = GetLayerMask({"Water", "Ignore Raycast", "no such layer"});
    EXPECT_TRUE(CheckIfLayerInMask(mask, -1));
    EXPECT_TRUE(CheckIfLayerInMask(mask, 32 + 4));
    ShowMaskLayers("rays", mask);
    ShowMaskLayers("fewer", ExcludeLayerFromMask(ExcludeLayersFromMask(mask, {"Water"}), 31));
    EXPECT_THAT(stage.log,
                ElementsAre("Mask 'rays': Ignore Raycast(2), Water(4), (31)", "Mask 'fewer': Ignore Raycast(2)"));
}

TEST(MiscToolsCommon, CountsCharactersNotBytes) {
    EXPECT_EQ(FindFirstInString("ёж 7", [](char32_t letter) { return letter == '7'; }), 3);
    EXPECT_EQ(FindFirstInString("ёж", [](char32_t letter) { return letter == '7'; }), -1);
}

struct Enemy {
    int distance;
    char name;
    bool operator<(const Enemy& other) const { return distance < other.distance; }
};

TEST(OrderedLinkedList, KeepsEqualValuesInTheOrderTheyCame) {
    OrderedLinkedList<Enemy> list;
    for (Enemy enemy : {Enemy{3, 'd'}, {1, 'a'}, {2, 'b'}, {2, 'c'}}) list.Add(enemy);
    std::string names;
    for (const Enemy& enemy : list) names += enemy.name;
    EXPECT_EQ(names, "abcd");
}

TEST(SafeSequence, BearsEmptySequencesTiesAndNaN) {
    EXPECT_EQ(SafeSequence::Max(std::vector<int>()), 0);
    EXPECT_EQ(SafeSequence::Max(std::vector{-3, -7}), -3);
    EXPECT_EQ(SafeSequence::Max(std::vector<Enemy>{{3, 'a'}, {7, 'b'}, {7, 'c'}}).name, 'b');
    EXPECT_EQ(SafeSequence::Min(std::vector<Enemy>{{5, 'a'}, {2, 'b'}, {2, 'c'}}).name, 'b');
    EXPECT_THAT(SafeSequence::Min(std::unordered_map<int, int>{{2, 0}, {1, 9}}), Pair(1, 9));
    EXPECT_EQ(SafeSequence::Max(std::vector{NAN, 2.f, 5.f}), 5);
    EXPECT_THAT(SafeSequence::Min(std::vector{2.f, NAN, 1.f}), IsNan());
}

TEST(LiteralKeys, NameOnlyTagsAndLayersThatTheProjectHas) {
    Stage stage;
    for (auto key : engine::ValuesOf<Tag::Key>()) EXPECT_TRUE(engine::Layers::HasTag(Tag::Items().at(key)));
    for (auto key : engine::ValuesOf<Layer::Key>()) EXPECT_GE(engine::Layers::Named(Layer::Items().at(key)), 0);

    const auto& border = stage.Load("border tag=outOfMapCol");
    EXPECT_TRUE(Tag::CompareTag(border, Tag::Key::OutOfMapCollider));
    EXPECT_FALSE(Tag::CompareTag(border, Tag::Key::Friend));
    EXPECT_EQ(StatisticType::GetKey(StatisticKey::MaxArmor), "mar");
    EXPECT_EQ(StatisticType::GetKey(StatisticKey::DamageRatio), "tdr");
}

}  // namespace
