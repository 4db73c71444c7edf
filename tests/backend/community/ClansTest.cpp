#include "Community.h"
#include "engine/network/PercentEncoding.h"
#include "support/BrowserTab.h"

using namespace backend;
using engine::HttpResponse;

namespace {

constexpr const char* SEARCH = "/public/profile/searchClans";
constexpr const char* OWN_CLAN = "/public/profile/myClan";
constexpr std::int64_t LEVEL_10 = 15500;

struct ClansOfServer : Community {
    ClansOfServer() { Earn(1, LEVEL_10); }

    std::string AddressOf(const BareClient& who, const std::string& path, const std::string& query = {}) {
        return server.Address() + path + "?token=" + who.token + query;
    }
    HttpResponse Open(const BareClient& who, const std::string& path, const std::string& query = {}) {
        return BrowserTab(*this).Open(AddressOf(who, path, query));
    }
    /// The page that the browser ends on.
    HttpResponse Submit(const BareClient& who, const std::string& path, const engine::WebForm& form) {
        BrowserTab tab(*this);
        tab.Open(AddressOf(who, path));
        return tab.Submit(form);
    }
    HttpResponse Found(const BareClient& who, const std::string& name, const std::string& emblem = "clan_3") {
        return Submit(who, SEARCH, {{"action", "found"}, {"name", name}, {"emblem", emblem}});
    }
    static Json Apply(BareClient& who) { return who.Post("/player/addClanRequest", {{"clanId", "1"}})["error"]; }
    void Admit(std::int64_t id) {
        server.Visit([id](World& world) { world.clans.AddMember(1, id); });
    }
    Json ClanBoard() { return Boards()["allTime"]["clans"]["leaderBoard"]; }
};

TEST_F(ClansOfServer, AreFoundedOnTheirPageAndReachTheProfileWithTheNextSave) {
    caller.Save("{}", 100, 0);
    EXPECT_TRUE(Open(caller, SEARCH).body.contains("stand-in"));
    EXPECT_TRUE(Found(caller, "Совы").body.contains("<td>Recruit1</td><td>Commander</td>"));

    const Json reloaded = caller.Save(R"({"Invert": true})", 101, 100)["data"];
    EXPECT_EQ(reloaded["Invert"], true) << "the save is taken";
    EXPECT_EQ(
        reloaded["ClanInfo"].ToText(),
        Json::Parse(R"({"id":1,"name":"Совы","image":"clan_3","score":15500,"membersCount":1,"rank":"commander"})")
            .ToText());
    EXPECT_TRUE(caller.Save("{}", 102, 101).IsNull());

    Submit(caller, OWN_CLAN, {{"action", "leave"}});
    EXPECT_EQ(caller.Save("{}", 103, 102)["data"]["ClanInfo"], Json::Object());
    EXPECT_TRUE(ClanBoard().IsNull());
    EXPECT_EQ(Found(caller, "Совы").status, 200) << "the name is free again";
}

TEST_F(ClansOfServer, RefuseAFoundingAndSayWhy) {
    Found(caller, "Совы");
    const BareClient novice = Join(LEVEL_10 - 1), senior = Join(LEVEL_10);
    const std::pair<HttpResponse, const char*> REFUSALS[] = {{Found(caller, "Hawks"), "in a clan already"},
                                                             {Found(novice, "Hawks"), "level 10"},
                                                             {Found(senior, "СОВЫ"), "taken"},
                                                             {Found(senior, "^CFF0000FFRed"), "2 to 14"},
                                                             {Found(senior, "Hawks", "../gold"), "emblems"}};
    for (const auto& [page, reason] : REFUSALS) {
        EXPECT_EQ(page.status, 400) << reason;
        EXPECT_TRUE(page.body.contains(reason)) << page.body;
    }
    EXPECT_EQ(ClanBoard().Size(), 1u);
}

TEST_F(ClansOfServer, TakeOneApplicationWithinTheirSettings) {
    Found(caller, "Owls");
    BareClient novice = Join(LEVEL_4 - 1), first = Join(LEVEL_4), second = Join(LEVEL_4);
    EXPECT_EQ(Apply(novice), 5003);
    EXPECT_EQ(Apply(caller), 5007);
    EXPECT_TRUE(Submit(first, SEARCH, {{"action", "apply"}, {"clanId", "1"}}).body.contains("You have applied"));
    EXPECT_EQ(Apply(first), 5010);
    EXPECT_EQ(ClanBoard()[0uz]["membersCount"], 1) << "an application makes no member";
    server.Configure(Json::Parse(R"({"options": {"ClanSettings": {"maxMembers": 1}}})"));
    EXPECT_EQ(Apply(second), 5004);
}

TEST_F(ClansOfServer, SumTheirMembersAndPassToTheOldest) {
    Found(caller, "Owls");
    BareClient younger = Join(20), older = Join(300);
    Admit(3);
    Admit(2);
    Earn(2, 5);
    EXPECT_EQ(Column(ClanBoard(), "score"), "15825");

    older.Save("{}", 100, 0);
    Submit(caller, OWN_CLAN, {{"action", "leave"}});
    EXPECT_EQ(Column(ClanBoard(), "score"), "325");
    EXPECT_EQ(older.Save("{}", 101, 100)["data"]["ClanInfo"]["rank"], "commander");
    EXPECT_EQ(younger.Save("{}", 100, 0)["data"]["ClanInfo"]["rank"], "fighter");
}

TEST_F(ClansOfServer, AreCommandedByTheOldestWhoStillPlays) {
    Found(caller, "Owls");
    BareClient second = Join(), third = Join(), applicant = Join(LEVEL_4);
    Admit(2);
    Admit(3);
    Apply(applicant);
    const auto applicationsOf = [](BareClient& who) { return who.Post("/chat/getClanMessages")["requests"].Size(); };
    server.SetDaysAhead(29);
    EXPECT_EQ(applicationsOf(third), 0u);

    server.SetDaysAhead(185);
    EXPECT_EQ(applicationsOf(third), 1u);
    EXPECT_EQ(applicationsOf(second), 1u) << "is back before the commander";
    EXPECT_EQ(second.Post("/player/approveClanRequest", {{"requestId", "1"}})["status"], 1);
    EXPECT_EQ(third.Post("/player/approveClanRequest", {{"requestId", "1"}})["error"], 5008);

    EXPECT_EQ(caller.Save("{}", 100, 0)["data"]["ClanInfo"]["rank"], "commander") << "his place has waited for him";
    EXPECT_EQ(second.Save("{}", 100, 0)["data"]["ClanInfo"]["rank"], "fighter");
}

TEST_F(ClansOfServer, KeepTheirCommanderAfterADateThatWasFarAhead) {
    Found(caller, "Owls");
    BareClient second = Join();
    Admit(2);
    server.SetDaysAhead(300);
    second.Save("{}", 100, 0);
    server.SetDaysAhead(0);
    EXPECT_EQ(caller.Save("{}", 100, 0)["data"]["ClanInfo"]["rank"], "commander");
    server.Visit([&](World& world) {
        EXPECT_LE(world.players.LastActiveTime(2), server.UnixTime()) << "else he would show as online for 300 days";
    });
}

TEST_F(ClansOfServer, PagesEscapeEveryTextAndFindAClanByItsAddress) {
    Give(R"({"NickName": "<i>\"me\""})");
    const BareClient other = Join(LEVEL_10);
    Found(other, "Hawks");
    for (const HttpResponse& page : {Found(caller, "<i>a/b+{}'"), Open(other, SEARCH, "&search=%22%3E%3Ci%3E")})
        EXPECT_TRUE(page.status == 200 && !page.body.contains("<i>") && page.body.contains("&#60;i&#62;")) << page.body;

