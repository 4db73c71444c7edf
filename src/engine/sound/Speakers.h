#pragma once
#include "engine/sound/AudioClip.h"

namespace engine {

class Audio;
struct Heard;

/// Plays the audible clips on the sound device. The samples of a clip are computed on a worker as soon as it is loaded.
/// A device that is lost, with its plug or with the sound server, is opened anew until there is one again.
class Speakers : public Service {
public:
    /// A loopback is heard only through `Record`.
    enum class Kind { Device, Loopback };

    Speakers();
    ~Speakers() override;
    /// Without a device or its library it logs that, and stays silent.
    void Open(Kind kind = Kind::Device);
    bool IsOpen() const { return _parts != nullptr; }
    /// Whether a clip is still waiting for its samples.
    bool IsPreparing() const { return _preparing > 0; }
    /// The next seconds of an open loopback, left and right.
    std::vector<glm::vec2> Record(double seconds);

protected:
    void Dispose() override;

private:
    struct Parts;
    void OnFrameEnd();
    void OnPause(bool isPaused);
    Flow Reopen();
    void UpdateBuffers();
    Flow Prepare(AudioClipPointer clip);
    void Play(const Heard& heard);

    Inject<Runtime> _runtime;
    Inject<Audio> _audio;
    std::shared_ptr<Parts> _parts;  // which keeps the library's headers out of this one
    Kind _kind = Kind::Device;
    int _preparing = 0;
};

}  // namespace engine
