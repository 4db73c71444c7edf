#pragma once
#include "engine/graphics/Daylight.h"
#include "engine/interface/look/Image.h"

namespace engine {

/// A picture of one thing by itself, on a clear background and under a light of its own: `Portrait{.size = {200,
/// 160}}.Of(Template("Soldiers/Ranger"))`. The image is blank until the frame is drawn, and stays so without a window.
struct Portrait {
    /// As it is now, with all below it that is switched on. It need not be active itself.
    ui::ImagePointer Of(const SceneObject& object) const;
    /// No component of the template wakes for it.
    ui::ImagePointer Of(const Template& model) const;

    glm::ivec2 size{256, 256};
    glm::vec3 angles{8, 200, 0};  // of the camera, in the thing's space: it is seen from the front
    Extent frame{};               // the part of the thing's space that fills the picture; if empty, all of the thing
    Lighting lighting{
        .toSun = glm::normalize(glm::vec3(.5f, .6f, .65f)), .sun = {.7f, .65f, .55f}, .ambient = {.52f, .55f, .62f}};
};

}  // namespace engine
