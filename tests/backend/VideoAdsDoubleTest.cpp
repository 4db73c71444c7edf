#include "backend/videoads/VideoAdsDouble.h"

#include "backend/LocalServer.h"
#include "backend/World.h"
#include "backend/videoads/VideoViews.h"
#include "engine/network/Http.h"
#include "engine/text/Strings.h"
#include "engine/video/Film.h"
#include "support/Stage.h"

using namespace engine;
using namespace backend;

namespace {

struct VideoProvider : testing::Test, Stage {
    HttpResponse Send(const std::string& method, const std::string& path, std::string body, const std::string& token) {
        HttpRequest request{.method = method,
                            .url = fmt::format("{}{}{}", server.Address(), VIDEO_ADS_ROOT, path),
                            .body = std::move(body)};
        request.headers.Add("Authorization", token);
        return Await(SendWebRequest(std::move(request)));
    }
    std::string NewToken() {
        std::string token;
        server.Visit([&](World& world) {
            token = "Bearer " + VideoViews(world.database, world.calendar.UnixTime()).IssueToken();
        });
        return token;
    }
    Json Offer(const std::string& token) {
        return Json::Parse(Send("POST", "opportunity", "{}", token).body)["opportunities"][0];
    }

    LocalServer server{DataFolder()};
    std::string token = NewToken();
};

TEST_F(VideoProvider, OffersAClipOfThreeSecondsAndNotesWhatBecomesOfIt) {
    EXPECT_EQ(Send("POST", "session", "{}", token).status, 200);
    EXPECT_EQ(Send("POST", "sdk/telemetry", "{}", "").status, 200);
    const Json offer = Offer(token);
    const Film film = ReadAvi(Await(SendWebRequest({.url = offer["creativeUrl"].AsString()})).body);
    EXPECT_NEAR(film.Length(), 3, .01);
    EXPECT_TRUE(film.sound);

    const std::string receipt = Replace(offer["receipt"].AsString(), "/", "%2F");
    for (const std::string& path : {"start/" + receipt, "progress/" + receipt + "?p=25",
                                    "abort/" + receipt + "?reason=Cancel&t=1", "complete/" + receipt})
        EXPECT_EQ(Send("PUT", path, token, token).status, 200) << path;
    server.Visit([](World& world) {
        EXPECT_EQ(VideoViews(world.database, 0).All(),
                  std::vector<std::string>{"start\nprogress 25\nabort Cancel 1\ncomplete\n"});
    });
}

TEST_F(VideoProvider, RefusesStrangeTokensReceiptsAndBodies) {
    const std::string other = NewToken(), path = "start/" + Replace(Offer(token)["receipt"].AsString(), "/", "%2F");
    EXPECT_EQ(Send("PUT", path, "", token).status, 400);
    EXPECT_EQ(Send("PUT", path, other, other).status, 404) << "another's receipt";
    EXPECT_EQ(Send("PUT", "start/none", token, token).status, 404);
    EXPECT_EQ(Send("POST", "opportunity", "[]", token).status, 400);
    for (const std::string& stranger : {std::string("Bearer 0"), std::string("Bearer"), token.substr(7)})
        EXPECT_EQ(Send("POST", "opportunity", "{}", stranger).status, 403) << stranger;
    server.SetDaysAhead(1);
    EXPECT_EQ(Send("POST", "opportunity", "{}", token).status, 403) << "it was good for a day";
}

}  // namespace
