#include "backend/HostSettings.h"
#include "backend/World.h"
#include "game/state/network/selection/SelectionStorage.h"
#include "game/state/profile/ProfileInfo.h"
#include "platform/networks/StandInLogin.h"
#include "support/Servers.h"

using namespace Novaru::Core::Network;

namespace {

/// A device that has an account at home, and a host whose server knows its id.
struct Guest : Game {
    Guest() {
        server.Visit([](backend::World& world) { world.accounts.Create("secretathome"); });
        preferences.SetString(SelectionStorage::SERVER_SELECTION_CONTEXT_DATA_PKEY,
                              R"({"HomeServerId":"local","ServersList":[{"Id":"local","DeviceId":"secretathome"}]})");
        preferences.SetString("standInDeviceKey", "secretathome");
        LayOver(*this, "host", backend::HostOf(server.ClientSettings()));
    }
};

}  // namespace

TEST(Hosts, AreNotToldWhatOpensAnAccountElsewhere) {
    Guest guest;
    guest.Until("options");
    EXPECT_EQ(guest.Get<ProfileInfo>().profileId, 2);
    EXPECT_FALSE(guest.Await(platform::StandInLogin::SignIn("vk", "Anna")).has_value());
    for (const auto& request : guest.server.Received()) EXPECT_FALSE(request.body.contains("secret")) << request.url;
}

TEST(Hosts, ErasedDataLeadsBackToNoAccount) {
    Guest guest;
    guest.Until("options");
    SelectionStorage::EraseData();
    EXPECT_TRUE(SelectionStorage::InitSelectionContext({}).ServersList.empty());
}
