#include "engine/graphics/views/Piece.h"

#include "engine/graphics/MeshRenderer.h"

namespace engine {

namespace {
/// Each part's name shifts the mask, so that two limbs of one model do not look alike.
ClothPattern PatternOf(const Material& material, const std::string& partName) {
    const Material::Texture mask = material.FindTexture(Material::PATTERN_MASK);
    if (!mask.image) return {};
    const std::size_t hash = std::hash<std::string>()(partName);
    ClothPattern pattern{mask.image, mask.scale, glm::vec2(hash & 0xFF, hash >> 8 & 0xFF) / 256.f};
    for (int channel = 0; const std::string_view name : Material::PATTERN_COLORS)
        pattern.colors[channel++] = material.FindColor(name).value_or(ui::Color());
    return pattern;
}

void Dress(Piece& piece, const Material& material) {
    piece.tint = material.Tint();
    piece.order = material.DrawOrder();
    auto colorOf = [&](std::string_view name) { return material.FindColor(name).value_or(ui::Color()); };
    switch (material.Shader()) {
        case Shader::Lit: return;
        case Shader::Unlit: piece.shading = Shading::Unlit; return;
        case Shader::Outline:
            piece.outline = colorOf(Material::OUTLINE_COLOR);
            piece.outlineWidth = material.Number(Material::OUTLINE_WIDTH);
            return;
        case Shader::RimLight:
            const ui::Color rim = colorOf(Material::RIM_COLOR);
            piece.glow = {glm::vec3(rim) * rim.a, 1};
            return;
    }
}
}  // namespace

Piece Piece::Of(const MeshRenderer& renderer, const Material* material) {
    const bool isOwn = material == renderer.Material().get();
    Piece piece{.mesh = isOwn ? renderer.Mesh() : renderer.Model()->MeshIn(material ? material->Colors() : Colors()),
                .farMesh = isOwn ? renderer.FarMesh() : nullptr,
                .toWorld = renderer.Owner().ToWorld(),
                .extent = renderer.WorldExtent(),
                .layer = renderer.Owner().Layer(),
                .order = Material::SOLID_ORDER,
                .castsShadow = renderer.CastsShadow(),
                .isStill = renderer.IsStill()};
    if (!material) return piece;
    Dress(piece, *material);
    piece.pattern = PatternOf(*material, renderer.Name());
    return piece;
}

Piece Piece::OfEffect(Mesh mesh) {
    const Extent extent = mesh.extent;
    return {.mesh = std::make_shared<Mesh>(std::move(mesh)),
            .extent = extent,
            .shading = Shading::Effect,
            .order = Material::TRANSLUCENT_ORDER};
}

void Piece::LeaveOutRowsBelow(float size) { firstIndex = mesh->FirstIndexOfSize(size / LargestScale(toWorld)); }

}  // namespace engine
