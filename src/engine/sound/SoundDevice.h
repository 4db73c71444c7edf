#pragma once
#include "engine/sound/Audio.h"
#include "engine/sound/OpenAl.h"
#include "engine/sound/Synthesizer.h"

namespace engine {

/// An open device of OpenAL, which mixes on a thread of its own. Its buffers and channels must go before it.
class SoundDevice {
public:
    /// Samples that the device holds.
    class Buffer {
    public:
        explicit Buffer(const Samples& samples);
        Buffer(const Buffer&) = delete;
        ~Buffer() { alDeleteBuffers(1, &_name); }
        ALuint Name() const { return _name; }

    private:
        ALuint _name = 0;
    };

    /// Plays one voice from its present position. If the device has no channel left, the voice stays silent.
    class Channel {
    public:
        Channel(const Buffer& buffer, const Heard& heard);
        Channel(const Channel&) = delete;
        ~Channel();
        void Follow(const Heard& heard);
        /// Whether the end of a clip has still to be played: the device is a little behind the game.
        bool IsRingingOut() const;

    private:
        ALuint _source = 0, _filter = 0;
        AudioClipPointer _clip;  // so that its buffer stays
        bool _isNearItsEnd = false;
    };

    /// A loopback device mixes only when it is asked to. Throws, saying what is missing.
    explicit SoundDevice(bool isLoopback);
    SoundDevice(const SoundDevice&) = delete;
    ~SoundDevice();

    /// False for good once its plug has been pulled or the sound server has ended.
    bool IsConnected() const;
    void SetMuted(bool isMuted) { alListenerf(AL_GAIN, isMuted ? 0 : 1); }
    /// Of a loopback device: left and right, at the rate of `Samples`.
    std::vector<glm::vec2> Render(std::size_t count);

private:
    ALCdevice* _device = nullptr;
    ALCcontext* _context = nullptr;
};

}  // namespace engine
