#pragma once
#include <future>

#include "engine/sound/AudioClip.h"

namespace engine {

class Audio;
class SoundDevice;
struct Heard;

/// Plays the audible clips on the sound device. The samples of a clip are computed on a worker as soon as it is loaded.
/// Whenever there is no device, be it from the start or since its plug was pulled or the sound server ended, they look
/// for another.
class Speakers : public Service {
public:
    /// A loopback is heard only through `Record`.
    enum class Kind { Device, Loopback };

    Speakers();
    ~Speakers() override;
    void Open(Kind kind = Kind::Device);
    bool IsOpen() const { return _parts != nullptr; }
    /// Whether a clip is still waiting for its samples.
    bool IsPreparing() const { return _preparing > 0; }
    /// The next seconds of an open loopback, left and right.
    std::vector<glm::vec2> Record(double seconds);

protected:
    void Dispose() override;

private:
    using DevicePointer = std::unique_ptr<SoundDevice>;
    struct Parts;
    void OnFrameEnd();
    void OnPause(bool isPaused);
    void LookForDevice();
    void OpenDevice(DevicePointer lost);
    DevicePointer TakeDevice();
    void UpdateBuffers();
    Flow Prepare(AudioClipPointer clip);
    void Play(const Heard& heard);

    Inject<Runtime> _runtime;
    Inject<Audio> _audio;
    std::shared_ptr<Parts> _parts;  // which keeps the library's headers out of this one
    std::future<DevicePointer> _opening;
    double _pause = 0, _nextAttempt = 0;  // to open a device, in seconds
    Kind _kind = Kind::Device;
    int _preparing = 0;
};

}  // namespace engine
