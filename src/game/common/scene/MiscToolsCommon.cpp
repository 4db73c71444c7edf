#include "game/common/scene/MiscToolsCommon.h"

#include "engine/crypto/Base64.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "platform/Build.h"

using engine::Layers;
using engine::SceneObject;

namespace MiscToolsCommon {

GameTimeStamp unixOrigin() { return ConvertToUnixTimestamp(ConvertFromUnixTimestamp({0})); }

GameTimeStamp ConvertToUnixTimestamp(engine::UtcTime date) { return GameTimeStamp::Of(date).Floor(); }

GameTimeStamp ConvertToUnixTimestamp(engine::LocalTime date) { return ConvertToUnixTimestamp(engine::ToUtc(date)); }

engine::LocalTime ConvertFromUnixTimestamp(GameTimeStamp timestamp) {
    return engine::LocalTime(timestamp.ToUtc().time_since_epoch());
}

engine::LocalTime TimestampToDate(GameTimeStamp timestamp, bool toUTC) {
    return toUTC ? ConvertFromUnixTimestamp(timestamp) : engine::ToLocal(timestamp.ToUtc());
}

int Round(int value, int step, bool alwaysDown) {
    if (step == 0) throw std::invalid_argument("nothing can be rounded to a step of 0");
    const std::int64_t shifted = std::int64_t(value) - (alwaysDown ? step / 2 : 0);
    const std::int64_t rest = shifted % step;
    return engine::ToInt(double(shifted - rest + (rest > step / 2 ? step : 0)));
}

float AngleSigned(const glm::vec3& first, const glm::vec3& second, const glm::vec3& normal) {
    return glm::degrees(std::atan2(glm::dot(normal, glm::cross(first, second)), glm::dot(first, second)));
}

float WrapAngle(float angle) {
    const float rest = std::fmod(angle, 360.f);
    return rest > 180 ? rest - 360 : rest;
}

bool IsPointInsideSphere(const glm::vec3& point, const glm::vec3& center, float radius) {
    return glm::dot(point - center, point - center) <= radius * radius;
}

std::string GetSceneObjectPath(const SceneObject& object) { return "/" + object.FullPath(); }

std::string GetFullTransformName(const SceneObject* object) { return object ? object->FullPath() : "(null)"; }

SceneObject* GetTopParentTransform(SceneObject* object) { return object ? &object->Top() : nullptr; }

SceneObject* FindInHierarhy(const SceneObject& object, std::string_view name) {
    const SceneObject* parent = object.FirstBelow([&](SceneObject& each) { return each.Child(name) != nullptr; });
    return parent ? parent->Child(name) : nullptr;
}

void ChangeLayersRecursively(SceneObject& object, std::string_view layerName) {
    const int layer = Layers::Named(layerName);
    object.ForEachBelow([layer](SceneObject& each) { each.SetLayer(layer); });
}

bool CheckIfLayerInMask(int mask, int layer) { return (mask & Layers::MaskOf(layer)) != 0; }

int GetLayerMask(const std::vector<std::string_view>& layerNames) {
    int mask = 0;
    for (std::string_view name : layerNames) mask |= Layers::MaskOf(Layers::Named(name));
    return mask;
}

int ExcludeLayersFromMask(int layerMask, const std::vector<std::string_view>& layersToExclude) {
    return layerMask & ~GetLayerMask(layersToExclude);
}

int ExcludeLayerFromMask(int layerMask, int layer) { return layerMask & ~Layers::MaskOf(layer); }

void ShowMaskLayers(std::string_view maskName, int mask) {
    std::vector<std::string> layers;
    for (int layer = 0; layer < Layers::COUNT; ++layer)
        if (CheckIfLayerInMask(mask, layer)) layers.push_back(fmt::format("{0}({1})", Layers::NameOf(layer), layer));
    engine::LogInfo("Mask '{0}': {1}", maskName, engine::Join(layers, ", "));
}

std::string Base64Encode(std::string_view plainText) { return engine::EncodeBase64(plainText); }

int FindFirstInString(std::string_view text, const std::function<bool(char32_t)>& predicate) {
    const std::u32string characters = engine::ToCharacters(text);
    const auto found = std::ranges::find_if(characters, predicate);
    return found == characters.end() ? -1 : int(found - characters.begin());
}

bool IsDeviceAppleIphone() { return platform::Build().target == platform::Target::IOS; }

}  // namespace MiscToolsCommon
