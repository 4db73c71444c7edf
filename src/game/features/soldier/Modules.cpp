/*
 * Shows a vehicle's upgrade modules as pieces attached to the bones of its model, and pulses an
 * outline on the selected one. ShowModules decides what is visible, makes missing pieces on demand
 * and keeps them for later calls. It also sets the flag that lets OnFrame animate the outline
 * material's colour.
 */
#include "game/features/soldier/Modules.h"

#include "engine/graphics/MeshRenderer.h"
#include "game/state/profile/ProfileInfo.h"
#include "game/state/profile/VehicleUpgrades.h"

using namespace engine;

COMPONENT(Modules);

namespace {

constexpr float OUTLINE_WIDTH = 0.012f;  // metres
constexpr float PULSES_PER_SECOND = 1, FAINTEST_OUTLINE = .3f;
const ui::Color OUTLINE_COLOR{.92f, .54f, .16f};

std::vector<std::string_view> BonesOf(Modules::ModuleType type) {
    using enum Modules::ModuleType;
    if (type == Engine) return {"leftShin", "rightShin"};
    return {type == Cannon || type == Armor ? "chest" : "hips"};
}

bool IsShown(const Ref<SceneObject>& piece) { return piece && piece->IsActive(); }

}  // namespace

void Modules::ShowModules(int vehicleId, ModuleType selectedType, int selectedLevel) {
    _isOutlining = selectedType != ModuleType::None;
    for (ModuleType type : TYPES)
        for (int level = 1; level <= LEVELS; ++level) {
            const bool isSelected = type == selectedType && level == selectedLevel;
            // The selection is shown even if it is not owned: with level 1 owned and level 3
            // selected, 1 and 3 are visible, and only 3 is outlined.
            const bool isShown = isSelected || CheckOwnship(vehicleId, type, level);
            Pieces& pieces = _modules[{type, level}];
            std::erase_if(pieces, [](const auto& piece) { return !piece; });  // gone with an earlier body
            // Pieces are made only once they have to be shown; later calls just switch them on and
            // off.
            if (isShown && pieces.empty()) pieces = MakePieces(type, level);
            for (const Ref<SceneObject>& piece : pieces) {
                piece->SetActive(isShown);
                piece->Get<MeshRenderer>()->SetMaterial(isSelected ? OutlineMaterial() : nullptr);
            }
        }
}

// The last match wins, so the result depends on _modules listing a type's levels in ascending
// order. It is 0 if nothing of the type is shown.
int Modules::HighestShown(ModuleType type) const {
    int highest = 0;
    for (const auto& [key, pieces] : _modules)
        if (key.first == type && std::ranges::any_of(pieces, IsShown)) highest = key.second;
    return highest;
}

// Levels are cumulative: a module at level 2 also counts as owned at level 1. A vehicle without an
// upgrade record owns none.
bool Modules::CheckOwnship(int vehicleId, ModuleType type, int level) const {
    const auto* upgrades = _profileInfo->vehicleUpgrades.Find(vehicleId);
    return upgrades && (*upgrades)->GetModuleLevel(type) >= level;
}

/// The tag keeps patterns off a piece.
Modules::Pieces Modules::MakePieces(ModuleType type, int level) const {
    const std::string text =
        fmt::format("{0}_{1} tag=IgnoreMaterial: MeshRenderer model=modules/{0}_{1}", NameOf(type), level);
    Pieces pieces;
    // A bone that the model lacks is skipped; if that leaves the list empty, the next ShowModules
    // tries again.
    for (std::string_view name : BonesOf(type))
        if (SceneObject* bone = Owner().Below(name))
            pieces.emplace_back(&Template::FromText("module", text).CopyTo(*bone));
    return pieces;
}

const MaterialPointer& Modules::OutlineMaterial() {
    if (_cachedOutlineMaterial) return _cachedOutlineMaterial;
    _cachedOutlineMaterial = std::make_shared<Material>("Module", "shader Outline");
    _cachedOutlineMaterial->SetNumber(std::string(Material::OUTLINE_WIDTH), OUTLINE_WIDTH);
    _cachedOutlineMaterial->SetColor(std::string(Material::OUTLINE_COLOR), OUTLINE_COLOR);
    return _cachedOutlineMaterial;
}

void Modules::OnFrame() {
    if (!_isOutlining) return;
    // Wrapping at one full pulse keeps the number small, and the jump is invisible because a pulse
    // ends where it begins.
    _pulseSeconds = std::fmod(_pulseSeconds + float(Time().delta), 1 / PULSES_PER_SECOND);
    ui::Color color = OUTLINE_COLOR;
    // The factor 2 fits the way down and back into one pulse: alpha is 1 at 0 s, .65 at .25 s, .3
    // at .5 s, and 1 again at 1 s.
    color.a = Lerp(1.f, FAINTEST_OUTLINE, PingPong(_pulseSeconds * PULSES_PER_SECOND * 2, 1));
    OutlineMaterial()->SetColor(std::string(Material::OUTLINE_COLOR), color);
}
