#include "game/common/random/RandomTools.h"

#include <gmock/gmock.h>

#include <glm/geometric.hpp>

#include "game/common/data/CollectionExtensions.h"

using namespace testing;
using namespace MiscToolsCommon;

namespace {

struct RandomTools : Test {
    RandomTools() { source.Seed(7); }
    engine::Random source;
};

/// How many percent of many draws gave each result.
template <class Draw> auto Shares(Draw draw) {
    std::map<std::invoke_result_t<Draw>, double> shares;
    for (int times = 0; times < 10'000; ++times) shares[draw()] += 0.01;
    return shares;
}
auto Share(auto result, double percent) { return Pair(result, DoubleNear(percent, 2)); }

TEST_F(RandomTools, PickAsOftenAsTheWeightsSay) {
    EXPECT_THAT(Shares([] { return GetRandomIndex({0, 1, 0, 3, 0}); }), ElementsAre(Share(1, 25), Share(3, 75)));
    EXPECT_THAT(Shares([] { return GetRandomFromSeveral<char>({0, 2, 2}, {'a', 'b', 'c'}).at(0); }),
                ElementsAre(Share('b', 50), Share('c', 50)));
    EXPECT_THAT(Shares([] { return Try(0.3f); }), ElementsAre(Share(false, 70), Share(true, 30)));
    EXPECT_THAT(GetRandomFromSeveral<char>({0, 0, 0}, {'a', 'b', 'c'}, 2), ElementsAre('c', 'c'));
    EXPECT_THAT(GetRandomFromSeveral<int>({}, {}), ElementsAre(0));
    EXPECT_THROW(GetRandomIndex({1, -2}), std::out_of_range);
    EXPECT_THROW(GetRandomFromSeveral<int>({0, 1}, {5}), std::out_of_range);
}

TEST_F(RandomTools, DrawNothingWhereThereIsNoChoice) {
    const double first = source.Value();
    source.Seed(7);
    EXPECT_EQ(GetRandomIndex({}), 0);
    EXPECT_EQ(GetRandomIndex({0, 0}), 0);
    EXPECT_EQ(CollectionExtensions::GetRandomItemOrDefault(std::vector<int>()), 0);
    EXPECT_EQ(MiscToolsCommon::random.NextDouble(), first);
}

TEST_F(RandomTools, ShuffleIntoEveryOrderEquallyOften) {
    const auto shares = Shares([] {
        std::string letters = "abc";
        Shuffle(letters);
        return letters;
    });
    EXPECT_THAT(shares, AllOf(SizeIs(6), Each(Share(_, 100 / 6.))));
}

TEST_F(RandomTools, FillASphereEvenly) {
    const glm::vec3 center(5, 0, -5);
    auto shell = [&] { return int(glm::distance(GetRandomPointInsideSphere(center, 2), center)); };
    EXPECT_THAT(Shares(shell), ElementsAre(Share(0, 12.5), Share(1, 87.5)));
}

}  // namespace
