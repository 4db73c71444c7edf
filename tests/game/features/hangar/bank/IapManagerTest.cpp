/*
 * Follows purchases from the click on a lot through the store's sheet and the server's check to
 * the credited gold and the confirmation to the store. IapManager holds the one open order,
 * IapBillValidator has payments checked and raises an approval or a decline, and a file of paid
 * purchases shows what is not yet confirmed. Faults laid over single store operations or scripted
 * server answers break the chain at a chosen link. Each test then compares gold, that file, the
 * messages and the reported events, which must agree on how far the purchase came. The veteran
 * starts with 5000 gold.
 */
#include "game/features/hangar/bank/IapManager.h"

#include "InBank.h"
#include "backend/World.h"
#include "game/common/exchange/SignalManager.h"
#include "game/common/exchange/messages/BankMessages.h"
#include "game/features/hangar/bank/Bank.h"
#include "game/features/hangar/bank/VipShopPage.h"
#include "game/features/hangar/bank/purchases/ExternalRedirectService.h"
#include "game/features/hangar/bank/purchases/IapBillValidator.h"
#include "platform/Browser.h"
#include "platform/store/PaidPurchases.h"
#include "platform/store/StandInToken.h"
#include "support/TrackedEvents.h"

using backend::Fault;
using engine::Json;
using Novaru::SubCore::Iap::IapBillValidator;
using Novaru::SubCore::Iap::IapPayment;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct Buying : InBank {
    engine::Path PurchasesFile() const {
        // Takes the first entry of the folder, so the folder must exist and hold the purchases
        // file before this is called.
        return std::filesystem::directory_iterator(DataFolder() / "purchases")->path();
    }
    std::size_t PaidCount() const { return platform::PaidPurchases::Read(PurchasesFile()).size(); }
    /// A purchase as the store would report it.
    platform::StoreProduct Bought(const std::string& alias) {
        // The token is stamped with the server's clock, not the machine's, so a test that moves
        // the time also ages the purchase.
        const Json receipt = Json::Object({{"Payload", platform::StandInToken::Make(alias, server.UnixTime())}});
        return {.id = alias, .storeSpecificId = alias, .receipt = receipt.ToText()};
    }
    /// What the attribution service was told of purchases.
    std::vector<std::string> PurchaseEvents() const {
        std::vector<std::string> events = TrackedEvents(*this);
        std::erase_if(events, [](const std::string& event) { return !event.contains("purchase"); });
        return events;
    }
};

}  // namespace

TEST_F(Buying, AnApprovedPurchaseIsConfirmedSavedAndReportedWithoutItsToken) {
    Play("menu");
    std::vector<AnalyticsItemParameters> items;
    // Subscribed before the purchase, as the signal is raised in its course.
    SignalManager::Bus->Subscribe<InAppPuchasedSignal>(
        engine::On([&](const InAppPuchasedSignal& signal) { items.push_back(signal.AnalyticsItemParameters); }));
    const int saves = server.Count("/player/save");
    // The purchase itself runs inside SoundsOf, which gathers what is played meanwhile. All checks
    // below look at the state it leaves.
    EXPECT_THAT(SoundsOf([&] { BuyGold(); }), testing::Contains(Sound::Buying));

    // 5000 + 550 gold, and no entry left in the purchases file: a purchase that was confirmed to
    // the store is no longer pending.
    EXPECT_EQ(std::tuple(Profile().Gold(), PaidCount(), HasMessage(), Page()), std::tuple(5550, 0u, false, "Bank"));
    EXPECT_EQ(server.Count("/player/save"), saves + 2);
    // The event is compared as a whole, so an additional field, such as the token, would fail
    // here.
    EXPECT_THAT(PurchaseEvents(),
                ElementsAre("af_purchase af_content_id=novaru.550_gold af_currency=USD af_quantity=1 af_revenue=3.99"));
    ASSERT_EQ(items.size(), 1u);
    EXPECT_TRUE(items[0].Validate());
    EXPECT_THAT(items[0].transactionID, testing::MatchesRegex("[0-9a-f]{16}"));
    // Counts cannot be negative, so a sum of 0 means that neither text was logged.
    EXPECT_EQ(Logged("novaru_550_gold:") + Logged("[ERROR]"), 0);
}

