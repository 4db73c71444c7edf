#pragma once
#include "engine/Engine.h"

namespace engine {

struct Recipe;
struct Samples;

/// A sound or a piece of music. It knows its length at once; the samples of a recipe are made only when it is to be
/// heard. assets/resources/Sounds/README.md says how a recipe's text is written, and what a recording must be.
class AudioClip {
public:
    /// The shared clip of the resource "<path>.sound" or "<path>.wav"; none if there is none. A faulty text
    /// throws; a damaged recording is logged, and silent.
    static std::shared_ptr<const AudioClip> Load(std::string_view path);
    /// The loaded clips that are still in use.
    static std::vector<std::shared_ptr<const AudioClip>> AllLoaded();
    AudioClip(std::string name, std::string_view text);
    AudioClip(std::string name, Samples recording);

    const std::string& Name() const { return _name; }
    /// In seconds.
    float Length() const;
    /// A clip never changes, so a worker may call this.
    Samples MakeSamples() const;

private:
    std::string _name;
    /// It has one of these.
    std::shared_ptr<const Recipe> _recipe;
    std::shared_ptr<const Samples> _recording;
};
using AudioClipPointer = std::shared_ptr<const AudioClip>;
/// In scene texts: its path among the resources, or "none".
bool ReadText(AudioClipPointer& clip, std::string_view path);

}  // namespace engine
