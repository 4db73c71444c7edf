#include "engine/particles/ParticleSystem.h"
#include "engine/particles/Tracer.h"
#include "engine/particles/Trail.h"
#include "support/Fuzz.h"
#include "support/Sketched.h"
#include "support/Stage.h"

using namespace engine;

struct Igniter : Component {
    void OnEnabled() override { Owner().Below<ParticleSystem>("flame").Play(); }
};
COMPONENT(Igniter);

namespace {

ParticleSystem& LoadParticles(Stage& stage, std::string_view fields) {
    return *stage.Load(fmt::format("effect: ParticleSystem {}", fields)).Get<ParticleSystem>();
}

void ExpectInsideItsExtent(const EffectRenderer& effect) {
    const Extent drawn = Sketched(effect).extent;
    if (drawn.IsEmpty()) return;
    EXPECT_LT(effect.WorldExtent().DistanceTo(drawn.min), 1e-3f);
    EXPECT_LT(effect.WorldExtent().DistanceTo(drawn.max), 1e-3f);
}

TEST(Particles, FlyAndFadeByTheirAge) {
    Stage stage;
    auto& system =
        LoadParticles(stage, "burst=1 cone=0 speed=4 gravity=2 life=2 size=0.5 corners=8 colors=#FF0000,#0000FF00");
    system.Owner().SetPosition({1, 0, 0});
    system.Owner().SetAngles({0, 90, 0});
    stage.RunFrames();
    system.Owner().SetPosition({50, 0, 0});  // they stay in the world
    stage.Run(1);
    const Mesh mesh = Sketched(system);
    EXPECT_LT(glm::distance(mesh.extent.Center(), {5, -1, 0}), 1e-3f);
    EXPECT_NEAR(mesh.extent.Size().x, .48f, .03f);
    EXPECT_NEAR(mesh.vertices.at(0).color >> 24, 128, 1);
    ExpectInsideItsExtent(system);
}

TEST(Particles, FollowTheirObjectWhenToldTo) {
    Stage stage;
    auto& system = LoadParticles(stage, "burst=1 speed=0 follows=true");
    stage.RunFrames();
    system.Owner().SetPosition({7, 0, 0});
    EXPECT_NEAR(Sketched(system).extent.Center().x, 7, 1e-3f);
    ExpectInsideItsExtent(system);
}

TEST(Particles, ComeInTheSameNumbersAtAnyFrameRate) {
    const std::pair<std::string_view, int> cases[] = {{"rate=40 duration=0.99", 40},
                                                      {"rate=10.2 loops=true", 21},
                                                      {"burst=5 loops=true duration=0.3", 35},
                                                      {"burst=5 rate=3 duration=0.5 delay=1", 7},
                                                      {"burst=5 delay=3", 0}};
    for (int rate : {4, 30, 144})
        for (const auto& [fields, count] : cases) {
            Stage stage;
            auto& system = LoadParticles(stage, fmt::format("life=9 {}", fields));
            for (int frame = 0; frame <= 2 * rate; ++frame) stage.loop.RunFrame(1. / rate);
            EXPECT_EQ(system.Count(), count) << fields << " at " << rate;
        }
}

TEST(Particles, PlayAndStopWithThoseBelowAndCountAsChanges) {
    Stage stage;
    auto& system = LoadParticles(stage,
                                 "playsOnWake=false burst=1 life=0.1\n"
                                 "  smoke: ParticleSystem playsOnWake=false rate=50 loops=true life=1");
    stage.RunFrames();
    EXPECT_FALSE(system.IsPlaying());
    system.Play();
    stage.Run(3);
    system.Stop();
    stage.Run(.9);
    EXPECT_TRUE(system.IsPlaying());

    auto changes = SceneObject::Changes();
    while (system.IsPlaying()) {
        stage.RunFrames();
        ASSERT_NE(std::exchange(changes, SceneObject::Changes()), SceneObject::Changes());
    }
    EXPECT_TRUE(system.Owner().Below<ParticleSystem>("smoke").WorldExtent().IsEmpty());
    stage.RunFrames();
    EXPECT_EQ(changes, SceneObject::Changes());
}

TEST(Particles, CanBePlayedByAParentThatWakesButNotWhileSwitchedOff) {
    Stage stage;
    auto& torch = stage.Load("torch: Igniter\n  flame: ParticleSystem playsOnWake=false burst=3");
    auto& flame = torch.Below<ParticleSystem>("flame");
    stage.RunFrames();
    EXPECT_EQ(flame.Count(), 3);
    torch.SetActive(false);
    flame.Play();
    EXPECT_FALSE(flame.IsPlaying());
    EXPECT_EQ(flame.Count(), 0);
}

TEST(Particles, BadFieldsAreRefusedWithTheirLine) {
    Stage stage;
    for (std::string_view field : {"life=2,1", "size=-1", "speed=1,2,3", "shape=Cube", "colors=mauve", "colour=gold"})
        EXPECT_THAT([&] { stage.scenes.Root().Load(fmt::format("a\n  b: ParticleSystem {}", field), "Puff.scene"); },
                    testing::ThrowsMessage<std::exception>(testing::HasSubstr("Puff.scene, line 2")))
            << field;
}

TEST(Trail, FollowsItsObjectAndFadesWhereThatRests) {
    Stage stage;
    auto& ball = stage.Load("ball: Trail seconds=0.5 width=0.2");
    for (int frame = 1; frame <= 100; ++frame) {
        ball.SetPosition({.1f * float(frame), 0, 0});
        stage.RunFrames();
    }
    const Trail& trail = *ball.Get<Trail>();
    const Extent drawn = Sketched(trail).extent;
    EXPECT_NEAR(drawn.max.x, 10, 1e-3f);
    EXPECT_NEAR(drawn.min.x, 7.5f, .25f);
    EXPECT_NEAR(drawn.Size().y, .2f, 1e-3f);
    ExpectInsideItsExtent(trail);
    stage.Run(.6);
    EXPECT_TRUE(trail.WorldExtent().IsEmpty());
}

TEST(Tracer, ShowsEachShotForAMoment) {
    Stage stage;
    auto& tracer = *stage.Load("gun: Tracer seconds=0.1").Get<Tracer>();
    tracer.Show({0, 0, 0}, {10, 0, 0});
    tracer.Show({0, 0, 0}, {NAN, 0, 0});
    stage.Run(.06);
    tracer.Show({0, 5, 0}, {3, 5, 0});
    EXPECT_EQ(Sketched(tracer).indices.size(), 12u);
    ExpectInsideItsExtent(tracer);
    stage.Run(.06);
    EXPECT_NEAR(Sketched(tracer).extent.max.x, 3, 1e-3f);
    stage.Run(.06);
    EXPECT_TRUE(tracer.WorldExtent().IsEmpty());
}

}  // namespace

FUZZ(Particles, Text,
     "a: ParticleSystem burst=9 rate=30 loops=true duration=0.1 life=0.1,2 drag=2 colors=gold,#FF000000",
     "a: ParticleSystem burst=3 shape=Streak streakSeconds=0.1 cone=90 radius=1 follows=true gravity=9 delay=0.1",
     "a: ParticleSystem rate=99 shape=Star corners=5 endSize=2 spin=9, Trail seconds=1 colors=paper") {
    static Stage stage;
    SceneObject& parent = stage.Load("parent");
    try {
        parent.Load(input);
    } catch (const std::exception&) {  // NOLINT(bugprone-empty-catch): a refusal is a good answer
    }
    for (int frame = 0; frame < 2; ++frame) {
        parent.SetPosition({frame, 0, 0});
        stage.loop.RunFrame(.2);
    }
    for (const auto* effect : parent.GetAllBelow<EffectRenderer>())
        if (!effect->WorldExtent().IsEmpty()) Sketched(*effect);
    parent.DestroyNow();
}
