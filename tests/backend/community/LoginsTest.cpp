#include "../Customer.h"
#include "game/common/prices/Discounts.h"
#include "support/BrowserTab.h"

using namespace backend;
using engine::Json;

namespace {

constexpr const char* REGISTER = "/player/registration/register";

/// The caller has registered "Ann@example.com"; `second` is another device with a new account.
struct EmailAccounts : Customer {
    EmailAccounts() {
        caller.Save(R"({"Invert": true})", 100, 0);
        Give(R"({"Gold": 70})");
        caller.Post(REGISTER, {{"email", "Ann@example.com"}});
        SetPassword(caller, "right horse");
        second.LogIn();
    }
    engine::HttpResponse SetPassword(const BareClient& who, const std::string& password,
                                     const std::string& forgedHash = {}) {
        BrowserTab tab(*this);
        tab.Open(server.Address() + "/public/resetPassword/?token=" + who.token);
        return tab.Submit({{"password", password}, {"passwordHash", forgedHash}});
    }
    Json LogIn(const std::string& password = "right horse", const std::string& email = "ann@EXAMPLE.com") {
        return second.Post("/player/login", {{"email", email}, {"password", password}});
    }
    void GiveSecond(std::string_view members) {
        server.Visit([&](World& world) {
            Account account = world.accounts.FindById(2).value();
            account.profile.Merge(Json::Parse(members));
            world.accounts.Store(account);
        });
    }

    BareClient second{*this, server.ClientSettings()};
};

TEST_F(EmailAccounts, TakeEachAddressOnceWhateverItsLetterCase) {
    const std::pair<std::string, int> REFUSED[] = {{"ANN@example.com", 1006},
                                                   {"", 1007},
                                                   {"a@b", 1007},
                                                   {"@b.c", 1007},
                                                   {"a@b.", 1007},
                                                   {"a b@c.d", 1007},
                                                   {"a@b.c\nd", 1007},
                                                   {"я@b.c", 1007},
                                                   {std::string(300, 'a') + "@b.c", 1007}};
    for (const auto& [email, code] : REFUSED)
        EXPECT_EQ(second.Post(REGISTER, {{"email", email}})["error"], code) << email;
    EXPECT_EQ(caller.Post(REGISTER, {{"email", "ann@example.com"}})["status"], 1) << "the own address again";
    EXPECT_EQ(second.Post(REGISTER, {{"email", "b@c.d"}})["profileChanges"]["Email"], "b@c.d");
}

TEST_F(EmailAccounts, MoveTheDeviceWithItsSessionAndLeaveBothAccountsWhole) {
    second.Save(R"({"HideMyFlag": true})", 100, 0);
    const Json profile = LogIn()["profile"];
    EXPECT_EQ(profile["playerId"], playerId);
    EXPECT_EQ(profile["data"]["Gold"], 70);

    EXPECT_EQ(second.Save(R"({"Invert": false})", 101, 100)["playerId"], playerId) << "formed before the move";
    EXPECT_EQ(Profile()["Invert"], true);
    EXPECT_TRUE(second.Save(R"({"LastMapId": 3})", 102, profile["timestamp"].AsInteger()).IsNull());
    EXPECT_EQ(caller.Save("{}", 103, 100)["data"]["LastMapId"], 3) << "the first device keeps its session";

    EXPECT_EQ(LogIn()["profile"]["playerId"], playerId) << "a repeated login";
    EXPECT_EQ(second.LogIn()["playerId"], playerId) << "the next start";
    EXPECT_EQ(server.ProfileOf(2)["HideMyFlag"], true);
    EXPECT_FALSE(Profile().Has("HideMyFlag"));
}

TEST_F(EmailAccounts, AreEnteredWithThisWeeksSaleAndTheirRightsHoweverLongTheyWereAway) {
    Give(R"({"Experience": 16383600, "Silver": 200000})");
    server.Configure(Json::Parse(R"({"moderators": [1]})"));
    server.SetDaysAhead(7);
    second.LogIn();
    EXPECT_EQ(LogIn()["profile"]["playerPrivilege"], 1);
    const Json bought = second.Post("/shop/buyTank", {{"tankId", "8"}})["profileChanges"];
    EXPECT_EQ(bought["Silver"], 200'000 - Discounts::OffUnit(120'000, 7));
}

TEST_F(EmailAccounts, LockTheLoginForAMinuteAfterFiveWrongPasswords) {
    EXPECT_EQ(LogIn("right horse", "nobody@example.com")["error"], 1009);
    for (int attempt = 0; attempt < 5; ++attempt) EXPECT_EQ(LogIn(attempt == 0 ? "" : "wrong")["error"], 1008);
    Wait(59);
    EXPECT_EQ(LogIn()["error"], 1008);
    Wait(1);
    EXPECT_EQ(LogIn()["status"], 1);
}

