#include "game/features/soldier/BodykitController.h"

#include "game/ui/pages/GUIPager.h"

COMPONENT(BodykitController);

bool BodykitController::IsPreviewingPatterns() const { return GUIPager::ActivePageName() == "PatternShop"; }

bool BodykitController::IsPreviewingDecals() const { return GUIPager::ActivePageName() == "DecalShop"; }
