#include "engine/graphics/Quality.h"

namespace engine {

std::span<const QualityLevel> Quality::Levels() {
    static constexpr QualityLevel LEVELS[] = {
        {"Lowest", .6f, Shadows::None, 0, 0, 0, EdgeSmoothing::None},
        {"Low", .8f, Shadows::Octagons, 25, 0, 0, EdgeSmoothing::None},
        {"Medium", 1, Shadows::Mapped, 45, 2048, 512, EdgeSmoothing::None},
        {"High", 1, Shadows::Mapped, 80, 4096, 1024, EdgeSmoothing::Filtered},
        {"Ultra", 1, Shadows::Mapped, 150, 4096, 1024, EdgeSmoothing::Sampled},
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
