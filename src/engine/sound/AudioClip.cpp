/*
 * Turns a resource path into a shared clip, made from either a recipe's text or a recording. Load
 * asks a cache of weak pointers first, so the cache keeps no clip alive: one that nobody holds any
 * longer is read again. Which of its two pointers a clip has set decides how its length and
 * samples are found.
 */
#include "engine/sound/AudioClip.h"

#include "engine/sound/Recipe.h"
#include "engine/sound/WaveFile.h"
#include "engine/storage/Resources.h"

namespace engine {

namespace {
PerRun<std::map<std::string, std::weak_ptr<const AudioClip>>> loaded;

Samples ReadRecording(std::string_view path, std::string_view bytes) {
    try {
        return ReadWaveFile(bytes);
    } catch (const std::runtime_error& failure) {
        LogError("The sound {} is damaged: {}", path, failure.what());
        // Some zeros rather than no values: a length of 0 would break the modulo by which a
        // looping voice wraps.
        return {.values = std::vector<std::int16_t>(Samples::RATE / 100)};
    }
}

AudioClipPointer ReadClip(std::string_view path) {
    // Without a slash, `rfind` gives `npos`, and adding 1 wraps to 0: the whole path is the name.
    const std::string name(path.substr(path.rfind('/') + 1));
    // A recipe wins over a recording of the same path.
    if (const auto text = Recipe::FindText(path)) return std::make_shared<const AudioClip>(name, *text);
    const auto bytes = Resources::Current().Read(fmt::format("resources/{}.wav", path));
    return bytes ? std::make_shared<const AudioClip>(name, ReadRecording(path, *bytes)) : nullptr;
}
}  // namespace

AudioClipPointer AudioClip::Load(std::string_view path) {
    // A path that yields no clip leaves an empty entry, so the next call looks for it again.
    std::weak_ptr<const AudioClip>& known = (*loaded)[std::string(path)];
    if (AudioClipPointer clip = known.lock()) return clip;
    AudioClipPointer clip = ReadClip(path);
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
    : _name(std::move(name)), _recipe(std::make_shared<const Recipe>(Recipe::Read(_name, text))) {}

AudioClip::AudioClip(std::string name, Samples recording)
    : _name(std::move(name)), _recording(std::make_shared<const Samples>(std::move(recording))) {}

float AudioClip::Length() const {
    // The values of all channels are counted together: 88200 values at rate 44100 in stereo last
    // one second.
    return _recipe ? _recipe->length
                   : float(_recording->values.size()) / float(_recording->rate * _recording->channels);
}

Samples AudioClip::MakeSamples() const { return _recipe ? Synthesize(*_recipe) : *_recording; }

bool ReadText(AudioClipPointer& clip, std::string_view path) {
    // An unknown path returns false, but has already emptied `clip`.
    clip = path == "none" ? nullptr : AudioClip::Load(path);
    return clip || path == "none";
}

}  // namespace engine
