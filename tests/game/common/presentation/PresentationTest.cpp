/*
 * Checks the timed effects and picture helpers on a small stage with one red sprite. The effects
 * are routines started on a host component; they advance only while the test runs the stage, so
 * each test starts a routine, runs frames or seconds and reads the sprite. The size helpers need
 * no time and are compared directly for images of different proportions.
 */
#include "engine/graphics/Screen.h"
#include "game/common/presentation/Pictures.h"
#include "game/ui/animation/Fading.h"
#include "support/Stage.h"

using namespace MiscToolsCommon;

namespace {

ui::ImagePointer Picture(int width, int height, std::string name = "picture") {
    return ui::Image::FromPixels(std::move(name), width, std::vector<std::uint32_t>(std::size_t(width * height)));
}

// The stage is declared first because the host and the sprite are created from it and refer into
// it.
struct Presentation : testing::Test {
    Stage stage;
    engine::Component& host = stage.Add<ui::Layout>();
    ui::Sprite& sprite = *stage.Show("sprite size=100,50: Sprite image=fill color=#FF0000").Get<ui::Sprite>();
};

}  // namespace

TEST_F(Presentation, FadingSwingsOnceInPiIntervalsFromAPhaseThatItsStartDecides) {
    stage.Run(1);
    engine::Routine fading = FadingRoutine(host, &sprite, 0.5f, 0.2f);
    // Alpha swings around 0.6, the middle of 0.2 and 1, by 0.4. After one second the phase is 2 *
    // (1 / 0.5 - 1) + 1 = 3, so alpha starts near 0.204.
    EXPECT_NEAR(sprite.Color().a, 0.6 + 0.4 * std::cos(2 * (1 / 0.5 - 1) + 1), 1e-4);

    std::vector<float> alphas;
    // Covers pi * 0.5, about 1.57 seconds: one full swing, so both extremes must show up among the
    // samples.
    while (alphas.size() * Stage::FRAME < 3.1416 * 0.5) {
        stage.RunFrames();
        alphas.push_back(sprite.Color().a);
    }
    EXPECT_NEAR(std::ranges::min(alphas), 0.2, 1e-3);
    EXPECT_NEAR(std::ranges::max(alphas), 1, 1e-3);

    fading.Stop();
    stage.RunFrames(5);
    // Stopping freezes alpha where it was; the original opacity is not restored.
    EXPECT_EQ(sprite.Color(), ui::Color(1, 0, 0, alphas.back()));
}

TEST_F(Presentation, BlinkingBeginsHiddenAndKeepsTheColourThatItFound) {
    auto& lamp = stage.Load("lamp");
    BlinkingRoutine(host, &sprite, 1);
    // An object without a sprite blinks by being switched on and off instead of by its alpha.
    BlinkingRoutine(host, &lamp, 1);
    for (const bool isShown : {false, true, false, true}) {
        EXPECT_EQ(sprite.Color(), ui::Color(1, 0, 0, isShown));
        EXPECT_EQ(lamp.IsActive(), isShown);
        // Green is painted over on purpose: the next pass expects red again, the colour found at
        // the start. Each run of 1.1 seconds crosses exactly one switch.
        sprite.SetColor({0, 1, 0});
        stage.Run(1.1);
    }
}

TEST_F(Presentation, ADelayedActionRunsOnceAndNeverInsideTheCall) {
    int sum = 0;
    // Even without a delay the action waits for the next frame, so the sum is still 0 right after
    // both calls.
    DelayedExecuteRoutine(host, [&] { sum += 1; });
    DelayedExecuteRoutine(host, [&](int value) { sum += value; }, 10, 1);
    EXPECT_EQ(sum, 0);
    stage.RunFrames();
    EXPECT_EQ(sum, 1);
    stage.Run(3);
    EXPECT_EQ(sum, 11);
}

TEST_F(Presentation, APictureKeepsItsProportionsAndGrowsOnlyWhenAsked) {
    const struct {
        glm::ivec2 image;
        bool stretches;
        // The box is 100 by 50. A small square grows to 50 by 50 only when stretching; larger
        // pictures shrink by their tighter side, 200 by 50 to 100 by 25.
        glm::vec2 size;
    } cases[] = {{{20, 20}, true, {50, 50}},
                 {{20, 20}, false, {20, 20}},
                 {{200, 50}, false, {100, 25}},
                 {{10, 100}, false, {5, 50}}};
    for (const auto& [image, stretches, size] : cases) {
        sprite.SetImage(Picture(image.x, image.y));
        ResizeSlicedSpriteAccordingToTextureProportions(sprite, {100, 50}, stretches);
        EXPECT_EQ(sprite.Owner().Size(), size);
    }

    const auto& frame = stage.Show("frame size=200,200");
    sprite.SetImage(Picture(40, 20));
    // The limit takes 40 by 20 up five times to the frame's width. The sprite's own scale of 2
    // then halves the answer.
    EXPECT_EQ(GetLimitedSpriteSize(&frame, &sprite), glm::vec2(200, 100));
    sprite.Owner().SetScale({2, 2, 1});
    EXPECT_EQ(GetLimitedSpriteSize(&frame, &sprite), glm::vec2(100, 50));
    // A frame without a size sets no limit, so the picture's own size is returned; a null frame
    // gives 1 by 1.
    EXPECT_EQ(GetLimitedSpriteSize(&stage.Show("point"), &sprite), glm::vec2(40, 20));
    EXPECT_EQ(GetLimitedSpriteSize(nullptr, &sprite), glm::vec2(1));
}

TEST_F(Presentation, KnowsAFailedDownloadFromAScreenshot) {
    // Gives the screenshot the same 8 by 8 size as the picture that counts as failed, so size
    // alone cannot decide. A null image does not count as failed either.
    stage.Get<engine::Screen>().SetSize({8, 8});
    EXPECT_EQ(GetScreenshot()->size, glm::vec2(8));
    EXPECT_TRUE(isErrorImage(Picture(8, 8, "")));
    for (const auto& image : {GetScreenshot(), Picture(8, 9, ""), ui::ImagePointer()})
        EXPECT_FALSE(isErrorImage(image));
}
