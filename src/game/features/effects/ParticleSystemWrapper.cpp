/*
 * Notes the start colours of its particle systems on waking, and changes them on request.
 */
#include "game/features/effects/ParticleSystemWrapper.h"

#include "engine/particles/ParticleSystem.h"

using namespace engine;

COMPONENT(ParticleSystemWrapper);

void ParticleSystemWrapper::OnWake() {
    for (ParticleSystem* system : Owner().GetAllBelow<ParticleSystem>(Inactive::Too))
        _children.push_back({system, system->startColor});
}

void ParticleSystemWrapper::SetChildrenAlpha(float factor) {
    // Counts from the noted alpha, so calls do not add up: with .8, a factor of .5 gives .4 each
    // time.
    for (const auto& [system, initialColor] : _children)
        if (system) system->startColor.a = initialColor.a * factor;
}

void ParticleSystemWrapper::SetChildrenColor(const ui::Color& color) {
    for (const ParticleSystemChild& child : _children)
        if (child.ParticleSystem) child.ParticleSystem->startColor = color;
}
