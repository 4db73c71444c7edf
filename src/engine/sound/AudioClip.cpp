#include "engine/sound/AudioClip.h"

#include "engine/sound/Recipe.h"

namespace engine {

namespace {
PerRun<std::map<std::string, std::weak_ptr<const AudioClip>>> loaded;
}

AudioClipPointer AudioClip::Load(std::string_view path) {
    std::weak_ptr<const AudioClip>& known = (*loaded)[std::string(path)];
    if (AudioClipPointer clip = known.lock()) return clip;
    const std::optional<std::string> text = Recipe::FindText(path);
    if (!text) return nullptr;
    auto clip = std::make_shared<const AudioClip>(std::string(path.substr(path.rfind('/') + 1)), *text);
    known = clip;
    return clip;
}

std::vector<AudioClipPointer> AudioClip::AllLoaded() {
    std::vector<AudioClipPointer> clips;
    for (const auto& [path, known] : *loaded)
        if (AudioClipPointer clip = known.lock()) clips.push_back(std::move(clip));
    return clips;
}

AudioClip::AudioClip(std::string name, std::string_view text)
    : _name(std::move(name)), _recipe(std::make_shared<const engine::Recipe>(Recipe::Read(_name, text))) {}

float AudioClip::Length() const { return _recipe->length; }

bool ReadText(AudioClipPointer& clip, std::string_view path) {
    clip = path == "none" ? nullptr : AudioClip::Load(path);
    return clip || path == "none";
}

}  // namespace engine
