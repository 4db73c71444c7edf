#include "game/features/hangar/lobby/UserInfoPanel.h"

#include "InHangar.h"
#include "game/features/hangar/lobby/ActionBoxes.h"
#include "game/ui/indicators/ProgressBar.h"

namespace {
struct UserInfo : InHangar {
    void SetUp() override { Play("menu").Run(1); }
    void SetSilver(int amount) { Profile().ApplyProfileChanges(engine::Json::Object({{"Silver", amount}})); }
    std::string SilverAfter(int frames) {
        RunFrames(frames);
        return Text("lblSilver");
    }
};
}  // namespace

TEST_F(UserInfo, MoneyCountsInWholeStepsFor62Frames) {
    SetSilver(2000);
    EXPECT_EQ(SilverAfter(1), "5,000");
    EXPECT_EQ(SilverAfter(1), "4,950");
    EXPECT_EQ(SilverAfter(59), "2,050");
    EXPECT_EQ(SilverAfter(1), "2,000");

    SetSilver(2030);
    EXPECT_EQ(SilverAfter(61), "2,000");
    EXPECT_EQ(SilverAfter(1), "2,030");
}

TEST_F(UserInfo, ASecondChangeCountsFromTheFirstTargetEvenOutOfSight) {
    SetSilver(11000);
    RunFrames(10);
    SetSilver(11600);
    EXPECT_EQ(SilverAfter(2), "11,010");
    Hangar().UserInfo().Owner().SetActive(false);
    EXPECT_EQ(SilverAfter(60), "11,600");
}

TEST_F(UserInfo, TheBarAndTheDoubleExperienceFollowTheProfile) {
    Profile().SetExperience(Profile().NextExperience());
    Profile().ApplyProfileChanges(
        engine::Json::Object({{"Experience", (Profile().PrevExperience() + Profile().NextExperience()) / 2}}));
    EXPECT_EQ(Text("lblUserLevel"), "2");
    EXPECT_NEAR(Hangar().Owner().Below<ProgressBar>("userLevelBar").Percentage(), 0.5, 0.02);

    for (int unitId : {1, 2}) {
        Profile().doubleExpVehicles = {unitId};
        GUIPager::SetActivePage("QuitGame");
        GUIPager::Back();
        EXPECT_EQ(Hangar().Owner().Below("doubleExpWrapper")->IsActive(), unitId == 1);
    }
}

TEST_F(UserInfo, EachActionHasItsBoxAndTheLastOneWithAPriceIsRemembered) {
    std::string shown;
    for (ActionBoxType type : engine::ValuesOf<ActionBoxType>()) {
        Hangar().SetActionBoxType(type);
        for (const engine::SceneObject* box : Hangar().Owner().Below("actionBoxes")->Children())
            if (box->IsActive()) shown += box->Name();
        shown += ",";
    }
    EXPECT_EQ(shown,
              ",buyingBox,installBox,installedBox,deliverBox,inaccessibleBox,rentBox,rentingBox,rentedBox,"
              "saleBuyingBox,saleRentBox,,recieveFreeTankBox,comingSoonBox,,");
    EXPECT_EQ(HangarController::CurrentActionBox->Name(), "saleRentBox");
}
