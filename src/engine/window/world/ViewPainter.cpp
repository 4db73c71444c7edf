#include "engine/window/world/ViewPainter.h"

#include <glm/gtc/matrix_inverse.hpp>
#include <glm/gtc/matrix_transform.hpp>

#include "engine/interface/look/Image.h"
#include "engine/window/Shaders.h"

using namespace engine;

namespace window {

namespace {
constexpr float LIFT_TEXELS = 1.6f;  // a little more than the reach of a filtered look-up
constexpr float SCENERY_LIFT_TEXELS = 3;
constexpr float SMOOTHING_TEXELS = 1.4f;
constexpr float DEPTH_BIAS = 2.f / 65535;        // two steps of a map's depth
constexpr std::size_t INDICES_AT_ONCE = 60'000;  // a third to a half of a battle
constexpr float THINNEST_FOG = .01f;             // metres

/// The lamps that shine on a piece, as the shader takes them: the four nearest to the eye, one in each column.
struct LampSet {
    LampSet(const Piece& piece, const View& view) {
        if (piece.shading != Shading::Lit) return;
        for (const Lamp& lamp : view.lamps) {
            if (count == glm::mat4::length() || piece.extent.DistanceTo(lamp.place) >= lamp.range) continue;
            places[count] = {lamp.place - view.eye, 1 / lamp.range};
            colors[count++] = {lamp.color, 0};
        }
    }
    glm::mat4 places{0}, colors{0};
    int count = 0;
};

/// From the world to a map's texture, where all three run from 0 to 1.
glm::mat4 ToTexture(const ShadowMap& map) {
    return glm::scale(glm::translate(glm::mat4(1), {.5f, .5f, .5f - DEPTH_BIAS}), glm::vec3(.5f)) * map.toClip;
}

void TellShadows(const Program& program, const View& view) {
    program.Set("sceneryMap", ShadowPainter::SCENERY_UNIT);
    program.Set("movingMap", ShadowPainter::MOVING_UNIT);
    program.Set("shadow", view.lighting.shadow);
    program.Set("shadowFade", 3 / view.shadowDistance);
    program.Set("mapFade", glm::vec2(ShadowMap::FADE_END / 2, 2 / (ShadowMap::FADE_END - ShadowMap::FADE_BEGIN)));
    if (const auto& map = view.sceneryShadows) {
        program.Set("toSceneryMap", ToTexture(*map));
        program.Set("sceneryLift", SCENERY_LIFT_TEXELS * map->texel);
        program.Set("sceneryTexel", 1 / float(map->side));
    }
    if (const auto& map = view.movingShadows) {
        program.Set("toMovingMap", ToTexture(*map));
        program.Set("movingLift", (LIFT_TEXELS + (map->isSmooth ? SMOOTHING_TEXELS : 0)) * map->texel);
        program.Set("smoothing", SMOOTHING_TEXELS / float(map->side));
    }
}

std::unique_ptr<Texture> UploadMask(const ui::Image& mask) {
    const glm::ivec2 size(mask.width, int(mask.pixels.size()) / mask.width);
    auto texture = std::make_unique<Texture>(size, mask.pixels.data());
    texture->SmoothWhenSmall(mask.pixels.data());
    for (GLenum direction : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
        glTexParameteri(GL_TEXTURE_2D, direction, GL_REPEAT);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_NEAREST);  // half the look-ups in software
    return texture;
}

void TellView(const Program& program, const View& view) {
    const Lighting& lighting = view.lighting;
    program.Set("toClip", view.toClip);
    program.Set("eye", view.eye);
    program.Set("toSun", lighting.toSun);
    program.Set("sun", lighting.sun);
    program.Set("ambient", lighting.ambient);
    program.Set("fog", lighting.fog);
    const float fogDepth = std::max(lighting.fogRange.y - lighting.fogRange.x, THINNEST_FOG);
    program.Set("fogRange", glm::vec2(lighting.fogRange.x, 1 / fogDepth));
    if (view.shadowDistance > 0) TellShadows(program, view);
}
}  // namespace

void ViewPainter::SetKeywords(const std::set<std::string>& keywords) {
    if (keywords == _keywords) return;
    _keywords = keywords;
    _variants.clear();
}

void ViewPainter::Draw(const View& view, const Target& target, const Extent& part, bool isTransparent) {
    _meshes.DropUnused();
    _masks.DropUnused();
    _shadows.Prepare(view);
    for (auto& [needs, variant] : _variants) variant.knowsView = false;

    target.Use();
    const OnlyWithin within(part, target);
    const glm::vec4 background = isTransparent ? glm::vec4(0) : view.background;
    glClearColor(background.r, background.g, background.b, background.a);
    glClear(GL_DEPTH_BUFFER_BIT | (view.backdrop == Backdrop::Nothing ? 0 : GL_COLOR_BUFFER_BIT));
    glEnable(GL_DEPTH_TEST);
    DrawSolid(view);
    if (view.sky && !isTransparent) DrawPiece(*view.sky, view);

    glEnable(GL_BLEND);
    for (const Piece& piece : view.translucent) {
        glDepthMask(!piece.IsBlended());
        DrawPiece(piece, view);
    }
    glDepthMask(GL_TRUE);
    for (GLenum ability : {GL_DEPTH_TEST, GL_BLEND, GL_CULL_FACE}) glDisable(ability);
}

/// In several shares: a driver that draws in software colours the pixels of one while this thread prepares the next.
void ViewPainter::DrawSolid(const View& view) {
    std::size_t waiting = 0;
    for (const Piece& piece : view.solid) {
        DrawPiece(piece, view);
        waiting += piece.mesh->indices.size() - piece.firstIndex;
        if (waiting < INDICES_AT_ONCE) continue;
        glFlush();
        waiting = 0;
    }
}

void ViewPainter::WarmUpMaterials(const View& view) {
    static const ui::ImagePointer BLANK_MASK = ui::Image::FromPixels("blank", 2, {0, 0, 0, 0});
    glEnable(GL_DEPTH_TEST);
    for (const Piece& piece : view.solid) {
        if (piece.isStill || piece.shading != Shading::Lit) continue;
        if (view.TakesMovingShadows(piece)) continue;  // large things, such as a mill's sails, wear neither
        Needs patterned = NeedsOf(piece, view, LampSet(piece, view).count > 0);
        patterned.hasPattern = true;
        if (!_variants.contains(patterned)) DrawUnseen(piece, Shading::Lit, {BLANK_MASK}, view);
        if (!_variants.contains({Shading::Unlit})) DrawUnseen(piece, Shading::Unlit, {}, view);
    }
    for (GLenum ability : {GL_DEPTH_TEST, GL_CULL_FACE}) glDisable(ability);
}

void ViewPainter::DrawUnseen(Piece piece, Shading shading, const ClothPattern& pattern, const View& view) {
    piece.toWorld = glm::scale(piece.toWorld, glm::vec3(0));
    piece.shading = shading;
    piece.pattern = pattern;
    DrawPiece(piece, view);
}

auto ViewPainter::NeedsOf(const Piece& piece, const View& view, bool takesLamps) -> Needs {
    const bool takesScenery = view.TakesSceneryShadows(piece), takesMoving = view.TakesMovingShadows(piece);
    return {piece.shading,
            takesLamps,
            takesScenery,
            takesScenery && view.smoothsSceneryShadows,
            takesMoving,
            takesMoving && view.movingShadows->isSmooth,
            piece.pattern.mask && piece.pattern.mask->IsPicture()};
}

void ViewPainter::DrawPiece(const Piece& piece, const View& view) {
    const LampSet lamps(piece, view);
    const Needs needs = NeedsOf(piece, view, lamps.count > 0);
    const Program& program = Use(needs, view);
    program.Set("toWorld", piece.toWorld);
    program.Set("turn", glm::mat4(glm::inverseTranspose(glm::mat3(piece.toWorld))));
    program.Set("tint", piece.tint);
    program.Set("glow", piece.glow);
    program.Set("isLit", piece.shading == Shading::Lit ? 1.f : 0.f);
    if (lamps.count > 0) {
        program.Set("lampPlaces", lamps.places);
        program.Set("lampColors", lamps.colors);
    }
    if (needs.hasPattern) TellPattern(program, piece.pattern);
    _meshes.Draw(piece);
}

void ViewPainter::TellPattern(const Program& program, const ClothPattern& pattern) {
    _masks.Of(pattern.mask, UploadMask).Use();
    program.Set("maskScale", pattern.scale);
    program.Set("maskOffset", pattern.offset);
    program.Set("maskColors", pattern.colors);
}

const Program& ViewPainter::Use(const Needs& needs, const View& view) {
    auto found = _variants.find(needs);
    if (found == _variants.end()) found = _variants.try_emplace(needs, Header(needs)).first;
    Variant& variant = found->second;
    variant.program.Use();
    if (!std::exchange(variant.knowsView, true)) TellView(variant.program, view);
    return variant.program;
}

ViewPainter::Variant::Variant(const std::string& header)
    : program(header + shaders::WORLD_VERTEX, header + shaders::WORLD_FRAGMENT) {}

std::string ViewPainter::Header(const Needs& needs) const {
    std::string header;
    for (const std::string& keyword : _keywords) header += fmt::format("#define {}\n", keyword);
    if (needs.shading == Shading::Lit) header += "#define LIT\n";
    if (needs.shading == Shading::Sky) header += "#define SKY\n";
    if (needs.shading == Shading::Effect) header += "#define EFFECT\n";
    if (needs.hasPattern) header += "#define PATTERN\n";
    if (needs.takesLamps) header += "#define LAMPS\n";
    if (needs.takesSceneryShadows) header += "#define SCENERY_SHADOWS\n";
    if (needs.smoothsScenery) header += "#define SMOOTH_SCENERY_SHADOWS\n";
    if (needs.smoothsMoving) header += "#define SMOOTH_MOVING_SHADOWS\n";
    if (needs.takesMovingShadows) header += "#define MOVING_SHADOWS\n";
    return header + shaders::WORLD_COMMON;
}

}  // namespace window