TEST_F(Buying, APurchaseEndsTheAdvertisingAtOnce) {
    server.Configure(resources.ReadJson("server/interstitials.json")["server"]);
    Take("--until menu --click btnBank");
    EXPECT_TRUE(Shows("Days without it: 3"));
    Take("--click novaru.550_gold --click btnStorePay --wait 2");
    // The adverts go within the same session: neither a restart nor a reload of the hangar lies
    // between the payment and this check.
    EXPECT_TRUE(Get<GameData>().adsFree);
    EXPECT_FALSE(Shows("Days without it"));
}

TEST_F(Buying, OnlyACancelledPurchaseEndsWithoutAMessage) {
    Take("--until menu --click btnBank --click novaru.550_gold");
    EXPECT_TRUE(Shows("Test store: no real money") && Shows("Pouch of gold"));
    Take("--click btnStoreCancel --wait 1");
    EXPECT_FALSE(HasMessage());

    // The store reports a failure by itself, unlike the cancellation above, and the player has to
    // be told.
    SetStoreFault("PurchaseProduct", "fail");
    Take("--click novaru.550_gold");
    EXPECT_TRUE(Shows("could not complete"));

    SetStoreFault("PurchaseProduct", "");
    // The fault is lifted, and now the server rejects the payment. No gold is given, yet the
    // purchase stays in the file, because it was paid and is still unsettled.
    server.Configure(Json::Parse(R"({"store":{"acceptStandIn":false}})"));
    Take("--click okButton --click novaru.550_gold --click btnStorePay");
    EXPECT_TRUE(Shows("was not confirmed"));
    EXPECT_EQ(std::pair(Profile().Gold(), PaidCount()), std::pair(5000, 1uz));
    // One event for each of the three attempts, in their order: cancelled, failed in the store,
    // not validated.
    EXPECT_THAT(PurchaseEvents(), ElementsAre(HasSubstr("reason=UserCancelled"), HasSubstr("reason=Unknown"),
                                              HasSubstr("purchase_not_validated")));

    // Until here the client did not know that the server had closed the store, so the sheet still
    // offered to pay. With the server's settings laid over its own, it offers only the way out.
    settings.LayOver(server.ClientSettings());
    Take("--click okButton --click novaru.550_gold");
    EXPECT_TRUE(Shows("The store is closed on this server.") && Shows("btnStoreCancel") && !Shows("btnStorePay"));
}

TEST_F(Buying, AStoreThatAnswersTwiceSellsOnce) {
    // The faults are set before the start, so that they also cover the loading of the products.
    for (const char* operation : {"GetProducts", "PurchaseProduct", "GetPurchases", "ConfirmPurchase"})
        SetStoreFault(operation, "twice");
    Play("menu");
    BuyGold();
    // Leaves time for a repeated answer to be taken up again. One validation, one event and 5550
    // gold show that the duplicate went nowhere.
    Run(12);
    EXPECT_EQ(std::tuple(Profile().Gold(), server.Count(VALIDATE), PurchaseEvents().size()), std::tuple(5550, 1, 1u));
    EXPECT_EQ(Logged("OnInitialized: PASS"), 1);
}

TEST_F(Buying, AFailingConfirmationOrInquiryLeavesThePurchasePaidAndTheNextOnePossible) {
    Play("menu");
    SetStoreFault("ConfirmPurchase", "fail");
    BuyGold();
    // The server has approved, so the gold is credited even though the confirmation fails. The
    // entry stays in the file, and the player sees a message.
    EXPECT_EQ(std::tuple(Profile().Gold(), PaidCount(), HasMessage()), std::tuple(5550, 1u, true));

    SetStoreFault("GetPurchaseInfo", "fail");
    // This time the inquiry at the store fails as well. Gold stays at 5550 instead of 5800, and
    // the file now holds both purchases.
    server.Script(VALIDATE, Fault::Answer(R"({"status":1,"payment":0})"));
    Take("--click okButton --click novaru.250_gold --click btnStorePay --wait 6");
    EXPECT_EQ(std::tuple(Profile().Gold(), PaidCount(), HasMessage()), std::tuple(5550, 2u, true));
    // A failed order must not stay open, or it would block later ones.
    EXPECT_FALSE(IapManager::Instance->IsProcessContinous());
}

