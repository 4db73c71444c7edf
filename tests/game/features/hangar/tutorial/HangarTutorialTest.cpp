#include "backend/World.h"
#include "engine/graphics/Screen.h"
#include "engine/interface/Ui.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ShopMessages.h"
#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/exchange/messages/TutorialMessages.h"
#include "game/features/battle/tutorial/BattleTutorial.h"
#include "game/features/hangar/menu/RightPanel.h"
#include "game/features/hangar/terms/AcceptBox.h"
#include "game/features/hangar/tutorial/PanelBtnsSwitcher.h"
#include "game/features/hangar/tutorial/TutorialsController.h"
#include "game/features/hangar/tutorial/steps/SelectPatternTutorial.h"
#include "game/features/hangar/tutorial/steps/VehicleSteps.h"
#include "game/ui/pages/GUIPager.h"
#include "support/NewPlayer.h"

using namespace testing;
using namespace Novaru::Global::Messages;
using backend::Fault;
using engine::Json;
using Novaru::Http::Error;

namespace {
struct Guided : NewPlayer {
    using NewPlayer::NewPlayer;

    void Configure(std::string_view json) { server.Configure(Json::Parse(json)); }

    /// The names of the buttons that the tips of the visible arrows touch.
    std::vector<std::string> PointedAt() {
        Run(.6);
        std::vector<std::string> names;
        for (const TutorialArrow* arrow : scenes.FindAll<TutorialArrow>()) {
            if (!arrow->Owner().Child("pointer")->IsActiveInScene()) continue;
            const ui::TouchItem* hit = Get<ui::Interface>().Find(arrow->Owner().WorldPosition());
            names.push_back(hit ? hit->Name() : "nothing");
            const ui::Rect button = ui::RectOf(*arrow->Button());
            EXPECT_FALSE(button.Holds(ui::RectOf(*arrow->Owner().Below("face")).Middle())) << "it covers its button";
        }
        return names;
    }

    void FollowArrowTo(const std::string& button) {
        ASSERT_THAT(PointedAt(), ElementsAre(button));
        Take("--click " + button);
    }

    /// On the account; the client does not know it yet.
    void Set(const char* member, const Json& value) {
        server.Visit([&, playerId = Profile().profileId](backend::World& world) {
            backend::Account account = world.accounts.FindById(playerId).value();
            account.profile.Set(member, value);
            world.accounts.Store(account);
        });
    }

    /// Leaves a battle early, with this much experience on his account, and closes its results.
    void GoThroughBattle(int experience) {
        if (GUIPager::ActivePageName() == "MapSelection") Take("--click scnb_Marrowgate_1 --click btnToBattle");
        Take("--until battle");
        Set("Experience", experience);
        Take("--click btnBattleSettings --click btnExitToHangar --until results --click btnOkMain --wait 2");
    }

    void TakeLevelAward() {
        ASSERT_EQ(GUIPager::ActivePageName(), "LevelUpAward");
        EXPECT_THAT(PointedAt(), IsEmpty());
        Take("--click btnTakeLevelUpAward --click btnTakeLevelUpAward --click btnTakeLevelUpAward --wait 1");
    }

    template <class... Steps> void AddSteps() {
        (TutorialsController::InstantiateTutorial<Steps>(TutorialsController::Instance->Owner()), ...);
        RunFrames(2);
    }
};

int Said(const std::vector<VoiceRequiredMessage>& voices, VoiceEventKey line) {
    return int(std::ranges::count(voices, int(line), &VoiceRequiredMessage::VoiceEventId));
}
}  // namespace

