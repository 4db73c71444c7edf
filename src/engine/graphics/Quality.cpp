#include "engine/graphics/Quality.h"

namespace engine {

std::span<const QualityLevel> Quality::Levels() {
    static constexpr QualityLevel LEVELS[] = {
        {"Lowest", .6f, ShadowCasters::None, 0, EdgeSmoothing::None},
        {"Low", .8f, ShadowCasters::Moving, 25, EdgeSmoothing::None},
        {"Medium", 1, ShadowCasters::All, 45, EdgeSmoothing::None},
        {"High", 1, ShadowCasters::All, 80, EdgeSmoothing::Filtered},
        {"Ultra", 1, ShadowCasters::All, 150, EdgeSmoothing::Sampled},
    };
    return LEVELS;
}

void Quality::SetLevel(int level) {
    _level = std::clamp(level, 0, int(_levels.size()) - 1);
    SceneObject::NoteChange();
}

void Quality::SetShadowDistance(float distance) {
    _levels[std::size_t(_level)].shadowDistance = std::max(distance, 0.f);
    SceneObject::NoteChange();
}

void Quality::SetKeyword(const std::string& keyword, bool isOn) {
    if (isOn) _keywords.insert(keyword);
    else _keywords.erase(keyword);
    SceneObject::NoteChange();
}

}  // namespace engine
