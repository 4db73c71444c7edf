#include "game/features/hangar/lobby/HangarPage.h"

#include "InHangar.h"
#include "game/common/exchange/messages/HangarMessages.h"
#include "game/common/exchange/messages/ProfileMessages.h"

using namespace Novaru::Global::Messages;

/// Notes what it is told.
struct NotingPage : HangarPage {
    void Create() override { calls += "create "; }
    void Destroy() override { calls += "destroy "; }
    void Init() override { calls += "init "; }
    void Show() override { calls += "show "; }
    void Hide() override { calls += "hide "; }
    void ProfileChanged() override { calls += "profile "; }
    static std::string Calls() { return std::exchange(calls, ""); }
    static inline std::string calls;
};
COMPONENT(NotingPage);

using HangarPages = InHangar;

TEST_F(HangarPages, WaitForTheHangarAndCatchUpWithTheProfile) {
    engine::SceneObject& page = Play("hangar").Load("page: NotingPage\n  wrapper active=false");
    engine::SceneObject& wrapper = *page.Child("wrapper");
    wrapper.SetActive(true);
    EXPECT_EQ(NotingPage::Calls(), "create ");
    Until("menu");
    Publish<AfterHangarInitMessage>();
    EXPECT_EQ(NotingPage::Calls(), "init profile show ");

    const auto hideAndShow = [&](bool reloadsMeanwhile) {
        wrapper.SetActive(false);
        if (reloadsMeanwhile) Publish<ProfileInfoLoadedFromServerMessage>();
        wrapper.SetActive(true);
        return NotingPage::Calls();
    };
    EXPECT_EQ(hideAndShow(true), "hide profile show ");
    Publish<ProfileInfoLoadedFromServerMessage>();
    EXPECT_EQ(hideAndShow(false), "hide show ");
    page.DestroyNow();
    EXPECT_THAT(NotingPage::Calls(), testing::EndsWith("destroy "));
}

TEST_F(HangarPages, ALateOneStartsByItselfAndOneWithoutAWrapperStaysInvisible) {
    Play("menu").Load("late: NotingPage\n  Wrapper");
    RunFrames();
    EXPECT_EQ(NotingPage::Calls(), "create init profile show ");

    const auto* bare = Load("bare: NotingPage").Get<NotingPage>();
    RunFrames();
    EXPECT_EQ(NotingPage::Calls(), "create init profile ");
    EXPECT_FALSE(bare->IsVisible());
    EXPECT_EQ(Logged("Wrapper must be set for proper work! bare"), 1);
}
