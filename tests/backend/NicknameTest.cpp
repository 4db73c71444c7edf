#include "Customer.h"

using engine::Json;

namespace {

struct Nickname : Customer {
    Json Rename(const std::string& name) { return caller.Post("/player/changeNickName", {{"nick", name}}); }
};

TEST_F(Nickname, IsFreeAtFirstAndThenPaidForOnce) {
    Give(R"({"Gold": 19})");
    for (auto [name, gold] : {std::pair{"Marlow", 19}, {"Сапёр-подрывни", 9}, {"Сапёр-подрывни", 9}}) {
        const Json changes = Rename(name)["profileChanges"];
        EXPECT_EQ(changes["NickName"], name);
        EXPECT_EQ(changes["NickEntered"], true);
        EXPECT_EQ(changes["Gold"], gold);
    }
    EXPECT_EQ(Rename("Kestrel")["error"], 3000);
    EXPECT_EQ(server.ProfileOf(playerId)["NickName"], "Сапёр-подрывни");
    EXPECT_EQ(server.ProfileOf(playerId)["Gold"], 9);
}

TEST_F(Nickname, ThatIsBadIsRefusedAndKeepsTheFreeOne) {
    for (const char* name : {"", "M", "FifteenLetters!", " Marlow", "Mar,low", "^CFF0000FFRed", "Mar\nlow",
                             "Mar\xFFlow", "\u3164\u3164", "\u202Ewolram"})
        EXPECT_EQ(Rename(name)["error"], 1001) << name;
    EXPECT_EQ(server.ProfileOf(playerId)["NickEntered"], false);
}

}  // namespace
