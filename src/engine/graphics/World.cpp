#include "engine/graphics/World.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/effects/EffectRenderer.h"
#include "engine/graphics/light/Light.h"
#include "engine/graphics/light/OctagonShadow.h"
#include "engine/graphics/views/ViewBuilder.h"

namespace engine {

namespace {
template <class T> void Insert(std::vector<Ref<T>>& all, T& one) {
    all.emplace_back(&one);
    SceneObject::NoteChange();
}

template <class T> void Erase(std::vector<Ref<T>>& all, const T& one) {
    std::erase_if(all, [&](const Ref<T>& each) { return !each || each.Get() == &one; });
    SceneObject::NoteChange();
}
}  // namespace

void World::Add(Camera& camera) {
    Insert(_cameras, camera);
    std::ranges::stable_sort(_cameras, {}, [](const Ref<Camera>& each) { return each->Depth(); });
}

void World::Remove(Camera& camera) { Erase(_cameras, camera); }
void World::Add(Daylight& daylight) { Insert(_daylights, daylight); }
void World::Remove(Daylight& daylight) { Erase(_daylights, daylight); }
void World::Add(EffectRenderer& effect) { Insert(_effects, effect); }
void World::Remove(EffectRenderer& effect) { Erase(_effects, effect); }
void World::Add(Light& light) { Insert(_lights, light); }
void World::Remove(Light& light) { Erase(_lights, light); }
void World::Add(OctagonShadow& octagon) { Insert(_octagons, octagon); }
void World::Remove(OctagonShadow& octagon) { Erase(_octagons, octagon); }

void World::Add(MeshRenderer& renderer) {
    Insert(_renderers, renderer);
    NoteChange(renderer);
}

void World::Remove(MeshRenderer& renderer) {
    Erase(_renderers, renderer);
    NoteChange(renderer);
}

void World::NoteChange(const MeshRenderer& renderer) {
    if (renderer.IsStill()) _scenery.reset();
    SceneObject::NoteChange();
}

std::vector<View> World::Views() {
    const std::vector<Piece> moving = Pieces(false);
    std::vector<View> views;
    views.reserve(_cameras.size());
    for (const Ref<Camera>& camera : _cameras) views.push_back(ViewOf(*camera, moving));
    return views;
}

void World::Order(PictureJob job) {
    std::erase_if(_pictureJobs, [](const PictureJob& each) { return each.image.expired(); });
    _pictureJobs.push_back(std::move(job));
    SceneObject::NoteChange();
}

std::vector<Piece> World::Pieces(bool areStill) const {
    std::vector<Piece> pieces;
    for (const Ref<MeshRenderer>& renderer : _renderers)
        if (renderer->IsStill() == areStill && renderer->Mesh())
            pieces.push_back(Piece::Of(*renderer, renderer->Material().get()));
    return pieces;
}

View World::ViewOf(const Camera& camera, const std::vector<Piece>& moving) {
    if (!_scenery) _scenery.emplace(Pieces(true));
    const Daylight* daylight = _daylights.empty() ? nullptr : _daylights.back().Get();
    ViewBuilder builder(camera, daylight, _quality->InForce().drawingScale);
    for (const Piece& piece : _scenery->Pieces()) builder.Add(piece);
    for (const Piece& piece : moving) builder.Add(piece);
    for (const Ref<EffectRenderer>& effect : _effects) builder.Add(*effect);
    for (const Ref<Light>& light : _lights) builder.Add(*light);
    AddShadows(builder, moving);
    return builder.Finish();
}

void World::AddShadows(ViewBuilder& builder, const std::vector<Piece>& moving) {
    const QualityLevel& level = _quality->InForce();
    if (level.shadows == Shadows::None || !builder.BeginShadows(level.shadowDistance)) return;
    if (level.shadows == Shadows::Mapped) {
        const bool isSmooth = level.edges != EdgeSmoothing::None;
        builder.SetSceneryShadows(_scenery->Shadows(_daylights.back()->Lighting().toSun, level.sceneryShadowTexels),
                                  isSmooth);
        builder.BeginMovingShadows(level.movingShadowTexels, isSmooth);
        for (const Piece& piece : moving) builder.AddCaster(piece);
    }
    builder.AddOctagons(_octagons);
}

}  // namespace engine
