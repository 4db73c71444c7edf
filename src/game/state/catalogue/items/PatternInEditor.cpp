/*
 * Lists for the engine's macros the fields of a pattern definition and its two nested records.
 */
#include "game/state/catalogue/items/PatternInEditor.h"

RECORD(PatternInEditor::PropertyKeyColorPair, propertyKey, color);
RECORD(PatternInEditor::TankMaskScalePair, tank, scale);
COMPONENT(PatternInEditor, scale, maskPropertyKey, textureMask, colors, scales);