TEST_F(Buying, AnOrderEndsOnlyWithItsOwnProduct) {
    Play("menu");
    IapManager& manager = *IapManager::Instance;
    EXPECT_TRUE(manager.IsOnSale("novaru.250_gold") && !manager.IsOnSale("moon"));
    const auto approve = [&](const std::string& id) {
        // Raises the validator's approval directly, without store or server, so that the test
        // decides which product is approved and when.
        manager.Owner().Get<IapBillValidator>()->OnPurchaseValidatedEvent.Raise(IapPayment({.id = id}));
    };
    auto first = manager.BuyProductId("novaru.250_gold");
    // The second order ends at once with false, while the first stays open and untouched.
    EXPECT_FALSE(Await(manager.BuyProductId("novaru.550_gold"))) << "one at a time";
    approve("novaru.550_gold");  // paid in an earlier run
    Run(1);
    EXPECT_FALSE(first.IsOver());
    // The second approval finds the order already over and must do no harm.
    for (int time = 0; time < 2; ++time) approve("novaru.250_gold");
    EXPECT_TRUE(Await(std::move(first)));
}

TEST_F(Buying, TheSheetOutlastsARefocusButAnOpenInvoiceDoesNot) {
    Take("--until menu --click btnBank --click novaru.550_gold");
    // A focus event alone does not end an order whose sheet is still open, even after six seconds.
    onFocus.Raise(true);
    Run(6);
    EXPECT_TRUE(IapManager::Instance->IsProcessContinous());

    // The payment goes through, but its answer never reaches the game. The order can then be
    // settled only from the purchases file.
    SetStoreFault("PurchaseProduct", "lose");
    Take("--click btnStorePay --wait 1");
    // The file is read, extended and written back as a whole, so the paid purchase survives beside
    // the new unpaid invoice for the same product.
    auto purchases = platform::PaidPurchases::Read(PurchasesFile());
    purchases.push_back({"other", "novaru_550_gold", platform::PurchaseState::INVOICE_CREATED, ""});
    platform::PaidPurchases::Write(PurchasesFile(), purchases);
    // Nothing is credited while the window is out of focus. The return of the focus starts the
    // look at the file, which finds the payment.
    onFocus.Raise(false);
    Run(6);
    EXPECT_EQ(Profile().Gold(), 5000);
    onFocus.Raise(true);
    Run(6);
    EXPECT_EQ(Profile().Gold(), 5550);
    // The order itself was given up as declined, and the payment was then credited on its own, so
    // both events appear.
    EXPECT_THAT(PurchaseEvents(), ElementsAre(HasSubstr("reason=PaymentDeclined"), HasSubstr("af_purchase")));
}

TEST_F(Buying, AnApprovalInABattleSavesNothing) {
    Play("menu");
    Take("--click btnBank --click novaru.550_gold");
    // The battle begins while the sheet is open, so the approval falls into it. The count of saves
    // is taken afterwards to leave out those of the menu.
    Get<GameData>().SetInBattle(true);
    const int saves = server.Count("/player/save");
    Take("--click btnStorePay --wait 2");
    // The gold is credited in memory, without a save and without a blocked attempt at one in the
    // log.
    EXPECT_EQ(std::tuple(Profile().Gold(), server.Count("/player/save"), Logged("Blocked")),
              std::tuple(5550, saves, 0));
}

