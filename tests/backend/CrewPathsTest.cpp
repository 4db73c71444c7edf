#include "Customer.h"

using engine::Json;

namespace {

constexpr int RECRUITS = 1, OUTRIDERS = 2, IRONSIDES = 3, HEADHUNTERS = 4, SNIPER = 5;

struct CrewPaths : Customer {
    CrewPaths() { Give(R"({"Experience":100000,"Silver":100000,"Gold":500,"Rozar":{"5":{"tankId":5}}})"); }  // level 15

    Json Post(const std::string& path, int crewId, int unitId = 1) {
        return caller.Post("/shop/crew/" + path,
                           {{"tankId", std::to_string(unitId)}, {"crewId", std::to_string(crewId)}});
    }
    void SetInCatalogue(std::size_t crewId, const char* key, const Json& value) {
        server.Visit([&](backend::World& world) {
            world.options.Edit("TanksData").Edit("crews").Edit("info").Edit(crewId - 1).Set(key, value);
        });
    }
    static Json Record(const Json& answer) { return answer["profileChanges"]["Crews"][0uz]; }
};

}  // namespace

TEST_F(CrewPaths, ACrewForAllUnitsIsPaidOnceLessItsDiscountAndInstalledOnEachUnit) {
    Give(R"({"Crews":7})");  // an account from before there were crews has no list either
    const Json record = Record(Post("buy", IRONSIDES));
    EXPECT_EQ(Profile()["Gold"], 500 - 126);
    EXPECT_FALSE(record.Has("tankId"));
    EXPECT_TRUE(record["ownedDecorations"].IsArray());
    EXPECT_EQ(Post("buy", IRONSIDES, SNIPER)["error"], 1000);

    const Json units = Post("install", IRONSIDES, SNIPER)["profileChanges"]["Rozar"];
    EXPECT_EQ(units["5"]["crew"]["crewId"], IRONSIDES);
    EXPECT_TRUE(units["1"]["crew"].IsNull());
}

TEST_F(CrewPaths, OneCrewTrainsAtATimeAndIsFinishedByGoldOrByTheClock) {
    Post("buy", OUTRIDERS);
    Post("buy", RECRUITS);
    EXPECT_EQ(Record(Post("levelUp/buy", OUTRIDERS))["awaitedLevel"], 2);
    EXPECT_EQ(Profile()["Silver"], 100000 - 12000 - 3000);
    EXPECT_EQ(Post("levelUp/buy", RECRUITS)["error"], 1000);
    Wait(HOUR / 2);
    EXPECT_EQ(Record(Post("levelUp/speedup", OUTRIDERS))["level"], 2);
    EXPECT_EQ(Profile()["Gold"], 500 - 3);
    EXPECT_EQ(Post("levelUp/speedup", OUTRIDERS)["error"], 1000);

    Post("levelUp/buy", OUTRIDERS);
    Wait(6 * HOUR - 1);
    EXPECT_EQ(Record(Post("levelUp/speedup", OUTRIDERS))["level"], 3);
    EXPECT_EQ(Profile()["Gold"], 500 - 3);
    EXPECT_EQ(Post("levelUp/buy", OUTRIDERS)["error"], 1000);
}

TEST_F(CrewPaths, ACrewWhoseServiceHasEndedIsHiredAgainWithItsLevel) {
    EXPECT_EQ(Record(Post("buy", HEADHUNTERS, SNIPER))["tankId"], SNIPER);
    Post("levelUp/buy", HEADHUNTERS, SNIPER);
    Wait(169 * HOUR);
    for (const char* path : {"install", "levelUp/buy"}) EXPECT_EQ(Post(path, HEADHUNTERS, SNIPER)["error"], 1000);
    EXPECT_EQ(Record(Post("buy", HEADHUNTERS, SNIPER))["level"], 2);
    EXPECT_EQ(Post("install", HEADHUNTERS, SNIPER)["status"], 1);
    EXPECT_EQ(Profile()["Crews"].Size(), 1u);
}

TEST_F(CrewPaths, RefusalsSayWhyAndChangeNothing) {
    Give(R"({"Silver":100})");
    const Json before = Profile();
    const std::tuple<const char*, int, int> cases[] = {
        {"buy", OUTRIDERS, 3000},    {"buy", HEADHUNTERS, 1000},      {"buy", 99, 1000},
        {"install", RECRUITS, 1000}, {"levelUp/buy", RECRUITS, 1000}, {"levelUp/speedup", RECRUITS, 1000}};
    for (const auto& [path, crewId, code] : cases) {
        EXPECT_EQ(Post(path, crewId)["error"], code) << path << crewId;
        EXPECT_EQ(Post(path, crewId, 2)["error"], 12000) << path;
    }
    for (const char* key : {"hidden", "special", "comingSoon", "vip", "availabilityLevel"}) {
        SetInCatalogue(RECRUITS, key, 99);
        EXPECT_EQ(Post("buy", RECRUITS)["error"], 1000) << key;
        SetInCatalogue(RECRUITS, key, 0);
    }
    for (const char* member : {"Gold", "Silver", "Rozar", "Crews"}) EXPECT_EQ(Profile()[member], before[member]);
}
