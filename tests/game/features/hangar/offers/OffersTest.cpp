#include <set>

#include "OnSale.h"
#include "backend/World.h"
#include "engine/graphics/Screen.h"
#include "engine/input/Input.h"
#include "engine/interface/Interface.h"
#include "engine/interface/controls/Button.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/localization/Localizer.h"
#include "game/features/hangar/offers/VehicleOffersController.h"
#include "game/features/hangar/shops/pools/BodykitPool.h"
#include "game/state/config/rules/ServiceOptions.h"
#include "game/ui/prices/PriceRenderer.h"

using engine::Json;
using Novaru::SubCore::SpecialOffers::VehicleOffersController;
using testing::Contains, testing::HasSubstr, testing::Not, testing::UnorderedElementsAre;
using enum SpecialOfferType;

namespace {

struct Offers : OnSale {
    static SpecialOfferType ChosenTab() {
        return SpecialOfferType(Object("offersTabButtons").Get<ui::ToggleGroup>()->Index());
    }
    void RunUntilServerTime(std::int64_t time) {
        RunUntil([&] { return server.UnixTime() >= time; });
    }
};

struct EveryOffer : OnSale, testing::WithParamInterface<int> {
    /// By the server's own record.
    std::int64_t Stored(std::string_view member) { return server.ProfileOf(Profile().profileId)[member].AsInteger(); }

    void ExpectTheShownTerms(const Frame& frame) {
        const auto price = frame.priceRenderer->Price();
        const bool isVip = frame.offerType == VipOffer, isGain = frame.offerType <= VipOffer;
        const std::string member = isVip ? "VipExpiration" : std::string(engine::NameOf(price.currency));
        const std::int64_t shown = isVip ? std::stoi(frame.info->Text()) * 86'400 : price.value,
                           before = Stored(member);
        frame.btnBuy->Click();
        if (isGain) Take("--click btnStorePay");
        else if (frame.offerType == VehicleOffer) Take("--wait 0.5 --click btnBuy");
        else Take(frame.offerType == CrewOffer ? "--click btnBuyCrew" : "--click btnRent");
        RunUntil([&] { return Stored(member) != before; }, 20);
        Take("--wait 1");
        EXPECT_EQ(Stored(member) - before, isGain ? shown : -shown) << KeyOf(frame);
        server.Visit([](backend::World& world) { world.database.Run("DELETE FROM saleExtras"); });
    }
};

}  // namespace

TEST_F(Offers, TheSaleIsOnOnePageAndLeadsToItsPurchases) {
    Take("--until menu --wait 1");
    EXPECT_TRUE(Get<ui::Interface>().IsEnabled());
    EXPECT_EQ(Texts("saleSoldiers") + Texts("salePatterns") + Texts("saleWeapons"), "−25%−20%−30%");
    EXPECT_EQ(Texts("saleBank") + Texts("saleVip"), "%%");
    EXPECT_EQ(Texts("saleCrews") + Texts("crewsTile/sale"), "−|30%") << "one sticker is enough";

    Take("--click btnPullPanel --click btnSale");
    EXPECT_EQ(Page(), "SpecialOffersPage");
    EXPECT_EQ(Texts(FrameOf("GoldOffer_novaru.250_gold")), "|250|350|$1.99|+100 free");
    EXPECT_EQ(Texts(FrameOf("VipOffer_novaru.7_vip")), "7|10|d|$3.99|Buy|+3 free");
    Take("--click btnOffer_GoldOffer_novaru.250_gold --click btnStorePay --wait 1");
    EXPECT_EQ(Profile().Gold(), 5350);

    Take("--click btnTabVehicleOffer --wait 2 --click btnOffer_VehicleOffer_3 --wait 1");
    EXPECT_THAT(Texts("shopBoxes"), testing::ContainsRegex("Sapper.*120.*90"));
    EXPECT_EQ(Texts("btnVehicle_3"), "Sapper|90|−25%") << "what the button charges";
    Take("--click btnBuy --wait 1");
    EXPECT_EQ(Profile().Gold(), 5260);
    EXPECT_THAT(Texts("btnVehicle_3"), Not(HasSubstr("%")));
    EXPECT_THAT(ShownOffers(), Not(Contains("VehicleOffer_3")));
    EXPECT_THAT(errors, testing::IsEmpty());
}

