/*
 * Declares `SocialSettings` to the engine as a component, without listed fields.
 */
#include "game/common/identity/SocialSettings.h"

COMPONENT(SocialSettings);
