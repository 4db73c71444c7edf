/*
 * Runs the game inside a fake page of each of three social networks and checks login, payment,
 * invitations, wall posts and activity reports. Hosted prepares the page's answers, the prices and
 * the server's replies before the game starts. The service then calls the page, which records the
 * arguments under the method's name, and the page calls back through Send; the tests compare the
 * recorded calls and count the server requests that follow. The last test puts one arbitrary text
 * in place of the answers and the callback arguments.
 */
#include "engine/graphics/Screen.h"
#include "game/common/identity/AchievementsIds.h"
#include "game/features/hangar/achievements/Achievments.h"
#include "game/features/social/web/Odnoklassniki.h"
#include "game/features/social/web/VKManager.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/SocialAction.h"
#include "platform/Build.h"
#include "support/FakePage.h"
#include "support/Fuzz.h"
#include "support/Game.h"

namespace {

using backend::Fault;
using engine::Json;
using engine::On;
using Novaru::Social::SocialPlatform;
using testing::ElementsAre;
using testing::HasSubstr;

// The outer keys double as the platform names given to the page. The answers differ on purpose
// where the result must not: friends come as numbers, as text or mixed with the user's own id 7,
// and the login test expects 8 and 9 from all of them. Values that must stay out of the logs begin
// with HUSH, so one search finds them. The upload address of Odnoklassniki is an object in quotes
// without escapes, not valid JSON, and posting has to cope with it.
const std::map<std::string, std::map<std::string, std::string>> ANSWERS = {
    {"Vkontakte",
     {{"apps.get", R"({"response":{"items":[{"author_group":55}]}})"},
      {"users.get", R"({"response":[{"uid":7,"first_name":"Anna","last_name":"B","photo":"http://p/7"}]})"},
      {"friends.getAppUsers", R"({"response":[8,9]})"},
      {"groups.isMember", R"({"response":0})"},
      {"account.getAppPermissions", R"({"response":255})"},
      {"photos.getWallUploadServer", R"({"response":{"upload_url":"http:\\/\\/up"}})"},
      {"photos.saveWallPhoto", R"({"response":[{"owner_id":7,"id":3}]})"},
      {"wall.post", R"({"response":{"post_id":1}})"}}},
    {"Mail",
     {{"MMAPIWrapper.get_app_params", R"({"vid":"7","app_id":12,"sig":"HUSH","oid":"1"})"},
      {"MMAPIWrapper.get_profile_info", R"({"first_name":"Anna","pic_small":"https://p/7"})"},
      {"mailru.common.friends.getAppUsers", R"([{"uid":"8"},{"uid":"9"}])"},
      {"mailru.common.photos.get", R"([{"src":"https://portal/photo"}])"}}},
    {"Odnoklassniki",
     {{"OKAPIWrapper.get_app_params", R"({"logged_user_id":"7","session_key":"HUSH1","auth_sig":"HUSH2"})"},
      {"users.getCurrentUser", R"({"first_name":"Anna","pic_1":"https://p/7"})"},
      {"friends.getAppUsers", R"({"status":"ok","data":{"uids":["8","7",9]}})"},
      {"group.getUserGroupsByIds", R"({"data":[{"status":"UNKNOWN"}]})"},
      {"users.hasAppPermission", R"({"data":false})"},
      {"users.getInfo", R"({"status":"ok","data":[{"uid":"8"}]})"},
      {"photosV2.getUploadUrl", R"({"data":"{"upload_url":"http://up"}"})"}}}};

/// The game inside a network's page.
struct Hosted : Game {
    // The price is pasted into the settings as JSON, so it can be a plain number such as 15 or an
    // object with its own id, as the Mail test needs. The caller starts the game afterwards, with
    // Until or Play.
    explicit Hosted(const std::string& network, std::string_view price = "15") {
        page.platformName = network;
        page.urlVars = "viewer_id=7&api_id=12&auth_key=HUSH1&access_token=HUSH2";
        page.answers = ANSWERS.at(network);
        Veteran();
        // The doubled braces are fmt's way to write a single one; the only real placeholder is the
        // price.
        server.Configure(Json::Parse(fmt::format(
            R"({{"options":{{"SocialSettings":{{"prices":{{"lblOk":{}}},"vkImages":{{"achievements":{{"Killer":"1_2"}}}}}}}}}})",
            price)));
        settings.LayOver(Json::Parse(R"({"applicationPages":{"vk":"vk/","ok":"ok/","mailru":"mail/"}})"));
        server.Script("/shop/fuelForInvite", Fault::Answer(R"({"status":1})"));
    }
    static ISocialService& Network() { return SocialSettings::GetSocialService(); }
    /// How many requests to the path follow a call of the page.
    int RequestsAfter(const std::string& path, const std::string& method, const std::string& argument) {
        // Lets requests that are already under way go out, so that they are not counted as results
        // of this call.
        Run(1);
        // Set again for each call; otherwise a count of zero could just mean that no fuel was on
        // offer.
        Get<ProfileInfo>().isFuelForInviteAvailable = true;
        const auto before = server.Count(path);
        page.Send(method, argument);
        Run(1);
        return int(server.Count(path) - before);
    }
    void Post(const std::string& uploadPath, std::string uploadAnswer) {
        // The answer holds for one upload, so each Post brings its own. The picture is 16 pixels
        // wide and has 256, which makes it 16 high.
        server.Script(uploadPath, Fault::Answer(std::move(uploadAnswer)).Times(1));
        Network().Post("Look", ui::Image::FromPixels("shot", 16, std::vector<std::uint32_t>(256, 0xFF0000FF)), {});
        Run(1);
    }

    // Bound while the members are being built, so the constructor's body can already fill it in.
    FakePage& page = services.Bind<FakePage>();
};

TEST(WebHosts, EachLogsInThePagesUserAndLogsNoSecret) {
    using Fields = std::vector<std::pair<std::string, std::string>>;
    // The fields are compared in order. For Mail, "params" joins the page's parameters sorted by
    // name, with nothing between them and without sig: vid, app_id, sig and oid become
    // "app_id=12oid=1vid=7".
    const std::map<std::string, Fields> identities = {
        {"Vkontakte", {{"vkontakte", "7"}, {"api_id", "12"}, {"signature", "HUSH1"}}},
        {"Mail", {{"mailru", "7"}, {"signature", "HUSH"}, {"params", "app_id=12oid=1vid=7"}}},
        {"Odnoklassniki", {{"odnoklassniki", "7"}, {"session_key", "HUSH1"}, {"signature", "HUSH2"}}}};
    for (const auto& [network, identity] : identities) {
        SCOPED_TRACE(network);
        Hosted game(network);
        // Set before the game starts, so that the whole login runs as a debug build and the search
        // for secrets covers what such a build logs.
        platform::Build().isDebug = true;
        game.Until("options");
        game.RunUntil([] { return Hosted::Network().IsLoggedIn(); });
        const ISocialService& service = Hosted::Network();
        const auto fields = service.GetAuthParams();
        EXPECT_EQ(Fields(fields.begin(), fields.end()), identity);
        EXPECT_EQ(WebTools::GetPlatform(), SocialSettings::Platform());
        EXPECT_EQ(service.Player()->Social->FirstName, "Anna");
        // The Vkontakte answer gives this address with http, so the service must turn it into
        // https.
        EXPECT_EQ(service.AvatarUrl(), "https://p/7");
        EXPECT_THAT(*service.GetFriendsAppUsersIds(), ElementsAre("8", "9"));
        EXPECT_FALSE(game.Logged("HUSH"));
        // The page's console is a second way out for a secret, apart from the game's own log.
        EXPECT_THAT(Json::Array(game.page.calls["console.log"]).ToText(), testing::Not(HasSubstr("HUSH")));
    }
}

TEST(WebHosts, ASilentPageFailsTheLoginAfterThirtySeconds) {
    for (const auto& [network, answers] : ANSWERS) {
        Hosted game(network);
        game.page.answers.clear();
        game.Until("options");
        int failures = 0;
        Hosted::Network().LoginFail.Add(On([&] { ++failures; }));
        // One second past the limit, so the failure has come and must have come once. The session
        // still counts as settled, or the game would go on waiting for a page that does not
        // answer.
        game.Run(31);
        EXPECT_EQ(failures, 1) << network;
        EXPECT_FALSE(Hosted::Network().IsLoggedIn());
        EXPECT_TRUE(SocialSettings::Instance->AfterWebPlatformDefinedSent);
    }
}

TEST(WebHosts, OutsideAPageTheToolsAreNeutral) {
    Stage stage;
    EXPECT_EQ(WebTools::GetPlatform(), SocialPlatform::Undefined);
    EXPECT_EQ(WebTools::GetUrlVars(), "");
    // Without a page the request must still end, since the stage waits for it, but its callback
    // must not run.
    stage.Await(WebTools::Jsonp("http://a", "", On([] { ADD_FAILURE(); }), "done"));
    // The value is a quote and a backslash, and each gets a backslash of its own. The fields keep
    // the given order, b before a.
    EXPECT_EQ(Odnoklassniki::StringDictionaryToJSON({{"b", R"("\)"}, {"a", "1"}}), R"({"b":"\"\\","a":"1"})");
    // The limit is 20 characters, not bytes: this name has 9 + 1 + 10 and stays whole. The next
    // has 21 and is cut to 17 plus three dots, which makes 20 again.
    EXPECT_EQ((VKData{"", "Александр", "Иванов-Мир", ""}.FormatName()), "Александр Иванов-Мир");
    EXPECT_EQ((VKData{"", "Александр", "Иванов-Мира", ""}.FormatName()), "Александр Иванов-...");
}

TEST(WebHosts, VkPaysInvitesAndPosts) {
    Hosted game("Vkontakte");
    game.Play("menu");
    ISocialService& vk = Hosted::Network();
    EXPECT_EQ(vk.GetPriceStringById("lblOk"), "15 голосов");
    EXPECT_FALSE(vk.GetPriceById("nothing"));
    vk.ShowPayment("lblOk");
    EXPECT_EQ(game.page.Last("BuyMoney").ToText(), R"(["lblOk"])");
    // A cancelled order must save nothing, while GiveMoney changes the profile and leads to at
    // least one save.
    EXPECT_EQ(game.RequestsAfter("/player/save", "OnOrderCancelFail", ""), 0);
    EXPECT_GE(game.RequestsAfter("/player/save", "GiveMoney", "lblOk"), 1);

    engine::Screen::Current().SetFullScreen(true);
    vk.InviteFriend();
    // The invitation is a window of the page, so the game has to leave full screen for it.
    EXPECT_FALSE(engine::Screen::Current().IsFullScreen());
    EXPECT_EQ(game.page.Last("ShowInvite").ToText(), "[]");
    EXPECT_EQ(game.RequestsAfter("/shop/fuelForInvite", "FriendInviteCallback", ""), 1);

    // Status 1 is not enough: an upload answer with an empty photo counts as failed.
    game.Post("/upload/vk/wall", R"({"status":1,"photo":""})");
    EXPECT_TRUE(game.Logged("Error uploading photo"));
    game.Post("/upload/vk/wall", R"({"status":1,"server":4,"photo":"a\\b","hash":"h"})");
    // The parsed text is a, a backslash and b; the backslash is taken out before the photo is
    // saved.
    EXPECT_EQ(game.page.Last("photos.saveWallPhoto")[1]["photo"], Json("ab"));
    // The attachment is made of the owner 7 and the id 3 in the answer to saveWallPhoto, and the
    // link ends in the api_id 12 from the page's address.
    EXPECT_EQ(game.page.Last("wall.post")[1].ToText(), R"({"message":"Look vk/12","attachments":"photo7_3"})");
    vk.PostAchievement(AchievementsIds::Id::Killer, "Three");
    vk.PostAchievement(AchievementsIds::Id::Fans, "No picture");
    // Only Killer has a picture in the settings, so the call for Fans does not reach the page and
    // the last one is still that of Killer.
    EXPECT_EQ(game.page.Last("PostAchievementToWall").ToText(), R"(["1_2","Three vk/12"])");
}

TEST(WebHosts, VkReportsEachActivityOnce) {
    Hosted game("Vkontakte");
    game.server.Script("/player/socialActivity", Fault::Answer(R"({"status":1})"));
    game.Play("menu");
    Hosted::Network().UpdateSocialActivity();
    game.Run(1);
    // The answers prepared at the start show nothing new: no membership, and the same two friends
    // as at login.
    EXPECT_EQ(game.server.Count("/player/socialActivity"), 0);

    game.page.answers["groups.isMember"] = R"({"response":1})";
    // 262 is 256 + 4 + 2. The 255 of before has all the lower bits, so the bit of 256 is what
    // makes "bookmarked" true.
    game.page.answers["account.getAppPermissions"] = R"({"response":262})";
    game.page.answers["friends.getAppUsers"] = R"({"response":[8,9,10]})";
    Hosted::Network().UpdateSocialActivity();
    game.Run(5);
    // One request each for joining, the bookmark and the third friend. Nothing was shared, so that
    // stays false in the script for the page.
    EXPECT_EQ(game.server.Count("/player/socialActivity"), 3);
    // The group asked about is the author_group that apps.get named.
    EXPECT_EQ(game.page.Last("groups.isMember")[1]["group_id"], Json(55));
    EXPECT_EQ(game.page.scripts.back(),
              R"(updateSocialActivity({"shared":false,"invited":true,"joined":true,"bookmarked":true});)");
}

TEST(WebHosts, MailPaysInvitesAndPosts) {
    Hosted game("Mail", R"({"price":15,"id":"4"})");
    game.Play("menu");
    ISocialService& mail = Hosted::Network();
    // Logging out is not supported here and throws, so callers must not treat this service like
    // the others.
    EXPECT_THROW(mail.Logout(), std::logic_error);
    mail.ShowPayment("nothing");
    // An unknown price must stop the payment before the game is hidden, or the player would be
    // left without it.
    EXPECT_TRUE(game.page.Last("MMAPIWrapper.game_hide").IsNull());
    mail.ShowPayment("lblOk");
    // The argument is a single JSON text, not an object. Its service_id comes from the id in the
    // price.
    EXPECT_EQ(game.page.Last("MMAPIWrapper.payment")[0uz].AsString(),
              R"({"service_id":"4","service_name":"OK","mailiki_price":15})");
    EXPECT_EQ(game.RequestsAfter("/player/save", "PaymentCallback", "{}"), 0);
    EXPECT_GE(game.RequestsAfter("/player/save", "PaymentCallback", R"({"status":"success"})"), 1);

    mail.InviteFriend();
    // A closed window brings no fuel but must bring the game back into view; a list of invited
    // friends brings one request.
    EXPECT_EQ(game.RequestsAfter("/shop/fuelForInvite", "FriendInvitationCallback", R"({"status":"closed"})"), 0);
    EXPECT_FALSE(game.page.Last("MMAPIWrapper.game_show").IsNull());
    EXPECT_EQ(game.RequestsAfter("/shop/fuelForInvite", "FriendInvitationCallback", R"({"data":[8]})"), 1);

    // The first round reports opened, closed and then success, the second success twice. Only one
    // post may result: a success after closing is ignored, and a repeated one does not post again.
    for (const char* last : {"closed", "uploadSuccess"}) {
        game.Post("/upload/screenshot", R"({"status":1,"url":"http://game/shot"})");
        const Json upload = game.page.Last("mailru.common.photos.upload");
        for (const char* status : {"opened", last, "uploadSuccess"})
            game.page.Answer(upload[3], Json::Object({{"status", status}, {"pid", 5}}));
        game.Run(1);
    }
    ASSERT_EQ(game.page.calls["mailru.common.stream.post"].size(), 1);
    // The picture is the portal's own copy, from photos.get, not the address that the game's
    // server returned.
    EXPECT_EQ(game.page.Last("mailru.common.stream.post")[1].ToText(),
              R"({"title":"Quellstar","text":"Look mail/12","img_url":"https://portal/photo"})");
}

TEST(WebHosts, OkPaysInvitesAndPosts) {
    Hosted game("Odnoklassniki");
    game.server.Script("/player/socialActivity", Fault::Answer(R"({"status":1})"));
    game.Play("menu");
    auto& ok = dynamic_cast<Odnoklassniki&>(Hosted::Network());
    // An unknown id reads as a price of zero here.
    EXPECT_EQ(ok.GetPriceStringById("nothing"), "0 ОК");
    ok.ShowPayment("lblOk");
    EXPECT_EQ(game.page.Last("FAPI.UI.showPayment").ToText(), R"(["OK","","lblOk",15,null,null,"ok","true"])");
    // Both parts must fit: an "ok" for another method saves nothing.
    EXPECT_EQ(game.RequestsAfter("/player/save", "JSMethodCallback", R"({"method":"other","result":"ok"})"), 0);
    EXPECT_GE(game.RequestsAfter("/player/save", "JSMethodCallback", R"({"method":"showPayment","result":"ok"})"), 1);

    ok.InviteFriend();
    // The callback's name is taken from the call itself, since the page has to answer under the
    // name that it was given.
    const std::string inviteCallback = game.page.Last("inviteFriend")[1].AsString();
    EXPECT_EQ(game.RequestsAfter("/shop/fuelForInvite", inviteCallback, R"({"result":"cancel"})"), 0);
    EXPECT_EQ(game.RequestsAfter("/shop/fuelForInvite", inviteCallback, R"({"result":"ok"})"), 1);

    game.Post("/upload/ok/wall", R"({"status":1,"photos":{"a":{"token":"first"},"b":{"token":"last"}}})");
    EXPECT_EQ(game.page.Last("FAPI.UI.showPermissions")[0uz].AsString(), R"(["PHOTO_CONTENT"])");
    // Of the two tokens in the upload's answer the last one is posted.
    EXPECT_EQ(game.page.Last("OKAPIWrapper.post").ToText(), R"(["Look ok/Marrowgate","last"])");

    Json users;
    ok.GetUserInfo({"8", "9"}, {"uid"}, On([&](const Json& data, bool) { users = data; }));
    // BLOCKED counts as having joined, unlike the UNKNOWN of the prepared answers, so exactly one
    // activity is reported.
    game.page.answers["group.getUserGroupsByIds"] = R"({"data":[{"status":"BLOCKED"}]})";
    ok.UpdateSocialActivity();
    game.Run(2);
    EXPECT_EQ(users.Size(), 1);
    EXPECT_EQ(game.server.Count("/player/socialActivity"), 1);
    EXPECT_EQ(game.page.scripts.back(), R"(updateSocialActivity({"shared":false,"invited":false,"joined":true});)");
}

TEST(WebHosts, AWebBuildPostsANewAchievementButNoLevel) {
    Hosted game("Odnoklassniki");
    // Set before the game starts, so that it plays as a web build from the beginning.
    platform::Build().target = platform::Target::Web;
    game.Play("menu");
    game.Get<ProfileInfo>().daysInARow = 10;
    // The second check finds the same ten days again and must not report them twice.
    for (int start = 0; start < 2; ++start) game.Get<Achievments>().CheckForCompletedAchievements();
    ASSERT_EQ(game.page.calls["OKAPIWrapper.achievement_report"].size(), 1);
    EXPECT_EQ(game.page.Last("OKAPIWrapper.achievement_report").ToText(),
              R"(["Gambler","Я 10 дней подряд играю в Marrowgate! ok/Marrowgate"])");
}

// The input is the page's answer to everything, and the argument of each of its calls.
FUZZ(WebHosts, PageCalls, R"({"id":1,"object":{"status":"closed"},"callbackId":1,"mailruEventId":2,"vid":"7"})",
     R"({"response":[{"uid":7}],"status":"success","method":"showPayment","result":"no","data":{"uids":[1]}})") {
    // Kept from one input to the next, so an input meets the state that earlier ones left; the log
    // and the recorded calls are emptied at the end of each.
    static Hosted game("Vkontakte");
    // The game starts once, with proper answers. Switching the platform then yields the two other
    // services, so that one game can drive all three.
    static const auto services = [] {
        game.Until("options");
        std::vector<ISocialService*> all{&Hosted::Network()};
        for (const SocialPlatform platform : {SocialPlatform::Mail, SocialPlatform::Odnoklassniki}) {
            game.page.platformName = engine::NameOf(platform);
            SocialSettings::Instance->SetPlatform(platform);
            all.push_back(&Hosted::Network());
        }
        return all;
    }();
    const std::string text(input);
    for (const auto& [network, answers] : ANSWERS)
        for (const auto& [name, answer] : answers) game.page.answers[name] = text;
    // The callback names of all the networks are sent whatever the platform is, with one that does
    // not exist.
    for (const char* method : {"callbackHandler", "setMailruEventId", "SetPlatform", "ReportSocialActivity",
                               "GetAppParametersCallback", "GetProfileInfoCallback", "PaymentDialogStatus",
                               "FriendInvitationCallback", "FriendInviteCallback", "JSMethodCallback", "unknown"})
        game.page.Send(method, text);
    for (ISocialService* service : services) {
        service->UpdateSocialActivity();
        // Three fields must be there even if the page's data made no sense.
        EXPECT_EQ(service->GetAuthParams().size(), 3);
    }
    game.RunFrames(2);
    EXPECT_TRUE(!game.Logged("JsonError") || input.contains("JsonError"));  // the log quotes the page
    game.log.clear();
    game.page.calls.clear();
}

}  // namespace
