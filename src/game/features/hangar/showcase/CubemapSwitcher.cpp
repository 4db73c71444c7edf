#include "engine/graphics/MeshRenderer.h"
#include "engine/interface/look/Pictures.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/exchange/messages/ShopMessages.h"

/// Hands the reflection picture to the pattern materials below it. The game's look has no reflections, so no shader
/// draws it.
class CubemapSwitcher : public engine::Component {
protected:
    void OnStart() override;

private:
    void Switch();

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Shader _patternShader = engine::Shader::Lit;
    std::string _cubemapPropertyKey, _cubemap;
};

COMPONENT(CubemapSwitcher, _patternShader, _cubemapPropertyKey, _cubemap);

void CubemapSwitcher::OnStart() {
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::QualitySettingsChangedMessage>().Subscribe(
        engine::On<&CubemapSwitcher::Switch>(this));
    _messageBrokerGlobal->Receive<Novaru::Global::Messages::HangarUnitGeometryLoadedMessage>().Subscribe(
        engine::On<&CubemapSwitcher::Switch>(this));
    Switch();
}

void CubemapSwitcher::Switch() {
    const engine::Material::Texture cubemap{ui::LoadPicture(_cubemap)};
    for (auto* renderer : Owner().GetAllBelow<engine::MeshRenderer>(engine::Inactive::Too))
        if (renderer->Material() && renderer->Material()->Shader() == _patternShader)
            renderer->MaterialInstance()->SetTexture(_cubemapPropertyKey, cubemap);
}
