/*
 * Stores mixer parameters by name and turns a group's decibels into a factor.
 */
#include "engine/sound/AudioMixer.h"

namespace engine {

std::optional<float> AudioMixer::GetFloat(std::string_view parameter) const {
    const auto found = _parameters.find(parameter);
    return found == _parameters.end() ? std::nullopt : std::optional(found->second);
}

float AudioMixer::GainOf(std::string_view group) const {
    // -20 decibels give 0.1, and a level never set counts as 0, which gives 1.
    return std::pow(10.f, GetFloat(fmt::format("{}Volume", group)).value_or(0) / 20);
}

}  // namespace engine
