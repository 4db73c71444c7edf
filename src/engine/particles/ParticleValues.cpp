/*
 * Reads spreads and gradients from text, touching the target only once the whole text has proved
 * valid, and blends a gradient's colours.
 */
#include "engine/particles/ParticleValues.h"

namespace engine {

namespace {
constexpr float LARGEST_VALUE = 1e4f;
}

bool ReadText(Spread& spread, std::string_view text) {
    std::vector<float> numbers;
    if (!ReadText(numbers, text) || numbers.empty() || numbers.size() > 2) return false;
    const Spread read{numbers.front(), numbers.back()};
    const bool isValid = read.least >= 0 && read.least <= read.most && read.most <= LARGEST_VALUE;
    if (isValid) spread = read;
    return isValid;
}

glm::vec4 Gradient::At(float share) const {
    // Three colours and a share of .75 give place 1.5, half way between the last two. At share 1
    // the index is already the last, so its neighbour is clamped.
    const float place = Clamp01(share) * float(colors.size() - 1);
    const auto index = ToInt<std::size_t>(place);
    return Lerp<glm::vec4>(colors[index], colors[std::min(index + 1, colors.size() - 1)], place - float(index));
}

bool ReadText(Gradient& gradient, std::string_view text) {
    std::vector<ui::Color> colors;
    if (!ReadText(colors, text) || colors.empty()) return false;
    gradient.colors = std::move(colors);
    return true;
}

}  // namespace engine
