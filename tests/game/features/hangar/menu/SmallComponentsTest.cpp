#include "game/features/hangar/menu/WaitingWindow.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/project/ProjectData.h"
#include "support/Game.h"
#include "support/Places.h"

using Novaru::Core::Enums::GameMode;

/// Notes what it is told.
struct Greeter : engine::Component {
    void Greet() { calls += "hello;"; }
    std::string calls;
};
COMPONENT(Greeter, Greet);

namespace {

TEST(SendMessageToChildren, CallsThoseOfItsOwnObjectAtEachEnabling) {
    Stage stage;
    auto& object = stage.Load("a: SendMessageToChildren methodName=Greet, Greeter\n  b: Greeter");
    object.SetActive(false);
    object.SetActive(true);
    EXPECT_EQ(object.Get<Greeter>()->calls, "hello;hello;");
    EXPECT_EQ(object.Below<Greeter>("b").calls, "");
    EXPECT_THAT(stage.errors, testing::IsEmpty());
}

TEST(WaitingWindow, TheFirstIsTheInstanceAndOneWithoutAnOverlayNeverOpens) {
    Stage stage;
    auto& first = *stage.Load("first: WaitingWindow\n  wrapper active=false").Get<WaitingWindow>();
    auto& second = stage.Add<WaitingWindow>();
    EXPECT_EQ(WaitingWindow::Instance.Get(), &first);
    first.WindowWaiting(true);
    second.WindowWaiting(true);
    EXPECT_EQ(std::pair(first.IsWindowOpen(), second.IsWindowOpen()), std::pair(true, false));
}

TEST(GameModeObjectsSwitcher, ShowsAndFadesWhatBelongsToTheMode) {
    Game game;
    game.Until("options").Get<ProfileInfo>().accomplishedTutorials[Tutorials::battleTutorial] = true;
    auto& project = game.Get<Novaru::ProjectLayer::ProjectData>();
    project.SetMode(GameMode::Deathmatch);
    auto& object = game.Load(R"(switcher: GameModeObjectsSwitcher
  + objects gameMode=Deathmatch objects=alone
  + objects gameMode=Team objects=own,enemy
  + alphaObjects gameMode=Team sprites=alone alpha=0.5
  alone: Sprite
  own
  enemy)");
    const auto state = [&] {
        return fmt::format("{} {}", ShownBelow(object), object.Below<ui::Sprite>("alone").Color().a);
    };
    game.RunFrames();
    EXPECT_EQ(state(), "alone 1");
    project.SetMode(GameMode::Team);
    EXPECT_EQ(state(), "own enemy 0.5");
}

TEST(OffersCategorySelector, GlidesToTheTabThatWasChosenLastAndHidesWithoutTabs) {
    Stage stage;
    auto& page = stage.Show(R"(page
  tabs: ToggleGroup index=0
    a at=100,0: Tab
    b at=300,0: Tab
    c at=700,0: Tab
  marker: OffersCategorySelector offersTabButtons=tabs)");
    auto& marker = *page.Below("marker");
    auto& tabs = page.Below<ui::ToggleGroup>("tabs");
    stage.Run(1.1);
    EXPECT_THAT(marker, LiesAt(100, 0));
    tabs.SetIndex(2);
    stage.Run(.5);
    EXPECT_THAT(marker, LiesAt(400, 0));
    tabs.SetIndex(1);
    stage.Run(1.1);
    EXPECT_THAT(marker, LiesAt(300, 0));

    tabs.SetIndex(0);
    page.SetActive(false);
    for (auto* name : {"a", "b", "c"}) page.Below(name)->SetActive(false);
    page.SetActive(true);
    EXPECT_EQ(marker.Scale(), glm::vec3(0));
}

}  // namespace
