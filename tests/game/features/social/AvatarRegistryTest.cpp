#include "engine/crypto/Base64.h"
#include "engine/interface/look/Pixels.h"
#include "game/features/social/Avatar.h"
#include "game/features/social/avatars/Registry.h"
#include "game/features/social/avatars/SpriteAvatar.h"
#include "platform/Build.h"
#include "support/FakePage.h"
#include "support/Game.h"

namespace {

using namespace SocialNetworks::Avatars;
using backend::Fault;
using engine::On;
using testing::ElementsAre;

constexpr std::uint32_t RED = 0xFF0000FF, BLUE = 0xFFFF0000;

/// A PNG whose upper half is red and whose lower half is blue.
std::string Portrait() {
    std::vector<std::uint32_t> colors(100 * 50, RED);
    colors.resize(100 * 100, BLUE);
    return ui::EncodePng({100, colors});
}

struct AvatarRegistry : testing::Test, Game {
    using enum Novaru::Social::SocialPlatform;

    void Serve(const std::string& uid) { server.Script("/networks/pictures/" + uid, Fault::Answer(Portrait())); }
    /// Notes the slot that answers, or -1 for a failure.
    void Ask(Novaru::Social::SocialPlatform platform, const std::string& uid) {
        Get<Registry>().GetAvatar(platform, uid, On([this](bool isLoaded, std::shared_ptr<const AvatarRecord> record) {
                                      answers.push_back(isLoaded ? record->Index() : -1);
                                  }));
    }
    void AwaitAnswers(std::size_t count) {
        RunUntil([&] { return answers.size() == count; });
    }
    std::vector<int> answers;
};

TEST_F(AvatarRegistry, DownloadsEachIdentityOnceAndFitsItToItsSlot) {
    Until("options");
    Serve("7");
    Ask(Vkontakte, "7");
    Ask(Vkontakte, "7");
    AwaitAnswers(2);
    Ask(Vkontakte, "7");
    EXPECT_THAT(answers, ElementsAre(0, 0, 0));
    EXPECT_EQ(server.Count("/billing/vk/avatar/7"), 1);
    const ui::Image& sprite = *Get<Registry>().Collection()[0];
    EXPECT_EQ(std::tuple(sprite.name, sprite.pixels.size(), sprite.pixels.front(), sprite.pixels.back()),
              std::tuple("1_1", 2500uz, RED, BLUE));
}

TEST_F(AvatarRegistry, AFailureIsToldAndTheNextRequestTakesANewSlot) {
    Until("options");
    server.Script("/networks/pictures/7", Fault::Answer("no picture").Times(1));
    Serve("7");
    server.Script("/billing/ok/avatar/8", Fault::Status(500));
    server.Script("/billing/ok/avatar/9", Fault::Answer("file:///etc/passwd"));
    for (const char* uid : {"7", "8", "9", "..", ""}) Ask(Odnoklassniki, uid);
    Ask(Apple, "7");
    Ask(Undefined, "7");
    AwaitAnswers(7);
    EXPECT_THAT(answers, testing::Each(-1));
    Ask(Odnoklassniki, "7");
    AwaitAnswers(8);
    EXPECT_EQ(answers.back(), 5);  // the two empty identities took none
}

TEST_F(AvatarRegistry, ASlowPictureHoldsUpNoOtherRequest) {
    Until("options");
    server.Script("/networks/pictures/7", Fault::Delay(20));
    Serve("8");
    Ask(Vkontakte, "7");
    RunUntil([&] { return server.Count("/networks/pictures/7") == 1; });
    Ask(Vkontakte, "8");
    RunUntil([&] { return !answers.empty(); }, 5);
    EXPECT_THAT(answers, ElementsAre(1));
}

TEST_F(AvatarRegistry, AnIdCannotLeadToAnotherPath) {
    Until("options");
    Ask(Mail, "../../../player/log?x");
    AwaitAnswers(1);
    EXPECT_EQ(server.Count("/player/log"), 0);
}

TEST_F(AvatarRegistry, RunsTwentyAtATimeWhateverTheViewsDoAndRefusesThe530th) {
    Until("options");
    const auto& sheduler = *Get<Registry>().Owner().Get<TasksSheduler>();
    for (int number = 0; number < 21; ++number)
        Get<Registry>().GetAvatar(Facebook, std::to_string(number), On([] { throw std::runtime_error("a bad view"); }));
    EXPECT_EQ(sheduler.ActiveTasks(), 20);
    Serve("7");
    Ask(Vkontakte, "7");
    AwaitAnswers(1);
    RunUntil([&] { return sheduler.ActiveTasks() == 0; });

    for (int slot = 22; slot < 529; ++slot) Get<Registry>().GetAvatar(Apple, "1", {});
    EXPECT_FALSE(Logged("Avatars atlas overload"));
    Ask(Vkontakte, "8");
    Ask(Vkontakte, "7");
    EXPECT_THAT(answers, ElementsAre(21, -1, 21));
    EXPECT_TRUE(Logged("Avatars atlas overload"));
}

TEST_F(AvatarRegistry, AViewShowsOnlyThePictureOfItsPresentPlayer) {
    Until("options");
    Serve("earlier");
    Serve("now");
    auto& view = Load("view: Common/Avatar");
    Avatar& avatar = *view.Get<Avatar>();
    avatar.Init({.Id = 5, .Social = {{Mail, "earlier"}}});
    avatar.DownloadAvatar();
    avatar.Init({.Id = 6, .Social = {{Mail, "now"}}});
    Ask(Mail, "earlier");
    AwaitAnswers(1);
    EXPECT_FALSE(view.Below("avatarTexture")->IsActive());

    auto& plain = Load("plain: SpriteAvatar platform=Mail uid=now");
    ui::ImagePointer picture;
    avatar.DownloadAvatar(0.5f, On([&](ui::ImagePointer loaded) { picture = std::move(loaded); }));
    RunUntil([&] { return picture != nullptr; });
    EXPECT_TRUE(view.Below("avatarTexture")->IsActive());
    EXPECT_FALSE(view.Below("unknownAvatarSprite")->IsActive());
    EXPECT_EQ(plain.Get<ui::Sprite>()->Image(), picture);

    avatar.Init({.Id = 6, .Social = {{Mail, "now"}}});
    EXPECT_TRUE(view.Below("avatarTexture")->IsActive()) << "a list that is filled anew does not blink";
    avatar.Init({.Id = 5, .Social = {{Mail, "earlier"}}});
    EXPECT_FALSE(view.Below("avatarTexture")->IsActive());
}

TEST_F(AvatarRegistry, TheFriendsListShowsTheirPictures) {
    Serve("7");
    server.Script("/statistics/friends",
                  Fault::Amend(R"({"stats":[{"id":2,"nickName":"Anna","score":5,"status":1,"vkontakte":"7"}]})"));
    Veteran().Take("--until menu --click btnLeaders --click btnNextArea --wait 2");
    EXPECT_EQ(Find("Player_2").Below("avatarTexture")->Get<ui::Sprite>()->ImageName(), "1_1");
    EXPECT_TRUE(Find("Player_2").Below("avatarTexture")->IsActive());
}

TEST_F(AvatarRegistry, InAWebBuildThePageFetchesThePicture) {
    auto& page = services.Bind<FakePage>();
    Until("options");
    platform::Build().target = platform::Target::Web;
    page.answers["downloadAvatar"] = "data:image/png;base64," + engine::EncodeBase64(Portrait());
    Ask(Vkontakte, "7");
    AwaitAnswers(1);
    page.answers.clear();
    Ask(Vkontakte, "8");
    AwaitAnswers(2);
    EXPECT_THAT(answers, ElementsAre(0, -1));
    EXPECT_EQ(server.Count("/networks/pictures/7"), 0);
}

}  // namespace
