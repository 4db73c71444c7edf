/*
 * Checks the arithmetic of progress bars and the behaviour of a count badge. A fraction or a cell
 * position goes in, and the sizes and edges of the child sprites are compared with values worked
 * out from the layout. The badge is watched over time by counting how often its pulse object
 * grows.
 */
#include "game/ui/indicators/NumericIndicator.h"
#include "game/ui/indicators/ProgressBar.h"
#include "game/ui/indicators/ProgressBarQuantized.h"
#include "support/Places.h"

TEST(ProgressBar, GrowsBetweenItsCaps) {
    Stage stage;
    for (std::string_view filler : {"fillerSliced", "fillerTiled"}) {
        auto& object = stage.Show(fmt::format(
            "bar: ProgressBar fullSize=200 leftGradientBorder=10 rightGradientBorder=10 minFillerLength=30\n"
            "  {} at=5,0 align=Left: Sprite image=bar16",
            filler));
        auto& bar = *object.Get<ProgressBar>();
        // The caps take 20 of the 200, and the fraction applies to the other 180: .5 gives 20 + 90
        // = 110. For .05 the result of 29 is raised to the minimum of 30, and 1.7 is cut to 1.
        for (auto [fraction, length] : {std::pair(.5f, 110.f), {.05f, 30}, {1.7f, 200}}) {
            bar.SetPercentage(fraction);
            EXPECT_FLOAT_EQ(bar.FillerWidth(), length) << filler;
        }
        stage.RunFrames();  // its start does not empty it again
        EXPECT_EQ(bar.Percentage(), 1);
        // The filler starts at 5 and is 200 long; less the right cap of 10, its edge is at 195.
        EXPECT_EQ(bar.FillerEdgeCorrected(), 195);
        bar.SetPercentage(-.2f);
        EXPECT_EQ(bar.Percentage(), 0);
        // At zero the filler is hidden and does not stay at its minimum length.
        EXPECT_EQ(ShownBelow(object), "");
    }
}

TEST(ProgressBar, UncoversAClippedFillerOrFollowsItsOwnWidth) {
    Stage stage;
    auto& cooldown = stage.Show("cooldown: ProgressBar isVertical=true\n  fillerClipped: Sprite image=grenade");
    cooldown.Get<ProgressBar>()->SetPercentage(.25f);
    // A quarter of a picture 64 high is 16, so the uncovered part ends at -32 + 16 = -16.
    EXPECT_EQ(ui::BoundsOf(cooldown).max, glm::vec2(32, -16));

    auto& level = stage.Show("level size=400,16: FillBar");
    level.Get<ProgressBar>()->SetPercentage(.25f);
    level.SetSize({800, 16});
    // The bar follows its new width without another SetPercentage: -400 + .25 * 800 = -200.
    EXPECT_EQ(ui::RectOf(*level.Below("filler")).max.x, -200);
}

TEST(ProgressBarQuantized, PaintsWholeCells) {
    Stage stage;
    auto& object = stage.Show("bar: Gallery/CellBar size=5 position=2 center=middle\n  middle at=0,9");
    auto& bar = *object.Get<ProgressBarQuantized>();
    auto &filled = *object.Below("Filled"), &empty = *object.Below("Empty");
    const float cell = ui::Image::Named("bar24")->size.x, left = ui::RectOf(object).min.x;
    EXPECT_NEAR(ui::RectOf(empty).min.x, left + 2 * cell, .01f);
    EXPECT_THAT(*object.Below("middle"), LiesAt(left + 2.5f * cell, 9));
    // A position beyond the five cells is cut to five, which leaves the empty part without width.
    bar.SetPosition(7);
    EXPECT_NEAR(filled.Size().x, 5 * cell, .01f);
    EXPECT_NEAR(empty.Size().x, 0, .01f);
    bar.Moving();
    EXPECT_THAT(object, LiesAt(2.5f * cell, 0));
    // Without its parts the bar switches its object off.
    EXPECT_FALSE(stage.Show("bare: ProgressBarQuantized").IsActive());
}

TEST(NumericIndicator, ShowsACountAndPulsesEveryThreeSeconds) {
    Stage stage;
    auto& badge = stage.Show("badge: CountBadge");
    auto& counter = *badge.Get<NumericIndicator>();
    const auto shown = [&] { return badge.IsActive() ? badge.Below<ui::TextMesh>("label").Text() : "hidden"; };
    const auto pulsesIn = [&](int seconds) {
        int pulses = 0;
        for (int frame = 0, wasLarge = false; frame < seconds * 50; ++frame, stage.RunFrames()) {
            bool isLarge = badge.Below("pulse")->Scale().x > 1.1f;
            // Counts the change from small to large, so a pulse that lasts several frames counts
            // once.
            pulses += isLarge && !std::exchange(wasLarge, isLarge);
            wasLarge = isLarge;
        }
        return pulses;
    };
    EXPECT_EQ(shown(), "hidden");
    counter.SetValue(2);
    EXPECT_EQ(pulsesIn(1), 1);
    counter.SetValue(4);
    EXPECT_EQ(shown(), "4");
    // The new value must start a pulse of its own. In the rhythm of the first pulse alone, just
    // two would fall into these seven seconds.
    EXPECT_EQ(pulsesIn(7), 3);
    counter.SetValue(NumericIndicator::ATTENTION);
    EXPECT_EQ(shown(), "!");
    // The attention mark is shown without pulsing, and a negative value hides the badge.
    EXPECT_EQ(pulsesIn(4), 0);
    counter.SetValue(-2);
    EXPECT_EQ(shown(), "hidden");
}
