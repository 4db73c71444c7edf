#include "engine/graphics/World.h"

#include <glm/gtc/matrix_transform.hpp>

#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/effects/EffectRenderer.h"

namespace engine {

namespace {
constexpr float SCENERY_CELL = 24;      // metres; scenery is joined by cells, so that most of it can be left out
constexpr float LOWEST_SUN = .05f;      // below it shadows would have no end
constexpr std::size_t MOST_LEVELS = 8;  // of shadows in one view
constexpr float SKY_DISTANCE = .95f;    // of the camera's range

Piece PieceOf(const MeshRenderer& renderer) {
    const MaterialPointer& material = renderer.Material();
    return {.mesh = renderer.Mesh(),
            .toWorld = renderer.Owner().ToWorld(),
            .extent = renderer.WorldExtent(),
            .tint = material ? material->Tint() : ui::Color(),
            .layer = renderer.Owner().Layer(),
            .isLit = !material || material->Shader() == Shader::Lit,
            .castsShadow = renderer.CastsShadow(),
            .isGround = renderer.IsGround(),
            .isStill = renderer.IsStill()};
}

/// Pieces with the same key can be drawn as one.
auto JoiningKey(const Piece& piece) {
    const glm::vec3 cell = glm::round(piece.extent.Center() / SCENERY_CELL);
    const float groundHeight = piece.isGround ? piece.extent.max.y : 0;
    return std::tuple(cell.x, cell.z, piece.layer, piece.isLit, piece.castsShadow, piece.isGround, groundHeight,
                      piece.tint.r, piece.tint.g, piece.tint.b, piece.tint.a);
}

template <class T> void Erase(std::vector<Ref<T>>& all, const T& one) {
    std::erase_if(all, [&](const Ref<T>& each) { return !each || each.Get() == &one; });
}
}  // namespace

void World::Add(Camera& camera) {
    _cameras.emplace_back(&camera);
    std::ranges::stable_sort(_cameras, {}, [](const Ref<Camera>& each) { return each->Depth(); });
}

void World::Remove(Camera& camera) { Erase(_cameras, camera); }
void World::Add(Daylight& daylight) { _daylights.emplace_back(&daylight); }
void World::Remove(Daylight& daylight) { Erase(_daylights, daylight); }

void World::Add(MeshRenderer& renderer) {
    _renderers.emplace_back(&renderer);
    NoteChange(renderer);
}

void World::Remove(MeshRenderer& renderer) {
    Erase(_renderers, renderer);
    NoteChange(renderer);
}

void World::Add(EffectRenderer& effect) { _effects.emplace_back(&effect); }

void World::Remove(EffectRenderer& effect) {
    Erase(_effects, effect);
    SceneObject::NoteChange();
}

void World::NoteChange(const MeshRenderer& renderer) {
    if (renderer.IsStill()) _isSceneryJoined = false;
    SceneObject::NoteChange();
}

std::vector<View> World::Views() {
    const std::vector<Piece> pieces = Pieces();
    std::vector<View> views;
    views.reserve(_cameras.size());
    for (const Ref<Camera>& camera : _cameras) views.push_back(ViewOf(*camera, pieces));
    return views;
}

std::vector<Piece> World::Pieces() {
    if (!std::exchange(_isSceneryJoined, true)) JoinScenery();
    std::vector<Piece> pieces = _scenery;
    for (const Ref<MeshRenderer>& renderer : _renderers)
        if (!renderer->IsStill() && renderer->Mesh()) pieces.push_back(PieceOf(*renderer));
    return pieces;
}

void World::JoinScenery() {
    std::map<decltype(JoiningKey({})), std::vector<Piece>> groups;
    for (const Ref<MeshRenderer>& renderer : _renderers) {
        if (!renderer->IsStill() || !renderer->Mesh()) continue;
        const Piece piece = PieceOf(*renderer);
        groups[JoiningKey(piece)].push_back(piece);
    }
    _scenery.clear();
    for (const auto& [key, group] : groups) {
        auto mesh = std::make_shared<Mesh>();
        for (const Piece& piece : group) mesh->Add(*piece.mesh, piece.toWorld);
        Piece& joined = _scenery.emplace_back(group.front());
        joined.toWorld = glm::mat4(1);
        joined.extent = mesh->extent;
        joined.mesh = std::move(mesh);
    }
}

View World::ViewOf(const Camera& camera, std::vector<Piece> pieces) const {
    View view{camera.ToClip(), camera.Owner().WorldPosition(), camera.Backdrop(), camera.Background()};
    const Daylight* daylight = _daylights.empty() ? nullptr : _daylights.back().Get();
    if (daylight) view.lighting = daylight->Lighting();
    if (daylight && daylight->Sky() && view.backdrop == Backdrop::Sky) {
        const glm::mat4 around =
            glm::scale(glm::translate(glm::mat4(1), view.eye), glm::vec3(camera.Far() * SKY_DISTANCE));
        view.sky = Piece{.mesh = daylight->Sky(), .toWorld = around, .extent = {}};
    }

    std::erase_if(pieces, [&](const Piece& piece) { return !(camera.Layers() >> piece.layer & 1); });
    std::ranges::stable_sort(pieces, {}, [&](const Piece& piece) { return piece.extent.DistanceTo(view.eye); });
    for (const Piece& piece : pieces)
        if (piece.extent.IsSeenThrough(view.toClip))
            (piece.tint.a < 1 ? view.translucent : view.solid).push_back(piece);
    std::ranges::reverse(view.translucent);
    AddShadows(view, pieces);
    return view;
}

void World::AddShadows(View& view, const std::vector<Piece>& pieces) const {
    const ShadowCasters casters = _quality->InForce().shadows;
    if (casters == ShadowCasters::None || view.lighting.toSun.y < LOWEST_SUN) return;
    view.shadowDistance = _quality->ShadowDistance();

    for (const Piece& ground : view.solid) {
        if (!ground.isGround) continue;
        const float height = ground.extent.max.y;
        auto level = std::ranges::find_if(view.shadows, [=](const auto& each) { return each.IsAt(height); });
        if (level != view.shadows.end()) level->grounds.Include(ground.extent);
        else if (view.shadows.size() < MOST_LEVELS) view.shadows.push_back({height, ground.extent});
    }
    for (ShadowLevel& level : view.shadows)
        for (const Piece& piece : pieces) {
            if (!piece.castsShadow || (piece.isStill && casters == ShadowCasters::Moving)) continue;
            if (piece.extent.max.y <= level.height + ShadowLevel::SAME_HEIGHT) continue;
            const Extent shadow = view.ShadowOf(piece.extent, level.height);
            if (shadow.Touches(level.grounds) && shadow.DistanceTo(view.eye) < view.shadowDistance &&
                shadow.IsSeenThrough(view.toClip))
                level.casters.push_back(piece);
        }
}

}  // namespace engine
