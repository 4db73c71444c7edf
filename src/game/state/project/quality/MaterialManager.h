#pragma once
#include "engine/graphics/models/Material.h"

/// Keeps materials that were made at run time, and releases all of them when it wakes.
class MaterialManager : public engine::Component {
public:
    static void RegisterMaterial(engine::MaterialPointer material) { _materialsRegistry->insert(std::move(material)); }

protected:
    void OnWake() override;

private:
    static inline engine::PerRun<std::set<engine::MaterialPointer>> _materialsRegistry;
};
