/*
 * Kills a real client at one of three moments of a wheel's spin and checks that later starts bring
 * the prize once and use up one attempt. The server lives in the test's own process, so it
 * survives the kill and can be asked for its copy of the profile. Scripted faults hold the client
 * at the chosen moment; they must be cleared before the next start, which is to finish the spin.
 */
#include <csignal>

#include "backend/LocalServer.h"
#include "support/Program.h"
#include "support/Stage.h"

using backend::Fault;
using engine::Json;

namespace {

constexpr auto ROLL = "/gamble/wheel/roll", REWARD = "/gamble/wheel/reward";

/// The moments of a spin at which the client is killed.
enum class SpinMoment { BeforeTheRollsAnswer, InTheSpin, BeforeTheRewardsAnswer };

/// A real client at a wheel whose only prize is 25 gold.
struct KilledSpinner : testing::TestWithParam<SpinMoment>, Stage, InTheMachinesYear {
    KilledSpinner() {
        const Json veteran = resources.ReadJson("server/veteran.json");
        server.Configure(veteran["server"]);
        server.Configure(Json::Parse(R"({"options":{"WheelOfFortune":{"sectors":[
            {"sector":1,"chance":1,"backColor":"gold","type":"money","money":{"value":25,"currency":"gold"}}]}}})"));
        Json all = server.ClientSettings();
        all.Set("preferences", veteran["preferences"]);
        all.Edit("preferences").Set("IsRightPanelOpen", true);
        engine::WriteFile(device.path / "settings.json", all.ToText());
    }

    // The fixed arguments go in front, so the caller's steps begin with the wheel already open.
    Program Start(std::vector<std::string> steps) {
        steps.insert(steps.begin(), {"--headless", "--fast", "--data", device.path, "--settings",
                                     device.path / "settings.json", "--until", "menu", "--click", "btnWheelOfFortune"});
        return Program("client", steps);
    }
    std::int64_t Gold() { return server.ProfileOf(1)["Gold"].AsInteger(); }
    std::int64_t Attempts() { return server.ProfileOf(1)["WheelOfFortune"]["attempts"].AsInteger(); }

    /// A fault keeps the spin from getting past the moment.
    void SpinAndKillAt(SpinMoment moment) {
        // A dropped request is still carried out and only its answer is lost, which is why the
        // loop below can wait for the gold to change in this case.
        const bool isPaid = moment == SpinMoment::BeforeTheRewardsAnswer;
        if (moment == SpinMoment::BeforeTheRollsAnswer) server.Script(ROLL, Fault::Drop());
        server.Script(REWARD, isPaid ? Fault::Drop() : Fault::Status(503));
        const char* seconds = moment == SpinMoment::InTheSpin ? "2" : "0";
        // The long wait at the end keeps the client from finishing by itself before it is killed.
        Program client = Start({"--click", "btnSpin", "--wait", seconds, "--read", "--wait", "3600"});
        // This shows only that the client has got so far. The loop then polls the server until the
        // attempts have left 3 and, for a paid reward, the gold has left 5000.
        client.ReadAfter("page: WheelOfFortune");
        while (Attempts() == 3 || (isPaid && Gold() == 5000)) std::this_thread::sleep_for(std::chrono::milliseconds(5));
        client.End(SIGKILL);
        server.ClearScript();
    }

    ::TempFolder device;
    backend::LocalServer server{DataFolder()};
};

}  // namespace

TEST_P(KilledSpinner, GetsExactlyOnePrizeForTheAttempt) {
    SpinAndKillAt(GetParam());
    // The first start collects what is still owed, 5000 + 25 = 5025; the second shows that nothing
    // is paid again.
    for (int start = 0; start < 2; ++start) {
        Program client = Start({"--wait", "2", "--read"});
        EXPECT_NO_THROW(client.ReadAfter("text: 5,025"));
        EXPECT_EQ(client.End(), 0);
    }
    EXPECT_EQ(Gold(), 5025);
    EXPECT_EQ(Attempts(), 2);
}

INSTANTIATE_TEST_SUITE_P(AtEachStep, KilledSpinner,
                         testing::Values(SpinMoment::BeforeTheRollsAnswer, SpinMoment::InTheSpin,
                                         SpinMoment::BeforeTheRewardsAnswer));
