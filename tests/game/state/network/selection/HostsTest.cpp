#include "backend/HostSettings.h"
#include "backend/World.h"
#include "backend/networks/NetworkUsers.h"
#include "game/state/network/selection/SelectionStorage.h"
#include "game/state/network/selection/ServerSelectionService.h"
#include "game/state/profile/AccountKey.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/ui/messagebox/MessageBox.h"
#include "platform/networks/StandInLogin.h"
#include "support/FullDisk.h"
#include "support/Servers.h"

using namespace Novaru::Core::Network;
using engine::Json;

namespace {

/// A device on which a version played that had one id for all hosts, and a host's server.
struct OlderDevice : Game {
    explicit OlderDevice(bool isKnown, const engine::Path& folder = {}) : Game(folder) {
        server.Visit([&](backend::World& world) {
            world.accounts.Create(isKnown ? "older" : "somebody's");
            world.accounts.Create("another's");
        });
        preferences.SetString(
            SelectionStorage::SERVER_SELECTION_CONTEXT_DATA_PKEY,
            R"({"HomeServerId":"local","LastServerId":"local","ServersList":[{"Id":"local","DeviceId":"older"}]})");
    }
    /// Notes what the client finds out about the settings that it is given.
    void Begin(const Json& given, bool isAtHome = false) { LayOver(*this, "host", backend::HostOf(given, isAtHome)); }
    bool HasToldOlderId() {
        return std::ranges::any_of(server.Received(), [](const auto& each) { return each.body.contains("older"); });
    }
};

Json Unsigned(Json settings) {
    settings.Remove("signature");
    return settings;
}

}  // namespace

TEST(Hosts, AHostWhoKnowsAnOlderIdFindsTheAccountAndNoOtherLearnsTheId) {
    for (const bool isKnown : {true, false}) {
        OlderDevice device(isKnown);
        device.Begin(device.server.ClientSettings());
        device.Until("options");
        EXPECT_EQ(device.Get<ProfileInfo>().profileId, isKnown ? 1 : 3);
        EXPECT_FALSE(device.HasToldOlderId());
        device.server.Visit([](backend::World& world) { EXPECT_FALSE(world.accounts.FindByDevice("older")); });
    }
}

TEST(Hosts, WhoKnewAnOlderIdCannotShareAnAccountThatHeHasOpenedForItsPlayer) {
    OlderDevice device(true);
    device.server.Visit([](backend::World& world) {
        world.accounts.MoveDevice({}, "another's", 1);
        world.logins.Store({.playerId = 1, .email = "mallory@example.com", .passwordHash = "hash"});
    });
    device.Begin(device.server.ClientSettings());
    device.Until("options");
    EXPECT_EQ(device.Get<ProfileInfo>().profileId, 1);
    device.server.Visit([](backend::World& world) {
        EXPECT_FALSE(world.accounts.FindByDevice("another's"));
        EXPECT_FALSE(world.logins.FindByEmail("mallory@example.com"));
    });
}

TEST(Hosts, OfAnOlderServerThePlayerSaysWhetherItKnowsHim) {
    for (const bool isKnown : {true, false}) {
        OlderDevice device(isKnown);
        device.Begin(Unsigned(device.server.ClientSettings()));
        device.RunUntil(Novaru::MessageBox::MessageBox::IsShown);
        device.Take(isKnown ? "--click btnYes" : "--click btnNo");
        device.Until("options");
        EXPECT_EQ(device.Get<ProfileInfo>().profileId, isKnown ? 1 : 3);
        EXPECT_EQ(device.HasToldOlderId(), isKnown);
    }
}

TEST(Hosts, AtHomeAnOlderVersionGoesOnAndWhatIsKeptForTheAccountIsFound) {
    OlderDevice device(true);
    device.Begin(device.server.ClientSettings(), true);
    device.Until("options");
    const std::string id = device.Get<ProfileInfo>().AppGuid();
    EXPECT_TRUE(device.preferences.GetString(SelectionStorage::SERVER_SELECTION_CONTEXT_DATA_PKEY).contains(id));
    EXPECT_EQ(AccountKey(device.Get<ProfileInfo>()), "older 1");
}

TEST(Hosts, ErasedDataLeadsBackToNoAccount) {
    OlderDevice device(true);
    device.Begin(device.server.ClientSettings());
    device.Until("options");
    SelectionStorage::EraseData();
    EXPECT_TRUE(SelectionStorage::InitSelectionContext({}).ServersList.empty());
}

TEST(Hosts, AFullDiskPutsTheOldAccountOffAndDoesNotLoseIt) {
    const TempFolder folder;
    {
        OlderDevice device(true, folder.path);
        device.Begin(device.server.ClientSettings());
        {
            const FullDisk full;
            device.Get<ServerSelectionService>();
        }
        device.Until("options");
        EXPECT_EQ(device.Get<ProfileInfo>().profileId, 3);
    }
    Game device(folder.path);
    LayOver(device, "host", Json::Object({{"key", device.server.ClientSettings()["serversList"]["publicKey"]["x"]}}));
    device.Until("options");
    EXPECT_EQ(device.Get<ProfileInfo>().profileId, 1);
}

TEST(Hosts, GetAProofOfTheirOwnThatANameInTheNetworksIsTheDevices) {
    OlderDevice device(false);
    device.preferences.SetString("standInDeviceKey", "olderolderolder");
    device.server.Visit([](backend::World& world) {
        backend::NetworkUsers(world.database).SignIn("vk", "Anna", "olderolderolder", "token");
    });
    device.Begin(device.server.ClientSettings());
    for (int login = 0; login < 2; ++login)
        EXPECT_FALSE(device.Await(platform::StandInLogin::SignIn("vk", "Anna")).has_value());
    EXPECT_FALSE(device.HasToldOlderId());
}
