/*
 * Holds only the COMPONENT entry of the sections' base class, whose hooks do nothing.
 */
#include "game/features/settings/SettingsSection.h"

COMPONENT(SettingsSection);
