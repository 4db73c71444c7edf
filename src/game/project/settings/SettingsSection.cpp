/*
 * Applies COMPONENT to SettingsSection, the only thing done here.
 */
#include "game/project/settings/SettingsSection.h"

COMPONENT(SettingsSection);