TEST(HangarTutorial, TheArrowsLeadThroughABattleAModuleAndAPattern) {
    constexpr int LEVEL_2 = 500, LEVEL_3 = 1000;
    Guided player(Tutorials::enterName);
    const auto& voices = player.Heard<VoiceRequiredMessage>();
    const auto& modules = player.Heard<TutorialModuleBoughtMessage>();
    const auto& patterns = player.Heard<TutorialCamouflageBoughtMessage>();
    player.Take("--until menu --wait 2");
    EXPECT_THAT(player.Read(), Contains("text: You are ready for a real fight. Off to battle!"));
    EXPECT_FALSE(RightPanel::Instance->Owner().IsActive());
    player.FollowArrowTo("btnToBattle");
    player.GoThroughBattle(LEVEL_2);
    EXPECT_EQ(Said(voices, VoiceEventKey::VehicleUpgradeLesson), 0) << "the guide waits for the award";
    player.TakeLevelAward();

    player.FollowArrowTo("btnArmory");
    player.FollowArrowTo("btnBuy");
    EXPECT_THAT(player.PointedAt(), IsEmpty()) << "while the module is on its way";
    player.Run(11);
    player.FollowArrowTo("btnBack");
    player.FollowArrowTo("btnToBattle");
    player.GoThroughBattle(LEVEL_3);
    player.TakeLevelAward();

    EXPECT_FALSE(player.scenes.Find("lblVehicleName")) << "the arrow lies there";
    player.FollowArrowTo("btnPattern");
    player.FollowArrowTo("btnRent");
    player.FollowArrowTo("btnBack");
    EXPECT_TRUE(player.scenes.Find("lblVehicleName"));
    player.FollowArrowTo("btnToBattle");
    player.GoThroughBattle(LEVEL_3);
    player.Take("--click btnReceiveRegularBonus --until menu");  // the calendar opens with the third battle

    EXPECT_THAT(player.Read(), Contains(HasSubstr("Daily tasks, the wheel and the chat")));
    player.FollowArrowTo("btnPullPanel");
    EXPECT_THAT(player.PointedAt(), IsEmpty());
    EXPECT_EQ(player.Account()["TutorialIndex"], int(Tutorials::buyVehicle));
    EXPECT_EQ(std::pair(modules.size(), patterns.size()), std::pair(1uz, 1uz));
    using enum VoiceEventKey;
    for (const VoiceEventKey line : {GoToBattleLesson, VehicleUpgradeLesson, BuyCamouflageLesson})
        EXPECT_EQ(Said(voices, line), 1) << int(line);
    EXPECT_THAT(player.errors, IsEmpty());
}

TEST(HangarTutorial, APurchaseOfAnotherAccountFinishesNothing) {
    Guided player(Tutorials::vehicleUpgrade);
    player.Until("options");
    *Tutorial::RecentlyFinishedTutorialIndex = int(Tutorials::vehicleUpgrade);
    player.Take("--until menu --click btnArmory");
    EXPECT_THAT(player.PointedAt(), ElementsAre("btnBuy"));
}

TEST(HangarTutorial, AnArrowStaysAtItsButtonWhenTheWindowChanges) {
    Guided player(Tutorials::goToBattle);
    player.Take("--until menu");
    for (const glm::ivec2& size : {glm::ivec2(1024, 768), {2560, 1080}, {720, 1280}}) {
        engine::Screen::Current().SetSize(size);
        EXPECT_THAT(player.PointedAt(), ElementsAre("btnToBattle")) << size.x;
    }
}

TEST(HangarTutorial, SkippingEndsAllStepsForGood) {
    const TempFolder device;
    {
        Guided player(Tutorials::goToBattle, device.path);
        player.Take("--until menu --wait 1");
        const int saves = player.server.Count("/player/save");
        player.Take("--click btnSkipTutorials");
        EXPECT_EQ(player.server.Count("/player/save"), saves + 1);
        EXPECT_THAT(player.PointedAt(), IsEmpty());
        EXPECT_FALSE(TutorialsController::Instance || player.scenes.Find("btnSkipTutorials"));
        EXPECT_TRUE(RightPanel::Instance->Owner().IsActive());
    }
    Guided again(Tutorials::goToBattle, device.path);
    again.Take("--until menu");
    EXPECT_FALSE(TutorialsController::Instance || again.scenes.Find("btnSkipTutorials"));
}

