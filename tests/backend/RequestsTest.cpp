// What the local server does with the content of a request, whoever wrote it.
#include "backend/community/PlatoonRules.h"
#include "backend/http/FormLimit.h"
#include "backend/networks/NetworksDouble.h"
#include "backend/news/PushService.h"
#include "backend/paths/Paths.h"
#include "backend/site/Site.h"
#include "engine/text/Strings.h"
#include "support/Fuzz.h"
#include "support/TempFolder.h"

using namespace engine;
using namespace backend;

namespace {

constexpr std::string_view FIELDS =
    "id=1&tankId=1&playerId=2&itemId=1&crewId=1&decalId=1&consumableId=1&count=1&platoonId=1&clanId=1&requestId=1"
    "&name=Ann&nick=Ann&message=Hi&email=a@example.com&password=secret&search=A&room=clan&slot=0&module=Engine"
    "&social=vk&action=joined&friends=[1]&user_id=1&uids=1&photo=1&json={\"mapId\":701,\"tank\":{\"tankId\":1},"
    "\"mode\":1}"
    "&battleId=1&events[]={\"path\":\"/battle/end\",\"eventId\":0}&data={}&timestamp=1&lastTimestamp=0&offset=0";

constexpr const char* PAGES[] = {"profile/searchClans", "profile/searchClans/1", "profile/myClan",
                                 "profile/feedback",    "profile/shop",          "emblems/1",
                                 "kits/any.png",        "news/any.png",          "resetPassword/1"};

/// A request for each path and page: "/shop/buyTank?id=1&tankId=1".
std::vector<std::string> EveryRequest() {
    std::vector<std::string> requests;
    for (const auto& [path, handler] : AllPaths()) requests.push_back(fmt::format("{}?{}", path, FIELDS));
    for (const char* page : PAGES) requests.push_back(fmt::format("{}{}?{}", Site::ROOT, page, FIELDS));
    for (const char* method : {"vk/method/users.get", "vk/method/wall.post", "vk/upload", "ok/method/friends/get",
                               "signIn", "pictures/1.png", "uploads/1"})
        requests.push_back(fmt::format("{}{}?{}", NETWORKS_ROOT, method, FIELDS));
    requests.push_back(fmt::format(R"({}setTags?{{"request":{{"hwid":"d","tags":{{"level":1}}}}}})", PUSH_API_ROOT));
    return requests;
}

/// The game server's world with one player in it, and no sockets.
struct Served {
    Served() {
        const Json veteran = Json::Parse(ReadFile(Resources::FindFolder() / "server/veteran.json").value());
        world.Configure(veteran["server"]);
        world.accounts.Create("device");
        world.accounts.Create("another device");
    }
    /// One signed request of a player's, as a part of the transaction that is under way. What it is refused leaves
    /// nothing.
    void Serve(const std::string& path, std::string_view fields, const char* device) {
        const auto found = std::ranges::find_if(paths, [&](const auto& row) {
            return row.first == path || (row.first.ends_with('/') && path.starts_with(row.first));
        });
        if (found == paths.end() || IsFormTooLarge(fields)) return;
        WebForm form = WebForm::Decode(fields);
        form.AddField("device", device);
        if (found->first.ends_with('/')) form.AddField(PATH_REST_FIELD, path.substr(found->first.size()));
        world.database.Run("SAVEPOINT request");
        try {
            backend::Call(world, form).Run(path, found->second);
        } catch (const Refusal&) {
            world.database.Run("ROLLBACK TO request");
        } catch (const OverShare&) {
            world.database.Run("ROLLBACK TO request");
        }
    }
    /// As a signed request of the player's; nothing of it is kept.
    void Call(const std::string& path, std::string_view fields) {
        const auto handler = paths.find(path);
        if (handler == paths.end()) return;
        WebForm form = WebForm::Decode(fields);
        form.AddField("device", "device");
        if (path.ends_with('/')) form.AddField(PATH_REST_FIELD, std::string(fields));
        const Database::Transaction undone(world.database);
        try {
            EXPECT_NE(backend::Call(world, form).Run(path, handler->second), "");
        } catch (const Refusal& refusal) {
            EXPECT_STRNE(refusal.what(), "");
        }
    }

