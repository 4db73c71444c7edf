#include "game/state/catalogue/items/BodykitInEditor.h"

/// The definition of a decal or a weapon; all that it holds comes from the options.
class DecalInEditor : public BodykitInEditor {};

COMPONENT(DecalInEditor);