    const HttpResponse page = Open(other, SEARCH + ("/" + engine::PercentEncode("<i>a/b+{}'")));
    EXPECT_TRUE(page.body.contains("a/b+{}&#39;</td>") && !page.body.contains("Hawks")) << page.body;
    EXPECT_EQ(page.headers.Find("Referrer-Policy"), "no-referrer");
}

TEST_F(ClansOfServer, PagesKnowOnlyTheirVisitorAndChangeNothingByGet) {
    Found(caller, "Owls");
    Open(caller, OWN_CLAN, "&action=leave");
    BareClient stranger = caller;
    for (const char* token : {"", "guessed"}) {
        stranger.token = token;
        EXPECT_EQ(Open(stranger, OWN_CLAN, "&device=" + caller.device).status, 403);
        EXPECT_EQ(Submit(stranger, OWN_CLAN, {{"action", "leave"}, {"device", caller.device}}).status, 403);
    }
    EXPECT_EQ(ClanBoard().Size(), 1u);
    for (const char* path : {"/public/profile/myClan/more", "/public/nothing", "/public/emblems/..%2Fgold"})
        EXPECT_EQ(Open(caller, path).status, 404) << path;
    EXPECT_EQ(Submit(caller, "/public/emblems/clan_1", {}).status, 405);
}

TEST_F(ClansOfServer, AnAddressOpensAPageOnlyInTheBrowserToWhichTheGameHasSentIt) {
    Found(caller, "Owls");
    const auto pageWithKey = [&] {
        return server.Address() + OWN_CLAN + "?token=" + caller.Post("/player/pageKey")["key"].AsString() + "&a=1%262";
    };
    BrowserTab tab(*this);
    const std::string link = pageWithKey();
    EXPECT_TRUE(tab.Open(link).body.contains("Owls"));
    EXPECT_TRUE(tab.address.contains("?a=1%262&visit=") && !tab.address.contains("token")) << tab.address;
    EXPECT_FALSE(tab.Open(tab.address).body.contains(caller.token));

    BrowserTab friends(*this), sameBrowser(*this, tab.cookie);
    EXPECT_TRUE(friends.Open(tab.address).body.contains("only in the browser"));
    EXPECT_EQ(friends.Submit({{"action", "leave"}}).status, 403);
    EXPECT_EQ(sameBrowser.Open(server.Address() + OWN_CLAN).status, 403) << "another site can send this, too";
    EXPECT_EQ(sameBrowser.Open(pageWithKey()).status, 200);
    EXPECT_EQ(tab.Open(tab.address).status, 200) << "a second click leaves the first tab alone";

    EXPECT_TRUE(friends.Open(link).body.contains("expired")) << "a key works once";
    EXPECT_EQ(tab.Open(tab.address).status, 403) << "one of the two was not the player";
    const std::string late = pageWithKey();
    Wait(60);
    EXPECT_EQ(tab.Open(late).status, 403);
    Wait(HOUR);
    EXPECT_EQ(sameBrowser.Open(sameBrowser.address).status, 200);
    caller.LogIn();
    EXPECT_EQ(sameBrowser.Open(sameBrowser.address).status, 403);
    EXPECT_EQ(ClanBoard().Size(), 1u);
}

}  // namespace