    const TempFolder folder;
    World world{Resources::FindFolder() / "server", folder.path / "server.sqlite"};
    const Paths paths = AllPaths();
    const Site site;
};

/// What two players do one after the other: a line each, which the second one's begin with "+". A number alone is a
/// wait of so many days.
std::vector<std::string> SeveralVisits() {
    constexpr const char* START = "/battle/start?json={\"mapId\":701,\"tank\":{\"tankId\":1},\"mode\":1,\"fuel\":1}\n";
    constexpr const char* SAVE =
        "/player/save?timestamp=5&lastTimestamp=0&data={\"CompletedTutorials\":{\"battleTutorial\":true,"
        "\"buyCamouflage\":true},\"AvatarOption\":1,\"OverallBattleStatisticsJson\":\"{\\\"BattlesCount\\\":5}\","
        "\"LaunchesCount\":3,\"Achievements\":{\"a\":1},\"HideMyFlag\":true}\n";
    return {
        fmt::format("{}{}/battle/events?battleId=1&events[]={{\"path\":\"/battle/kill\",\"eventId\":0,\"experience\":5,"
                    "\"victimId\":2}}&events[]={{\"path\":\"/battle/takeItem\",\"item\":\"GoldRush\",\"amount\":1,"
                    "\"eventId\":1}}&events[]={{\"path\":\"/battle/end\",\"eventId\":2,\"place\":1}}\n{}+{}8\n{}",
                    SAVE, START, START, SAVE, SAVE),
        "/options/load?\n/shop/buyTank?tankId=2\n/shop/installTank?tankId=2\n/shop/"
        "buyModule?tankId=2&module=Engine\n1\n"
        "/shop/deliverModule?tankId=2&price=1\n/shop/crew/buy?tankId=2&crewId=1\n/shop/crew/levelUp/"
        "buy?tankId=2&crewId=1\n"
        "/shop/crew/levelUp/speedup?tankId=2&crewId=1&price=1\n9\n/options/load?\n",
        ("/player/addFriend?playerId=2\n+/player/acceptFriend?playerId=1\n"
         "/chat/setFriendMessage?playerId=2&message=Hi\n+/chat/getFriendsMessages?playerId=1\n"
         "+/player/info?playerId=1\n/chat/setMessage?room=country&message=Hi\n+/chat/getMessages?\n"
         "+/chat/blacklist/add?playerId=1\n/player/removeFriend?playerId=2\n/statistics/friends?\n"),
        "/platoons/add/platoon?\n/platoons/player/add?playerId=2\n+/chat/getMessages?\n"
        "+/platoons/player/accept/invite?platoonId=1\n/chat/getMessages?\n" +
            std::string(START) + "+/platoons/player/leave?platoonId=1\n/platoons/remove?platoonId=1\n",
        ("/player/changeNickName?nick=Ann\n/statistics/setScore?\n+/statistics/setScore?\n/tournament/info?\n7\n"
         "/player/save?timestamp=6&lastTimestamp=0&data={}\n/player/notification/callback?id=-2\n")};
}

}  // namespace

FUZZ(LocalServer, Visits, SeveralVisits()) {
    constexpr std::size_t MOST_LINES = 40;
    constexpr std::int64_t MOST_DAYS = 100;
    static Served served;
    const engine::LogTarget quiet([](auto...) {});
    const Database::Transaction undone(served.world.database);
    std::int64_t days = 0;
    std::vector<std::string_view> lines = Split(input, '\n', EmptyParts::Drop);
    lines.resize(std::min(lines.size(), MOST_LINES));
    for (std::string_view line : lines) {
        if (const auto wait = ParseSigned(line)) {
            days = std::clamp<std::int64_t>(days + std::clamp<std::int64_t>(*wait, 0, MOST_DAYS), 0, MOST_DAYS);
            served.world.calendar.SetDaysAhead(days);
            served.world.tournament.CloseWeekIfOver();
            EndIdlePlatoons(served.world);
            continue;
        }
        const bool isSecond = line.starts_with('+');
        if (isSecond) line.remove_prefix(1);
        const std::size_t mark = std::min(line.find('?'), line.size());
        served.Serve(std::string(line.substr(0, mark)), line.substr(std::min(mark + 1, line.size())),
                     isSecond ? "another device" : "device");
    }
    served.world.calendar.SetDaysAhead(0);
}

FUZZ(LocalServer, Requests, EveryRequest()) {
    static Served served;
    const std::size_t mark = std::min(input.find('?'), input.size());
    const std::string_view fields = input.substr(std::min(mark + 1, input.size()));
    if (IsFormTooLarge(fields)) return;
    HttpRequest request;
    request.url = input.substr(0, mark);
    request.body = fields;
    for (const char* method : {"GET", "POST"}) {
        request.method = method;
        if (request.url.starts_with(Site::ROOT)) served.site.Answer(served.world, request, fields);
        if (request.url.starts_with(NETWORKS_ROOT)) AnswerAsNetwork(served.world, request, fields);
        if (request.url.starts_with(PUSH_API_ROOT)) AnswerPushApi(served.world, request, fields);
    }
    served.Call(request.url, fields);
}
