#include "OnStand.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "game/features/hangar/shops/bodykits/DecalShop.h"
#include "game/features/hangar/showcase/camera/HangarCameraController.h"
#include "game/features/soldier/WeaponKit.h"
#include "game/ui/messagebox/MessageBox.h"

using namespace engine;
using namespace testing;
using namespace Novaru::MessageBox;
using Novaru::Core::UnitsData::Common::ModuleType;

namespace {
struct HangarCamera : OnStand {
    /// Moves fingers to the right by 20 units in each of so many frames, and returns how far the soldier has turned.
    float TurnUnder(const std::vector<glm::vec2>& fingers, int frames) {
        const float before = Yaw(Model(1));
        const auto report = [&](Touch::Phase phase, int frame) {
            for (int finger = 0; const glm::vec2& start : fingers)
                Input::Current().ReportFinger(finger++, phase,
                                              Screen::Current().ToPixels(start + glm::vec2(20 * frame, 0)));
            RunFrames();
        };
        for (int frame = 0; frame <= frames; ++frame) report(frame ? Touch::Phase::Held : Touch::Phase::Began, frame);
        const float turn = DeltaAngle(before, Yaw(Model(1)));
        report(Touch::Phase::Held, frames);  // a finger at rest stops him
        report(Touch::Phase::Ended, frames);
        return turn;
    }
};
}  // namespace

TEST_F(HangarCamera, OnlyOneFingerInTheFreeMiddleTurnsHim) {
    Open();
    EXPECT_NEAR(TurnUnder({{-300, 0}}, 15), -90, .1);
    EXPECT_EQ(TurnUnder({{-300, -300}}, 15), 0) << "on the row of cells";
    EXPECT_EQ(TurnUnder({{-300, 500}}, 5), 0) << "on the top panel";
    Screen::Current().SetSize({1280, 720});
    EXPECT_NEAR(TurnUnder({{-300, 0}}, 15), -90, .1) << "on a smaller screen";
    EXPECT_EQ(TurnUnder({{-300, 0}, {-300, 100}}, 15), 0) << "with two fingers";
    MessageBox::Show(MessageBoxType::Info, "news");
    EXPECT_EQ(TurnUnder({{-800, 0}}, 5), 0) << "behind a message";
    Take("--click okButton --click btnBack --click btnSettings");
    EXPECT_EQ(TurnUnder({{0, 0}}, 5), 0) << "behind the settings";
    Take("--click btnControls --click btnAdvancedInput");
    EXPECT_EQ(TurnUnder({{0, 0}}, 5), 0) << "behind a page of the settings";
}

TEST_F(HangarCamera, ADragTurnsTheSelectedSoldierWhoThenSpinsOut) {
    Open();
    Take("--click btnVehicle_2 --drag -100");
    const float released = Yaw(Model(2));
    EXPECT_GT(released, -6 + 30);
    Run(10);
    const float rest = Yaw(Model(2));
    EXPECT_GT(rest, released + 10);
    Run(1);
    EXPECT_NEAR(Yaw(Model(2)), rest, .05);
    EXPECT_NEAR(Yaw(Model(1)), -6, .01);
}

TEST_F(HangarCamera, ASoldierWhoIsInstalledByALateAnswerTurnsToo) {
    Open();
    server.Script("/shop/buyTank", backend::Fault::Delay(3));
    Take("--click btnVehicle_2");
    Tap("btnBuy");
    Tap("btnBack");
    RunUntil([] { return Shop::CurrentVehicleId() == 2; });
    Take("--wait 1 --drag -100");
    EXPECT_GT(Yaw(Model(2)), -6 + 30);
}

TEST_F(HangarCamera, TheWayBackToTheOrbitTakesTwoSecondsAndIsNotInterrupted) {
    Play("menu");
    HangarCameraController& controller = *HangarCameraController::Instance;
    const glm::vec3 orbit = controller.Owner().WorldPosition(), cam = controller.Cam().Position();
    controller.Owner().SetWorldPosition(orbit + glm::vec3(3, 0, 0));
    controller.Owner().SetWorldRotation(FromEuler({0, 20, -30}));
    controller.Cam().SetPosition(cam + glm::vec3(0, 0, -4));
    controller.SetState(controller.movingBackState);
    Run(1);
    GUIPager::SetActivePage("Settings");
    EXPECT_NEAR(controller.Owner().WorldPosition().x, orbit.x + 1.5, .1);
    Run(1.1);
    EXPECT_EQ(&controller.CurrentCamState(), &controller.idleWithoutControlState);
    EXPECT_NEAR(glm::distance(controller.Cam().Position(), cam), 0, .01);
    EXPECT_NEAR(controller.Owner().Up().y, 1, .001);
}

