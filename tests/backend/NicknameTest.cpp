#include "Customer.h"
#include "backend/community/Names.h"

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
    for (const char* name :
         {"", "M", "FifteenLetters!", " Marlow", "Mar,low", "^CFF0000FFRed", "Mar\nlow", "Mar\xFFlow", "\u3164\u3164",
          "\u202Ewolram", "Mar\u200Dlow", "Mar\uFE0Flow", "Mar\u00A0low"})
        EXPECT_EQ(Rename(name)["error"], 1001) << name;
    EXPECT_EQ(server.ProfileOf(playerId)["NickEntered"], false);
}

TEST_F(Nickname, MayHoldWhateverAKeyboardWrites) {
    for (const char* name :
         {"Thiên Ân", "田中\u3000太郎", "Ann\u2764\uFE0F", "Ann\U0001F469\u200D\U0001F680", "Нюша 2"})
        EXPECT_TRUE(backend::IsGoodName(name)) << name;
}

}  // namespace
