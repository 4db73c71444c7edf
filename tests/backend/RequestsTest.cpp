// What the local server does with the content of a request, whoever wrote it.
#include "backend/http/FormLimit.h"
#include "backend/networks/NetworksDouble.h"
#include "backend/news/PushService.h"
#include "backend/paths/NoticePaths.h"
#include "backend/paths/Paths.h"
#include "backend/site/Site.h"
#include "backend/videoads/VideoViews.h"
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
        SetUpNetworksDouble(world, folder.path, "http://127.0.0.1:1");
        VideoViews::SetUp(world.database);
        world.accounts.Create("device");
        world.accounts.Create("another device");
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

}  // namespace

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
