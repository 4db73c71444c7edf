#include "game/features/hangar/tutorial/EnterNickName.h"

#include "engine/interface/controls/TouchItem.h"
#include "game/ui/pages/GUIPager.h"
#include "support/NewPlayer.h"

using namespace testing;
using backend::Fault;
using Novaru::Global::Messages::ChangeNick;

namespace {
constexpr auto REJECT = "/player/rejectNickName", CHANGE = "/player/changeNickName";

struct NamePage : Test, NewPlayer {
    NamePage() : NewPlayer(Tutorials::enterName) {}

    /// Only a failed rejection leaves the name's step open.
    void Open() {
        server.Script(REJECT, Fault::Refuse(Novaru::Http::Error::INTERNAL_INVALID_NICKNAME));
        Take("--until menu").RunUntil([this] { return server.Count("/player/log") > 0; });
        server.ClearScript();
        GUIPager::SetActivePage(EnterNickName::PAGE);
    }
};
}  // namespace

TEST_F(NamePage, IsPutOffWithoutAskingAndTheFirstNameStaysFree) {
    const auto& outcomes = Heard<ChangeNick>();
    Take("--until menu --wait 1");
    ASSERT_EQ(outcomes.size(), 1u);
    EXPECT_EQ(outcomes[0].ChangeNicknameActionType, ChangeNick::ActionType::NicknameRejected);
    EXPECT_TRUE(Profile().nickRejected && !Profile().nickEntered);
    EXPECT_EQ(Profile().TutorialIndex(), int(Tutorials::goToBattle));

    Profile().nickRejected = false;
    GUIPager::SetActivePage(EnterNickName::PAGE);
    Take("--click btnEnterNickLater");
    EXPECT_TRUE(Profile().nickRejected) << "a second rejection is answered like the first";
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
}

TEST_F(NamePage, ARejectedNameFromAnEarlierRunClosesTheStep) {
    server.Configure(engine::Json::Parse(R"({"newProfile": {"NickRejected": true}})"));
    Take("--until menu --wait 1");
    EXPECT_EQ(std::pair(server.Count(REJECT), Profile().TutorialIndex()), std::pair(0, int(Tutorials::goToBattle)));
}

TEST_F(NamePage, AFailedRejectionIsReportedAndTheMenuWorks) {
    Open();
    EXPECT_EQ(Profile().TutorialIndex(), int(Tutorials::enterName));
    EXPECT_EQ(server.Count("/player/log"), 1);
    GUIPager::ToMainMenu();
    EXPECT_THAT(Take("--click btnSettings").Read(), Contains("page: Settings"));
    const auto& sounds = Heard<Novaru::Global::Messages::PlaySoundMessage>();
    Take("--wait 10");
    EXPECT_EQ(Profile().TutorialIndex(), int(Tutorials::goToBattle)) << "it was sent again";
    EXPECT_THAT(sounds, IsEmpty()) << "nobody has clicked";
}

TEST_F(NamePage, ARejectionThatFailedIsSentAgainAfterTheBattle) {
    server.Script(REJECT, Fault::Refuse(Novaru::Http::Error::INTERNAL_INVALID_NICKNAME));
    Take("--until menu --click btnToBattle --until battle");
    server.ClearScript();
    Take("--click btnBattleSettings --click btnExitToHangar --until results --wait 1");
    EXPECT_EQ(Profile().TutorialIndex(), int(Tutorials::goToBattle));
}

TEST_F(NamePage, SendsFourteenLettersOnceAndStaysOpenAfterARefusal) {
    Open();
    const auto& outcomes = Heard<ChangeNick>();
    EXPECT_THAT(Read(), Contains("text: What shall we call you, soldier?"));
    Take("--click btnSubmitNick --click okButton");
    EXPECT_EQ(GUIPager::ActivePageName(), EnterNickName::PAGE);

    Take("--click playerName --type AbcdefghijKlmnopqrst");
    const int changes = server.Count(CHANGE), rejections = server.Count(REJECT);
    for (const char* button : {"btnSubmitNick", "btnSubmitNick", "btnEnterNickLater"})
        Find(button).Get<ui::TouchItem>()->Click();
    Take("--wait 1");
    RunUntil([&] { return !outcomes.empty(); });
    EXPECT_EQ(std::pair(server.Count(CHANGE), server.Count(REJECT)), std::pair(changes + 1, rejections));
    EXPECT_EQ(outcomes[0].NewNickname, "AbcdefghijKlmn");
    EXPECT_EQ(Profile().TutorialIndex(), int(Tutorials::goToBattle));
    EXPECT_EQ(GUIPager::ActivePageName(), "MainMenu");
}
