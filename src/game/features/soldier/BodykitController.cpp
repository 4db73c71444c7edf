/*
 * Recolours a model by changing its renderers' material instances, while the shared materials
 * serve as the record of its plain look. RefreshDefaultMaterials gathers those shared materials by
 * shader. Drawing a pattern writes a mask and colours into the instances, and resetting copies the
 * matching shared material back over each one. Requests for a decal go on to the hangar's weapon
 * display.
 */
#include "game/features/soldier/BodykitController.h"

#include "engine/graphics/MeshRenderer.h"
#include "game/common/scene/LiteralKeys.h"
#include "game/features/soldier/IWeaponDisplay.h"
#include "game/features/soldier/WeaponKit.h"
#include "game/state/catalogue/items/Decal.h"
#include "game/state/catalogue/items/Pattern.h"
#include "game/ui/pages/GUIPager.h"

using namespace engine;
using Novaru::LiteralKeys::Tag;

COMPONENT(BodykitController, _patternShaders);

namespace {
// Leaves out tagged parts and whatever hangs below a WeaponKit, so a held weapon keeps its own
// look.
bool IsPaintable(const SceneObject& part) {
    return !Tag::CompareTag(part, Tag::Key::IgnoreMaterial) && !part.GetAbove<WeaponKit>();
}

// An instance is a separate object from its shared material, so the two are paired by name:
// "Cloth" belongs to "Cloth" plus the postfix.
bool IsInstanceOf(const Material& instance, const Material& shared) {
    return instance.Name() == shared.Name() + std::string(Material::INSTANCE_POSTFIX);
}
}  // namespace

Task<> BodykitController::Init_Async() {
    co_await Seconds(.001);
    RefreshDefaultMaterials();
    co_await Seconds(.001);
}

std::vector<MaterialPointer> BodykitController::CollectPaintableMaterials(Shader targetShader,
                                                                          bool searchInShared) const {
    std::vector<MaterialPointer> materials;
    for (MeshRenderer* renderer : Owner().GetAllBelow<MeshRenderer>(Inactive::Too)) {
        const MaterialPointer& material = searchInShared ? renderer->SharedMaterial() : renderer->Material();
        // The filter stands before MaterialInstance(), so that an instance is requested only for
        // parts that will be painted.
        if (!material || material->Shader() != targetShader || !IsPaintable(renderer->Owner())) continue;
        materials.push_back(searchInShared ? material : renderer->MaterialInstance());
    }
    return materials;
}

void BodykitController::RefreshDefaultMaterials() {
    for (Shader shader : _patternShaders)
        for (const MaterialPointer& material : CollectPaintableMaterials(shader, true))
            if (auto& defaults = _defaultMaterials[shader]; std::ranges::count(defaults, material) == 0)
                defaults.push_back(material);
    if (_defaultMaterials.empty())
        LogWarning("Check BodykitController.patternShader and actual vehicle material shader for matching!");
}

void BodykitController::DrawCamouflage(std::shared_ptr<Pattern> camo, int tankId) {
    if (!camo) return ResetCamouflageTexture();
    // The pattern is taken by value, so RefreshCurrentMaterials can pass _currentCamo itself and
    // still have it moved back here.
    _currentCamo = std::move(camo);
    const Material::Texture mask{_currentCamo->TextureMask(), _currentCamo->GetScale(tankId)};
    for (Shader shader : _patternShaders)
        for (const MaterialPointer& material : CollectPaintableMaterials(shader, false)) {
            material->SetTexture(_currentCamo->MaskPropertyKey(), mask);
            for (const auto& [key, color] : _currentCamo->PropertyKeysToColors()) material->SetColor(key, color);
        }
}

void BodykitController::ResetCamouflageTexture() {
    // A reset can come before any Init, and without defaults there would be nothing to copy back.
    if (_defaultMaterials.empty()) RefreshDefaultMaterials();
    _currentCamo.reset();
    for (const auto& [shader, defaults] : _defaultMaterials)
        for (const MaterialPointer& instance : CollectPaintableMaterials(shader, false)) {
            const auto found =
                std::ranges::find_if(defaults, [&](auto& each) { return IsInstanceOf(*instance, *each); });
            if (found == defaults.end()) continue;
            // CopyPropertiesFrom would overwrite this colour with the shared material's, so it is
            // read before the copy and put back after it.
            const auto side = instance->FindColor("side");  // in a battle it tells friend from enemy
            instance->CopyPropertiesFrom(**found);
            if (side) instance->SetColor("side", *side);
        }
}

void BodykitController::DrawDecal(int decalId, HangarVehicle& vehicle) {
    // Ids of zero and below stand for no decal.
    if (decalId > 0 && IWeaponDisplay::Current) IWeaponDisplay::Current->SetActiveWeaponById(decalId, vehicle);
}

void BodykitController::DrawDecal(std::shared_ptr<Decal> decal) {
    if (decal && IWeaponDisplay::Current) IWeaponDisplay::Current->SetActiveWeaponById(decal->id);
}

bool BodykitController::IsPreviewingPatterns() const { return GUIPager::ActivePageName() == "PatternShop"; }

bool BodykitController::IsPreviewingDecals() const { return GUIPager::ActivePageName() == "DecalShop"; }
