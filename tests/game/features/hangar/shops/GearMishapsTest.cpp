#include <malloc.h>

#include "InShop.h"
#include "game/features/hangar/shops/bodykits/DecalShop.h"
#include "game/features/hangar/shops/bodykits/PatternShop.h"
#include "game/ui/messagebox/MessageBox.h"
#include "support/Battle.h"
#include "support/TempFolder.h"

using backend::Fault;
using engine::Json;
using Novaru::MessageBox::MessageBox;
using testing::AllOf;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

constexpr const char* RENT_GEAR =
    "--click btnPattern --click btnBodykit_2 --click btnRent --click btnBack "
    "--click btnWeapon --click btnBodykit_3 --click btnRent --click btnBack";

std::string ShowcaseOf(Game& game) {
    for (const std::string& line : game.Read())
        if (line.starts_with("showcase:")) return line;
    return {};
}

struct GearMishaps : InShop {
    std::string Showcase() { return ShowcaseOf(*this); }
    std::int64_t Balance(const char* currency) { return Account()[currency].AsInteger(); }
    /// Lays members over the server's record of the first unit. The client gets them with the next shop's answer.
    void ChangeRecord(std::string_view members) {
        const std::int64_t playerId = Profile().profileId;
        server.Visit([&](backend::World& world) {
            backend::Account account = world.accounts.FindById(playerId).value();
            account.profile.Edit("Rozar").Edit("1").Merge(Json::Parse(members));
            world.accounts.Store(account);
        });
    }
};

}  // namespace