TEST(HangarTutorial, TheLastTipAwaitsAlsoAPlayerWhoHasAccomplishedEveryTutorial) {
    const TempFolder device;
    {
        Guided player(Tutorials::vehicleUpgrade, device.path);
        player.Take("--until menu");
        Json accomplished = Json::Object();
        for (const Tutorials each : engine::ValuesOf<Tutorials>()) accomplished.Set(engine::ToText(each), true);
        player.Set("CompletedTutorials", accomplished);
    }
    Guided again(Tutorials::vehicleUpgrade, device.path);
    again.Take("--until menu");
    again.FollowArrowTo("btnPullPanel");
    EXPECT_THAT(again.PointedAt(), IsEmpty());
}

TEST(HangarTutorial, NothingIsLeftToSkipAfterTheLastTip) {
    Guided player(Tutorials::buyVehicle);
    player.Take("--until menu --wait 1");
    EXPECT_FALSE(player.scenes.Find("btnSkipTutorials"));
}

TEST(HangarTutorial, SkippingRightAfterAPurchaseGivesTheSidePanelBack) {
    for (const auto& [lesson, purchase] :
         {std::pair(Tutorials::vehicleUpgrade, "--click btnArmory --click btnBuy --wait 11"),
          {Tutorials::buyCamouflage, "--click btnPattern --click btnRent --wait 1"}}) {
        Guided player(lesson);
        player.Take(fmt::format("--until menu {} --click btnBack --wait 1", purchase));
        EXPECT_THAT(player.PointedAt(), ElementsAre("btnToBattle"));
        EXPECT_FALSE(RightPanel::Instance->Owner().IsActive());
        player.Take("--click btnSkipTutorials");
        EXPECT_TRUE(RightPanel::Instance->Owner().IsActive());
    }
}

TEST(HangarTutorial, TheGuideWaitsForAQueuedWindow) {
    Guided player(Tutorials::goToBattle);
    const auto& voices = player.Heard<VoiceRequiredMessage>();
    player.Take("--until menu");
    GUIPager::EnqueuePage("Settings");
    player.Run(2);
    EXPECT_THAT(player.PointedAt(), IsEmpty());
    EXPECT_EQ(Said(voices, VoiceEventKey::GoToBattleLesson), 0);
    player.Take("--click btnBack --wait 1 --click btnSettings --click btnBack --wait 1");
    EXPECT_EQ(Said(voices, VoiceEventKey::GoToBattleLesson), 1);
}

TEST(HangarTutorial, NoStepShowsForAPurchaseThatCannotBeMade) {
    for (const auto& [silver, hasTile, isShown] :
         {std::tuple(5000, true, true), {1, true, false}, {5000, false, false}}) {
        Guided player(Tutorials::buyCamouflage);
        player.Configure(fmt::format(R"({{"newProfile": {{"Silver": {}}}}})", silver));
        player.Take("--until menu").Find("btnPattern").SetActive(hasTile);
        player.Take("--click btnSettings --click btnBack");
        EXPECT_EQ(bool(player.scenes.Find("tutorialMessage_3")), isShown) << silver << hasTile;
    }
}

TEST(HangarTutorial, AcceptingTheTermsStartsTheTutorialBattle) {
    Guided player;
    player.Play("hangar");
    player.Profile().SetIsEULAaccepted(false);
    player.Take("--until menu --timeout 20 --wait 2");
    player.server.Script("/player/save", Fault::Refuse(Error::PLAYER_EULA_NOT_ACCEPTED).Times(1));
    player.Profile().SaveToServer();
    player.RunUntil(AcceptBox::IsShown, 10);
    player.Take("--click acceptButton --until battle --timeout 20");
    EXPECT_TRUE(BattleTutorial::Instance);
}

TEST(HangarTutorial, WithoutATutorialMapTheMenuWorks) {
    Guided player;
    player.Configure(R"({"options": {"Maps": [{"mapId": 701, "mapLevel": 1, "isEnabled": true}]}})");
    EXPECT_THAT(player.Take("--until menu --click btnSettings").Read(), Contains("page: Settings"));
    EXPECT_EQ(player.Logged("Tutorial map not selected"), 1);
}

