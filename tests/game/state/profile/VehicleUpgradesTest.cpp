#include "game/state/profile/VehicleUpgrades.h"

#include "ProfileFixture.h"
#include "game/state/catalogue/items/BodykitInEditor.h"
#include "game/state/catalogue/items/Decal.h"

using engine::Json;
using enum Novaru::Core::UnitsData::Common::ModuleType;

using VehicleUpgradesTest = ProfileFixture;

TEST_F(VehicleUpgradesTest, IsWrittenAsItWasRead) {
    const std::string text =
        R"({"tankId":3,"awaitedModule":"Engine","moduleReadyTime":12.5,"camouflageId":7,"decalId":2,"battlesCount":40,)"
        R"("ownedCamouflages":[{"id":7,"lifetime":24.0,"deathTime":99.0}],)"
        R"("ownedDecals":[{"id":2,"lifetime":1.5,"deathTime":0.0}],"moduleLevels":{"Armor":2,"Engine":1}})";
    EXPECT_EQ(VehicleUpgrades::FromDictionary(Json::Parse(text)).ToDictionary().ToText(), text);
    EXPECT_EQ(VehicleUpgrades(1).ToDictionary()["moduleLevels"].ToText(),
              R"({"Reloader":0,"Armor":0,"Cannon":0,"Engine":0,"Tracks":0})");
}

TEST_F(VehicleUpgradesTest, BearsWhatItCannotRead) {
    const auto upgrades = VehicleUpgrades::FromDictionary(Json::Parse(
        R"({"awaitedModule":"engine","moduleLevels":{"engine":4,"3":2,"Wings":1,"Cannon":"x"},"ownedDecals":[5]})"));
    EXPECT_EQ(upgrades.awaitedModule, None);
    EXPECT_EQ(upgrades.ModuleLevels(), (VehicleUpgrades::Levels{{Engine, 4}, {Armor, 2}}));
    EXPECT_EQ(upgrades.GetModuleLevel(Tracks), 0);
    EXPECT_TRUE(upgrades.OwnedDecals().empty());
    EXPECT_EQ(game.Logged("Can't parse module level: Wings - 1"), 1);

    for (const auto& [crew, id] :
         {std::pair{R"({"crewId":"12"})", 12}, {R"({"crewId":4})", 4}, {R"({"crewId":"x"})", -1}, {"null", -1}})
        EXPECT_EQ(VehicleUpgrades::FromDictionary(Json::Object({{"crew", Json::Parse(crew)}})).CrewID, id) << crew;
}

TEST_F(VehicleUpgradesTest, WearsOnlyWhatItOwns) {
    VehicleUpgrades upgrades(1, 0, {}, None, {}, 7, 4);
    const Json written = upgrades.ToDictionary();
    EXPECT_EQ(std::pair(written["camouflageId"].AsInteger(), written["decalId"].AsInteger()), std::pair(0l, 1l));

    auto& definition = game.Add<BodykitInEditor>();
    definition.LoadFromDictionary(Json::Parse(R"({"id":4,"lifetime":2})"));
    upgrades.PurchaseDecal(Decal(definition));
    EXPECT_TRUE(upgrades.IsCamoOrDecalInPossession(4));
    EXPECT_EQ(upgrades.OwnedDecals().at(0).Deathtime(), GameData::CurrentTimeStamp() + 7200);
    EXPECT_EQ(upgrades.DecalId(), 1) << "the first purchase installs nothing";
    upgrades.SetDecalId(4);
    EXPECT_EQ(upgrades.DecalId(), 4);
}

TEST_F(VehicleUpgradesTest, RentsThatHaveEndedAreTakenAway) {
    using namespace PurchasedPatternExtension;
    const std::vector<PurchasedPattern> owned{{1, -1}, {2, 0}, {3, -1}, {4, 1}};
    for (const auto takeAway : {TryToTakeAwayExpiredPatterns, TryToTakeAwayById})
        for (const auto& [installed, expectedNext] : {std::pair(4, 4), {3, 2}, {9, 2}}) {
            auto list = owned;
            int next = -1;
            EXPECT_TRUE(takeAway(list, installed, next));
            EXPECT_EQ(std::pair(list.size(), next), std::pair(2uz, expectedNext)) << installed;
            EXPECT_FALSE(takeAway(list, installed, next)) << "nothing else has ended";
        }
}
