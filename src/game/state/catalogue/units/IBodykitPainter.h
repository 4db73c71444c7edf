#pragma once
#include <memory>

class Decal;
class HangarVehicle;
class Pattern;

/// Shows a unit's pattern and decal on its model. A component on the unit's object implements it.
class IBodykitPainter {
public:
    /// Paints the unit with a pattern; a null pattern removes the paint.
    virtual void DrawCamouflage(std::shared_ptr<Pattern> camo, int tankId) = 0;
    virtual void ResetCamouflageTexture() = 0;
    virtual void DrawDecal(int decalId, HangarVehicle& vehicle) = 0;
    virtual void DrawDecal(std::shared_ptr<Decal> decal) = 0;
    virtual void ResetDecal() = 0;

    /// Whether a shop is showing its selection on the model, which expiring gear must not replace.
    virtual bool IsPreviewingPatterns() const = 0;
    virtual bool IsPreviewingDecals() const = 0;

protected:
    ~IBodykitPainter() = default;
};
