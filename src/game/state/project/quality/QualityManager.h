#pragma once
#include "engine/graphics/models/Material.h"
#include "game/common/exchange/Services.h"

class MaterialSwitcher;
namespace engine {
class MeshRenderer;
class Quality;
}  // namespace engine

/// The variants of a material: "Rock", "Rock_max" and "Rock_Umax".
NAMED_ENUM(MaterialQualityLevel, int, mobile_default, mobile_max, pc_max)

/// Applies a quality level to the engine, announces it, and gives renderers the materials that belong to it.
class QualityManager : public engine::Component {
public:
    static constexpr std::string_view KEYWORD_QUALITY_LOW = "QUALITY_LOW";

    static inline engine::Ref<QualityManager> Instance;

    /// The level that was last applied here; the engine's may have been changed since.
    static int CurrentQualityLevel() { return Instance->_currentQualityLevel; }
    static void SetQualityLevel(int level);

    static std::string_view QualitySuffix();
    static std::string GetShellResPath(std::string_view shellName);

    /// Switches every active renderer to this variant of its material, immediately.
    static void ChangeMaterialQuality(MaterialQualityLevel variant);
    /// A material without that variant stays.
    static void ChangeMaterialQuality(engine::MeshRenderer* renderer, MaterialQualityLevel variant);
    static std::string GetMaterialName(MaterialQualityLevel variant, std::string_view name);

    /// Switches a tree's materials to the player's quality level, over several frames.
    engine::Routine ChangeObjectMaterials(engine::Ref<engine::SceneObject> object);

protected:
    void OnInjected() override;
    void OnWake() override;

private:
    void RunProjectDependentExecutions();
    static engine::MaterialPointer CheckMaterial(const engine::MeshRenderer& renderer, std::string_view path);
    engine::Task<> SetMaterial(std::vector<engine::Ref<MaterialSwitcher>> switchers, engine::PartOfWait = {});
    engine::Task<> SetMaterial(std::vector<engine::Ref<engine::MeshRenderer>> renderers, engine::PartOfWait = {});

    engine::Inject<Novaru::Exchange::IMessageBrokerGlobal> _messageBrokerGlobal;
    engine::Inject<engine::Quality> _quality;
    int _currentQualityLevel = 0;
};