TEST_F(HangarCamera, TheWeaponShopShowsEachWeaponAloneInTheMiddleAndThenPutsEverythingBack) {
    Play("menu");
    UsePages({"DecalShop"});
    const Camera& camera = *Camera::Main();
    const glm::mat4 framing = camera.ToClip();
    GUIPager::SetActivePage("DecalShop");
    EXPECT_TRUE(scenes.Find("weaponLighting") && !scenes.Find("soldierLighting"));
    EXPECT_FALSE(Model(1).GetBelow<MeshRenderer>()->IsVisible());
    SceneObject& stand = HangarWeaponsHolder::Instance->WeaponStand();
    for (int weaponId = 1; weaponId <= 8; ++weaponId) {
        HangarWeaponsHolder::Instance->SetActiveWeaponById(weaponId);
        Extent seen;
        for (const MeshRenderer* part : stand.GetAllBelow<MeshRenderer>())
            for (const Mesh::Vertex& vertex : part->Mesh()->vertices)
                seen.Include(camera.WorldToScreen(part->Owner().ToWorld(vertex.position)));
        EXPECT_NEAR(seen.Center().x, 1040, 40) << weaponId;  // midway between the bars and the box
        EXPECT_THAT(seen.Size().x, testing::AllOf(Gt(350), Lt(960))) << weaponId;
    }
    const float yaw = Yaw(stand);
    Run(3);
    EXPECT_NEAR(Yaw(stand) - yaw, 51, 2);

    GUIPager::Back();
    EXPECT_TRUE(scenes.Find("soldierLighting") && !scenes.Find("weaponLighting"));
    EXPECT_EQ(camera.ToClip(), framing);
    EXPECT_TRUE(Model(1).Get<HangarSoldier>()->HoldsWeapon() && Model(1).GetBelow<MeshRenderer>()->IsVisible());
    Run(1);
    EXPECT_NEAR(Yaw(Model(1)), -6, .01);
}

TEST_F(HangarCamera, ASoldierWhoIsInstalledWhileTheWeaponShopIsOpenLeavesTheWeaponOnItsStand) {
    Open();
    server.Script("/shop/installTank", backend::Fault::Delay(3).Times(1));
    Take("--click btnVehicle_2");
    Tap("btnBuy");
    Take("--click btnBack");
    GUIPager::SetActivePage("DecalShop");
    DecalShop::Instance->SelectBodyKit(3);
    RunUntil([] { return Shop::CurrentVehicleId() == 2; });
    Run(1);
    const WeaponKit& weapon = *HangarWeaponsHolder::Instance->CurrentWeapon();
    EXPECT_TRUE(weapon.Id() == 3 && weapon.IsInShop() && weapon.Owner().IsActiveInScene());
    EXPECT_FALSE(Model(2).GetBelow<MeshRenderer>()->IsVisible());

    GUIPager::Back();
    EXPECT_TRUE(Model(2).Get<HangarSoldier>()->HoldsWeapon() && Model(2).GetBelow<MeshRenderer>()->IsVisible());
    EXPECT_EQ(Status(), "showcase: unit=2 weapon=1 pattern=0 yaw=-6.0 modules=0,0,0,0,0");
}

TEST_F(HangarCamera, AModuleIsApproachedInOneToThreeSecondsIfTheModelHasItsLookPoint) {
    Play("menu");
    HangarCameraController& controller = *HangarCameraController::Instance;
    controller.OnModuleClicked(ModuleType::Armor);
    EXPECT_EQ(&controller.CurrentCamState(), &controller.idleState);

    SceneObject& points =
        Model(1).Load("CamLookPoints: CameraLookPoints armor.lookPoint=point armor.pivot=point\n  point");
    SceneObject& point = *points.Child("point");
    for (const auto& [metres, degrees, seconds] : {std::tuple{2.f, 100.f, 2.5}, {2.f, 10.f, 1.}, {20.f, 0.f, 3.}}) {
        controller.Owner().SetPlace({});
        point.SetWorldPosition({0, 0, metres});
        point.SetWorldRotation(FromEuler({0, degrees, 0}));
        const double start = Time().scaled;
        controller.OnModuleClicked(ModuleType::Armor);
        RunUntil([&] { return &controller.CurrentCamState() == &controller.showingModuleState; }, 4);
        EXPECT_NEAR(Time().scaled - start, seconds, .07);
        EXPECT_NEAR(controller.Cam().Position().z, -point.Position().z, .01);
    }
}