TEST(HangarTutorial, TheControllersSwitchesLeaveTutorialsOut) {
    for (const auto& [switches, index] : {std::pair("isBattleTutorialOn=false", 1),
                                          {"isHangarTutorialOn=false", 0},
                                          {"isBattleTutorialOn=false isHangarTutorialOn=false", 6}}) {
        Guided player;
        player.Until("options").Load(fmt::format("tutorials: TutorialsController {}", switches));
        player.Profile().SetIsEULAaccepted(false);
        player.Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(AfterHangarInitMessage{});
        player.RunFrames(2);
        EXPECT_EQ(player.Profile().TutorialIndex(), index) << switches;
        EXPECT_EQ(bool(TutorialsController::Instance), index == 1) << switches;
    }
}

// ---- the steps that the controller does not create

TEST(HangarTutorial, TheUnitStepsLeadToTheFirstAffordableSoldier) {
    Guided player(Tutorials::buyVehicle);
    player.Configure(R"({"newProfile": {"Experience": 2400, "LastLevelUpAward": 30}, "sale": {"flash": false}})");
    player.Take("--until menu");
    player.AddSteps<GoToVehicleShopTutorial, SelectVehicleTutorial, BuyVehicleTutorial,
                    GoToBattleAfterBuyingVehicleTutorial>();
    EXPECT_THAT(player.Read(), Contains(HasSubstr("another soldier")));
    player.FollowArrowTo("btnShopWindow");
    player.FollowArrowTo("btnVehicle_2");
    player.Run(1);
    player.Take("--click btnBuy --wait 1");
    EXPECT_EQ(player.Profile().TutorialIndex(), 6);
    player.Take("--click btnBack");
    EXPECT_THAT(player.PointedAt(), ElementsAre("btnToBattle"));
}

TEST(HangarTutorial, ACurrencyInWhichNoSoldierIsSoldIsTooDear) {
    Guided player(Tutorials::buyVehicle);
    player.Configure(R"({"newProfile": {"Gold": 9999, "Silver": 1}})");
    player.server.Visit([](backend::World& world) {
        for (Json& unit : world.options.Edit("TanksData").Edit("tanks").EditItems())
            unit.Edit("price").Set("currency", "Silver");
    });
    player.Take("--until menu");
    player.AddSteps<GoToVehicleShopTutorial>();
    EXPECT_THAT(player.PointedAt(), IsEmpty());
    EXPECT_THAT(player.errors, IsEmpty());
}

TEST(HangarTutorial, TheCellArrowLeadsAwayFromAPatternThatCannotBeBought) {
    Guided player(Tutorials::buyCamouflage);
    player.Take("--until menu");
    player.AddSteps<SelectPatternTutorial>();
    player.Take("--click btnPattern --click btnBodykit_7");
    const engine::SceneObject* cell = player.Find("SelectPatternTutorial").GetBelow<TutorialArrow>()->Button();
    EXPECT_EQ(player.PointedAt().size(), 1u);
    EXPECT_EQ(cell->Name(), "btnBodykit_1") << "the cheapest one for silver";
    player.Take("--click " + cell->Name());
    EXPECT_THAT(player.PointedAt(), ElementsAre("btnRent"));
}

TEST(PanelBtnsSwitcher, LeavesOneButtonAndLetsItShineThrough) {
    Stage stage;
    auto& panel = stage.Show(R"(panel: PanelBtnsSwitcher hangarBtnsList=shop,battle hangarFieldsList=money
  shop: TouchItem, UIButton uiItem=self
    depthMask active=false
  battle: TouchItem, UIButton uiItem=self
    depthMask active=false
  money: UIField
    depthmask active=false)");
    stage.RunFrames();
    PanelBtnsSwitcher::SetActiveJustThisBtn("battle", true);
    PanelBtnsSwitcher::SetFieldVisibleThruBlackLayer("money", true);
    for (const std::string name : {"shop", "battle"}) {
        EXPECT_EQ(panel.Below<ui::TouchItem>(name).IsEnabled(), name == "battle");
        EXPECT_EQ(panel.Child(name + "/depthMask")->IsActive(), name == "battle");
    }
    EXPECT_TRUE(panel.Child("money/depthmask")->IsActive());
    EXPECT_THROW(PanelBtnsSwitcher::SetActiveBtn("bank", true), std::out_of_range);
}
