#include "engine/animation/Animator.h"
#include "engine/input/Input.h"
#include "engine/navigation/NavObstacle.h"
#include "engine/physics/Collider.h"
#include "engine/physics/LayerMask.h"
#include "engine/sound/AudioSource.h"
#include "game/features/battle/units/IBotServices.h"
#include "game/features/battle/units/soldier/SoldierAnimator.h"
#include "game/features/battle/units/soldier/SoldierBody.h"
#include "game/features/matchmaking/IBotRoster.h"
#include "game/features/soldier/BodykitController.h"
#include "game/state/project/GameIdentity.h"
#include "platform/Device.h"
#include "realtime/objects/NetworkObjects.h"
#include "support/Battle.h"

using namespace engine;

/// One free layer, one waypoint, and a brain that walks forwards.
struct FewBotServices : Component, IBotLayers, IBotRoster, IWaypoints, ISoldierDriver {
    void OnWake() override {
        IBotLayers::Current = this;
        IBotRoster::Current = this;
        IWaypoints::Current = this;
    }
    int TakeLayer(const VehicleController&) override { return std::exchange(freeLayer, 0); }
    int GetBotsLayerMaskForTeam(int) const override { return 0; }
    void KickBot(int botId) override { removed.push_back(botId); }
    std::optional<glm::vec3> GetClosestPoint(const glm::vec3&) const override { return glm::vec3(2.5f, 0, -3.5f); }
    float BotXAxisControl() const override { return 0; }
    float BotYAxisControl() const override { return 1; }
    float BotTurretAxisControl() const override { return 0; }

    int freeLayer = Layers::Named("Bot3");
    std::vector<int> removed;
};
COMPONENT(FewBotServices);

namespace {

SoldierController& AsSoldier(VehicleController& unit) { return dynamic_cast<SoldierController&>(unit); }

SoldierController& AddBot(Battle& battle, int id) {
    TankData bot = battle.Me().Data();
    bot.playerId = id;
    battle.Get<realtime::NetworkObjects>().InstantiateRoomObject(Battle::SOLDIER, FIELD, {1, 0, 0, 0},
                                                                 {realtime::Custom{bot}});
    return AsSoldier(*BattleController::FindVehicle(id));
}
}  // namespace

TEST(BotSoldier, TakesALayerOfItsOwnOrIsRemoved) {
    Battle battle;
    auto& services = battle.Add<FewBotServices>();
    SoldierController& bot = AddBot(battle, 901);
    battle.RunFrames(2);
    EXPECT_EQ(bot.Owner().Layer(), Layers::Named("Bot3"));
    EXPECT_FALSE(LayerMask(bot.HitMask() | bot.EnemyLayerMask() | bot.OthersLayerMask()).Has(bot.OwnLayer()));
    EXPECT_FALSE(bot.FindPart<NavObstacle>()) << "it would avoid itself";
    EXPECT_EQ(bot.GridPosition(), glm::ivec2(2, -4));

    EXPECT_FALSE(AddBot(battle, 902).IsAvailable());
    EXPECT_THAT(services.removed, testing::ElementsAre(902));
}

TEST(BotSoldier, IsTurnedAtOnceAndAnimatedButNotMovedByItsAxes) {
    Battle battle;
    SoldierController& bot = AddBot(battle, 901);
    bot.SetAutoMode(&battle.Add<FewBotServices>());
    bot.SetCamSightPoint(FIELD + glm::vec3(50, 1.3f, 0));
    battle.Run(1);
    EXPECT_NEAR(bot.Body()->Forward().x, 1, .01f);
    EXPECT_TRUE(bot.Animator().Engine().GetBool("isRun"));
    EXPECT_LT(glm::distance(bot.Position(), FIELD), .05f);
}

TEST(SoldierAnimator, TurnsInPlaceOnlyInVantorra) {
    Battle battle;
    SoldierAnimator& animator = AsSoldier(battle.Me()).Animator();
    const glm::vec3 behindOnTheLeft = battle.Me().Body()->ToWorld({-1, 0, -5});
    animator.StandBodyRot(behindOnTheLeft);
    EXPECT_FALSE(animator.Engine().GetBool("turnLeft"));

    GameIdentity::SetCurrentGame(GameIdentity::Game::Vantorra);
    animator.StandBodyRot(behindOnTheLeft);
    animator.SetAimingAngles(-20, 0);
    animator.StandBodyRot(battle.Me().Body()->ToWorld({1, 0, 5}));
    EXPECT_TRUE(animator.Engine().GetBool("turnLeft") && animator.Engine().GetBool("turnRight_90"));
    animator.OnForceResp();
    EXPECT_FALSE(animator.Engine().GetBool("turnLeft") || animator.Engine().GetBool("turnRight_90"));
}

TEST(SoldierMove, AfterAReloadHeMayFireHalfASecondLaterAndEachRunBeginsAtOnce) {
    Battle battle;
    SoldierController& me = AsSoldier(battle.Me());
    battle.RunUntil([&] { return me.WeaponKit() && me.IsAiming(); }, 2);
    me.BeginReload();
    battle.RunFrames();
    me.EndReload();
    me.SetIsAiming(true);
    battle.Run(.38);
    engine::Input::Current().ReportKey(Key::W, true);
    battle.Run(.1);
    EXPECT_TRUE(me.Animator().Engine().GetBool("isRun"));
    EXPECT_FALSE(me.FirePermission());
    battle.Run(.1);
    EXPECT_TRUE(me.FirePermission());
}

TEST(SoldierSounds, HisStepsAreHeardWhileHeWalks) {
    Battle battle;
    const auto isHeard = [&] {
        return std::ranges::any_of(battle.Me().Owner().GetAll<AudioSource>(), &AudioSource::IsPlaying);
    };
    battle.Run(1);
    EXPECT_FALSE(isHeard());
    engine::Input::Current().ReportKey(Key::A, true);
    battle.RunUntil(isHeard, 1);
}

TEST(SoldierBody, OnAPhoneHeIsEasierToHitButNotOnceHeIsDead) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    platform::Device().type = platform::DeviceType::Handheld;
    SoldierBody& body = AsSoldier(battle.Enter().Me()).PhysicalBody();
    EXPECT_TRUE(body.BodyColliderMobile().IsEnabled() && body.BodyColliderMobile().IsTrigger());
    EXPECT_NEAR(body.HeadCollider().Size().x * body.HeadCollider().Owner().WorldScale().x, .5f, 1e-4f);
    body.SetSolid(false);
    EXPECT_FALSE(body.BodyColliderMobile().IsEnabled());
}

TEST(UnitCamouflage, ASoldierWearsHisPlayersPatternUnlessItIsUnknown) {
    Battle battle;
    for (const int patternId : {1, 4711}) {
        Guest& guest = battle.AddGuest().Join(battle.Client().CurrentRoom()->Name());
        TankData unit = Battle::Describe(guest);
        unit.patternId = patternId;
        battle.Spawn(guest, unit, FIELD);
        battle.Run(.5);
        EXPECT_EQ(bool(Battle::UnitOf(guest).Part<BodykitController>().CurrentCamo()), patternId == 1);
    }
}
