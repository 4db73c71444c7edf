/*
 * Shows a unit as marked or invulnerable by swapping the materials of its renderers for altered
 * copies. Show takes off the former look, makes the copies and remembers which material each
 * renderer wore, so that Undress can restore it. SetUp must finish first: until then a marking is
 * ignored, while invulnerability is remembered and shown afterwards. Frames and zoom changes then
 * adjust the shared copies and leave the renderers alone.
 */
#include "game/features/battle/units/looks/VehicleMarker.h"

#include "engine/graphics/MeshRenderer.h"
#include "game/common/logging/Log.h"
#include "game/features/battle/units/VehicleController.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/soldier/StickerKit.h"
#include "game/state/config/GameData.h"
#include "game/state/config/rules/GameRules.h"

using namespace engine;
using Novaru::Core::Analysis::Log;

COMPONENT(VehicleMarker);

namespace {
constexpr std::string_view NORMAL_SHADER = "Mobile/Bumped Specular - 3 Color RGBMask NoAlpha";
constexpr std::string_view OUTLINE_SHADER = "Mobile/Bumped Specular - 3ColorRGBMaskNoAlphaOutline";
constexpr std::string_view OUTLINE_SHADER2 = "Mobile/Diffuse - ColoredMask AlphaMaskNoAlpha Outline";
constexpr std::string_view OUTLINE_SHADER3 = "Mobile/Bumped Specular Emiss - 3 Color RGBMask NoAlpha - RimLight";

constexpr float SET_UP_DELAY = 0.5f;
constexpr float INVULE_BLINK_SPEED = 7, INVULE_BASE_ALPHA = 0.6f;
constexpr float NORM_OUTLINE_WIDTH = 0.04f, ZOOMED_OUTLINE_WIDTH = 0.01f;
constexpr float INVULE_NORM_OUTLINE_WIDTH = 0.002f, INVULE_ZOOMED_OUTLINE_WIDTH = 0.001f;
constexpr glm::vec3 YELLOW{1, 0.92156863f, 0.015686275f};
const ui::Color OUTLINE_COLOR{1, 0, 0};

// The name is matched without its first letter, so both "Shadow" and "shadow" are left out, as are
// objects with a StickerKit.
bool IsDressed(const MeshRenderer& renderer) {
    return !renderer.Owner().Name().contains("hadow") && !renderer.Owner().Get<StickerKit>();
}
}  // namespace

Flow VehicleMarker::SetUp() {
    co_await Seconds(SET_UP_DELAY);
    if (Owner().GetAllBelow<VehicleController>(Inactive::Too).empty()) {
        Log::Error("VehicleOutliner: There is no VehicleController to interact", Owner());
        Destroy();
        co_return;
    }
    Dispatcher::Subscribe(EventId::ZoomStateChanged, On<&VehicleMarker::OnZoomStateChanged>(this));
    _initialized = true;
    // The flag is reset first, since SetInvulnerableGraphic does nothing when the status is
    // unchanged. A stored true thus counts as a change and is shown.
    SetInvulnerableGraphic(std::exchange(_invulnerable, false));
}

void VehicleMarker::SetMarkedStatus(bool status) {
    // While the unit is invulnerable even an unchanged status goes through, and replaces the look
    // shown so far.
    if (!_initialized || (status == _marked && !_invulnerable)) return;
    _marked = status;
    Show(status ? Look::Marked : Look::Normal);
}

void VehicleMarker::SetInvulnerableGraphic(bool status) {
    // The flag is stored before the check of _initialized, which is how a status that comes early
    // survives until SetUp.
    if (std::exchange(_invulnerable, status) == status || !_initialized) return;
    _invulnerableTimeGone = 0;
    Show(status ? Look::Invulnerable : Look::Normal);
}

