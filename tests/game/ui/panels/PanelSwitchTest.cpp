/*
 * Pages through four panels by buttons, swipes and calls, and checks the title, the reported
 * changes and the objects a panel hides while it is open. The fixture builds a page with two
 * pagers, where one panel of the first affects the second. Changes are collected as position and
 * key in one string, so their order and number are checked together. Positions count just the
 * panels that are not hidden.
 */
#include "game/ui/panels/PanelSwitch.h"

#include "game/common/exchange/messages/SoundMessages.h"
#include "game/common/localization/LocalizationLanguage.h"
#include "game/common/localization/Localizer.h"
#include "game/state/catalogue/rewards/IWeeklyAwardsInfo.h"
#include "support/Game.h"

namespace {
using namespace Novaru::Core::Prices::Common;

/// Only the clans win something.
class GoldForClans : public engine::Service, public IWeeklyAwardsInfo {
    // An area without an award yields nullopt, which lets the tests tell the clans panel from the
    // others by the coin's picture.
    std::optional<Price> FirstAward(NV::Models::WeeklyAwardsArea area) const override {
        return area == NV::Models::WeeklyAwardsArea::Clans ? std::optional(Price(5, PriceCurrency::Gold))
                                                           : std::nullopt;
    }
};

/// A pager of four panels, which starts at the second.
struct PanelSwitchTest : testing::Test {
    PanelSwitchTest() {
        game.RunUntil([] { return Localizer::Instance->Loaded(); });
        // The frames let the pager open its initial panel before the listener is added, so that
        // opening does not appear in changes.
        game.RunFrames();
        pager.OnPanelChanged.Add(engine::On(
            [this](int position, const std::string& key) { changes += fmt::format("{}{} ", position, key); }));
    }
    static engine::SceneObject& ShowPage(Game& game) {
        // The binding comes before the scene, so the awards are there when the pagers are created.
        game.services.Bind<GoldForClans, IWeeklyAwardsInfo>();
        return game.Show(R"(
page
  pager: Gallery/Pager initialPanelIndex=1 sprMoney=coin
    + panels key=world localeLabelKey=Scout
    + panels key=country localeLabelKey=Sniper hideOnOpen=flag
    + panels key=region plainLabel=North hideAdvancedPanelsOnOpen=other
    + panels key=clans plainLabel=South
  other at=0,200: Gallery/Pager advancedPanel.panel=rich
    + panels key=kills plainLabel=Kills
    rich
  coin: Sprite image=silver
  flag)");
    }
    const std::string& Title() const { return page.Below<ui::TextMesh>("pager/title").Text(); }
    bool IsEnabled(std::string_view button) const { return page.Below<ui::Button>(button).IsEnabled(); }

    // The order of these members matters: page is built from game and pager is taken from page,
    // and members are initialised in the order of their declaration.
    Game game;
    engine::SceneObject& page = ShowPage(game);
    PanelSwitch& pager = page.Below<PanelSwitch>("pager");
    std::string changes;
};
}  // namespace

TEST_F(PanelSwitchTest, PagesAndHidesWhatThePanelNames) {
    auto& sounds = game.Heard<Novaru::Global::Messages::PlaySoundMessage>();
    EXPECT_EQ(Title(), "Sniper");
    // The country panel names the flag in hideOnOpen, so it is hidden from the start and returns
    // when the panel closes.
    EXPECT_FALSE(page.Below("flag")->IsActive());
    game.Tap(*page.Below("buttonNext"));
    EXPECT_EQ(Title(), "North");
    EXPECT_TRUE(page.Below("flag")->IsActive());
    // The region panel closes the advanced panel of the other pager, whose own title appears in
    // its place. Leaving region turns this round again.
    EXPECT_TRUE(page.Below("other/title")->IsActive() && !page.Below("rich")->IsActive());
    EXPECT_EQ(page.Below<ui::Sprite>("coin").ImageName(), "silver");

    game.Tap(*page.Below("buttonNext"));
    // The pager is already at its last panel, so this tap changes nothing: three taps give two
    // changes and two sounds.
    game.Tap(*page.Below("buttonNext"));
    EXPECT_EQ(Title(), "South");
    EXPECT_TRUE(!page.Below("other/title")->IsActive() && page.Below("rich")->IsActive());
    EXPECT_EQ(page.Below<ui::Sprite>("coin").ImageName(), "gold");
    EXPECT_EQ(changes, "2region 3clans ");
    EXPECT_EQ(sounds.size(), 2u);
}

TEST_F(PanelSwitchTest, FollowsEachSwipe) {
    // A swipe to the left goes forward and one to the right goes back. A swipe of no length is
    // ignored.
    for (float by : {-100.f, -100.f, 100.f, 0.f}) game.Swipe(pager.Owner(), {by, 0});
    EXPECT_EQ(changes, "2region 3clans 2region ");
}

TEST_F(PanelSwitchTest, LeavesHiddenPanelsOut) {
    pager.Hide("world");
    // A hidden panel cannot be opened. With world gone, country is the first panel, so there is no
    // way back.
    pager.SwitchTo("world");
    EXPECT_EQ(pager.CurrentPanel()->key, "country");
    EXPECT_FALSE(IsEnabled("buttonPrevious/button"));
    pager.SwitchTo("clans");
    // Hiding the open panel moves to the one before it: clans gives way to region and region to
    // country. The repeated clans is ignored, and after country none is left.
    for (const char* key : {"clans", "clans", "region", "country"}) pager.Hide(key);
    EXPECT_EQ(changes, "2clans 1region 0country ");
    EXPECT_FALSE(pager.CurrentPanel());
    EXPECT_FALSE(IsEnabled("buttonPrevious/button") || IsEnabled("buttonNext/button"));
    EXPECT_TRUE(page.Below("flag")->IsActive());
}

TEST_F(PanelSwitchTest, KeepsAPlainTitleInAnotherLanguage) {
    pager.SetLabelForKey("world", "Earth");
    // A label set for a panel that is not open leaves the visible title alone.
    EXPECT_EQ(Title(), "Sniper");
    pager.SetLabelForKey("country", "Norway");
    Localizer::Instance->SetLanguage(Localizer::LocalizationLanguage::Russian);
    // Gives the new language time to load; the plain title has to outlast the change.
    game.Run(1);
    EXPECT_EQ(Title(), "Norway");
    pager.SetSecondLabelForKey("country", "Norway");
    // Setting the second label brings back the localized title, now in the new language.
    EXPECT_EQ(Title(), Localizer::Instance->GetText("Sniper"));
}
