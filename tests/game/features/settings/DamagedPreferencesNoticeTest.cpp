/*
 * Stores a mark for each kind of damage to the preferences before the game starts, and checks the
 * message box that the hangar then shows.
 */
#include "engine/storage/PreferencesDamage.h"
#include "game/ui/messagebox/MessageBox.h"
#include "support/Game.h"

using engine::PreferencesDamage;
using Box = Novaru::MessageBox::MessageBox;

TEST(DamagedPreferencesNotice, TellsThePlayerInTheHangarWhatWasSaved) {
    for (const auto& [damage, words] : {std::pair(PreferencesDamage::RestoredFromBackup, "has been restored"),
                                        std::pair(PreferencesDamage::PartlyLost, "may be lost")}) {
        Game game;
        game.preferences.SetInt(engine::PREFERENCES_DAMAGE_KEY, std::to_underlying(damage));
        game.Play("hangar");
        game.RunUntil([] { return Box::IsShown(); }, 5);
        EXPECT_THAT(Box::Instance->Data().text, testing::HasSubstr(words));
        // The mark goes when the player closes the box, so the notice does not come again.
        game.Take("--click okButton").RunFrames();
        EXPECT_FALSE(game.preferences.HasKey(engine::PREFERENCES_DAMAGE_KEY));
    }
}
