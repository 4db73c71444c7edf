/*
 * Checks how the settings answer: a known field gives its text, AppId reads as empty, a service
 * without settings is null, and writing a field throws.
 */
#include "game/state/project/ServiceSettings.h"

#include "support/Game.h"

TEST(ServiceSettings, LogWhatTheyLack) {
    using namespace ServiceSettingsKeys;
    Game game;
    auto& settings = game.Get<ServiceSettings>();
    EXPECT_EQ(settings.Item(Service::GooglePlayGames)->Item(Field::SpendingGoldEventKey), "gold-spent");
    EXPECT_EQ(settings.Item(Service::GooglePlayGames)->Item(Field::AppId), "");
    EXPECT_THROW(settings.Item(Service::GooglePlayGames)->SetItem(Field::AppId, "1"), std::runtime_error);
    EXPECT_EQ(settings.Item(Service::Steam), nullptr);
    // Exactly two of the calls above leave this line.
    EXPECT_EQ(game.Logged("does not exist in the service settings"), 2);
}
