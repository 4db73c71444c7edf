#pragma once
#include "engine/Engine.h"

namespace engine {

/// Makes groups of sound sources louder or softer together. The level of the group "music" is the parameter
/// "musicVolume", in decibels; at 0, where each begins, its sources are heard as they are.
class AudioMixer : public Service {
public:
    void SetFloat(std::string_view parameter, float value) { _parameters[std::string(parameter)] = value; }
    /// None until it has been set.
    std::optional<float> GetFloat(std::string_view parameter) const;
    /// The factor on the loudness of a group's sources.
    float GainOf(std::string_view group) const;

private:
    std::map<std::string, float, std::less<>> _parameters;
};

}  // namespace engine
