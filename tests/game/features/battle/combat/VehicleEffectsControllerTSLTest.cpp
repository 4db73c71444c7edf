/*
 * Checks how a unit's smoke, fire, start burst and dust answer to its armor, the graphics level
 * and the engine state. The fixture builds the tank and its effect children from text, gives the
 * unit the player's data and then drives the effects by sending events through Dispatcher. The
 * tests read the outcome from the child objects, so those names must match the text.
 */
#include "engine/particles/ParticleSystem.h"
#include "game/features/battle/sound/VehicleStateDispatcher.h"
#include "game/state/project/SettingsValues.h"
#include "support/Battle.h"

using namespace engine;

struct TestTank : VehicleController {
    bool IsAvailable() const override { return true; }
};
COMPONENT(TestTank);

namespace {

/// A small unit that bears the player's id, and so counts as his.
struct WithTank : Battle {
    WithTank() {
        Battle::DataOf(unit) = Me().Data();
        unit.SetMaxArmor(100);
        SettingsValues::SetGraphicsLevel(2);
        RunFrames();
    }

    // Runs no frames, so the effects have to be right as soon as the event has been sent.
    void SetArmor(int armor) {
        unit.SetArmor(armor);
        Dispatcher::Send(EventId::TankHealthChanged, EventInfo_II(unit.PlayerId(), armor));
    }
    void SetEngine(EngineState state) {
        Dispatcher::Send(EventId::EngineStateChanged, EventInfo_II(unit.PlayerId(), int(state)));
        RunFrames();
    }

    // Stands before unit because members are initialised in order and unit is added to this
    // object; both exist before the constructor's body runs.
    SceneObject& tank = Load(R"(tank: VehicleEffectsControllerTSL dustEffectPoints=left,right
  fireEffect: ParticleSystemWrapper, ParticleSystem rate=5 loops=true
  smokeEffect: ParticleSystemWrapper, ParticleSystem rate=5 loops=true
  startEffect: ParticleSystem burst=3 playsOnWake=false
  left
  right)");
    VehicleController& unit = tank.Add<TestTank>();
};

TEST(VehicleEffectsControllerTSL, SmokesAtHalfItsArmorAndBurnsAtAQuarter) {
    WithTank battle;
    // With a maximum of 100 the armor reads as percent: 51 is just above half, 30 lies between a
    // quarter and half, and 20 is below a quarter but shows nothing at quality 1.
    const struct {
        int armor, quality;
        bool smokes, burns;
    } CASES[] = {{51, 2, false, false}, {30, 2, true, false}, {20, 1, false, false}, {20, 2, true, true}};
    for (const auto& [armor, quality, smokes, burns] : CASES) {
        SettingsValues::SetGraphicsLevel(quality);
        battle.SetArmor(armor);
        EXPECT_EQ(battle.tank.Child("smokeEffect")->IsActive(), smokes) << armor;
        EXPECT_EQ(battle.tank.Child("fireEffect")->IsActive(), burns) << armor;
    }
    EXPECT_FLOAT_EQ(battle.tank.Child("fireEffect")->Get<ParticleSystem>()->startColor.r, 0.8f);
}

TEST(VehicleEffectsControllerTSL, RaisesTheMapsDustWhileItAccelerates) {
    WithTank battle;
    battle.SetEngine(EngineState::ForwardAcceleration);
    EXPECT_TRUE(battle.tank.Child("startEffect")->Get<ParticleSystem>()->IsPlaying());
    EXPECT_GE(battle.Logged("MapParticles.groundDustTSL"), 1);

    // Until now the scene had no MapParticles, which the log entry above reports. The dust can
    // only be raised after this load.
    battle.Load("particles: MapParticles groundDustTSL=Marrowgate/Effects/Smoke");
    battle.SetEngine(EngineState::BackwardAcceleration);
    const ParticleSystem& dust = *battle.tank.Child("right")->GetAllBelow<ParticleSystem>().at(0);
    EXPECT_TRUE(dust.IsPlaying());
    battle.SetEngine(EngineState::Idle);
    battle.RunUntil([&] { return !dust.IsPlaying(); }, 10);
}

}  // namespace
