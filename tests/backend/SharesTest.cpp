#include "Customer.h"
#include "backend/networks/NetworksDouble.h"
#include "backend/networks/Walls.h"
#include "engine/crypto/Base64.h"

using engine::Json;

namespace {

/// A server on which others play, too.
struct Shares : Customer {
    Shares() {
        server.Visit([](backend::World& world) { world.isForFriends = true; });
    }
    int StatusOfLogIn(const std::string& device) {
        BareClient client(*this, server.ClientSettings());
        client.device = device;
        return client.Send(client.Signed("/options/load", {})).status;
    }
    std::int64_t Number(backend::Sql sql) {
        std::int64_t number = 0;
        server.Visit([&](backend::World& world) { number = world.database.Run(sql).at(0).Number(0); });
        return number;
    }
};

TEST_F(Shares, AStudentHouseBeginsItsAccountsAndNobodyEndlesslyMany) {
    for (int student = 1; student < 48; ++student) ASSERT_EQ(StatusOfLogIn(std::to_string(student)), 200);
    EXPECT_EQ(StatusOfLogIn("one more"), 200);
    EXPECT_EQ(StatusOfLogIn("too many"), 429);
    EXPECT_EQ(StatusOfLogIn("1"), 200) << "who plays already";
    EXPECT_EQ(Number("SELECT count(*) FROM accounts"), 49);
    Wait(HOUR / 48 + 1);
    EXPECT_EQ(StatusOfLogIn("too many"), 200);
    EXPECT_EQ(StatusOfLogIn("the next"), 429);
}

TEST_F(Shares, OfPicturesEndWithTheHourAndSpareTheOthers) {
    const std::string picture = engine::EncodeBase64("\xFF\xD8\xFF" + std::string(512 << 10, ' '));
    const auto upload = [&](BareClient& client) {
        return client.Send(client.Signed("/upload/screenshot", {{"image", picture}})).status;
    };
    EXPECT_EQ(upload(caller), 200);
    server.Visit([&](backend::World& world) {
        world.shares.TakePicture("127.0.0.1", backend::Walls::UploaderOfPlayer(playerId), 20'000'000,
                                 server.UnixTime());
    });
    EXPECT_EQ(upload(caller), 429);
    BareClient other(*this, server.ClientSettings());
    other.LogIn();
    EXPECT_EQ(upload(other), 200);
    EXPECT_EQ(Fight({KILL})["status"], 1);

    // When all pictures together take up too much, the oldest make room.
    server.Visit([](backend::World& world) { world.database.Run("UPDATE wallFiles SET bytes = bytes * 256"); });
    EXPECT_EQ(upload(other), 200);
    EXPECT_EQ(Number("SELECT min(id) FROM wallFiles"), 2);
}

TEST_F(Shares, ANewFriendGetsANetworksNameThoughAllWereTaken) {
    server.Visit([](backend::World& world) {
        world.database.Run(
            "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 1000) "
            "INSERT INTO networkUsers (id, network, name, device) SELECT i, 'vk', 'taken ' || i, '' FROM n");
        world.socialLinks.Link(1, {"vkontakte", "1"});
    });
    const auto signIn = [&](const std::string& name) {
        return caller.Post("/networks/signIn", {{"network", "vk"}, {"name", name}});
    };
    for (int name = 0; name < 96; ++name) EXPECT_TRUE(signIn(std::to_string(name)).Has("token"));
    EXPECT_EQ(signIn("one more")["error"]["error_code"], 9);
    EXPECT_TRUE(signIn("0").Has("token"));
    EXPECT_EQ(Number("SELECT count(*) FROM networkUsers"), 1000);
    EXPECT_EQ(Number("SELECT min(id) FROM networkUsers"), 1) << "a player's own";
}

TEST_F(Shares, OfKeptAnswersHoldTheLastOnesHoweverLong) {
    server.Visit([](backend::World& world) {
        for (int request = 0; request < 40; ++request)
            world.answers.Keep(7, std::to_string(request), std::string(request < 20 ? 100 : 30'000, 'a'));
        EXPECT_FALSE(world.answers.Find(7, "35"));
        for (const char* last : {"36", "37", "38", "39"}) EXPECT_TRUE(world.answers.Find(7, last));
        for (int request = 0; request < 32; ++request) world.answers.Keep(8, std::to_string(request), "short");
        EXPECT_TRUE(world.answers.Find(8, "0"));
    });
}

}  // namespace
