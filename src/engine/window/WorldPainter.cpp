#include "engine/window/WorldPainter.h"

#include <glm/gtc/matrix_inverse.hpp>

#include "engine/window/Shaders.h"

using namespace engine;

namespace window {

namespace {
constexpr int SAMPLES = 4;

std::string WorldShader(const std::set<std::string>& keywords, const char* text) {
    std::string shader;
    for (const std::string& keyword : keywords) shader += fmt::format("#define {}\n", keyword);
    return shader + shaders::FOG + text;
}

std::unique_ptr<Geometry> Upload(const Mesh& mesh) {
    auto geometry = std::make_unique<Geometry>(
        sizeof(Mesh::Vertex),
        std::initializer_list<Geometry::Field>{{3, GL_FLOAT, offsetof(Mesh::Vertex, position)},
                                               {3, GL_FLOAT, offsetof(Mesh::Vertex, normal)},
                                               {4, GL_UNSIGNED_BYTE, offsetof(Mesh::Vertex, color)}});
    geometry->SetVertices(std::as_bytes(std::span(mesh.vertices)), GL_STATIC_DRAW);
    geometry->SetIndices(mesh.indices);
    return geometry;
}

/// What the stencil holds where a ground is seen: the number of its level, counted from 1.
GLint MarkOf(const Piece& piece, const View& view) {
    if (!piece.isGround) return 0;
    auto level = std::ranges::find_if(view.shadows, [&](const auto& each) { return each.IsAt(piece.extent.max.y); });
    return level == view.shadows.end() ? 0 : GLint(level - view.shadows.begin()) + 1;
}

void TellView(const Program& program, const View& view) {
    program.Use();
    program.Set("toClip", view.toClip);
    program.Set("eye", view.eye);
    program.Set("toSun", view.lighting.toSun);
}
}  // namespace

WorldPainter::WorldPainter(const PictureFormat& format)
    : _format(format),
      _world(WorldShader(format.keywords, shaders::WORLD_VERTEX),
             WorldShader(format.keywords, shaders::WORLD_FRAGMENT)),
      _shadow(shaders::SHADOW_VERTEX, shaders::SHADOW_FRAGMENT),
      _edgeFilter(shaders::COVER_VERTEX, shaders::EDGE_FILTER_FRAGMENT),
      _drawn(glm::ceil(glm::vec2(format.pixels) * format.drawingScale), true,
             format.edges == EdgeSmoothing::Sampled ? SAMPLES : 0) {
    if (_drawn.Size() != format.pixels || format.edges != EdgeSmoothing::None) _finished.emplace(format.pixels, false);
}

Extent WorldPainter::Update(std::vector<View> views) {
    const Extent changed = ChangedPart(views);
    if (changed.IsEmpty()) return changed;
    _shown = std::move(views);
    _geometries.DropUnused();
    DrawViews(changed);
    if (_finished) Finish(changed);
    return changed;
}

void WorldPainter::DrawViews(const Extent& part) {
    const OnlyWithin within(part, _drawn);
    _drawn.Use();
    if (_shown->empty() || _shown->front().backdrop == Backdrop::Nothing) Draw(View{.background = {0, 0, 0, 1}});
    for (const View& view : *_shown) Draw(view);
}

Extent WorldPainter::ChangedPart(const std::vector<View>& views) const {
    if (!_shown || _shown->size() != views.size()) return View::WHOLE_PICTURE;
    Extent changed;
    for (std::size_t i = 0; i < views.size(); ++i) changed.Include(views[i].ChangedSince((*_shown)[i]));
    return changed;
}

void WorldPainter::Draw(const View& view) {
    const glm::vec4 background = _format.isTransparent ? glm::vec4(0) : view.background;
    glClearColor(background.r, background.g, background.b, background.a);
    glClear(GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT |
            (view.backdrop == Backdrop::Nothing ? 0 : GL_COLOR_BUFFER_BIT));
    glEnable(GL_CULL_FACE);
    DrawSolids(view);

    glEnable(GL_BLEND);
    DrawShadows(view);

    _world.Use();
    glEnable(GL_DEPTH_TEST);
    glDepthMask(GL_FALSE);
    for (const Piece& piece : view.translucent) DrawPiece(piece);
    glDepthMask(GL_TRUE);
    for (GLenum ability : {GL_DEPTH_TEST, GL_BLEND, GL_CULL_FACE}) glDisable(ability);
}

/// Leaves the stencil test on, for the shadows.
void WorldPainter::DrawSolids(const View& view) {
    TellView(_world, view);
    _world.Set("sun", view.lighting.sun);
    _world.Set("ambient", view.lighting.ambient);
    _world.Set("fog", view.lighting.fog);
    _world.Set("fogRange", view.lighting.fogRange);
    glEnable(GL_DEPTH_TEST);
    if (!view.shadows.empty()) glEnable(GL_STENCIL_TEST);
    glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
    for (const Piece& piece : view.solid) {
        glStencilFunc(GL_ALWAYS, MarkOf(piece, view), ~0u);
        DrawPiece(piece);
    }
    if (view.sky && !_format.isTransparent) DrawPiece(*view.sky);
}

/// A shadow takes the mark off the pixels that it darkens, so that none is darkened twice.
void WorldPainter::DrawShadows(const View& view) {
    TellView(_shadow, view);
    _shadow.Set("shadow", view.lighting.shadow);
    _shadow.Set("reach", view.shadowDistance);
    glDisable(GL_DEPTH_TEST);
    glStencilOp(GL_KEEP, GL_KEEP, GL_ZERO);
    for (GLint mark = 0; const ShadowLevel& level : view.shadows) {
        glStencilFunc(GL_EQUAL, ++mark, ~0u);
        _shadow.Set("height", level.height);
        for (const Piece& caster : level.casters) {
            _shadow.Set("toWorld", caster.toWorld);
            DrawMesh(caster);
        }
    }
    glDisable(GL_STENCIL_TEST);
}

void WorldPainter::DrawPiece(const Piece& piece) {
    _world.Set("toWorld", piece.toWorld);
    _world.Set("turn", glm::inverseTranspose(piece.toWorld));
    _world.Set("tint", piece.tint);
    _world.Set("isLit", piece.isLit ? 1.f : 0.f);
    DrawMesh(piece);
}

void WorldPainter::DrawMesh(const Piece& piece) {
    glFrontFace(glm::determinant(piece.toWorld) < 0 ? GL_CCW : GL_CW);
    _geometries.Of(piece.mesh, Upload).Draw(0, piece.mesh->indices.size());
}

void WorldPainter::Finish(const Extent& part) {
    const OnlyWithin within(part, *_finished);
    if (_format.edges != EdgeSmoothing::Filtered) return _drawn.CopyTo(*_finished);
    _finished->Use();
    _drawn.Colors().Use();
    _edgeFilter.Use();
    _edgeFilter.Set("pixel", 1.f / glm::vec2(_drawn.Size()));
    glBindVertexArray(_noVertices);
    glDrawArrays(GL_TRIANGLES, 0, 3);
}

}  // namespace window
