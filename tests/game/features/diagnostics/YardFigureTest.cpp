/*
 * Steers the figures of the proving ground with random keys for a minute and measures how well
 * feet and hands keep their places. Each figure gets two Side trackers, which are fed after every
 * frame and judged at the end by their worst values. The fixed seed makes a run repeatable, and
 * the whole test is repeated at three frame rates.
 */
#include "game/features/diagnostics/yard/YardFigure.h"

#include "engine/input/Input.h"
#include "game/features/diagnostics/yard/YardScore.h"
#include "support/Stage.h"

using namespace engine;

namespace {
/// Follows one side of a soldier: how far the foot slides on the level ground, and how far the hand leaves its grip.
struct Side {
    Side(const SceneObject& soldier, const std::string& name)
        : body(&soldier),
          foot(soldier.Below(name + "Foot")),
          hand(soldier.Below(name + "Hand")),
          grip(soldier.Below(name + "HandTarget")) {}

    void Watch() {
        constexpr float ANKLE_HEIGHT = .13f;
        const glm::vec3 place = foot->WorldPosition();
        // The foot counts as planted when the body stands at height 0 and the ankle is within 2 mm
        // of its resting height.
        const bool isPlanted = std::abs(body->WorldPosition().y) < .002f && std::abs(place.y - ANKLE_HEIGHT) < .002f;
        // Lifting the foot ends a planting. Slide is measured from the first point of contact, so
        // that a slow creep adds up instead of vanishing between frames.
        if (!isPlanted) plantedAt.reset();
        else if (!plantedAt) plantedAt = place, ++plantings;
        else slide = std::max(slide, glm::distance(*plantedAt, place));
        handGap = std::max(handGap, glm::distance(hand->WorldPosition(), grip->WorldPosition()));
    }

    // Borrowed from the stage, which has to outlive the tracker.
    const SceneObject *body, *foot, *hand, *grip;
    std::optional<glm::vec3> plantedAt;
    float slide = 0, handGap = 0;
    int plantings = 0;
};

class YardFiguresAt : public testing::TestWithParam<int> {};
}  // namespace

TEST_P(YardFiguresAt, KeepTheirFeetPlantedAndTheirHandsOnTheWeapon) {
    Stage stage;
    stage.random.Seed(3);
    stage.scenes.Load("ProvingGround");
    stage.Run(.5);
    std::vector<Side> sides;
    for (const YardFigure* figure : stage.scenes.FindAll<YardFigure>())
        for (const char* name : {"left", "right"}) sides.emplace_back(figure->Owner(), name);
    // Two sides each for ten figures; a missing figure would otherwise go unnoticed.
    ASSERT_EQ(sides.size(), 20u);

    constexpr std::array KEYS{Key::W,         Key::A,          Key::S,       Key::D,
                              Key::LeftArrow, Key::RightArrow, Key::UpArrow, Key::DownArrow};
    const int rate = GetParam();
    for (int frame = 0; frame < 60 * rate; ++frame) {
        // The keys change every half second: every 15 frames at 30 a second, every 72 at 144.
        if (frame % (rate / 2) == 0)
            for (Key key : KEYS) Input::Current().ReportKey(key, stage.random.Range(0, 3) == 0);
        stage.loop.RunFrame(1. / rate);
        for (Side& side : sides) side.Watch();
    }
    for (const Side& side : sides) {
        SCOPED_TRACE(side.foot->FullPath());
        // A foot that never touched the ground would have a slide of 0 and pass the next check for
        // nothing.
        EXPECT_GT(side.plantings, 10);
        EXPECT_LT(side.slide, .05);
        EXPECT_LT(side.handGap, .04);
    }
    EXPECT_GT(stage.scenes.FindAll<YardScore>().front()->steps, 60);
    EXPECT_THAT(stage.errors, testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(FramesASecond, YardFiguresAt, testing::Values(30, 60, 144));