TEST_F(EmailAccounts, AreNotLeftWithoutAWayBackOnceTheyAreWorthSomething) {
    GiveSecond(R"({"Experience": 1000})");
    EXPECT_EQ(LogIn()["error"], 1011) << "level 3";
    GiveSecond(R"({"Experience": 0})");
    server.Visit([](World& world) { world.payments.Keep("receipt", 2, "gold", 0); });
    EXPECT_EQ(LogIn()["error"], 1011) << "a purchase";
    second.Post(REGISTER, {{"email", "bob@example.com"}});
    EXPECT_EQ(LogIn()["error"], 1011) << "no password yet";

    SetPassword(second, "staple");
    EXPECT_EQ(LogIn()["profile"]["playerId"], playerId);
    EXPECT_EQ(LogIn("staple", "bob@example.com")["profile"]["playerId"], 2);
}

TEST_F(EmailAccounts, KeepOnlyASaltedHashAndTakeNoneFromOutside) {
    SetPassword(second, "right horse");
    std::string first, other;
    server.Visit([&](World& world) {
        first = world.logins.Of(playerId).passwordHash;
        other = world.logins.Of(2).passwordHash;
    });
    EXPECT_THAT(first, testing::MatchesRegex("[0-9a-f]{32}:[0-9a-f]{64}"));
    EXPECT_NE(first, other);

    EXPECT_EQ(second.Post("/player/login", {{"email", "ann@example.com"}, {"passwordHash", first}})["error"], 1008);
    EXPECT_EQ(SetPassword(second, "", "made:up").status, 400);
    second.token = "stale";
    EXPECT_EQ(SetPassword(second, "new").status, 403);
}

struct SocialLinksOfServer : Customer {
    SocialLinksOfServer() {
        caller.Save("{}", 100, 0);
        second.LogIn();
    }
    static Json SaveAs(BareClient& who, const std::string& field, const std::string& id, int last) {
        engine::WebForm form = BareClient::SaveForm("{}", last + 1, last);
        form.AddField(field, id);
        return who.Post("/player/save", form)["profile"];
    }
    Json Report(const std::string& action) { return caller.Post("/player/socialActivity", {{"action", action}}); }

    BareClient second{*this, server.ClientSettings()};
};

TEST_F(SocialLinksOfServer, PayOnceAndNeverSelectAnAccount) {
    EXPECT_TRUE(SaveAs(caller, "vkontakte", "<7>", 100).IsNull()) << "no id";
    const Json linked = SaveAs(caller, "vkontakte", "77", 101)["data"];
    EXPECT_EQ(linked["IsSocialActivated"], true);
    EXPECT_EQ(linked["Gold"], 7);
    EXPECT_TRUE(SaveAs(caller, "odnoklassniki", "88", 102).IsNull());
    EXPECT_EQ(Profile()["Gold"], 7);

    const Json stranger = SaveAs(second, "vkontakte", "77", 0);
    EXPECT_EQ(stranger["playerId"], 2);
    EXPECT_FALSE(stranger["data"].Has("IsSocialActivated"));

    const Json rows =
        second.Post("/statistics/friends", {{"social", "odnoklassniki"}, {"friends", R"(["88","88",5])"}})["stats"];
    ASSERT_EQ(rows.Items().size(), 2U);
    EXPECT_EQ(rows[0]["odnoklassniki"], "88");
    EXPECT_FALSE(rows[0].Has("vkontakte")) << "a client reads only the first network of a row";
    EXPECT_EQ(second.Post("/player/info", {{"playerId", "1"}})["player"]["vkontakte"], "77");
}

TEST_F(SocialLinksOfServer, AreNeededForTheGroupsBonusWhichIsPaidOnce) {
    EXPECT_EQ(Report("joined")["error"], 1000);
    SaveAs(caller, "vkontakte", "77", 100);
    EXPECT_EQ(Report("danced")["error"], 1000);
    for (const char* action : {"joined", "shared", "joined"}) EXPECT_EQ(Report(action)["status"], 1);
    EXPECT_EQ(Profile()["Gold"], 57);
    EXPECT_EQ(Profile()["SocialActivity"].ToText(), R"(["joined","shared"])");
}

TEST_F(SocialLinksOfServer, AreNeededForTheInvitationsFuelWhichIsPaidOnceADay) {
    const auto invite = [&] {
        Give(R"({"Fuel": 0})");
        return caller.Post("/shop/fuelForInvite");
    };
    EXPECT_EQ(invite()["error"], 1000);
    SaveAs(caller, "mailru", "77", 100);
    const Json changes = invite()["profileChanges"];
    EXPECT_EQ(changes["Fuel"].DoubleOr(0), 10);
    EXPECT_EQ(changes["IsFuelForInviteAvailable"], false);
    EXPECT_EQ(invite()["error"], 1000);

    server.SetDaysAhead(1);
    EXPECT_EQ(caller.Post("/player/eula/accept")["profileChanges"]["IsFuelForInviteAvailable"], true);
    EXPECT_EQ(invite()["status"], 1);
    server.SetDaysAhead(0);
    EXPECT_EQ(invite()["error"], 1000) << "an earlier date";
}

}  // namespace
