#include "engine/interface/look/Image.h"
#include "engine/interface/look/Pixels.h"
#include "engine/network/Http.h"
#include "game/common/identity/SocialSettings.h"
#include "game/features/hangar/bank/IapManager.h"
#include "game/features/hangar/bank/purchases/IapPayment.h"
#include "game/features/social/ok/OkMobile.h"
#include "game/features/social/session/SocialNetworkGroup.h"
#include "game/features/social/vk/VK.h"
#include "game/features/social/vk/VKAuth.h"
#include "game/features/social/vk/VKLoadImageToWall.h"
#include "game/features/social/vk/VKRequests.h"
#include "game/features/social/vk/VkMessageHandler.h"
#include "game/features/social/vk/VkMobile.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/SocialAction.h"
#include "game/state/project/ProjectData.h"
#include "platform/Browser.h"
#include "platform/networks/StandInLogin.h"
#include "platform/networks/StandInVkPlugin.h"
#include "support/Fuzz.h"
#include "support/Game.h"

using namespace engine;
using backend::Fault;
using NV::VK::VK;
using testing::Contains;
using testing::ElementsAre;
using testing::StartsWith;

namespace {

const std::string VK_METHOD = "/networks/vk/method/", OK_METHOD = "/networks/ok/method/";

/// A veteran's phone, which is shown the main menu.
struct Phone : Game {
    explicit Phone(const Path& folder = {}) : Game(folder) {
        settings.LayOver(Json::Parse(R"({"browser": "", "device": {"locale": "ru-RU"}})"));
        Veteran();
    }
    template <class Service> Service& Network() { return *SocialSettings::Instance->Owner().Get<Service>(); }
    VkMobile& Vk() { return Network<VkMobile>(); }
    OkMobile& Ok() { return Network<OkMobile>(); }

