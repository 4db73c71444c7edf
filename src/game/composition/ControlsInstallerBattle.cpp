/*
 * Binds the joystick manager and the control sprite groups that the scene holds, or neither if no
 * joystick manager, active or inactive, lies below the root.
 */
#include "game/composition/ControlsInstallerBattle.h"

#include "game/features/battle/controls/GUIControlSpriteGroups.h"
#include "game/features/battle/controls/JoystickManager.h"

COMPONENT(ControlsInstallerBattle);

void ControlsInstallerBattle::InstallBindings(engine::Container& container) {
    if (!container.Root().GetBelow<JoystickManager>(engine::Inactive::Too)) return;  // a scene without a HUD
    container.BindInScene<JoystickManager>();
    container.BindInScene<GUIControlSpriteGroups>();
}
