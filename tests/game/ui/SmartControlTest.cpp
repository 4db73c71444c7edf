/*
 * Saves and restores the place and scale of one control through the preferences, in which the
 * default and the player's own layout have separate keys.
 */
#include "game/ui/controls/SmartControl.h"

#include "support/Stage.h"

TEST(SmartControl, RestoresThePlayersLayoutElseTheDefaultElseNothing) {
    Stage stage;
    auto& fire = stage.Load("fire at=10,20: SmartControl target=self");
    auto& control = *fire.Get<NV::SmartControls::SmartControl>();
    // Nothing is saved yet, so the control keeps its place, as the saved default then shows.
    control.RestoreCurrentSettings();
    control.SaveDefaultSettings();
    EXPECT_EQ(stage.preferences.GetString("Defaultcontrol"),
              R"({"localPosition":{"x":10.0,"y":20.0,"z":0.0},"localScale":{"x":1.0,"y":1.0,"z":1.0},"isSet":false})");

    fire.SetScale(glm::vec3(1.5f));
    control.SaveCurrentSettings();
    control.RestoreDefaultSettings();
    EXPECT_EQ(fire.Scale().x, 1);
    control.RestoreCurrentSettings();
    EXPECT_EQ(fire.Scale().x, 1.5f);
    // Broken JSON counts as no layout, and the default with scale 1 is used.
    stage.preferences.SetString("Currentcontrol", "{");
    control.RestoreCurrentSettings();
    EXPECT_EQ(fire.Scale().x, 1);
}
