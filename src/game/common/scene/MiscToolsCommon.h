#pragma once

#include "engine/Engine.h"
#include "game/common/random/RandomTools.h"
#include "game/common/time/TimeStamps.h"

/// Small tools that every feature uses. Those that draw random numbers are in RandomTools.h.
namespace MiscToolsCommon {

// ---- time stamps

/// The start of 1971 on this device's clock: when VIP ends for a player who never had it.
GameTimeStamp unixOrigin();
/// Rounded down to whole seconds. Despite the name they count from 1971.
GameTimeStamp ConvertToUnixTimestamp(engine::UtcTime date);
GameTimeStamp ConvertToUnixTimestamp(engine::LocalTime date);
/// Adds the seconds to the start of 1971, without converting between time zones.
engine::LocalTime ConvertFromUnixTimestamp(GameTimeStamp timestamp);
/// Converts the time stamp to the device's time zone, or to UTC.
engine::LocalTime TimestampToDate(GameTimeStamp timestamp, bool toUTC = false);

// ---- numbers, angles in degrees, boxes

/// Rounds to the nearest multiple of `step`; exact halves go down.
int Round(int value, int step, bool alwaysDown = false);
/// The angle from -180 to 180, positive if the cross product of `first` and `second` points along the normal.
float AngleSigned(const glm::vec3& first, const glm::vec3& second, const glm::vec3& normal);
/// Wraps an angle: 190 becomes -170; negative angles only lose their whole turns.
float WrapAngle(float angle);
inline bool Approximately(float first, float second, float tolerance = 0.000001f) {
    return std::abs(first - second) < tolerance;
}
inline float InvertSign(float value) { return value >= 0 ? -std::abs(value) : std::abs(value); }
bool IsPointInsideSphere(const glm::vec3& point, const glm::vec3& center, float radius);
/// The smallest box that holds both.
inline engine::Bounds SumBounds(const engine::Bounds& first, const engine::Bounds& second) {
    return first.With(second);
}

// ---- scene objects

/// Switches the objects of these components, and skips those that are missing.
template <class Components> void SetObjectsActivity(const Components& components, bool active) {
    for (const auto& component : components)
        if (component) component->Owner().SetActive(active);
}
/// Switches the objects of these components on or off; a missing component throws.
template <class Components> void SetObjectsActivityByComponents(const Components& components, bool active) {
    for (const auto& component : components) component->Owner().SetActive(active);
}
/// For a list of IActivated; skips those that are missing.
template <class Elements> void SetActiveActivatedObjectsCollection(const Elements& elements, bool active) {
    for (const auto& element : elements)
        if (element) element->SetActivated(active);
}

/// The object's path in the scene: "/Root/Panel/Button".
std::string GetSceneObjectPath(const engine::SceneObject& object);
/// "Root/Panel/Button", or "(null)".
std::string GetFullTransformName(const engine::SceneObject* object);
/// The root of the object's tree, which may be the object itself; null for null.
engine::SceneObject* GetTopParentTransform(engine::SceneObject* object);
/// Finds a descendant by name or "/" path: among the children first, then below each of them in turn.
engine::SceneObject* FindInHierarhy(const engine::SceneObject& object, std::string_view name);
/// Throws for a name that is no layer.
void ChangeLayersRecursively(engine::SceneObject& object, std::string_view layerName);

// ---- layer masks; an unknown layer name stands for bit 31

bool CheckIfLayerInMask(int mask, int layer);
int GetLayerMask(const std::vector<std::string_view>& layerNames);
int ExcludeLayersFromMask(int layerMask, const std::vector<std::string_view>& layersToExclude);
int ExcludeLayerFromMask(int layerMask, int layer);
/// Logs the names of the mask's layers.
void ShowMaskLayers(std::string_view maskName, int mask);

// ---- texts and the device

template <class Pointer> std::string CheckIfNull(const Pointer& object, std::string_view name) {
    return fmt::format("{0} {1}", name, object ? "is NOT NULL" : "is NULL");
}
std::string Base64Encode(std::string_view plainText);
/// The index of the first matching character, counted in characters rather than bytes; -1 if there is none.
int FindFirstInString(std::string_view text, const std::function<bool(char32_t)>& predicate);
bool IsDeviceAppleIphone();

}  // namespace MiscToolsCommon