/// Starts from what the unit wears now, since its weapon, pattern and side's colour may have come late.
void VehicleMarker::Show(Look look) {
    // Must come first, or the copies below would be made from marker materials and those kept as
    // the normal ones.
    Undress();
    // Set before the loop because MakeMaterial and OutlineWidth depend on it.
    _look = look;
    if (look == Look::Normal) return;
    for (MeshRenderer* renderer : Owner().GetAllBelow<MeshRenderer>(Inactive::Too)) {
        if (!IsDressed(*renderer)) continue;
        // Renderers that share a material also share its copy, so ten renderers with two materials
        // need two copies.
        MaterialPointer& worn = _materials[renderer->Material()];
        if (!worn) worn = MakeMaterial(renderer->Material());
        _vehicleRenderers.push_back({renderer, renderer->Material(), worn});
        renderer->SetMaterial(worn);
    }
}

void VehicleMarker::Undress() {
    // A renderer that has been given another material in the meantime keeps it, and one that is
    // gone is passed over.
    for (const auto& [renderer, normal, worn] : _vehicleRenderers)
        if (renderer && renderer->Material() == worn) renderer->SetMaterial(normal);
    _vehicleRenderers.clear();
    _materials.clear();
}

MaterialPointer VehicleMarker::MakeMaterial(const MaterialPointer& normal) const {
    // Works on a copy, so that others who use the same material do not change. A renderer without
    // a material gets a new one.
    const MaterialPointer material = normal ? normal->Copy() : std::make_shared<Material>("Marker", "");
    // The shader is compared while the copy still has the original one, as the next line replaces
    // it.
    const auto outlineShader = material->Shader() == FindShader(NORMAL_SHADER) ? OUTLINE_SHADER : OUTLINE_SHADER2;
    material->SetShader(FindShader(_look == Look::Marked ? outlineShader : OUTLINE_SHADER3).value());
    material->SetColor(std::string(Material::OUTLINE_COLOR), OUTLINE_COLOR);
    material->SetNumber(std::string(Material::OUTLINE_WIDTH), OutlineWidth());
    if (_look == Look::Invulnerable) material->SetColor(std::string(Material::RIM_COLOR), RimColor());
    return material;
}

float VehicleMarker::OutlineWidth() const {
    if (_look == Look::Marked) return _isZoomed ? ZOOMED_OUTLINE_WIDTH : NORM_OUTLINE_WIDTH;
    return _isZoomed ? INVULE_ZOOMED_OUTLINE_WIDTH : INVULE_NORM_OUTLINE_WIDTH;
}

/// Swings between yellow and a darker yellow, which fades to black as the invulnerability runs out.
ui::Color VehicleMarker::RimColor() const {
    // The blink runs from 0 to 1 and back, seven such strokes a second. With an immortality of 4
    // seconds, after 1 second it is 1 and the fade is 0.6 * 0.75 = 0.45, so the colour is yellow
    // at 45 percent.
    const float blink = PingPong(_invulnerableTimeGone * INVULE_BLINK_SPEED, 1);
    const float fade =
        INVULE_BASE_ALPHA * (1 - InverseLerp(0, _gameData->rules.immortalityTime, _invulnerableTimeGone));
    const glm::vec3 color = Lerp(YELLOW, YELLOW * fade, blink);
    return {color.r, color.g, color.b};
}

void VehicleMarker::OnFrame() {
    if (_look != Look::Invulnerable) return;
    for (const auto& [normal, worn] : _materials) worn->SetColor(std::string(Material::RIM_COLOR), RimColor());
    // The time stops at the end of the immortality. From then on the colour stands still until
    // another look is shown.
    _invulnerableTimeGone = std::min(_invulnerableTimeGone + float(Time().delta), _gameData->rules.immortalityTime);
}

void VehicleMarker::OnZoomStateChanged(bool isZoom) {
    _isZoomed = isZoom;
    // In the normal look there are no copies, so only the flag is kept, for the next material to
    // be made with the right width.
    for (const auto& [normal, worn] : _materials) worn->SetNumber(std::string(Material::OUTLINE_WIDTH), OutlineWidth());
}
