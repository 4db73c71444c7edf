#pragma once
#include "engine/core/OrderedMap.h"
#include "engine/graphics/models/Material.h"

namespace engine {
class MeshRenderer;
}

/// Gives its tree copies of the shared materials, which can be changed without changing any other object.
class MaterialsContainer : public engine::Component {
public:
    using MaterialList = std::vector<engine::MaterialPointer>;
    using Renderers = std::vector<engine::Ref<engine::MeshRenderer>>;
    using RenderersByMaterial = engine::OrderedMap<engine::MaterialPointer, Renderers>;

    /// One for each shared material; they are made by the first call.
    const MaterialList& Materials();
    MaterialList GetMaterials(engine::Shader shader);

    /// Hands out one copy a frame.
    static engine::Task<MaterialList> SetProcessMaterials_Async(RenderersByMaterial renderersBySharedMaterials,
                                                                engine::CancelToken token);

private:
    RenderersByMaterial RenderersBySharedMaterials() const;

    std::string _ignoreTag = "IgnoreMaterial";
    std::optional<MaterialList> _processMaterials;
};
