/*
 * Checks the extension helpers for texts, rounding, parameter lists, random picks, vectors,
 * callbacks, stored preferences and textures. Nearly all cases feed literal values straight into a
 * free function and compare the result, with stress on the edges: empty lists, missing entries,
 * halves and out-of-range arguments. The callback and preference tests create a Stage first, and
 * the preference test depends on the order of its steps because migration changes the stored keys.
 */
#include "game/common/math/ValueExtensions.h"

#include "game/common/async/CallbackExtensions.h"
#include "game/common/collections/ExtensionMethods.h"
#include "game/common/math/MatrixExtensions.h"
#include "game/common/math/Vector3Extensions.h"
#include "game/common/presentation/PictureExtensions.h"
#include "game/common/storage/PrefsExtensions.h"
#include "support/Stage.h"

using namespace testing;
using namespace NV::ExtensionMethods;
using engine::Json;

namespace {

TEST(ExtensionMethods, WriteClockTexts) {
    // Hours appear once the minutes pass 59, and they do not wrap into days: 86400 seconds is
    // 24:00:00.
    const std::pair<int, std::string_view> CASES[] = {
        {307, "05:07"}, {3599, "59:59"}, {3700, "01:01:40"}, {86400, "24:00:00"}};
    for (auto [seconds, text] : CASES) EXPECT_EQ(ToTime(seconds), text);
    // Fractions of a second are dropped, not rounded up to a minute.
    EXPECT_EQ(ToTime(59.9f), "00:59");
    EXPECT_EQ(TimeFormat(-5), "0-5");
}

TEST(ExtensionMethods, WriteTextsForTheLog) {
    // By default the first five entries are skipped, so three entries give an empty text. Explicit
    // arguments are the start index and the count.
    EXPECT_EQ(Concat({"0", "1", "2", "3", "4", "5", "6"}), "\n5\n6");
    EXPECT_EQ(Concat({"0", "1", "2"}, 1, 1), "\n1");
    EXPECT_EQ(Concat({"0", "1", "2"}), "");
    EXPECT_EQ(DebugString(std::map<std::string, int>{{"a", 1}, {"b", 2}}), "a: 1\nb: 2\n");
    EXPECT_EQ(ToStringFull(Json::Array({1, "a", nullptr})), "1, a, null");
    EXPECT_EQ(ToFullString({true, nullptr}), "Objects:\nboolean: True\nnull type: null\n");
    // Alpha is dropped and 127.5 is truncated to 7F.
    EXPECT_EQ(ToHex({1, 0.5f, 0, 0.3f}), "#FF7F00");
}

TEST(ExtensionMethods, RoundHalvesToEvenAndMeasureFromStraightUp) {
    // A tie goes to the even neighbour: 2.5 to 2 but 3.5 to 4, and 0.125 to 0.12. These values are
    // exact in binary, so they are real ties.
    EXPECT_THAT((std::array{Round(2.5f, 0), Round(3.5f, 0), Round(0.125f, 2)}), ElementsAre(2, 4, 0.12f));
    EXPECT_FLOAT_EQ(AngleSigned({1, 0}), -90);
}

TEST(ExtensionMethods, CountParametersByTheirType) {
    // The index counts entries of the requested type alone: string 1 is "b" although it sits in
    // fourth place. A missing type reads as zero, and Set reports false when there is no such
    // entry to replace.
    Parameters parameters{std::string("a"), 5, {}, std::string("b")};
    EXPECT_EQ(Get<std::string>(parameters, 1), "b");
    EXPECT_EQ(Get<float>(parameters), 0);
    EXPECT_FALSE(Set(parameters, std::string("c"), 2));
    EXPECT_TRUE(Set(parameters, 6));
    EXPECT_EQ(Get<int>(parameters), 6);
}

TEST(ExtensionMethods, DrawFromTheWholeListAndFailOnAnEmptyOne) {
    engine::Random source;
    // A fixed seed keeps the 200 draws repeatable; that many make it practically certain that both
    // elements of each list turn up.
    source.Seed(7);
    std::set<int> drawn;
    for (int times = 0; times < 200; ++times) drawn.insert({GetRandom(std::array{1, 2}), RandomElement<int>({3, 4})});
    EXPECT_THAT(drawn, ElementsAre(1, 2, 3, 4));
    // The two helpers differ on an empty list: RandomElement returns a default value, GetRandom
    // throws.
    EXPECT_EQ(RandomElement<int>({}), 0);
    EXPECT_THROW(GetRandom(std::vector<int>()), std::out_of_range);
}

TEST(ValueExtensions, RepeatIsNoModuloAndTrimMayLeaveNothing) {
    // A value beyond one bound jumps to the opposite bound: 7 becomes 0, where a modulo by 4 would
    // give 3, and -3 becomes 4.
    for (auto [value, repeated] : {std::pair(7, 0), {-3, 4}, {3, 3}})
        EXPECT_EQ(MathExtensions::Repeat(value, 0, 4), repeated);
    EXPECT_THAT(NV::Extensions::ArrayExtensions::Trim<int>({1, 2, 3}, 1), Optional(ElementsAre(2, 3)));
    // Trimming everything away yields no value at all, not an empty list, so callers must check
    // before use.
    EXPECT_FALSE(NV::Extensions::ArrayExtensions::Trim<int>({1, 2, 3}, 3));
}

TEST(Vector3Extensions, GiveDirectionsAndRefuseAFourthAxis) {
    using namespace Vector3Extensions;
    // The horizontal part has length zero here; the result must be a zero vector and not the
    // outcome of a division by that length.
    EXPECT_EQ(GetHorizontalIdentity({0, 7, 0}), glm::vec3(0));
    EXPECT_EQ(GetVerticalIdentity({3, -2, 1}), glm::vec3(0, -1, 0));
    // The offset from the pivot is (0, 0, 1); a quarter turn about y makes it (1, 0, 0), and
    // adding the pivot gives (2, 0, 1).
    EXPECT_TRUE(engine::AreEqual(RotatePointAroundPivot({1, 0, 2}, {1, 0, 1}, {0, 90, 0}), {2, 0, 1}));
    EXPECT_THROW(SetAxes({}, Novaru::Axis(3), 1), std::out_of_range);
    EXPECT_EQ(MatrixExtensions::MovedPosition(glm::mat4(1), 1, 2, 3), glm::vec3(3, 2, 1));
}

TEST(CallbackExtensions, RestartOperationsAndSkipMissingCallbacks) {
    Stage stage;
    std::optional<engine::CancelSource> source(std::in_place);
    // Each call cancels the token handed out before and supplies a fresh one, so just the latest
    // operation stays alive.
    const auto first = ThreadsTasksExtensions::CancelWithNew(*source);
    const auto second = ThreadsTasksExtensions::CancelWithNew(*source);
    EXPECT_TRUE(first.IsCancelled() && !second.IsCancelled());
    ThreadsTasksExtensions::DisposeTokenWithCancel(source);
    EXPECT_TRUE(second.IsCancelled());

    ActionExtensions::SafeInvoke(std::function<void(int)>(), 1);
    // Skipping applies to missing callbacks only: an exception from one that exists reaches the
    // caller.
    const engine::Callback<int> failing = engine::On([] { throw std::runtime_error("why"); });
    EXPECT_THROW(ActionExtensions::SafeInvoke(failing, 1), std::runtime_error);
}

TEST(PrefsExtensions, MoveWhatOlderVersionsStored) {
    Stage stage;
    stage.preferences.SetInt("music", 2);
    stage.preferences.SetFloat("volume", 0.5f);

    EXPECT_TRUE(PrefsExtensions::GetBoolWithMigrationFromInt("music"));
    // A key that was never stored gives the passed default, and reading it stores nothing, as the
    // last check shows.
    EXPECT_TRUE(PrefsExtensions::GetBoolWithMigrationFromInt("voice", true));
    // The second round finds the old key gone and must not overwrite the migrated 0.5.
    for (int times = 0; times < 2; ++times) PrefsExtensions::MigratePrefsKeyFloat("volume", "loudness");

    // The integer 2 was read as true, so it is stored as 1 under the prefixed key and the old key
    // is removed.
    EXPECT_EQ(stage.preferences.GetInt("INT_TO_BOOL_PREFIX_music"), 1);
    EXPECT_EQ(stage.preferences.GetFloat("loudness"), 0.5f);
    EXPECT_FALSE(stage.preferences.HasKey("music") || stage.preferences.HasKey("volume") ||
                 PrefsExtensions::HasKey("voice"));
}

TEST(TextureExtensions, ScaleToTheExactSizeOnlyIfASideShrinks) {
    using NV::Extensions::TextureExtensions::ScaleDownTexture;
    const auto original = ui::Image::FromPixels("avatar", 2, {0xFF000000, 0xFF0000FF, 0xFF000064, 0xFF0000FF});
    auto texture = original;
    // Neither side would shrink, and the next call has a zero side; both leave the very same image
    // in place.
    ScaleDownTexture(texture, 4, 4);
    ScaleDownTexture(texture, 0, 1);
    EXPECT_EQ(texture, original);
    // Height shrinks from 2 to 1, so the exact size is applied even though width grows from 2 to
    // 4. Each column is averaged, 0x00 with 0x64 giving 0x32, and then doubled.
    ScaleDownTexture(texture, 4, 1);
    EXPECT_THAT(texture->pixels, ElementsAre(0xFF000032, 0xFF000032, 0xFF0000FF, 0xFF0000FF));
}

}  // namespace
