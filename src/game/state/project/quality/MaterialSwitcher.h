#pragma once
#include "engine/Engine.h"
#include "engine/graphics/models/Material.h"

/// Gives its object's renderer one of several materials, a row for each: `+ settings minGraphicsLevel=2 material=...`.
class MaterialSwitcher : public engine::Component {
public:
    /// The material for this quality level and those above it.
    struct Setting {
        int minGraphicsLevel = 0;
        engine::MaterialPointer material;
    };

    /// Below every setting's level the material stays.
    void Switch(int graphicsLevel) { Dress(Owner(), _settings, graphicsLevel); }
    static void Dress(const engine::SceneObject& object, std::span<const Setting> settings, int graphicsLevel);

private:
    std::vector<Setting> _settings;
};
RECORD(MaterialSwitcher::Setting, minGraphicsLevel, material);