    void Allow(const std::string& name) { Take("--click standInName --type " + name + " --click btnStandInAllow"); }
    void LogIn(ISocialService& service, const std::string& name = "Anna") {
        service.Login();
        Allow(name);
        RunUntil([&] { return SocialSettings::Platform() == service.Platform(); });
        Take("--wait 1 --until menu");
    }
    void SignInElsewhere(const std::string& network, const std::string& name) {
        const WebForm form{{"network", network}, {"name", name}, {"device", std::string(24, 'x')}};
        Await(SendWebRequest(HttpRequest::Post(server.Address() + "/networks/signIn", form)));
    }
    /// The player answers the network's dialog, if it has one.
    bool Share(ISocialService& service, const std::string& answer = "--wait 0") {
        std::vector<bool> results;
        service.Post("Won", ui::Image::FromPixels("shot", 8, std::vector<std::uint32_t>(64, 0xFF00FF00)),
                     On([&](bool isPosted) { results.push_back(isPosted); }));
        Take(answer);
        RunUntil([&] { return !results.empty(); });
        RunFrames(5);
        EXPECT_EQ(results.size(), 1u);
        return results[0];
    }
    std::optional<std::string> Posted(ISocialService& service, const std::string& file) {
        return ReadFile(DataFolder() / "server/networks/posts" / service.Uid() / file);
    }
    bool HasJoined() {
        return std::ranges::count(Get<ProfileInfo>().socialActivity, Novaru::Social::SocialAction::joined) > 0;
    }
};

struct PhoneNetworks : testing::Test, Phone {
    using Game::Run;
    PhoneNetworks() { Play("menu"); }
};

TEST_F(PhoneNetworks, VkLogsInAndJoinsTheGamesGroup) {
    SignInElsewhere("vk", "Boris");
    LogIn(Vk());
    ASSERT_TRUE(SocialSettings::PlatformVkontakte());
    EXPECT_EQ(Vk().Player()->Social->FirstName, "Anna");
    EXPECT_THAT(*Vk().GetFriendsAppUsersIds(), ElementsAre("1", Vk().Uid()));
    EXPECT_THAT(*VkMobile::FriendsToInvite->at(0).AvatarURL, StartsWith(server.Address()));
    EXPECT_EQ(Logged(VK::Token()->AccessToken), 0);
    ASSERT_EQ(Vk().AllSocialGroups()->size(), 2u);
    EXPECT_FALSE(HasJoined());

    std::string joined;
    Vk().GroupJoined.Add(On([&](const std::string& id) { joined = id; }));
    Vk().JoinGroup(Vk().AllSocialGroups()->at(0)->Info.Id);
    RunUntil([&] { return IsGamesGroup("vk", joined); });
    Vk().UpdateSocialActivity();
    RunUntil([&] { return HasJoined(); });
}

TEST_F(PhoneNetworks, TheDialogTakesTheFocusAndSaysWhyItRefusesAndCancellingVkIsALogout) {
    std::vector<bool> focus;
    int logouts = 0;
    onFocus.Add(On([&](bool hasFocus) { focus.push_back(hasFocus); }));
    Vk().LogoutSucceed.Add(On([&] { ++logouts; }));
    SignInElsewhere("vk", "Boris");
    Vk().Login();
    Allow("Boris");
    EXPECT_THAT(Read(), Contains("text: Это имя занято другим устройством."));
    Take("--click btnStandInCancel --wait 1 --until menu");
    EXPECT_THAT(focus, ElementsAre(false, true));
    EXPECT_EQ(logouts, 1);

    LogIn(Vk());
    Vk().Login();
    Take("--click btnStandInCancel --wait 1");
    EXPECT_EQ(logouts, 1) << "a second dialog does not end the login that stands";
}

TEST_F(PhoneNetworks, VkForgetsTheFriendsOfTheUserBeforeAndAsksAgainWhenItsTokenExpires) {
    LogIn(Vk());
    Get<platform::StandInVkPlugin>().ExpireToken();
    Allow("Vera");
    RunUntil([&] { return Vk().Uid() == "2"; });
    EXPECT_THAT(*Vk().GetFriendsAppUsersIds(), ElementsAre("1", "2"));

    std::vector<VKUser> friends;
    VK::GetInGameFriends(On([&](const VKUsers& users) { friends = users; }));
    RunUntil([&] { return !friends.empty(); });
    EXPECT_EQ(friends[0].FirstName, "Anna");
}

TEST_F(PhoneNetworks, VkListsEachFriendOnceWhenTheSameUserLogsInAgain) {
    SignInElsewhere("vk", "Boris");
    LogIn(Vk());
    int logins = 0;
    Vk().LoginSucceed.Add(On([&] { ++logins; }));
    Get<platform::StandInVkPlugin>().ExpireToken();
    Allow("Anna");
    RunUntil([&] { return logins > 0; });
    EXPECT_THAT(*Vk().GetFriendsAppUsersIds(), ElementsAre("1", Vk().Uid()));
    EXPECT_EQ(VkMobile::FriendsToInvite->size(), 1u);
}

TEST_F(PhoneNetworks, AVkPostEndsWithOneResultWhicheverStepFails) {
    LogIn(Vk());
    EXPECT_TRUE(Share(Vk()));
    EXPECT_THAT(*Posted(Vk(), "1.txt"), StartsWith("Won\n" + server.Address()));
    EXPECT_EQ(ui::DecodePicture(*Posted(Vk(), "1.jpg"))->width, 8);

    for (const std::string& step : {VK_METHOD + "photos.getWallUploadServer", std::string("/networks/vk/upload"),
                                    VK_METHOD + "photos.saveWallPhoto", VK_METHOD + "wall.post"})
        for (const Fault& fault :
             {Fault::Status(500), Fault::Answer(R"({"response": []})"), Fault::Answer(R"({"error": 1})")}) {
            server.Script(step, fault.Times(1));
            EXPECT_FALSE(Share(Vk())) << step;
        }
    server.Script(VK_METHOD + "wall.post", Fault::Delay(100));
    EXPECT_FALSE(Share(Vk()));
}

TEST_F(PhoneNetworks, VkPostsALevelWithItsStoredPictureOrNotAtAll) {
    LogIn(Vk());
    Get<GameData>().social.vkImagesLevels = Json::Parse(R"(["photo1_1"])");
    Vk().PostNewLevelToWall();
    Run(1);
    EXPECT_EQ(Logged("no VK picture"), 1);
    EXPECT_EQ(server.Count(VK_METHOD + "wall.post"), 0);

    Get<ProfileInfo>().SetExperience(0);
    Vk().PostNewLevelToWall();
    Run(1);
    ASSERT_EQ(server.Count(VK_METHOD + "wall.post"), 1);
    EXPECT_THAT(server.Received(VK_METHOD + "wall.post").back().body, testing::HasSubstr("photo1_1"));
}

TEST_F(PhoneNetworks, VkRequestsCheckTheirInputs) {
    EXPECT_THROW(VKRequestAccountGetAppPermissions().Execute(), std::runtime_error) << "there is no token";
    VK::GetProfileInfo();
    EXPECT_EQ(Logged("Can't load profile info."), 1);
    LogIn(Vk());

    EXPECT_THROW(VKRequestUsersByID().Execute(), std::invalid_argument);
    EXPECT_THROW(VKRequestSendInvite().Execute(), std::invalid_argument);
    EXPECT_THROW(VKRequestWallPost().Execute(), std::invalid_argument);
    EXPECT_TRUE(VKRequestGroupsJoin().Yield().IsOver());

    VKRequestGetFriends request;
    request.SetCount(6000);
    request.SetOffset(-1);
    request.AddField(VKUserField::photo_50).AddField(VKUserField::sex).AddField(VKUserField::sex).Execute();
    RunUntil([&] { return !request.IsExecuting(); });
    EXPECT_EQ(
        server.Received(VK_METHOD + "apps.getFriendsList").back().body,
        WebForm({{"extended", "1"}, {"type", "invite"}, {"count", "5000"}, {"offset", "0"}, {"fields", "photo_50,sex"}})
            .Encoded());
}

TEST_F(PhoneNetworks, OkLogsInPostsAndJoinsInTheBrowser) {
    SignInElsewhere("ok", "Boris");
    LogIn(Ok());
    EXPECT_THAT(*Ok().GetFriendsAppUsersIds(), ElementsAre("1"));
    EXPECT_EQ(server.Count(OK_METHOD + "sdk.reportStats"), 1);

    EXPECT_FALSE(Share(Ok(), "--click btnStandInCancel"));
    EXPECT_TRUE(Share(Ok(), "--click btnStandInAllow"));
    EXPECT_EQ(Posted(Ok(), "1.txt"), "Won");
    EXPECT_TRUE(Posted(Ok(), "1.jpg"));
    Ok().InviteFriend();
    Take("--click btnStandInCancel --wait 1 --click btnSettings");
    EXPECT_EQ(server.Count(OK_METHOD + "standIn.invite"), 0);

    std::string page;
    Get<platform::Browser>().onOpen.Add(On([&](const std::string& address) { page = address; }));
    Ok().JoinGroup("any");
    Await(SendWebRequest(HttpRequest::Post(page, {})));
    Ok().UpdateSocialActivity();
    RunUntil([&] { return HasJoined(); });
}

TEST_F(PhoneNetworks, OkReportsAPurchaseOnceAndRefreshesOnlyAnExpiredToken) {
    LogIn(Ok());
    LogIn(Vk());  // another visit of the hangar
    IapManager::Instance->OnPurchased.Raise(
        Novaru::SubCore::Iap::IapPayment({.receipt = R"({"json": "{\"orderId\": \"A7\"}"})"}));
    Run(1);
    EXPECT_EQ(server.Count(OK_METHOD + "sdk.reportPayment"), 1);
    EXPECT_EQ(Logged("trx_id = A7"), 1);

    const std::string token = platform::StandInLogin::Kept("ok")->token;
    EXPECT_EQ(Logged("RefreshAccessToken"), 0);
    SetNow(Now() + std::chrono::minutes(31));
    RunUntil([&] { return Logged("RefreshAccessToken success:True") > 0; }, 70);
    EXPECT_NE(platform::StandInLogin::Kept("ok")->token, token);

    SetNow(Now() + std::chrono::days(31));
    Run(61);
    Take("--click btnStandInCancel --wait 130");
    EXPECT_EQ(Logged("RefreshOAuth success:False"), 1) << "who closes the dialog is not asked every minute";
}

TEST_F(PhoneNetworks, OkWithoutThePermissionOpensOnlyTheDialogForALevel) {
    server.Script(OK_METHOD + "users.hasAppPermission", Fault::Answer("false"));
    LogIn(Ok());
    EXPECT_TRUE(Ok().AllSocialGroups()->empty());
    EXPECT_FALSE(Share(Ok()));
    Ok().InviteFriend();
    EXPECT_FALSE(platform::StandInDialog::Instance);

    Ok().PostNewLevelToWall();
    Take("--click btnStandInAllow --wait 1");
    EXPECT_THAT(*Posted(Ok(), "1.txt"), testing::HasSubstr("level/30.png"));
}

TEST_F(PhoneNetworks, VksOwnMessagesAreNotLoggedAndItsPromptShowsTheGamesButtons) {
    std::string heard;
    VkMessageHandler::Instance().AuthorizationFinished.Add(On([&](const std::string& text) { heard = text; }));
    VkMessageHandler::Instance().OnAuthorizationFinished("hush");
    EXPECT_EQ(heard, "hush");
    EXPECT_EQ(Logged("hush"), 0);

    auto& screen = Show(fmt::format("prompt: VKAuth\n  buttonsSets\n    {}\n      ours\n    Other\n      theirs",
                                    NameOf(Novaru::ProjectLayer::ProjectData::CurInterface())));
    VKAuth::Instance->EnableButtons(false);
    EXPECT_FALSE(screen.Below("ours")->IsActive());
    EXPECT_TRUE(screen.Below("theirs")->IsActive());
    EXPECT_FALSE(VKAuth::Instance->Button("Later"));
}

TEST_F(PhoneNetworks, InvitingAVkFriendEarnsFuelAndARefusalIsExplained) {
    SignInElsewhere("vk", "Boris");
    LogIn(Vk());
    Vk().InviteFriend();
    ASSERT_THAT(Read(), testing::IsSupersetOf({"page: VkFriendInvitation", "button: btnInviteFriend"}));

    server.Script(VK_METHOD + "apps.sendRequest", Fault::Status(200, R"({"error": {"error_code": 15}})").Times(1));
    Take("--click btnInviteFriend --wait 1 --click okButton");
    EXPECT_EQ(server.Count("/shop/fuelForInvite"), 0);

    server.Script("/shop/fuelForInvite", Fault::Drop().Times(1));
    Take("--click btnInviteFriend --wait 3 --click btnInviteFriend --wait 1 --click btnOk");
    EXPECT_EQ(server.Count("/shop/fuelForInvite"), 2) << "only the lost answer is asked for again";
    EXPECT_FALSE(Get<ProfileInfo>().isFuelForInviteAvailable);
    EXPECT_EQ(server.ProfileOf(1)["IsFuelForInviteAvailable"], false);
    EXPECT_THAT(Read(), Contains("page: MainMenu"));
}

TEST(KeptLogins, AreLinkedAndPaidOnceWhereverTheFirstRunBreaksOff) {
    for (const Fault& fault : {Fault::Status(503), Fault::Drop(), Fault()}) {
        const TempFolder folder;
        std::int64_t goldWithReward = 0;
        {
            Phone phone(folder.path);
            phone.Play("menu");
            const ProfileInfo& profile = phone.Get<ProfileInfo>();
            goldWithReward = profile.Gold() + profile.SocialActivationReward().value;
            phone.server.Script("/player/save", fault);
            phone.Vk().Login();
            phone.Allow("Anna");
            phone.RunUntil([&] { return phone.server.Received("/player/save").back().Field("vkontakte") == "1"; });
        }
        Phone phone(folder.path);
        phone.Play("menu");
        phone.Get<ProfileInfo>().SaveToServer();
        phone.Run(2);
        EXPECT_EQ(phone.Get<ProfileInfo>().profileId, 1);
        EXPECT_EQ(phone.Get<ProfileInfo>().Gold(), goldWithReward);
        EXPECT_EQ(phone.server.ProfileOf(1)["Gold"], goldWithReward);
    }
}

TEST(KeptLogins, AreTakenUpBeforeTheHangarOpensAndAHangingNetworkDoesNotHoldItUp) {
    const TempFolder folder;
    {
        Phone phone(folder.path);
        phone.Play("menu");
        phone.LogIn(phone.Vk());
        phone.LogIn(phone.Ok());
    }
    {
        Phone phone(folder.path);
        phone.Play("hangar");
        EXPECT_TRUE(phone.Vk().Player());
        EXPECT_TRUE(phone.Ok().Player());
    }
    Phone phone(folder.path);
    for (const std::string& path : {VK_METHOD + "users.get", OK_METHOD + "standIn.user"})
        phone.server.Script(path, Fault::Delay(1000));
    phone.Play("menu", 25);
    phone.RunUntil([&] { return !phone.Ok().IsLoggedIn() && phone.Logged("Can't load profile info.") == 1; }, 35);
    EXPECT_FALSE(SocialSettings::IsLoggedIn());
}

template <class... Requests> void ExpectOneOutcomeEach(const std::string& answer) {
    const auto read = [&]<class Request>(Request&& request) {
        int outcomes = 0;
        request.OnSuccess.Add(On([&] { ++outcomes; }));
        request.OnFailed.Add(On([&] { ++outcomes; }));
        request.ParseResponse(answer);
        EXPECT_EQ(outcomes, 1);
    };
    (read(Requests()), ...);
}

FUZZ(VkAnswers, Read,
     R"({"response":{"member":1,"post_id":7,"items":[{"id":1,"first_name":"A","last_name":"","sex":2}]}})",
     R"({"response":[{"id":"2","name":"G","screen_name":"g","is_member":0,"album_id":-14,"owner_id":1,"date":5,)"
     R"("sizes":[{"type":"x","url":"u","width":1,"height":1}]}]})",
     R"({"response":{"upload_url":"u","album_id":1,"user_id":1},"server":1,"hash":"h","photo":"[]"})") {
    ExpectOneOutcomeEach<VKRequestAccountGetAppPermissions, VKRequestGetFriends, VKRequestUsersByID,
                         VKRequestGroupsGetByID, VKRequestGroupsIsMember, VKRequestGroupsJoin, VKRequestSendInvite,
                         VKRequestWallPost, VKRequestPhotosGetWallUploadServer, VKRequestUploadFileToWall,
                         VKRequestPhotosSaveWallPhoto>(std::string(input));
}

}  // namespace