TEST_F(GearMishaps, PagesReopenWithoutErrors) {
    Take("--until menu");
    for (int round = 0; round < 2; ++round) {
        Take("--click btnPattern --click btnBodykit_3 --click btnBack --click btnWeapon --click btnBack");
        Take("--click btnArmory --click btnBack --click btnShopWindow --click btnBack");
    }
    EXPECT_EQ(Logged("there is no"), 0);
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(GearMishaps, ARentWhoseAnswersAreAllLostIsPaidOnceAndShown) {
    Take("--until menu --click btnPattern --click btnBodykit_2");
    const std::int64_t silver = Balance("Silver");
    server.Script("/shop/buyCamouflage", Fault::Drop());
    Take("--click btnRent --wait 60");
    EXPECT_THAT(Read(), testing::Contains(HasSubstr("What you see now is what you own.")));
    for (const std::int64_t left : {Balance("Silver"), std::int64_t(Profile().Silver())}) EXPECT_EQ(left, silver - 900);
    EXPECT_FALSE(Hangar().isWaitingForSaving);
    Take("--click okButton");
    EXPECT_THAT(Box(), HasSubstr("In use"));
}

TEST_F(GearMishaps, ASpareWeaponWhoseRentEndsIsForRentAgain) {
    Take("--until menu --click btnWeapon --click btnBodykit_3 --click btnRent");
    Take("--click btnBodykit_1 --click btnResumeRenting");
    Shop::CurrentVehicle->Upgrades().OwnedDecals().at(1) = PurchasedDecal(3, 1. / 3600);
    Take("--click btnBodykit_3");
    EXPECT_THAT(Box(), HasSubstr("EQUIP"));
    Take("--wait 4");
    EXPECT_THAT(Box(), HasSubstr("RENT"));
    EXPECT_THAT(Texts(DecalShop::FindCell(3)->Owner()), Not(HasSubstr("Owned")));
}

TEST_F(GearMishaps, AFailedSpeedUpSaysSoAndTheModuleArrivesInItsTime) {
    Take("--until menu --click btnArmory --click btnArmor --click btnBuy");
    const std::int64_t gold = Balance("Gold");
    server.Script("/shop/deliverModule", Fault::Refuse(backend::Error::SHOP_NOT_ENOUGH_MONEY));
    Take("--click btnDeliver");
    RunUntil([] { return MessageBox::IsShown(); }, 8);
    EXPECT_FALSE(Hangar().isWaitingForSaving);
    Take("--click okButton --click btnBack --wait 12");
    EXPECT_THAT(Showcase(), HasSubstr("modules=0,0,1,0,0"));
    EXPECT_EQ(Balance("Gold"), gold);
}

TEST_F(GearMishaps, AnItemForGoodIsBoughtNotRentedAndPaidOnlyOnce) {
    Take("--until menu --click btnPattern --click btnBodykit_2");
    EXPECT_THAT(Box(), HasSubstr("RENT"));
    Take("--click btnBodykit_7");
    EXPECT_THAT(Box(), AllOf(HasSubstr("BUY"), Not(HasSubstr("RENT"))));
    ChangeRecord(R"({"ownedCamouflages":[{"id":7,"lifetime":9999,"deathTime":4000000000}]})");
    const std::int64_t gold = Balance("Gold");
    Take("--click btnRent --click btnBack");
    EXPECT_THAT(Showcase(), HasSubstr("pattern=7"));
    EXPECT_EQ(Balance("Gold"), gold);
}

TEST_F(GearMishaps, ASoldierWhoIsInstalledLateTriesOnWhatThePageShowsAtHisOwnPrice) {
    Open();
    server.Script("/shop/installTank", Fault::Delay(2).Times(1));
    Take("--click btnVehicle_4");
    Tap("btnBuy");
    GUIPager::ToMainMenu();
    GUIPager::SetActivePage("DecalShop");
    DecalShop::Instance->SelectBodyKit(3);
    RunUntil([] { return Shop::CurrentVehicleId() == 4; });
    Run(2);
    EXPECT_THAT(Showcase(), HasSubstr("unit=4 weapon=3"));
    EXPECT_EQ(Texts(DecalShop::FindCell(3)->Owner()), "Badger|2,600");
}

TEST_F(GearMishaps, WhatIsTriedOnStaysWhenTheSoldierGetsOntoTheStandLate) {
    Open();
    for (const auto& [page, shown] :
         {std::pair("DecalShop", "unit=1 weapon=3 pattern=0"), std::pair("PatternShop", "unit=1 weapon=1 pattern=3")}) {
        GUIPager::SetActivePage("VehicleShopWindow");
        Take("--click btnVehicle_4");
        GUIPager::SetActivePage(page);
        for (BodyKitShop* shop : {static_cast<BodyKitShop*>(DecalShop::Instance.Get()),
                                  static_cast<BodyKitShop*>(PatternShop::Instance.Get())})
            shop->SelectBodyKit(3);
        Run(3);
        EXPECT_THAT(Showcase(), HasSubstr(shown));
    }
    EXPECT_THAT(errors, IsEmpty());
}

TEST_F(GearMishaps, ASoldierWhoNeverGotHisStandardWeaponCanReturnToIt) {
    Open();
    server.Script("/shop/buyDecal", Fault::Refuse(backend::Error::INTERNAL_INVALID_PARAMETERS).Times(3));
    Take("--click btnVehicle_2 --click btnBuy --click btnInstall --click btnBack");
    Take("--click btnWeapon --click btnBodykit_3 --click btnRent --click btnBodykit_1 --click btnResumeRenting");
    EXPECT_THAT(Box(), HasSubstr("In use"));
    Take("--click btnBack");
    EXPECT_THAT(Showcase(), HasSubstr("unit=2 weapon=1"));
    EXPECT_EQ(Account()["Rozar"]["2"]["decalId"], 1);
}

TEST_F(GearMishaps, TheEndOfASpareWeaponsRentLeavesTheStandardOneInstalled) {
    Take("--until menu --click btnPattern --click btnBodykit_2");
    ChangeRecord(R"({"decalId":1,"ownedDecals":[{"id":3,"lifetime":72,"deathTime":1},
                                                {"id":4,"lifetime":72,"deathTime":4000000000}]})");
    Take("--click btnRent");
    const Json record = Account()["Rozar"]["1"];
    EXPECT_EQ(record["decalId"], 1);
    EXPECT_EQ(record["ownedDecals"].Size(), 1u);
}

TEST_F(GearMishaps, ARentThatEndsOnAnotherSoldierLeavesTheStandAlone) {
    Take("--until menu");
    UserVehicle& other = *Shop::TryGetVehicle(5);
    const auto record = std::make_shared<VehicleUpgrades>(5);
    record->OwnedDecals() = {{3, 1. / 3600}, {4, 72}};
    record->SetDecalId(3);
    other.SetUp(*other.HangarVehicle, record);
    Take("--wait 4");
    EXPECT_EQ(record->DecalId(), 4);
    EXPECT_THAT(Showcase(), HasSubstr("unit=1 weapon=1"));
}

