#pragma once
#include "engine/Engine.h"

namespace engine {

struct Recipe;

/// A sound or a piece of music. It knows its length at once; its samples are made only when it is to be heard.
/// assets/resources/Sounds/README.md says how its text is written.
class AudioClip {
public:
    /// The one that all share, from the resource "<path>.sound"; none if there is none. A faulty text throws.
    static std::shared_ptr<const AudioClip> Load(std::string_view path);
    /// Those that were loaded, and that somebody still holds.
    static std::vector<std::shared_ptr<const AudioClip>> AllLoaded();
    AudioClip(std::string name, std::string_view text);

    const std::string& Name() const { return _name; }
    /// In seconds.
    float Length() const;
    /// It never changes, so a worker may read it.
    const std::shared_ptr<const engine::Recipe>& Recipe() const { return _recipe; }

private:
    std::string _name;
    std::shared_ptr<const engine::Recipe> _recipe;
};
using AudioClipPointer = std::shared_ptr<const AudioClip>;
/// In scene texts: its path among the resources, or "none".
bool ReadText(AudioClipPointer& clip, std::string_view path);

}  // namespace engine
