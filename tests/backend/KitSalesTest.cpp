#include "Customer.h"
#include "backend/Call.h"
#include "backend/Kits.h"
#include "engine/interface/look/Pixels.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "game/common/prices/ShopPrices.h"
#include "platform/store/StandInToken.h"

using engine::Json;

namespace {

struct KitSales : Customer {
    Json Kits() { return caller.Save("{}", ++saves, 0)["data"]["Kits"]; }
    /// The names of the kits that a client would show.
    std::string OnSale() {
        const Json kits = Kits();
        std::vector<std::string> ids;
        for (const Json& kit : kits["Base"].AsArray()) ids.push_back(kit["itemId"].AsString());
        EXPECT_EQ(kits["Newbie"].Size(), 3u);
        for (const auto& [id, kit] : kits["Newbie"].Members())
            if (kit["needToShow"].AsBool()) ids.push_back(id);
        return engine::Replace(engine::Replace(engine::Join(ids, " "), "novaru.", ""), "_kit", "");
    }
    Json Buy(const std::string& kit) {
        const std::string alias = "novaru_" + kit;
        return caller.Post(
            "/billing/rustore/purchase/validate",
            {{"itemId", alias}, {"purchaseToken", platform::StandInToken::Make(alias, server.UnixTime())}});
    }
    void TakeShare() {
        server.Visit([&](backend::World& world) {
            backend::Call call(world, {{"token", caller.token}});
            backend::TakeGoldKitShare(call);
            call.StorePlayer();
        });
    }

    int saves = 0;
};

}  // namespace

TEST_F(KitSales, RunFromTheAccountsFirstDayAndAnewInEachCycle) {
    EXPECT_EQ(OnSale(), "base supply vip gold vehicle");
    Wait(DAY);
    EXPECT_NEAR(double(Kits()["Base"][0uz]["duration"].AsInteger()), 2 * DAY, 600);
    Wait(2 * DAY);
    EXPECT_EQ(OnSale(), "supply");
    Wait(2 * DAY);
    EXPECT_EQ(OnSale(), "");
    Wait(23 * DAY);
    EXPECT_EQ(OnSale(), "base supply vip gold vehicle");
    Wait(-30 * DAY);
    EXPECT_NEAR(double(Kits()["Base"][0uz]["duration"].AsInteger()), 3 * DAY, 600);
}

TEST_F(KitSales, EndWhenAKitIsUsedUpOrItsSoldierOwnedOrTheStoreClosed) {
    EXPECT_EQ(Buy("supply_kit")["profileChanges"]["Crews"][0uz]["crewId"], 2);
    EXPECT_NEAR(double(Buy("vip_kit")["profileChanges"]["VipExpiration"].AsInteger() - server.UnixTime()), 33 * DAY,
                600);
    Give(R"({"Rozar":{"3":{"tankId":3}}})");
    EXPECT_EQ(OnSale(), "base gold");
    for (const char* product : {"supply_kit_full", "crew_kit", "silver_kit"}) EXPECT_EQ(Buy(product)["payment"], 0);
    server.Configure(Json::Parse(R"({"store":{"acceptStandIn":false}})"));
    EXPECT_EQ(OnSale(), "");
}

TEST_F(KitSales, SpeakThePlayersLanguageAlsoInTheTextsThatAreMarkedEnglish) {
    Kits();
    const Json texts = caller.Save(R"({"LanguageIndex":10})", 2, 1)["data"]["Kits"]["Base"][0uz]["localizationRecords"];
    EXPECT_EQ(std::pair(texts[0uz]["languageIndex"], texts[0uz]["title"]), std::pair(Json(2), Json("衛生兵セット")));
    EXPECT_TRUE(caller.Save(R"({"LanguageIndex":10})", 3, 2).IsNull()) << "nothing has changed";
}

TEST_F(KitSales, ASoldierWearsTheKitsGearAndIsPaidOutIfHeWasBoughtMeanwhile) {
    const Json sapper = Buy("vehicle_kit")["profileChanges"]["Rozar"]["3"];
    EXPECT_EQ(sapper["camouflageId"], 3);
    EXPECT_EQ(sapper["decalId"], 3);
    EXPECT_EQ(sapper["ownedDecals"][0uz]["id"], 1);

    Give(R"({"Rozar":{"6":{"tankId":6}}})");
    EXPECT_EQ(Buy("base_kit")["profileChanges"]["Gold"], 200 + 200);
    EXPECT_EQ(Profile()["Rozar"]["6"]["decalId"], 4);
}

TEST_F(KitSales, TheGoldKitPaysOneShareADayUntilItHasPaidWhatItShows) {
    TakeShare();
    const Json changes = Buy("gold_kit")["profileChanges"];
    EXPECT_EQ(changes["Gold"], 100);
    EXPECT_EQ(changes["GoldKitAwardVal"], 10);
    EXPECT_EQ(changes["GoldKitAwardIsObtained"], false);
    TakeShare();
    TakeShare();
    Wait(-DAY);
    TakeShare();
    EXPECT_EQ(Profile()["Gold"], 110);

    Wait(3 * DAY);
    EXPECT_EQ(caller.Save("{}", ++saves, 0)["data"]["GoldKitAwardIsObtained"], false);
    for (int day = 0; day < 32; ++day, Wait(DAY)) TakeShare();
    EXPECT_EQ(Profile()["Gold"], Kits()["Newbie"]["novaru.gold_kit"]["displayedAmount"]);
    EXPECT_EQ(Profile()["GoldKitAwardIsObtained"], true);
}

TEST_F(KitSales, ServeTheirPicturesAndNoOtherFile) {
    const auto fetch = [this](const std::string& url) {
        return Await(engine::SendWebRequest(engine::HttpRequest::Get(url)));
    };
    const Json kits = Kits();
    for (const Json& kit : kits["Base"].Items())
        EXPECT_TRUE(ui::DecodePicture(fetch(kit["localizationRecords"][0uz]["url"].AsString()).body));
    for (const char* name : {"moon.png", "png", "..%2Fprofile.json", "..%2F..%2Fresources%2FCommon%2Fwhite.png"})
        EXPECT_EQ(fetch(server.Address() + "/public/kits/" + name).status, 404) << name;
}
