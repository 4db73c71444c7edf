#include "OnStand.h"
#include "engine/animation/Animator.h"
#include "engine/graphics/MeshRenderer.h"
#include "game/common/exchange/messages/HangarBrokerMessages.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/features/hangar/showcase/CurrentSoldierWeapon.h"
#include "game/features/hangar/showcase/SoldierModelRecovery.h"
#include "game/features/hangar/showcase/VehiclePreloader.h"
#include "game/features/soldier/WeaponKit.h"
#include "game/state/catalogue/units/HangarVehiclePrefab.h"
#include "platform/Build.h"
#include "platform/Device.h"

using namespace engine;
using namespace testing;
using namespace Novaru::Global::Messages;

TEST_F(OnStand, EverySoldierIsArmedPaintedAndPosedFromHisFirstFrame) {
    Open();
    Shop::TryGetVehicle(5)->Upgrades().OwnedCamouflages().emplace_back(3, 1);
    Shop::TryGetVehicle(5)->Upgrades().SetCamouflageId(3);
    const auto& loads = Heard<HangarUnitGeometryLoadedMessage>();
    for (int unitId = 12; unitId >= 1; --unitId) {
        VehicleShop::Instance->SelectVehicle(unitId);
        Run(.1);
        ASSERT_TRUE(Root().GetBelow<Animator>()) << "the stand is never empty";
        EXPECT_EQ(Status(), fmt::format("showcase: unit={} weapon=1 pattern={} yaw=-6.0 modules=0,0,0,0,0", unitId,
                                        unitId == 5 ? 3 : 0));
        EXPECT_EQ(loads.back().HangarUnitId, unitId);
        const glm::vec3 grip = Root().GetBelow<WeaponKit>()->LeftHandTarget()->WorldPosition();
        EXPECT_LT(glm::distance(Model(unitId).Below("leftHand")->WorldPosition(), grip), .02f) << unitId;
    }
    RunFrames(2);
    EXPECT_EQ(Root().GetAllBelow<Animator>(Inactive::Too).size(), 1u);
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(OnStand, HeFidgetsWithPlantedFeetAndBothHandsOnEachWeapon) {
    Play("menu");
    const SceneObject& model = Model(1);
    const auto at = [&](std::string_view joint) { return model.Below(joint)->WorldPosition(); };
    const glm::vec3 leftFoot = at("leftFoot"), rightFoot = at("rightFoot");
    Animator& animator = *model.GetBelow<Animator>();
    std::vector<double> starts;
    float footSlip = 0, handGap = 0;
    for (int frame = 0, wasAtEase = true; frame < 4000; ++frame) {
        HangarWeaponsHolder::Instance->SetActiveWeaponById(frame % 8 + 1);
        RunFrames();
        const bool isAtEase = animator.CurrentState().shortHash == NameHash("AtEase");
        if (std::exchange(wasAtEase, isAtEase) && !isAtEase) starts.push_back(Time().scaled);
        footSlip =
            std::max({footSlip, glm::distance(at("leftFoot"), leftFoot), glm::distance(at("rightFoot"), rightFoot)});
        handGap = std::max({handGap, glm::distance(at("leftHand"), at("leftHandTarget")),
                            glm::distance(at("rightHand"), at("rightHandTarget"))});
    }
    EXPECT_LT(footSlip, .01f);
    EXPECT_LT(handGap, .03f);
    ASSERT_GE(starts.size(), 6u);
    for (std::size_t i = 1; i < starts.size(); ++i) EXPECT_NEAR(starts[i] - starts[i - 1], 9, 3.05);
}

TEST_F(OnStand, ALoadThatIsGivenUpLeavesNothingAndTheNextOneSucceeds) {
    Play("menu");
    const auto isEmpty = [] {
        return Model(1).Children().empty() && !Switcher(1).IsLoading() && !Switcher(1).IsGeometryLoaded();
    };
    const std::function<void()> interruptions[] = {[] { Model(1).SetActive(false); },
                                                   [] { Switcher(1).StopLoading(); }};
    for (const auto& interrupt : interruptions) {
        Model(1).SetActive(true);
        const Task<> reload = Switcher(1).ForceReload();
        EXPECT_TRUE(Switcher(1).IsLoading());
        interrupt();
        Run(.2);
        EXPECT_TRUE(isEmpty());
        EXPECT_EQ(Root().Children().size(), 12u);
    }
    Switcher(1).LoadGeometry();
    EXPECT_THAT(Status(), HasSubstr("unit=1 weapon=1"));

    Task<> reload = Switcher(1).ForceReload();
    while (!reload.IsOver()) {
        SoldierModelRecovery::CleanUpAllSoldierClones();
        RunFrames();
    }
    EXPECT_THAT(Status(), HasSubstr("unit=1 weapon=1"));
    EXPECT_EQ(Model(1).Children().size(), 1u);
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(OnStand, AnAnnouncedUnitGetsTheStandInAndAMissingTemplateIsNamed) {
    SetInCatalogue(2, "comingSoon", true);
    Open();
    Take("--click btnVehicle_2");
    EXPECT_EQ(Model(2).GetBelow<Outfit>()->Material()->Name(), "ComingSoon");
    EXPECT_THAT(errors, IsEmpty());

    Model(3).SetName("3_Soldier_Nobody");
    VehicleShop::ForcedShowVehicle(3);
    Run(.2);
    EXPECT_THAT(errors, ElementsAre(HasSubstr("Marrowgate/HangarVehicles/3_Soldier_Nobody")));
    EXPECT_FALSE(Switcher(3).IsLoading() || Switcher(3).IsGeometryLoaded());
}

TEST_F(OnStand, EachCheckRemovesItsKindOfStrayCopy) {
    Play("menu");
    auto& recovery = Get<SoldierModelRecovery>();
    const std::pair<std::function<void()>, std::string> cases[] = {
        {[] { HangarVehiclesHolder::Instance->CleanupClonesForVehicle(1); }, "shown hidden nested"},
        {[] { HangarVehiclesHolder::Instance->CleanupClonesForVehicle(2); }, "hidden nested"},
        {SoldierModelRecovery::CleanUpSoldierClones, "hidden nested"},
        {SoldierModelRecovery::CleanUpAllSoldierClones, "nested"},
        {SoldierModelRecovery::CleanupAllSoldierClones, "nested"},
        {[&] { Await(recovery.CheckForClonesInSceneAndRecover()); }, ""}};
    for (const auto& [check, survivors] : cases) {
        const std::pair<const char*, engine::Ref<SceneObject>> copies[] = {
            {"shown", &Root().AddChild("2_Soldier_Scout(Clone)")},
            {"hidden", &Root().AddChild("other(Clone)")},
            {"nested", &Model(1).AddChild("part(Clone)")}};
        copies[1].second->SetActive(false);
        check();
        RunFrames();
        std::vector<std::string_view> left;
        for (const auto& [name, copy] : copies)
            if (copy) left.emplace_back(name), copy->DestroyNow();
        EXPECT_EQ(Join(left, " "), survivors);
        EXPECT_THAT(Status(), HasSubstr("unit=1 weapon=1"));
    }
}

TEST_F(OnStand, AnEmptyStandIsFilledAgainOnlyAfterACopyWasFound) {
    Play("menu");
    auto& recovery = Get<SoldierModelRecovery>();
    const std::function<Task<>()> checks[] = {[&] { return recovery.CheckForClonesAndRecover({}); },
                                              [&] { return recovery.CheckForClonesInSceneAndRecover(); }};
    for (const auto& check : checks) {
        SoldierModelRecovery::DeactivateAllSoldiers();
        Await(check());
        EXPECT_THAT(Stand(), IsEmpty());
        Root().AddChild("1_Soldier_Ranger(Clone)");
        Await(check());
        EXPECT_THAT(Stand(), ElementsAre(1));
    }
    SoldierModelRecovery::DeactivateAllSoldiers();
    SoldierModelRecovery::EnsureAtLeastOneSoldierActive();
    recovery.HandlePackPurchase({2});
    Run(.1);
    EXPECT_THAT(Stand(), ElementsAre(1, 2));
}

TEST_F(OnStand, AnIphonesFirstHangarGivesALostWeaponBack) {
    Play("hangar");
    platform::Build().target = platform::Target::IOS;
    Until("menu");
    EXPECT_THAT(log, Contains("[HangarController] First launch weapon initialization completed"));
    for (const char* click : {"--click btnShopWindow", "--click btnBack"}) {
        HangarWeaponsHolder::Instance->DeactivateWeapon();
        Take(click);
        EXPECT_THAT(Status(), HasSubstr("unit=1 weapon=1")) << click;
    }
    EXPECT_FALSE(VehicleShop::NeedsWeaponRestore());
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(OnStand, TheWaitsForAWeaponThatNeverComesEnd) {
    Play("menu");
    HangarWeaponsHolder::Instance->DeactivateWeapon();
    auto& weapon = Get<CurrentSoldierWeapon>();
    Await(weapon.WaitForWeaponReadyAsync(Model(1).Get<HangarSoldier>(), {}), 3);
    EXPECT_THAT(errors, ElementsAre(HasSubstr("Оружие не готово")));
    Await(weapon.WaitForWeaponFullyLoaded(Model(1).Get<HangarSoldier>(), {}), 6.1);
    EXPECT_THAT(log, Contains("[HangarController] Weapon loading timeout"));
    Await(CurrentSoldierWeapon::InitHangarAndGiveWeaponAsync(4));
    EXPECT_THAT(Status(), HasSubstr("unit=1 weapon=4"));
}

TEST_F(OnStand, WithLittleMemoryHeKeepsHisWeaponWhenTheShopCloses) {
    Play("options");
    platform::Device().memoryMB = 2048;
    Take("--until menu --click btnShopWindow --click btnBack");
    EXPECT_THAT(Status(), HasSubstr("unit=1 weapon=1"));
}

TEST_F(OnStand, ASoldierWhoIsLoadedLaterGetsTheCubemap) {
    Open();
    Take("--click btnVehicle_3");
    EXPECT_TRUE(Model(3).Below<MeshRenderer>("leftHand").Material()->FindTexture("_Cube").image);
}

TEST_F(OnStand, AModelsBodyIsItsChildOfThatNameOrElseItsMesh) {
    Play("menu");
    const HangarVehicle& vehicle = *Model(1).Get<HangarVehicle>();
    EXPECT_FALSE(vehicle.Body() || vehicle.BodyMesh());
    const SceneObject& mesh =
        Model(1).Load("Mesh: MeshRenderer model=props/crate, HangarVehiclePrefab longestMesh=self");
    EXPECT_EQ(vehicle.BodyMesh(), mesh.Get<HangarVehiclePrefab>()->LongestMesh()->Mesh());
    const SceneObject& body = Model(1).Load("Body");
    EXPECT_EQ(vehicle.Body(), &body);
    EXPECT_FALSE(vehicle.BodyRenderer());
}

TEST_F(OnStand, TheNewYearHatOutlastsTheChecks) {
    server.Visit([](backend::World& world) { world.options.Edit("DiscountOfferItems").Set("isNewYear", true); });
    Open();
    Take("--click btnVehicle_12");
    Await(Get<SoldierModelRecovery>().CheckForClonesInSceneAndRecover());
    EXPECT_TRUE(Model(12).Below("headgear/MrG_NY_cap"));
}

TEST_F(OnStand, TheShowcaseHidesAndComesBackAndPreloadsStayOutOfSight) {
    Play("menu");
    for (const auto& [isDisplay, height] : {std::pair{false, -1000.f}, {true, .1f}}) {
        Get<Novaru::Exchange::IMessageBrokerHangar>().Publish(ChangeDisplayHangarUnitsMessage{isDisplay});
        EXPECT_EQ(Model(1).WorldPosition(), glm::vec3(0, height, 0));
    }
    auto& preloader = Get<VehiclePreloader>();
    for (int unitId : {12, 99, 3}) preloader.PreloadNextVehicle_Async(unitId);
    for (int unitId : {1, 99}) preloader.PreloadPreviousVehicle_Async(unitId);
    RunFrames(3);
    for (int unitId = 1; unitId <= 12; ++unitId) EXPECT_EQ(preloader.IsVehiclePreloaded(unitId), unitId == 4) << unitId;
    EXPECT_EQ(scenes.FindAll<Animator>().size(), 1u);
}
