/*
 * Keeps the engine's quality level, a shader keyword and the renderers' materials in line with a
 * chosen level. SetQualityLevel applies a change and publishes it, but does not touch materials;
 * those change through ChangeMaterialQuality at once, or through ChangeObjectMaterials spread over
 * frames. Material variants are found by name: the current material's name is turned into a
 * resource path with the right suffix, and the renderer changes only if that resource loads. The
 * static methods that use the level rely on Instance, which is set on injection.
 */
#include "game/state/project/quality/QualityManager.h"

#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/Quality.h"
#include "engine/text/Strings.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/common/logging/Log.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/SettingsValues.h"
#include "game/state/project/quality/MaterialSwitcher.h"
#include "game/state/project/quality/QualityLevels.h"

using engine::MeshRenderer;
using engine::Ref;
using engine::Replace;
using Novaru::Core::Analysis::Log;

COMPONENT(QualityManager);

namespace {

constexpr std::size_t RENDERERS_PER_FRAME = 20;

// Only the two top levels have variants of their own; MEDIUM and below share the plain material.
MaterialQualityLevel VariantOf(int level) {
    if (level == QualityLevels::ULTRA) return MaterialQualityLevel::pc_max;
    return level == QualityLevels::HIGH ? MaterialQualityLevel::mobile_max : MaterialQualityLevel::mobile_default;
}

// The results are held as Ref because the routines work through them over several frames, in which
// objects may be destroyed.
template <class T> std::vector<Ref<T>> AllBelow(const engine::SceneObject& tree) {
    const std::vector<T*> found = tree.GetAllBelow<T>();
    return {found.begin(), found.end()};
}

}  // namespace

void QualityManager::OnInjected() {
    // The first manager stays the shared one; a later one does not replace it.
    if (!Instance) Instance = this;
}

void QualityManager::OnWake() {
    // Starting from the engine's own level means that setting this same level later counts as no
    // change and publishes nothing.
    _currentQualityLevel = _quality->Level();
    RunProjectDependentExecutions();
}

void QualityManager::SetQualityLevel(int level) {
    QualityManager& manager = *Instance;
    if (level != manager._currentQualityLevel) {
        manager._quality->SetLevel(level);
        manager._currentQualityLevel = level;
        // This reads _currentQualityLevel, so it has to follow the assignment. The message goes
        // out last, when engine, field and keyword already agree.
        manager.RunProjectDependentExecutions();
        manager._messageBrokerGlobal->Publish(Novaru::Global::Messages::QualityLevelChangedMessage{level});
    } else if (level != manager._quality->Level()) {
        Log::Warning(&manager, fmt::format("The engine's quality level is out of step. Synchronising it to {}", level));
        // Only the engine had drifted away, so its level is set again without a message to
        // subscribers.
        manager._quality->SetLevel(level);
    }
}

void QualityManager::RunProjectDependentExecutions() {
    _quality->SetKeyword(std::string(KEYWORD_QUALITY_LOW), _currentQualityLevel == QualityLevels::LOWEST);
}

// The split differs from that of the materials: MEDIUM already gets "max" here, while its
// materials are still the plain ones.
std::string_view QualityManager::QualitySuffix() { return CurrentQualityLevel() <= QualityLevels::LOW ? "min" : "max"; }

std::string QualityManager::GetShellResPath(std::string_view shellName) {
    return fmt::format("{}/Shells/{}_{}", GameManager::CurrentResourcesFolder(), shellName, QualitySuffix());
}

void QualityManager::ChangeMaterialQuality(MaterialQualityLevel variant) {
    for (MeshRenderer* renderer : engine::Scenes::Current().FindAll<MeshRenderer>())
        ChangeMaterialQuality(renderer, variant);
    Log::Info(typeid(QualityManager), "Ready!");
}

void QualityManager::ChangeMaterialQuality(MeshRenderer* renderer, MaterialQualityLevel variant) {
    if (!renderer || !renderer->Material()) return;
    const auto path =
        fmt::format("{}/Materials/{}", GameManager::CurrentResourcesFolder(), renderer->Material()->Name());
    if (engine::MaterialPointer material = CheckMaterial(*renderer, GetMaterialName(variant, path)))
        renderer->SetMaterial(std::move(material));
}

// The old suffix goes before the new one is added: for pc_max, "Rock_max (Instance)" becomes
// "Rock_max", then "Rock", then "Rock_Umax". "_max" does not occur within "_Umax", which is why
// the plain variant needs a replacement for each.
std::string QualityManager::GetMaterialName(MaterialQualityLevel variant, std::string_view name) {
    const std::string shared = Replace(name, " (Instance)", "");
    if (variant == MaterialQualityLevel::pc_max) return Replace(shared, "_max", "") + "_Umax";
    if (variant == MaterialQualityLevel::mobile_max) return Replace(shared, "_Umax", "") + "_max";
    return Replace(Replace(shared, "_max", ""), "_Umax", "");
}

/// None if the renderer has that material already, or if there is no such material.
engine::MaterialPointer QualityManager::CheckMaterial(const MeshRenderer& renderer, std::string_view path) {
    // Only the part after the last slash is compared. Without a slash, rfind gives npos, which
    // wraps to 0 when 1 is added, so the whole path is compared.
    if (path.substr(path.rfind('/') + 1) == renderer.Material()->Name()) return nullptr;
    return engine::Material::Load(path);
}

engine::Routine QualityManager::ChangeObjectMaterials(Ref<engine::SceneObject> object) {
    if (!object) co_return;
    // One switcher anywhere in the tree is enough for the switchers to take over; the renderers
    // are then not changed by material name.
    if (auto switchers = AllBelow<MaterialSwitcher>(*object); !switchers.empty()) co_await SetMaterial(switchers);
    else co_await SetMaterial(AllBelow<MeshRenderer>(*object));
    // The object may have been destroyed during the waits above, so it is checked a second time.
    if (object) SettingsValues::RefreshBodykit(*object);
}

engine::Task<> QualityManager::SetMaterial(std::vector<Ref<MaterialSwitcher>> switchers, engine::PartOfWait) {
    for (const Ref<MaterialSwitcher>& switcher : switchers) {
        if (!switcher) continue;
        // The level is read anew for each switcher, so a change made during the waits reaches the
        // remaining ones. The overload for renderers fixes its variant before the loop.
        switcher->Switch(SettingsValues::GraphicsLevel());
        Log::Debug(this, "A material switcher has switched");
        co_await engine::NextFrame();
    }
}

engine::Task<> QualityManager::SetMaterial(std::vector<Ref<MeshRenderer>> renderers, engine::PartOfWait) {
    const MaterialQualityLevel variant = VariantOf(SettingsValues::GraphicsLevel());
    for (std::size_t index = 0; index < renderers.size(); ++index) {
        ChangeMaterialQuality(renderers[index].Get(), variant);
        // Index 0 also waits, so the first frame handles one renderer and later ones up to 20.
        // With 45 renderers the batches are 1, 20, 20 and 4.
        if (index % RENDERERS_PER_FRAME == 0) co_await engine::NextFrame();
    }
}
