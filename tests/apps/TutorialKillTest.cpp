
#include <csignal>

#include "backend/LocalServer.h"
#include "engine/text/Format.h"
#include "game/state/profile/ProfileInfo.h"
#include "support/Program.h"
#include "support/Stage.h"

using engine::Json;

namespace {

constexpr auto TO_BATTLE = "You are ready for a real fight", TO_ARMORY = "Your silver makes you stronger",
               TO_PATTERNS = "Camouflage looks good";

/// A moment of the hangar's tutorials at which the client is killed.
struct LessonMoment {
    std::string name;
    Tutorials tutorial;
    /// The client's steps from the menu to that moment.
    std::string steps;
    /// What the guide says after the restart; empty if he has no more to say.
    std::string guide;
    /// The first tutorial that is not accomplished then.
    Tutorials next;
    int daysAway = 0;
};

void PrintTo(const LessonMoment& moment, std::ostream* out) { *out << moment.name; }

/// A real client whose progress is not saved before the kill, which is the worst case.
struct KilledPupil : testing::TestWithParam<LessonMoment>, Stage, InTheMachinesYear {
    KilledPupil() {
        Json accomplished = Json::Object();
        for (const Tutorials each : engine::ValuesOf<Tutorials>())
            accomplished.Set(engine::ToText(each), each < GetParam().tutorial);
        server.Configure(Json::Object({{"newProfile", Json::Object({{"CompletedTutorials", accomplished}})}}));
        engine::WriteFile(device.path / "settings.json", server.ClientSettings().ToText());
    }

    Program Start(const std::string& steps) {
        std::vector<std::string> arguments{"--headless", "--fast",     "--data",
                                           device.path,  "--settings", device.path / "settings.json"};
        std::istringstream words("--until menu " + steps);
        for (std::string word; words >> word;) arguments.push_back(word);
        return Program("client", arguments);
    }

    /// The server stores the first save, with which the client loads the profile, and no other.
    void PlayAndKill() {
        server.Script("/player/save", backend::Fault().Times(1));
        server.Script("/player/save", backend::Fault::Refuse(Novaru::Http::Error::INTERNAL_SERVER_ERROR));
        Program client = Start(GetParam().steps + " --read --wait 3600");
        client.ReadAfter("text: ");
        client.End(SIGKILL);
        server.ClearScript();
    }

    ::TempFolder device;
    backend::LocalServer server{DataFolder()};
};

}  // namespace

TEST_P(KilledPupil, ResumesAtThatStepOrTheOneBeforeIt) {
    PlayAndKill();
    server.SetDaysAhead(GetParam().daysAway);
    Program client = Start("--wait 2 --read");
    EXPECT_EQ(client.ReadAfter("page: "), "MainMenu");
    if (!GetParam().guide.empty()) client.ReadAfter("text: " + GetParam().guide);
    client.ReadAfter("button: btnToBattle");
    EXPECT_EQ(client.End(), 0);
    const Json accomplished = server.ProfileOf(1)["CompletedTutorials"];
    for (const Tutorials each : engine::ValuesOf<Tutorials>())
        EXPECT_EQ(accomplished[engine::ToText(each)].AsBool(), each < GetParam().next) << engine::ToText(each);
}

INSTANTIATE_TEST_SUITE_P(
    AtEachStep, KilledPupil,
    testing::Values(LessonMoment{"NamePutOff", Tutorials::enterName, "--wait 1", TO_BATTLE, Tutorials::goToBattle},
                    LessonMoment{"OnTheWayToBattle", Tutorials::goToBattle, "--click btnToBattle", TO_BATTLE,
                                 Tutorials::goToBattle},
                    LessonMoment{"InTheArmory", Tutorials::vehicleUpgrade, "--click btnArmory", TO_ARMORY,
                                 Tutorials::vehicleUpgrade},
                    LessonMoment{"ModuleOnItsWay", Tutorials::vehicleUpgrade,
                                 "--click btnArmory --click btnBuy --wait 1", TO_ARMORY, Tutorials::vehicleUpgrade},
                    LessonMoment{"ModuleArrivesMeanwhile", Tutorials::vehicleUpgrade,
                                 "--click btnArmory --click btnBuy --wait 1", "", Tutorials::buyCamouflage, 1},
                    LessonMoment{"InThePatternShop", Tutorials::buyCamouflage, "--click btnPattern", TO_PATTERNS,
                                 Tutorials::buyCamouflage},
                    LessonMoment{"PatternRented", Tutorials::buyCamouflage,
                                 "--click btnPattern --click btnRent --wait 1", "", Tutorials::buyVehicle}));
