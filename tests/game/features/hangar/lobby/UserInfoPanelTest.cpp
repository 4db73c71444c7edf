#include "game/features/hangar/lobby/UserInfoPanel.h"

#include "InHangar.h"
#include "engine/text/Strings.h"
#include "game/features/hangar/lobby/ActionBoxes.h"
#include "game/ui/indicators/ProgressBar.h"

namespace {
struct UserInfo : InHangar {
    void SetUp() override { Play("menu").Run(1); }
    void SetSilver(int amount) { Profile().ApplyProfileChanges(engine::Json::Object({{"Silver", amount}})); }
    int SilverAfter(double seconds) {
        Run(seconds);
        return std::stoi(engine::Replace(Text("lblSilver"), ",", ""));
    }
};
}  // namespace

TEST_F(UserInfo, MoneyCountsForLessThanASecondEvenOutOfSight) {
    SetSilver(2000);
    const int half = SilverAfter(.2);
    EXPECT_GT(half, 2000);
    EXPECT_LT(half, 4000);
    EXPECT_EQ(SilverAfter(.65), 2000);

    SetSilver(11000);
    SilverAfter(.2);
    SetSilver(11600);
    EXPECT_GE(SilverAfter(.05), 11000) << "a second change counts from the first one's target";
    Hangar().UserInfo().Owner().SetActive(false);
    EXPECT_EQ(SilverAfter(.9), 11600);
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
