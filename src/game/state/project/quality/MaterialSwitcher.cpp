#include "game/state/project/quality/MaterialSwitcher.h"

#include "engine/graphics/MeshRenderer.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/state/project/SettingsValues.h"

RECORD(MaterialSwitcher::Setting, minGraphicsLevel, material);
COMPONENT(MaterialSwitcher, _settings);
COMPONENT(MaterialSwitcherAuto, _settings);
COMPONENT(SimpleMaterialSwither, _winPhoneMaterial, _placeForMaterial);

namespace {

/// Applies the setting with the highest minimum that the level reaches; of equal ones, the first.
void Dress(const engine::SceneObject& object, std::span<const MaterialSwitcher::Setting> settings, int level) {
    auto reached = settings | std::views::filter([&](const auto& each) { return each.minGraphicsLevel <= level; });
    const auto best = std::ranges::max_element(reached, {}, &MaterialSwitcher::Setting::minGraphicsLevel);
    if (best != reached.end())
        engine::Ref<engine::MeshRenderer>(object.Get<engine::MeshRenderer>())->SetMaterial(best->material);
}

}  // namespace

void MaterialSwitcher::Switch(int graphicsLevel) { Dress(Owner(), _settings, graphicsLevel); }

void MaterialSwitcherAuto::OnInjected() {
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::QualityLevelChangedMessage>().Subscribe(
        engine::On<&MaterialSwitcherAuto::Switch>(this));
}

void MaterialSwitcherAuto::Switch() {
    const int level = SettingsValues::GraphicsLevel();
    if (std::exchange(_currentGraphicsLevel, level) != level) Dress(Owner(), _settings, level);
}