TEST_P(EveryOffer, CostsOrGivesWhatItShows) {
    server.Configure(Json::Parse(
        fmt::format(R"({{"sale":{{"set":{}}},"newProfile":{{"Gold":50000,"IsPlayerVip":true,"VipExpiration":{}}}}})",
                    GetParam(), server.UnixTime() + 86'400)));
    Take("--until menu");
    const auto& frames = OffersPage::Instance->SpecialOfferFrames;
    std::set<std::string> bought;
    std::set<SpecialOfferType> kinds;
    while (bought.size() < frames.size()) {  // a crew may need a unit that is bought on the way
        GUIPager::SetActivePage("SpecialOffersPage");
        const auto frame = std::ranges::find_if(
            frames, [&](const auto& each) { return each->Owner().IsActive() && !bought.contains(KeyOf(*each)); });
        ASSERT_NE(frame, frames.end());
        RunUntil([&] { return Get<ui::Interface>().IsEnabled(); });
        bought.insert(KeyOf(**frame));
        kinds.insert((*frame)->offerType);
        ExpectTheShownTerms(**frame);
    }
    EXPECT_EQ(kinds.size(), 7u);
}

INSTANTIATE_TEST_SUITE_P(Offers, EveryOffer, testing::Range(0, 4));

TEST_F(Offers, GroupsBeginAScreenEachAndASwipeSnapsToTheNext) {
    server.Configure(Json::Parse(R"({"sale":{"set":2}})"));
    OpenSale();
    const auto place = [](const char* lot) { return FrameOf(lot).Position(); };
    const glm::vec3 big = place("GoldOffer_novaru.7000_gold"), small = place("GoldOffer_novaru.550_gold");
    EXPECT_EQ(small.x - big.x, 2 * (452 + 16));
    EXPECT_EQ(place("GoldOffer_novaru.250_gold"), small - glm::vec3(0, 312 + 16, 0));
    EXPECT_NEAR((big.x + small.x) / 2, 1888 / 2., 8);
    EXPECT_NEAR(place("SilverOffer_novaru.70000_silver").x, 1888 * 1.5, 8);

    for (const auto& [drag, tab] : {std::pair{"-100", GoldOffer}, {"-500", SilverOffer}, {"500", GoldOffer}}) {
        Take(fmt::format("--drag {} --wait 1.5", drag));
        EXPECT_EQ(ChosenTab(), tab);
    }
    EXPECT_NEAR(OffersPage::Instance->ScrollArea().Content().Position().x, 0, 4);
    EXPECT_TRUE(Get<ui::Interface>().IsEnabled());
}

TEST_F(Offers, TheMouseWheelSelectsATabWithoutSnapping) {
    OpenSale();
    Run(1);
    engine::Input::Current().ReportMouse(engine::Screen::Current().ToPixels({0, 0}));
    engine::Input::Current().ReportAxis(engine::Axis::MouseWheel, -6);
    RunFrames();
    const float scrolled = OffersPage::Instance->ScrollArea().Value();
    Run(1.5);
    EXPECT_EQ(ChosenTab(), SilverOffer);
    EXPECT_EQ(OffersPage::Instance->ScrollArea().Value(), scrolled);
}

TEST_F(Offers, TheNextSaleReachesAGameThatStaysOpenOnItsWayIntoTheHangar) {
    SetSale(R"("TankOffers":[],"endTime":$END)", 60);
    Take("--until menu");
    SetSale(R"("TankOffers":[{"id":2,"discount":50}],"endTime":$END)", 9000);
    const auto comeBack = [this] {
        Leave();
        ComeBackToMenu();
        return VehicleOffersController::SalePriceOf(2).has_value();
    };
    RunUntil([&] { return server.UnixTime() >= Get<GameData>().discounts.offersEndTime; });
    server.Script("/options/load", backend::Fault::Drop().Times(1));
    EXPECT_FALSE(comeBack()) << "without an answer the game goes on as it was";
    EXPECT_TRUE(comeBack() && comeBack());
    EXPECT_EQ(server.Count("/options/load"), 3);
}

TEST_F(Offers, OffersEndUnderTheOpenPageAndThenTheSaleDoes) {
    const std::int64_t start = server.UnixTime();
    SetSale(R"("VIPOffers":[{"id":"novaru.7_vip","durationDiff":3,"endTime":$END}])", 12);
    SetSale(R"("endTime":$END)", 18);
    OpenSale();
    Take("--click btnTabVipOffer");
    RunUntilServerTime(start + 16);
    EXPECT_EQ(ChosenTab(), VehicleOffer);
    EXPECT_TRUE(Shows("btnOffer_VehicleOffer_3") && !Shows("btnTabVipOffer"));

    RunUntilServerTime(start + 22);
    EXPECT_EQ(Page(), "MainMenu");
    EXPECT_FALSE(OffersPage::IsSaleGoing() || Object("btnSale").IsActive() || Object("saleSoldiers").IsActive());
    Take("--click btnVipShop");
    EXPECT_EQ(Texts("novaru.7_vip"), "7|d|$3.99");
}

TEST_F(Offers, AnOfferThatEndsInItsShopOrUnderTheSheetLeavesTheUsualTerms) {
    const std::int64_t start = server.UnixTime();
    SetSale(R"("TankOffers":[{"id":3,"discount":25,"endTime":$END}])", 10);
    SetSale(R"("PatternOffers":[{"id":4,"discount":20,"endTime":$END}])", 16);
    SetSale(R"("BankOffers":[{"id":"novaru.250_gold","price":{"value":350,"currency":"Gold"},"endTime":$END}])", 24);
    Take("--until menu --click btnShopWindow --click btnVehicle_3 --wait 0.5");
    EXPECT_THAT(Texts("shopBoxes"), HasSubstr("90"));
    RunUntilServerTime(start + 13);
    EXPECT_THAT(Texts("shopBoxes") + Texts("btnVehicle_3"), Not(testing::ContainsRegex("90|%")));

    Take("--click btnBack --click btnPattern --click btnBodykit_2");
    const std::string otherItem = Texts("shopBoxes");
    EXPECT_THAT(Texts("patternShop/btnBodykit_4"), HasSubstr("−20%"));
    RunUntilServerTime(start + 19);
    EXPECT_EQ(Texts("shopBoxes"), otherItem);
    EXPECT_THAT(Texts("patternShop/btnBodykit_4"), Not(HasSubstr("%")));

    Take("--click btnBank --click novaru.250_gold");
    EXPECT_THAT(Texts("novaru.250_gold"), HasSubstr("350"));
    RunUntilServerTime(start + 27);
    EXPECT_EQ(Texts("novaru.250_gold"), "250|$1.99");
    Take("--click btnStorePay --wait 1");
    EXPECT_EQ(Profile().Gold(), 5250);
}

TEST_F(Offers, AtItsLimitAVipOfferGivesWayToTheRenewal) {
    Take("--until menu --click btnVipShop");
    for (int round = 0; round < 2; ++round) {
        EXPECT_EQ(Texts("novaru.7_vip"), "7|10|d|$3.99");
        Take("--click novaru.7_vip");
        EXPECT_THAT(Read(), Contains("text: VIP: 10 d"));
        Take("--click btnStorePay --wait 2");
    }
    EXPECT_EQ(Texts("novaru.7_vip"), "7|9|d|$3.99");
    EXPECT_THAT(ShownOffers(), Not(Contains("VipOffer_novaru.7_vip")));
}

TEST_F(Offers, BadRecordsLeaveTheOthersWorkingAndASecondBuildReplacesTheFirst) {
    server.Configure(Json::Parse(R"({"newProfile":{"Experience":200000}})"));
    SetSale(R"("isBlackFriday":true,"DecalOffers":null,"CrewOffers":[{"id":77,"discount":5}],
        "TankOffers":[{"id":99,"discount":5},{"id":6,"discount":50},{"id":1,"discount":5},{"id":12,"discount":5},
                      {"id":2,"discount":-5},{"id":3,"discount":10},{"id":3,"discount":150}],
        "PatternOffers":[{"id":"x","discount":5},{"id":7,"discount":5},{"id":1,"discount":7}],
        "VIPOffers":[{"id":"novaru.vip_kit","durationDiff":1},{"id":"moon","durationDiff":1},
                     {"id":"novaru.3_vip","durationDiff":1},{"id":"novaru.3_vip","durationDiff":2}],
        "BankOffers":[{"id":"novaru.250_gold"},{"id":"moon","price":{"value":5,"currency":"Gold"}},
                      {"id":"novaru.550_gold","price":{"value":600,"currency":"Gold"}},
                      {"id":"novaru.550_gold","price":{"value":700,"currency":"Gold"}}])");
    OpenSale();
    Publish<Novaru::Global::Messages::BankInitMessage>();
    EXPECT_THAT(ShownOffers(), UnorderedElementsAre("GoldOffer_novaru.550_gold", "VipOffer_novaru.3_vip",
                                                    "VehicleOffer_2", "VehicleOffer_3", "PatternOffer_1"));
    EXPECT_THAT(Texts(FrameOf("VehicleOffer_2")), HasSubstr("4,500|4,500|Buy|−0%"));
    EXPECT_THAT(Texts(FrameOf("VehicleOffer_3")), HasSubstr("120|0|Buy|−100%"));
    EXPECT_TRUE(Object("sprBlackFriday").IsActive() && !Object("remainsLayout").IsActive());

    Take("--click btnOffer_GoldOffer_novaru.550_gold --click btnStorePay --click btnTabVehicleOffer --wait 1.2");
    Take("--click btnOffer_VehicleOffer_3 --wait 0.5 --click btnBuy --wait 1");
    EXPECT_TRUE(Profile().vehicleUpgrades.contains(3));
    EXPECT_EQ(Profile().Gold(), 5700);
}

TEST_F(Offers, WithoutAnyThereIsNoButtonButStillAnAnnouncement) {
    SetSale(R"("BankOffers":[],"VIPOffers":[],"TankOffers":[],"CrewOffers":[],"PatternOffers":[],"DecalOffers":[])");
    const auto& announcements = Play("hangar").Heard<Novaru::Global::Messages::SpecialOffersInitializedMessage>();
    Until("menu");
    EXPECT_EQ(announcements.size(), 1u);
    EXPECT_FALSE(Object("btnSale").IsActive());
}

TEST_F(Offers, ACrewThatNobodyCanHireYetIsNotAdvertised) {
    server.Configure(Json::Parse(R"({"newProfile":{"Experience":0}})"));
    Take("--until menu");
    EXPECT_FALSE(Object("saleCrews").IsActive());
}

TEST_F(Offers, ACrewThatIsHiredIsNoLongerAdvertised) {
    Take("--until menu --click btnCrews --click btnCrew_3 --click btnBuyCrew --wait 1 --click btnBack --wait 2");
    EXPECT_FALSE(Object("saleCrews").IsActive());
}

TEST_F(Offers, AClosedStoreLeavesTheShopsOffers) {
    settings.LayOver(Json::Parse(R"({"store":{"acceptStandIn":false}})"));
    server.Configure(Json::Parse(R"({"store":{"acceptStandIn":false}})"));
    OpenSale();
    EXPECT_EQ(ChosenTab(), VehicleOffer);
    EXPECT_TRUE(Shows("btnOffer_VehicleOffer_3"));
}

TEST_F(Offers, TheFreeSoldiersPageLeadsToTheBankOrBack) {
    Take("--until menu");
    VehicleOffersController::Instance->ShowFreeVehicleDetails();
    EXPECT_TRUE(Shows("Buy gold for $1.99 or more") && !Shows("His camouflage"));
    Take("--click btnCancelFreeTank");
    EXPECT_EQ(Page(), "MainMenu");

    PatternPool::Find(1)->damageGain = 0.25f;
    Get<Novaru::Exchange::IMessageBrokerGlobal>().Publish(Novaru::Global::Messages::OnLanguageChangeMessage{});
    VehicleOffersController::Instance->ShowFreeVehicleDetails();
    EXPECT_TRUE(Shows("His camouflage: +25% damage"));
    Take("--click btnRecieveFreeTank");
    EXPECT_TRUE(Shows("page: Bank") && Shows("novaru.250_gold"));
}
