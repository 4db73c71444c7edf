/*
 * Groups the mesh renderers below an object by shared material, makes one copy for each group and
 * hands it to the whole group. Renderers that shared a material therefore still share one, and a
 * change to the copy shows on all of them.
 */
#include "game/state/project/quality/MaterialsContainer.h"

#include "engine/graphics/MeshRenderer.h"

using engine::MaterialPointer;

COMPONENT(MaterialsContainer, _ignoreTag);

namespace {

MaterialPointer HandOutCopy(const engine::Material& shared, const MaterialsContainer::Renderers& renderers) {
    const MaterialPointer copy = shared.Copy();
    for (const auto& renderer : renderers)
        if (renderer) renderer->SetMaterial(copy);
    return copy;
}

}  // namespace

// The grouping runs once, before any copy is handed out; run later, it would find the copies in
// place of the shared materials.
const MaterialsContainer::MaterialList& MaterialsContainer::Materials() {
    if (_processMaterials) return *_processMaterials;
    MaterialList& copies = _processMaterials.emplace();
    for (const auto& [shared, renderers] : RenderersBySharedMaterials())
        copies.push_back(HandOutCopy(*shared, renderers));
    return copies;
}

MaterialsContainer::MaterialList MaterialsContainer::GetMaterials(engine::Shader shader) {
    // Filters a copy of the list, so the stored one stays complete.
    MaterialList found = Materials();
    std::erase_if(found, [&](const MaterialPointer& material) { return material->Shader() != shader; });
    return found;
}

MaterialsContainer::RenderersByMaterial MaterialsContainer::RenderersBySharedMaterials() const {
    RenderersByMaterial renderers;
    for (auto* renderer : Owner().GetAllBelow<engine::MeshRenderer>(engine::Inactive::Too))
        if (renderer->Material() && renderer->Owner().Tag() != _ignoreTag)
            renderers[renderer->Material()].emplace_back(renderer);
    return renderers;
}

// Takes the map by value, so it lives through the waits between frames. The copies go to the
// caller and are not what Materials returns.
engine::Task<MaterialsContainer::MaterialList> MaterialsContainer::SetProcessMaterials_Async(
    RenderersByMaterial renderersBySharedMaterials, engine::CancelToken) {
    MaterialList copies;
    for (const auto& [shared, renderers] : renderersBySharedMaterials) {
        co_await engine::NextFrame();
        copies.push_back(HandOutCopy(*shared, renderers));
    }
    co_return copies;
}
