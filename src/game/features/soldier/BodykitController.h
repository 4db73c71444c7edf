#pragma once
#include "engine/Engine.h"
#include "game/state/catalogue/units/IBodykitPainter.h"
#include "game/state/project/quality/IRepaintable.h"

/// Paints a unit's model with a pattern, and puts the weapon that a decal stands for into its hands.
class BodykitController : public engine::Component, public IBodykitPainter, public IRepaintable {
public:
    bool IsPreviewingPatterns() const override;
    bool IsPreviewingDecals() const override;
};
