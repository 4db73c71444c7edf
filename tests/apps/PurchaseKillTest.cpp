#include <csignal>

#include "backend/LocalServer.h"
#include "support/Program.h"
#include "support/Stage.h"

using backend::Fault;
using engine::Json;

namespace {

constexpr auto VALIDATE = "/billing/rustore/purchase/validate";

/// The moments of a purchase at which the client is killed.
enum class PurchaseMoment { SheetOpen, Paid, RequestSent, GoodsStored, AnswerReceived, Confirmed };

/// A real client that buys 550 gold from a server in the test's process.
struct KilledBuyer : testing::TestWithParam<PurchaseMoment>, Stage, InTheMachinesYear {
    KilledBuyer() {
        server.KeepRequests();
        server.Configure(resources.ReadJson("server/veteran.json")["server"]);
    }

    Program Start(std::string_view storeFaults, std::vector<std::string> steps) {
        Json own = Json::Parse(fmt::format(R"({{"store":{{"faults":{{{}}}}}}})", storeFaults));
        own.Set("preferences", resources.ReadJson("server/veteran.json")["preferences"]);
        engine::WriteFile(device.path / "own.json", own.ToText());
        engine::WriteFile(device.path / "settings.json", server.ClientSettings().ToText());
        steps.insert(steps.begin(),
                     {"--headless", "--fast", "--data", device.path, "--settings", device.path / "settings.json",
                      "--settings", device.path / "own.json", "--until", "menu"});
        return Program("client", steps);
    }

    /// The contents of all files in a folder of the device.
    std::string Stored(const engine::Path& folder) const {
        std::string text;
        std::error_code absent;
        for (const auto& file : std::filesystem::directory_iterator(device.path / folder, absent))
            if (file.path().extension() == ".json" || file.path().extension() == ".log")
                text += engine::ReadFile(file.path()).value_or("");
        return text;
    }
    bool IsPaid() const { return Stored("purchases").contains("PAID"); }
    std::int64_t Gold() { return server.ProfileOf(1)["Gold"].AsInteger(); }

    bool HasReached(PurchaseMoment moment) {
        switch (moment) {
            case PurchaseMoment::SheetOpen: return true;
            case PurchaseMoment::Paid: return IsPaid();
            case PurchaseMoment::RequestSent: return server.Count(VALIDATE) > 0;
            case PurchaseMoment::GoodsStored: return Gold() > 5000;
            case PurchaseMoment::AnswerReceived: return Stored("").contains("ConfirmPurchase is set to hang");
            default: return Gold() > 5000 && !IsPaid();
        }
    }

    /// A fault keeps the purchase from getting past the moment.
    void BuyAndKillAt(PurchaseMoment moment) {
        if (moment == PurchaseMoment::RequestSent) server.Script(VALIDATE, Fault::Status(503));
        if (moment == PurchaseMoment::GoodsStored) server.Script(VALIDATE, Fault::Drop());
        const std::string_view faults = moment == PurchaseMoment::Paid             ? R"("PurchaseProduct":"lose")"
                                        : moment == PurchaseMoment::AnswerReceived ? R"("ConfirmPurchase":"hang")"
                                                                                   : "";
        std::vector<std::string> steps{"--click", "btnBank", "--click", "novaru.550_gold", "--read"};
        if (moment != PurchaseMoment::SheetOpen) steps.insert(steps.end(), {"--click", "btnStorePay"});
        steps.insert(steps.end(), {"--wait", "3600"});

        Program client = Start(faults, steps);
        client.ReadAfter("button: btnStorePay");
        while (!HasReached(moment)) std::this_thread::sleep_for(std::chrono::milliseconds(5));
        client.End(SIGKILL);
        server.ClearScript();
    }

    ::TempFolder device;
    backend::LocalServer server{DataFolder()};
};

}  // namespace

TEST_P(KilledBuyer, HasTheGoodsExactlyOnceAfterTwoMoreStarts) {
    BuyAndKillAt(GetParam());
    const bool hasPaid = GetParam() != PurchaseMoment::SheetOpen;
    for (int start = 0; start < 2; ++start) {
        Program client = Start("", {"--wait", "2", "--read"});
        EXPECT_NO_THROW(client.ReadAfter(hasPaid ? "text: 5,550" : "text: 5,000,000"));
        EXPECT_EQ(client.End(), 0);
    }
    EXPECT_EQ(Gold(), hasPaid ? 5550 : 5000);
    EXPECT_FALSE(IsPaid());
    EXPECT_THAT(Stored(""), testing::Not(testing::ContainsRegex("novaru_550_gold(:|%3A|%3a)[0-9]")));
}

INSTANTIATE_TEST_SUITE_P(AtEachStep, KilledBuyer,
                         testing::Values(PurchaseMoment::SheetOpen, PurchaseMoment::Paid, PurchaseMoment::RequestSent,
                                         PurchaseMoment::GoodsStored, PurchaseMoment::AnswerReceived,
                                         PurchaseMoment::Confirmed));
