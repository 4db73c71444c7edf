/*
 * Tests the two kinds of push: tags and messages sent to the push service, and local reminders
 * written to a file on the device. Tests change the profile's switches, fuel or upgrades, then
 * pause or quit the game and read the reminder file back. Requests are checked through the test
 * server's records and the log.
 */
#include "../hangar/lobby/InHangar.h"
#include "engine/storage/Files.h"
#include "game/features/push/PushNotifications.h"
#include "game/features/push/PushwooshRequestManager.h"
#include "game/features/settings/Settings.h"
#include "game/state/config/GameData.h"
#include "game/state/profile/VehicleUpgrades.h"

using engine::Json;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {
constexpr const char* SET_TAGS = "/json/1.3/setTags";

struct Push : InHangar {
    void Switch(bool isOn) {
        Profile().isPushForFuel = Profile().isPushForUpgrade = Profile().isPushForDailyBonus = isOn;
        ::Settings::Instance->ResetSettings();
    }
    std::vector<std::pair<std::string, std::int64_t>> Reminders() {
        std::vector<std::pair<std::string, std::int64_t>> reminders;
        // A missing file counts as an empty list. The parsed document is held in a named variable
        // because the loop walks its items, and a temporary could be gone before the first round.
        for (const Json list = Json::Parse(engine::ReadFile(DataFolder() / "reminders.json").value_or("[]"));
             const Json& each : list.Items())
            reminders.emplace_back(each["text"].AsString(), each["seconds"].AsInteger());
        return reminders;
    }
    void PauseAndResume() {
        SetPaused(true);
        // The frames run while the game is paused, so that the pause is noticed before it is
        // lifted.
        RunFrames(2);
        SetPaused(false);
    }
};
}  // namespace

TEST_F(Push, TheDeviceIsTaggedOnceWithTheLoadedProfile) {
    Veteran().Play("menu").RunUntil([] { return *PushwooshRequestManager::TagsSetWP8; });
    // This is an ASSERT because the first received request is indexed next.
    ASSERT_EQ(server.Count(SET_TAGS), 1);
    const Json tags = Json::Parse(server.Received(SET_TAGS)[0].body)["request"]["tags"];
    EXPECT_EQ(tags["playerLevel"], 30);
    EXPECT_EQ(tags["playerId"], std::to_string(Profile().profileId));
}

TEST_F(Push, RemindersFollowTheSwitchesAndAreSetInsideTheQuittingCall) {
    // Tagging fails throughout this test, which shows that reminders do not depend on it.
    server.Script(SET_TAGS, backend::Fault::Drop());
    Veteran().Play("menu");
    Switch(true);
    PauseAndResume();
    EXPECT_THAT(Reminders(), ElementsAre(Pair("Your daily bonus is waiting!", 86'400)));
    Switch(false);
    PauseAndResume();
    // An empty list after the earlier reminder proves that scheduling replaces the old entries and
    // does not just add new ones.
    EXPECT_THAT(Reminders(), IsEmpty());

    Switch(true);
    Profile().SetFuel(Profile().MaxFuel() - 2);
    // Two upgrades are under way, due in 900 and 300 seconds. A single module reminder is
    // expected, for the earlier one.
    for (const auto& [id, seconds] : {std::pair(1, 900), std::pair(2, 300)})
        Profile().vehicleUpgrades.Set(
            id, std::make_shared<VehicleUpgrades>(id, 0, std::nullopt, VehicleUpgrades::ModuleType::Armor,
                                                  GameData::CurrentTimeStamp() + seconds));
    Hangar().QuitWithoutAsking();
    // No frame runs between quitting and reading: a game that is closing may not get another one,
    // so the file must be complete when the call returns.
    EXPECT_THAT(Reminders(), ElementsAre(Pair("Your module has been delivered!", 300),
                                         Pair("Your tank is full again!", 2 * Get<GameData>().refuellingTime),
                                         Pair("Your daily bonus is waiting!", 86'400)));
    PushNotifications::Instance->ScheduleLocalNotifications();
    EXPECT_EQ(Logged("On pushes scheduled"), 3);
}

TEST_F(Push, WithoutAnApiRootNothingIsSent) {
    settings.LayOver(Json::Parse(R"({"push":{"apiRoot":""}})"));
    // Waiting for the log line shows that the sending was attempted; a count of 0 taken earlier
    // would prove nothing.
    Veteran().Play("menu").RunUntil([this] { return Logged("pushwoosh setTags error: no API root") > 0; });
    EXPECT_EQ(server.Count(SET_TAGS), 0);
}

TEST_F(Push, MessagesAreCreatedAndDeletedWithATokenThatIsNeverLogged) {
    server.Configure(Json::Parse(R"({"options":{"PushwooshSettings":{"authToken":"push-secret"}}})"));
    // The token comes with the server's options, so they must be loaded before the first request.
    Until("options");
    Await(PushNotifications::PwRequestManager().CreateMessage(Json::Parse(R"([{"content":"Hi"}])")));
    // Creating a message stores the answer in the preferences, and the id needed for deleting is
    // taken from there.
    const Json answer = Json::Parse(preferences.GetString("prevPushwooshResponse"));
    Await(PushNotifications::PwRequestManager().DeleteMessageApiRequest(answer["response"]["Messages"][0].AsString()));
    EXPECT_EQ(Logged(R"(deleting message, response: {"status_code":200)"), 1);
    EXPECT_EQ(Logged("push-secret"), 0);
}