TEST_F(GearMishaps, ShortListsAndUnknownNamesAreLoggedAndThePagesWork) {
    server.Visit([](backend::World& world) {
        world.options.Edit("TanksData")
            .Edit("modules")
            .Edit(0)
            .Merge(Json::Parse(R"({"inventionTime":[0.1],"speedupPrices":[],"cannonInfo":{"prices":[]}})"));
    });
    Take("--until menu");
    ChangeRecord(R"({"ownedCamouflages":[{"id":77,"lifetime":72,"deathTime":4000000000}]})");
    Take("--click btnArmory --click btnArmor --click btnBuy --wait 8 --click btnBack");
    Take("--click btnPattern --click btnBodykit_2 --click btnRent --click btnBack");
    EXPECT_THAT(Showcase(), testing::AllOf(HasSubstr("pattern=2"), HasSubstr("modules=0,0,1,0,0")));

    VehicleUpgrades::FromDictionary(Json::Parse(R"({"tankId":1,"awaitedModule":"Wings"})"));
    for (const char* line : {"no price for level 1 of Cannon", "lacks delivery times", "lacks quick prices",
                             "lacks the owned item 77", "module is unknown: Wings"})
        EXPECT_GT(Logged(line), 0) << line;
}

TEST_F(GearMishaps, TwoHundredTrialsLeaveNothingBehind) {
    constexpr int ITEMS = 8;
    constexpr std::size_t SLACK_BYTES = 100'000;
    const auto objectsAndBytesAfter = [this](auto& shop, int trials) {
        for (int trial = 0; trial < trials; ++trial) {
            shop.OnCellSelected(trial % ITEMS + 1);
            RunFrames(2);
        }
        Run(5);
        log = std::vector<std::string>();
        server.ForgetReceived();
        return std::pair(engine::Object::LivingCount(), mallinfo2().uordblks);
    };
    const auto check = [&](auto& shop) {
        const auto [objects, bytes] = objectsAndBytesAfter(shop, ITEMS);
        EXPECT_THAT(objectsAndBytesAfter(shop, 200),
                    testing::Pair(testing::Le(objects), testing::Le(bytes + SLACK_BYTES)));
    };
    Take("--until menu --click btnPattern");
    check(*PatternShop::Instance);
    Take("--click btnBack --click btnWeapon");
    check(*DecalShop::Instance);
    EXPECT_THAT(errors, IsEmpty());
}

TEST(BoughtGear, IsThereAfterARestartWithTheModuleThatArrivedMeanwhile) {
    const TempFolder device;
    engine::Date end;
    {
        Game game(device.path);
        game.Veteran().Take("--until menu").Take(RENT_GEAR).Take("--click btnArmory --click btnArmor --click btnBuy");
        end = engine::Now();
    }
    Game game(device.path);
    engine::SetNow(end + std::chrono::minutes(1));
    game.Take("--until menu");
    EXPECT_THAT(ShowcaseOf(game), testing::AllOf(HasSubstr("weapon=3 pattern=2"), HasSubstr("modules=0,0,1,0,0")));
}

TEST(BoughtGear, ReachesASecondClient) {
    Battle battle(Battle::Mode::Deathmatch, Battle::Start::InHangar);
    battle.Take(RENT_GEAR).Take("--click btnToBattle --click scnb_Marrowgate_1 --click btnToBattle --until battle");
    const Guest& guest = battle.AddPlayer();
    battle.Run(.5);
    std::vector<std::pair<int, int>> seen;
    for (const realtime::EventData& event : guest.Got(realtime::event::CREATE_OBJECT)) {
        const auto creation = realtime::ObjectCreation::Read(event.CustomData()).value();
        const TankData* unit = creation.data.empty() ? nullptr : creation.data.front().As<TankData>();
        if (unit && unit->playerId == battle.Me().Data().playerId) seen.emplace_back(unit->patternId, unit->decalId);
    }
    EXPECT_THAT(seen, testing::ElementsAre(std::pair(2, 3)));
}
