/*
 * Checks elements that change their look by state: a common wrapper for sprites, a helper with
 * numbered states, entries chosen by flags, and a background picked by type. Most cases apply
 * several states in a row to one scene, so they also show what a state leaves behind from the one
 * before. The last test counts messages instead.
 */
#include "game/common/exchange/messages/PageMessages.h"
#include "game/ui/elements/ActivationScripts.h"
#include "game/ui/elements/BackgroundChanger.h"
#include "game/ui/elements/ConditionHelper.h"
#include "game/ui/elements/StateVisualizer.h"
#include "support/Game.h"
#include "support/Places.h"

TEST(InterfaceElement, GivesOnlyASlicedSpriteASize) {
    Stage stage;
    auto& page = stage.Show("page\n  plate: Sprite image=plate16\n  icon: Sprite image=gold");
    auto plate = MiscToolsCommon::GetSceneObjectInterfaceElement(*page.Below("plate"));
    auto icon = MiscToolsCommon::GetSceneObjectInterfaceElement(*page.Below("icon"));
    plate->SetSize({200, 100, 5});
    // Depth is not stored: the 5 passed in comes back as 1.
    EXPECT_EQ(plate->GetSize(), glm::vec3(200, 100, 1));
    // A sprite that cannot be sized answers 1 in all directions and logs the message once.
    EXPECT_EQ(icon->GetSize(), glm::vec3(1));
    EXPECT_EQ(stage.Logged("Unsupported Sprite Type!"), 1);
    // For a sprite the text is its image name, and an empty text leaves the image as it was.
    icon->SetText("");
    EXPECT_EQ(icon->GetText(), "gold");
}

TEST(ConditionHelper, AppliesWhatAStateEnables) {
    Stage stage;
    auto& marker = stage.Show(R"(
marker: ConditionHelper
  + states description=friend
    + elementsArray element=icon stateData.textEnabled=true stateData.text=squad stateData.color=own
  + states
    + elementsArray element=name stateData.textEnabled=true stateData.text=Enemy stateData.colorEnabled=true stateData.color=enemy
    + elementsArray element=pin stateData.localPositionEnabled=true stateData.localPosition=0,30,0
  icon: Sprite image=aim color=soft
  name: Text
  pin)");
    auto& helper = *marker.Get<InterfaceExtensions::ConditionHelper>();
    helper.SetState(0);
    EXPECT_EQ(helper.StateString(), "friend");
    EXPECT_EQ(marker.Below<ui::Sprite>("icon").ImageName(), "squad");
    // State 0 names a colour but does not set colorEnabled, so the sprite keeps soft.
    EXPECT_EQ(marker.Below<ui::Sprite>("icon").Color(), ui::Color("soft"));
    // There are just the states 0 and 1, so 2 and -1 are ignored and state 1 stays. It has no
    // description, which is why its index serves as its string.
    for (int state : {1, 2, -1}) helper.SetState(state);
    EXPECT_EQ(helper.StateString(), "1");
    EXPECT_EQ(marker.Below<ui::TextMesh>("name").Text(), "Enemy");
    EXPECT_EQ(marker.Below<ui::TextMesh>("name").Color(), ui::Color("enemy"));
    EXPECT_THAT(*marker.Below("pin"), LiesAt(0, 30));
}

TEST(StateVisualizer, ShowsTheEntriesWhoseFlagsAreAllSet) {
    // The values are separate bits, so Player(3) means Self and Online together.
    enum class Player { Self = 1, Online = 2, Vip = 4 };
    Stage stage;
    auto& row = stage.Load("row\n  online\n  both\n  crown\n  always active=false");
    // The crown belongs to an entry that matches Online and to one that needs Vip. With Vip unset
    // it ends up hidden. An entry without flags matches whatever the state is.
    const std::vector<VisualState<Player>> entries{{{Player::Online}, {row.Below("online"), row.Below("crown")}},
                                                   {{Player::Self, Player::Online}, {row.Below("both")}},
                                                   {{Player::Vip}, {row.Below("crown")}},
                                                   {{}, {row.Below("always")}}};
    StateVisualizer::SetState(Player(3), entries);
    EXPECT_EQ(ShownBelow(row), "online both always");
    // Online alone does not satisfy the entry that also needs Self, so what the previous state
    // showed there is hidden again.
    StateVisualizer::SetState(Player::Online, entries);
    EXPECT_EQ(ShownBelow(row), "online always");
}

TEST(BackgroundChanger, ShowsOneBackground) {
    using enum Novaru::Core::Enums::BgColorType;
    Stage stage;
    auto& cell = stage.Load(R"(
cell: BackgroundChanger
  + bgTypeList bgType=gold bgComponents=grey
  + bgTypeList bgType=gold bgComponents=yellow
  + bgTypeList bgType=silver bgComponents=grey
  + bgTypeList bgType=red
  yellow active=false
  grey active=false)");
    for (auto [type, shown] :
         {std::pair(silver, "grey"), {gold, "yellow"}, {none, "yellow"}, {red, ""}, {gold, "yellow"}}) {
        cell.Get<Novaru::BackgroundChanger>()->SetBg(type);
        EXPECT_EQ(ShownBelow(cell), shown);
    }
    // Just the listed type without a component is an error; the unlisted none passes silently.
    EXPECT_THAT(stage.errors, testing::ElementsAre("Can't turn on bg of type red on item cell"));
}

TEST(TouchableAreaChanger, AnnouncesComingAndGoing) {
    Game game;
    auto& heard = game.Heard<Novaru::Global::Messages::TouchableAreaChangedMessage>();
    game.Show("chat: TouchableAreaChanger").SetActive(false);
    // One message comes from showing the object and one from hiding it, so listening has to begin
    // before Show.
    EXPECT_EQ(heard.size(), 2u);
}
