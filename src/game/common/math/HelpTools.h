#pragma once
#include "engine/Engine.h"
#include "engine/text/Strings.h"
#include "game/common/data/IDictTransformable.h"

namespace ui {
struct Color;
class TextMesh;
}  // namespace ui

/// Small tools for input, angles, labels and names of enumerators.
namespace HelpTools {

// ---- input

/// The size for which the interface was laid out; 0 until it is saved.
int NativeWidth();
int NativeHeight();
void SaveNativeResolution();
/// Scales a movement in pixels to the native size, so that a swipe does the same on every screen.
glm::vec2 GetScreenRelPos(const glm::vec2& pixels);

/// A sensitivity of 0.5 changes nothing; less softens small values towards their cube, more sharpens them.
float ApplySensitivity(float value, float sensitivity);
/// Roughly a to the power of b: 1 gives 0.98. The feel of the controls is tuned to this error.
double PowerA(double a, double b);

// ---- numbers and angles, in degrees

template <std::floating_point Number>
bool Approximately(Number a, std::type_identity_t<Number> b, std::type_identity_t<Number> tolerance = 1e-6) {
    return std::abs(a - b) < tolerance;
}
/// Clamps an angle, ignoring whole turns: 350 lies between -20 and 20.
float ClampAngle(float value, float min, float max);
float SignedAngle(const glm::vec3& from, const glm::vec3& to, const glm::vec3& axis);

// ---- texts and labels

/// Shortens the label's text from the end until it fits the width.
void ClampLabelText(ui::TextMesh* label, float width);
/// "^CFF7F00FF": colours what follows in a label.
std::string ToColorCodeString(const ui::Color& color, std::string_view prefix = "^C");
std::string MakeFirstLetterBigAndSmallAnother(std::string_view text);
/// The object's path in the scene: "/Root/Panel/Label".
std::string GetSceneObjectPath(const engine::SceneObject& object);

// ---- lists of references to labels, sprites or interface elements; those that are missing are skipped

inline constexpr auto PRESENT = std::views::filter([](const auto& each) { return bool(each); });

void SetTextToAllLabelsInCollection(const auto& labels, const std::string& text) {
    for (const auto& label : labels | PRESENT) label->SetText(text);
}
void SetSpriteToAllSpritesInCollection(const auto& sprites, std::string_view name) {
    if (name.empty()) return;
    for (const auto& sprite : sprites | PRESENT) sprite->SetImage(name);
}
void SetColorToAllSpritesInCollection(const auto& sprites, const ui::Color& color) {
    for (const auto& sprite : sprites | PRESENT) sprite->SetColor(color);
}
void SetScaleToAllSpritesInCollection(const auto& sprites, const glm::vec3& scale) {
    for (const auto& sprite : sprites | PRESENT) sprite->Owner().SetScale(scale);
}
void SetScaleToAllSpritesInCollection(const auto& sprites, float x, float y) {
    for (const auto& sprite : sprites | PRESENT) sprite->Owner().SetScale({x, y, sprite->Owner().Place().scale.z});
}
void SetColorToAllInterfaceElementsInCollection(const auto& elements, const ui::Color& color) {
    for (const auto& element : elements | PRESENT) element->SetColor(color);
}
void SetAlphaToAllInterfaceElementsInCollection(const auto& elements, float alpha) {
    for (const auto& element : elements | PRESENT) {
        auto color = element->GetColor();
        color.a = alpha;
        element->SetColor(color);
    }
}
bool IsEmptyCollection(const std::ranges::range auto& items) { return std::ranges::empty(items); }
/// Whether an optional list is missing or empty.
template <class Items> bool IsEmptyCollection(const std::optional<Items>& items) {
    return !items || IsEmptyCollection(*items);
}

// ---- enumerators, by their name only: numbers and names with blanks around them are refused

template <engine::NamedEnum Enum> std::optional<Enum> FindEnumValue(std::string_view text, bool ignoreCase = false) {
    return ignoreCase ? engine::FromNameIgnoringCase<Enum>(text) : engine::FromName<Enum>(text);
}

void LogUnknownEnumValue(std::string_view text, std::string_view type);

template <engine::NamedEnum Enum> bool TryParseToEnum(std::string_view text, Enum& value, Enum defaultValue,
                                                      bool showWarning = false, bool ignoreCase = false) {
    const auto found = FindEnumValue<Enum>(text, ignoreCase);
    value = found.value_or(defaultValue);
    if (!found && showWarning) LogUnknownEnumValue(text, engine::FullNameOfType<Enum>());
    return found.has_value();
}
/// The default is the enumerator with the lowest number that is not negative.
template <engine::NamedEnum Enum> bool TryParseToEnum(std::string_view text, Enum& value, bool ignoreCase = false) {
    const auto asUnsigned = [](Enum each) { return std::make_unsigned_t<Enum>(each); };
    return TryParseToEnum(text, value, std::ranges::min(engine::ValuesOf<Enum>(), {}, asUnsigned), false, ignoreCase);
}
template <engine::NamedEnum Enum>
Enum GetParsedEnumValue(std::string_view text, Enum defaultValue, bool showWarning = false, bool ignoreCase = false) {
    Enum value;
    TryParseToEnum(text, value, defaultValue, showWarning, ignoreCase);
    return value;
}

}  // namespace HelpTools
