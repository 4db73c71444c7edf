#pragma once
#include "engine/graphics/models/Material.h"
#include "game/state/catalogue/units/IBodykitPainter.h"
#include "game/state/project/quality/IRepaintable.h"

/// Paints a unit's model with a pattern, and puts the weapon that a decal stands for into its hands.
class BodykitController : public engine::Component, public IBodykitPainter, public IRepaintable {
public:
    /// Call it whenever the model's geometry has changed.
    void Init() { RefreshDefaultMaterials(); }
    engine::Task<> Init_Async();
    void RefreshDefaultMaterials() override;
    void RefreshCurrentMaterials() override { DrawCamouflage(_currentCamo, 0); }

    /// The pattern that was drawn last; none for plain cloth.
    const std::shared_ptr<Pattern>& CurrentCamo() const { return _currentCamo; }
    void DrawCamouflage(std::shared_ptr<Pattern> camo, int tankId) override;
    void ResetCamouflageTexture() override;

    /// Both do nothing outside the hangar.
    void DrawDecal(int decalId, HangarVehicle& vehicle) override;
    void DrawDecal(std::shared_ptr<Decal> decal) override;
    /// A soldier is never without a weapon, so he keeps the one that he has.
    void ResetDecal() override {}

    bool IsPreviewingPatterns() const override;
    bool IsPreviewingDecals() const override;

    /// The model's materials of that shader, without those of its weapon: the shared ones, or its own instances.
    std::vector<engine::MaterialPointer> CollectPaintableMaterials(engine::Shader targetShader,
                                                                   bool searchInShared) const;

private:
    std::vector<engine::Shader> _patternShaders{engine::Shader::Lit, engine::Shader::Outline, engine::Shader::RimLight};
    std::shared_ptr<Pattern> _currentCamo;
    std::map<engine::Shader, std::vector<engine::MaterialPointer>> _defaultMaterials;
};
