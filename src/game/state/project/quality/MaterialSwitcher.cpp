#include "game/state/project/quality/MaterialSwitcher.h"

#include "engine/graphics/MeshRenderer.h"

COMPONENT(MaterialSwitcher, _settings);

/// Applies the setting with the highest minimum that the level reaches; of equal ones, the first.
void MaterialSwitcher::Dress(const engine::SceneObject& object, std::span<const Setting> settings, int graphicsLevel) {
    auto reached = settings | std::views::filter([&](auto& each) { return each.minGraphicsLevel <= graphicsLevel; });
    const auto best = std::ranges::max_element(reached, {}, &Setting::minGraphicsLevel);
    if (best != reached.end())
        engine::Ref<engine::MeshRenderer>(object.Get<engine::MeshRenderer>())->SetMaterial(best->material);
}
