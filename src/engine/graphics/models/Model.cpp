/*
 * Turns a model's text into parts once, and into meshes for the colours that are asked for. The
 * constructor splits the near parts into solids and drawn ones, and MeshIn builds a mesh from the
 * drawn ones or finds one that is still in use. Far parts and the list of meshes are filled in by
 * const methods when needed.
 */
#include "engine/graphics/models/Model.h"

#include "engine/graphics/models/ModelText.h"

namespace engine {

namespace {
/// The side of a square that is as large as the shape looks from its broadest side.
float SizeOf(const shapes::Shape& shape) {
    Extent around;
    for (const shapes::Polygon& face : shape)
        for (const glm::vec3& corner : face) around.Include(corner);
    const glm::vec3 size = around.Size();
    // A box of 4 by 1 by .25 has sides of 4, .25 and 1 square metres, so its size is 2.
    return std::sqrt(std::max({size.x * size.y, size.y * size.z, size.z * size.x}));
}

/// Tells the pattern shader that these vertices are cloth, and how much darker than the rest of it.
void MarkAsCloth(std::span<Mesh::Vertex> vertices, float lightness) {
    // A lightness of 0 gives 254 and -.5 gives 191. The mark replaces the 255 that AddFace wrote.
    const auto mark = std::uint32_t(Lerp(128.f, 254.f, 1 + lightness));
    for (Mesh::Vertex& vertex : vertices) vertex.color = (vertex.color & 0xFFFFFF) | mark << 24;
}
}  // namespace

ModelPointer Model::Load(std::string_view name) {
    static PerRun<std::map<std::string, std::weak_ptr<const Model>>> loaded;
    std::weak_ptr<const Model>& known = (*loaded)[std::string(name)];
    if (ModelPointer model = known.lock()) return model;
    const std::optional<std::string> text = ModelText::Find(name);
    if (!text) return nullptr;
    auto model = std::make_shared<const Model>(std::string(name), *text);
    known = model;
    return model;
}

Model::Model(std::string name, std::string_view text)
    : _name(std::move(name)), _text(text), _parts(ModelText::Read(_name, text, Detail::Near)) {
    for (Part& part : _parts)
        if (part.isSolid) _solids.push_back(std::move(part.shape));
    // Only now, since the loop above has moved the solids' shapes out of these parts.
    std::erase_if(_parts, std::mem_fn(&Part::isSolid));
}

const std::vector<Model::Part>& Model::Parts(Detail detail) const {
    if (detail == Detail::Near) return _parts;
    if (_farParts.empty()) {
        _farParts = ModelText::Read(_name, _text, Detail::Far);
        // The solids were already taken from the near text.
        std::erase_if(_farParts, std::mem_fn(&Part::isSolid));
    }
    return _farParts;
}

MeshPointer Model::MeshIn(const Colors& given, Detail detail) const {
    Colors colors = given;  // without those that only a shader reads, which may change in every frame
    // With these left in, materials that differ only in an outline's colour would each get a mesh
    // of their own.
    std::erase_if(colors, [this](const auto& color) {
        return std::ranges::none_of(_parts, [&](const Part& part) { return part.paint.name == color.first; });
    });
    const Look wanted{std::move(colors), detail};
    // The list holds weak pointers, so a mesh goes with its last user and its entry is cleared
    // away here.
    std::erase_if(_meshes, [](const auto& entry) { return entry.second.expired(); });
    for (const auto& [look, mesh] : _meshes)
        if (look == wanted) return mesh.lock();

    auto mesh = std::make_shared<Mesh>();
    for (const auto& [shape, paint, isSolid] : Parts(detail)) {
        const auto other = wanted.colors.find(paint.name);
        const glm::vec3 base = other == wanted.colors.end() ? paint.color : other->second;
        // A base of .5 becomes .4 at a lightness of -.2, and .6 at .2.
        const glm::vec3 color = glm::mix(base, glm::vec3(paint.lightness > 0 ? 1 : 0), std::abs(paint.lightness));
        const float size = SizeOf(shape);
        // Faces may be cut into several, so the shape's vertices are known only by where they
        // begin.
        const std::size_t first = mesh->vertices.size();
        for (const shapes::Polygon& face : shape) mesh->AddFace(face, color, paint.glows, size);
        if (paint.name == "cloth" && !paint.glows)
            MarkAsCloth(std::span(mesh->vertices).subspan(first), paint.lightness);
    }
    // FirstIndexOfSize searches by halves and needs this order.
    mesh->SortBySize();
    _meshes.emplace_back(wanted, mesh);
    return mesh;
}

bool ReadText(ModelPointer& model, std::string_view name) {
    // Both "none" and an unknown name give null; only the result tells them apart.
    model = name == "none" ? nullptr : Model::Load(name);
    return model || name == "none";
}

}  // namespace engine