TEST_F(Buying, PaymentsArePacedRetriedInTurnAndExpire) {
    // Without offers the lots give their plain amounts, which the final sum relies on.
    server.Configure(engine::Json::Parse(R"({"options":{"DiscountOfferItems":{"BankOffers":[]}}})"));
    Play("menu");
    auto& validator = *Load("validator: IapBillValidator billingPlatform=google").Get<IapBillValidator>();
    std::string verdicts;
    const auto note = engine::On([&](const IapPayment& payment) {
        verdicts += fmt::format("{} {};", payment.Product.id, engine::NameOf(payment.ValidationState));
    });
    // Approvals and declines go into one string, so the order between the two kinds is checked as
    // well.
    validator.OnPurchaseValidatedEvent.Add(note);
    validator.OnPurchaseDeclinedEvent.Add(note);

    server.Script("/billing/google/", Fault::Refuse(backend::Error::INTERNAL_SERVER_ERROR));
    for (const char* id : {"novaru.250_gold", "novaru.550_gold", "moon"}) validator.OnPurchasedCallback(Bought(id));
    // The first payment fails on the server and goes to the end of the queue. The answers are then
    // put right before the next one is sent.
    RunUntil([&] { return Logged("Validation RequestFailed") > 0; });
    server.ClearScript();
    RunUntil([&] { return !verdicts.empty(); });
    // Four seconds after the first verdict there is still no second one: payments are sent one by
    // one with a pause between them.
    Run(4);
    EXPECT_EQ(verdicts, "novaru.550_gold Approved;");
    Run(7);
    // The failed 250 comes last, behind "moon", which is no product and is declined.
    EXPECT_EQ(verdicts, "novaru.550_gold Approved;moon Declined;novaru.250_gold Approved;");

    validator.OnPurchasedCallback(Bought("novaru.1500_gold"));
    // A payment that is 25 hours old is declined, although the server would answer again.
    engine::SetNow(engine::Now() + std::chrono::hours(25));
    Run(6);
    EXPECT_THAT(verdicts, testing::EndsWith("novaru.1500_gold Declined;"));
    // 5000 + 550 + 250. The expired 1500 is not credited.
    EXPECT_EQ(Profile().Gold(), 5800);
}

TEST_F(Buying, ADeadStoreLeavesTheHangarWorkingAndSaysSo) {
    SetStoreFault("GetProducts", "hang");
    Take("--until menu --click btnBank");
    EXPECT_TRUE(Shows("The store is not available"));
    EXPECT_FALSE(IapManager::Instance->IsOnSale("novaru.550_gold"));
    // The message comes again in the VIP shop and must be closed there too. After that the other
    // pages open as usual.
    Take("--click okButton --click btnVipShop --click okButton --click btnShopWindow");
    EXPECT_EQ(Page(), "VehicleShopWindow");
}

TEST_F(Buying, AStoreWithoutProductsStillGetsItsPagesBuilt) {
    server.Visit([](backend::World& world) {
        // All products are switched off on the server, so the store has nothing to offer and does
        // not initialize. The pages must still be built and their lots still take clicks.
        for (Json& product : world.options.Edit("DonateCatalog").EditItems()) product.Set("isActive", false);
    });
    Take("--until menu --click btnBank --click novaru.550_gold");
    EXPECT_TRUE(!IapManager::IsInitialized() && VipShopPage::IsReady() && Shows("The store is not available"));
}

TEST_F(Buying, ARedirectOpensTheSiteAndAnnouncesNoKit) {
    settings.LayOver(Json::Parse(R"({"browser":""})"));
    Play("menu");
    auto& redirect = Get<ExternalRedirectService>();
    // Only -1 turns the redirect off; a missing value turns it on. The order matters: the last
    // entry leaves it on for the purchase below.
    const std::pair<const char*, bool> profiles[] = {{R"({"RedirectProfile":-1})", false},
                                                     {R"({"RedirectProfile":1})", true},
                                                     {R"({"RedirectProfile":2})", true},
                                                     {"{}", true}};
    for (const auto& [options, isRedirected] : profiles) {
        Get<GameData>().OnOptionsLoad.Raise(Json::Parse(options));
        EXPECT_EQ(redirect.NeedToRedirectToPersonalAccountShop(), isRedirected) << options;
    }

    std::string address;
    Get<platform::Browser>().onOpen.Add(engine::On([&](const std::string& opened) { address = opened; }));
    // Taken before the click, since it collects the messages heard from then on.
    const auto& kits = Heard<Novaru::Global::Messages::StarterKitBoughtMessage>();
    Bank::Instance->OnItemPurchaseClick(Load("novaru.gold_kit: TouchItem").Get<ui::TouchItem>());
    RunUntil([&] { return !address.empty(); });
    EXPECT_THAT(address, HasSubstr("type=purchase&itemId=novaru.gold_kit"));
    // Payment happens on the site, so the game must neither announce the kit nor keep an order
    // open.
    EXPECT_TRUE(kits.empty());
    EXPECT_FALSE(IapManager::Instance->IsProcessContinous());
}
