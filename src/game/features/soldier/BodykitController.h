#pragma once
#include "engine/Engine.h"
#include "game/state/project/quality/IRepaintable.h"

class Decal;
class HangarVehicle;
class Pattern;

/// Paints a unit's model with a pattern, and puts the weapon that a decal stands for into its hands.
class BodykitController : public engine::Component, public IRepaintable {
public:
    /// No pattern takes the paint off.
    virtual void DrawCamouflage(std::shared_ptr<Pattern> camo, int tankId) = 0;
    virtual void ResetCamouflageTexture() = 0;
    virtual void DrawDecal(int decalId, HangarVehicle& vehicle) = 0;
    virtual void DrawDecal(std::shared_ptr<Decal> decal) = 0;
    virtual void ResetDecal() = 0;
};
