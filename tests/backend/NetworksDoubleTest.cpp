#include "backend/networks/NetworksDouble.h"

#include "BareClient.h"
#include "backend/LocalServer.h"
#include "backend/http/Multipart.h"
#include "engine/crypto/Base64.h"
#include "engine/interface/look/Pixels.h"
#include "support/Fuzz.h"

using namespace engine;
using namespace backend;

namespace {

const std::string DEVICE(24, 'a'), OTHER_DEVICE(24, 'b');

struct NetworksDouble : testing::Test, Stage {
    HttpResponse Send(HttpRequest request) { return Await(SendWebRequest(std::move(request))); }
    Json Post(const std::string& path, const WebForm& form) {
        return Json::Parse(Send(HttpRequest::Post(root + path, form)).body);
    }
    Json SignIn(const std::string& name, const std::string& device = DEVICE, const std::string& network = "vk") {
        return Post("signIn", {{"network", network}, {"name", name}, {"device", device}});
    }
    Json Call(const Json& user, const std::string& method, const WebForm& form = {}) {
        return Post("vk/method/" + method + "?access_token=" + user["token"].AsString(), form);
    }

    LocalServer server{DataFolder()};
    std::string root = server.Address() + std::string(NETWORKS_ROOT);
    std::string jpeg = ui::EncodeJpeg({16, std::vector<std::uint32_t>(16 * 8, 0xFF2040C0)});
};

TEST_F(NetworksDouble, GivesANameToOneDeviceAndTakesOnlyItsNewestToken) {
    const Json first = SignIn("Anna"), again = SignIn("anna"), boris = SignIn("Boris", OTHER_DEVICE);
    EXPECT_EQ(again["userId"], first["userId"]);
    EXPECT_EQ(SignIn("Anna", OTHER_DEVICE)["error"]["error_code"], 102);
    for (const std::string& name : {std::string(" "), std::string("a\nb"), std::string(31, 'x')})
        EXPECT_EQ(SignIn(name)["error"]["error_code"], 101);

    const Json atOk = SignIn("Anna", OTHER_DEVICE, "ok");
    for (const Json& stranger : {first, atOk, Json::Object({{"token", ""}})})
        EXPECT_EQ(Call(stranger, "friends.getAppUsers")["error"]["error_code"], 5);
    EXPECT_EQ(Call(again, "friends.getAppUsers")["response"], Json::Array({boris["userId"]}));
}

TEST_F(NetworksDouble, PaintsAUsersInitialsOnAColour) {
    const std::string id = SignIn("Anna Lee")["userId"].ToText();
    const auto picture = ui::DecodePicture(Send(HttpRequest::Get(root + "pictures/" + id)).body);
    ASSERT_TRUE(picture);
    EXPECT_NE(picture->colors[0], 0xFFFFFFFF);
    EXPECT_GT(std::ranges::count(picture->colors, 0xFFFFFFFF), 200);
}

TEST_F(NetworksDouble, TakesUploadsOnlyAtAUsersAddressAndKeepsTheLastTwentyPosts) {
    const Json anna = SignIn("Anna");
    const std::string address = Call(anna, "photos.getWallUploadServer")["response"]["upload_url"].AsString();
    const auto upload = [&](const std::string& to, const std::string& bytes) {
        return Json::Parse(Send(HttpRequest::PostMultipart(to, {{"photo", bytes, "file.jpg", ""}})).body);
    };
    EXPECT_TRUE(upload(address + "0", jpeg).Has("error"));
    EXPECT_TRUE(upload(address, "<html>").Has("error"));
    const Json photo =
        Call(anna, "photos.saveWallPhoto", {{"hash", upload(address, jpeg)["hash"].AsString()}})["response"][0];
    const std::string attachment = "photo" + photo["owner_id"].ToText() + "_" + photo["id"].ToText();
    for (int post = 1; post <= 21; ++post)
        Call(anna, "wall.post", {{"message", std::to_string(post)}, {"attachments", attachment}});

    const Path wall = DataFolder() / "server/networks/posts" / anna["userId"].ToText();
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(wall), {}), 40);
    EXPECT_EQ(ReadFile(wall / "2.txt"), "2");
    EXPECT_EQ(ReadFile(wall / "21.jpg"), jpeg);
}

TEST_F(NetworksDouble, GetsWhatTheUploadPathsAreGivenWhateverAddressTheyName) {
    server.KeepRequests();
    BareClient client(*this, server.ClientSettings());
    const WebForm form{{"uploadUrl", server.Address() + "/elsewhere"}, {"image", EncodeBase64(jpeg)}};
    EXPECT_EQ(client.Post("/upload/screenshot", form)["status"], 0) << "a stranger";
    client.LogIn();

    const std::string url = client.Post("/upload/screenshot", form)["url"].AsString();
    const auto picture = ui::DecodePicture(Send(HttpRequest::Get(url)).body);
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->width, 16);
    EXPECT_NEAR(picture->colors.back() & 255, 0xC0, 4);
    EXPECT_NE(client.Post("/upload/vk/wall", form)["photo"].AsString(), "");
    EXPECT_EQ(client.Post("/upload/ok/wall", form)["photos"].Size(), 1u);
    EXPECT_EQ(client.Post("/upload/ok/wall", {{"image", "bm8="}})["status"], 0);
    EXPECT_EQ(server.Count("/elsewhere"), 0);
}

FUZZ(Multipart, Read,
     "--b\r\nContent-Disposition: form-data; name=\"a\"; filename=f\r\n\r\none\r\n--b\r\n\r\n\r\n--b--") {
    HttpRequest request;
    request.headers.Set("Content-Type", "multipart/form-data; boundary=b");
    request.body = input;
    for (const MultipartSection& section : ReadMultipart(request)) EXPECT_TRUE(request.body.contains(section.data));
}

}  // namespace
