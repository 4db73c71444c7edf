#include "engine/graphics/pictures/PictureJob.h"

#include "engine/interface/look/Pixels.h"

namespace engine {

std::shared_ptr<ui::Image> PictureJob::Blank(std::string name, const glm::ivec2& size) {
    const glm::ivec2 usable = glm::clamp(size, 1, int(ui::Pixels::LONGEST_SIDE));
    return std::make_shared<ui::Image>(
        ui::Image{.name = std::move(name),
                  .size = usable,
                  .width = usable.x,
                  .pixels = std::vector<std::uint32_t>(std::size_t(usable.x) * std::size_t(usable.y))});
}

}  // namespace engine
