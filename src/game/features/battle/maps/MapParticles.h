#pragma once
#include "engine/Engine.h"
#include "engine/interface/look/Color.h"

class ParticleSystemWrapper;

/// A map's particle templates.
class MapParticles : public engine::Component {
public:
    /// Null on a map without them.
    static inline engine::Ref<MapParticles> Instance;

    /// The battle camera carries a copy of each, such as drifting dust.
    const std::vector<engine::Template>& CameraParticles() const { return _cameraParticles; }
    /// The dust behind a vehicle; it may be empty.
    const engine::Template& GroundDustTSL() const { return _groundDustTSL; }
    /// The dust of other units, as a template and as the path of a pooled effect; each may be empty.
    const engine::Template& GroundDust() const { return _groundDust; }
    const std::string& GroundDustPrefabPath() const { return _groundDustPrefabPath; }
    const ui::Color& CloudsColor() const { return _cloudsColor; }
    /// The wake behind a unit in water; it may be none.
    const engine::OptionalRef<ParticleSystemWrapper>& WaterTrail() const { return _waterTrail; }

protected:
    void OnInjected() override { Instance = this; }

private:
    std::vector<engine::Template> _cameraParticles;
    engine::Template _groundDust, _groundDustTSL;
    std::string _groundDustPrefabPath;
    ui::Color _cloudsColor;
    engine::OptionalRef<ParticleSystemWrapper> _waterTrail;
};
