#include "engine/sound/SoundDevice.h"

namespace engine {

namespace {
constexpr double LAG = .15;  // seconds that the device may be behind the game
constexpr float LOUDEST = 4;
/// The limiter turns the whole mix down for the moment in which it would clip.
constexpr ALCint FORMAT[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};
constexpr ALCint LOOPBACK_FORMAT[] = {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT,
                                      ALC_FLOAT_SOFT,           ALC_FREQUENCY,   Samples::RATE,
                                      ALC_OUTPUT_LIMITER_SOFT,  ALC_TRUE,        0};

/// OpenAL's filter is told what is left of 5 kHz. Ours takes 12 decibels from each octave above the cutoff.
float TrebleBelow(float cutoff) { return std::min(std::pow(cutoff / 5000, 2.f), 1.f); }
}  // namespace

SoundDevice::SoundDevice(bool isLoopback) {
    LoadOpenAl();
    _device = isLoopback ? alcLoopbackOpenDeviceSOFT(nullptr) : alcOpenDevice(nullptr);
    if (!_device) {
        if (!isLoopback) UnloadOpenAl();
        throw std::runtime_error("there is no sound device");
    }
    _context = alcCreateContext(_device, isLoopback ? LOOPBACK_FORMAT : FORMAT);
    if (!_context) {
        alcCloseDevice(_device);
        throw std::runtime_error("the sound device cannot be used");
    }
    alcMakeContextCurrent(_context);
    alDistanceModel(AL_NONE);  // distance is in the gain already
}

SoundDevice::~SoundDevice() {
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(_context);
    alcCloseDevice(_device);
}

bool SoundDevice::IsConnected() const {
    ALCint isConnected = ALC_TRUE;
    alcGetIntegerv(_device, ALC_CONNECTED, 1, &isConnected);
    return isConnected == ALC_TRUE;
}

std::vector<glm::vec2> SoundDevice::Render(std::size_t count) {
    std::vector<glm::vec2> samples(count);
    alcRenderSamplesSOFT(_device, samples.data(), ALCsizei(count));
    return samples;
}

SoundDevice::Buffer::Buffer(const Samples& samples) {
    alGenBuffers(1, &_name);
    alBufferData(_name, samples.channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, samples.values.data(),
                 ALsizei(std::span(samples.values).size_bytes()), samples.rate);
}

SoundDevice::Channel::Channel(const Buffer& buffer, const Heard& heard) : _clip(heard.voice.clip) {
    alGenSources(1, &_source);
    alGenFilters(1, &_filter);
    alFilteri(_filter, AL_FILTER_TYPE, AL_FILTER_LOWPASS);
    alSourcei(_source, AL_BUFFER, ALint(buffer.Name()));
    alSourcei(_source, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);  // stereo goes to the two ears as it is
    alSourcef(_source, AL_MAX_GAIN, LOUDEST);
    if (heard.voice.time > LAG) alSourcef(_source, AL_SEC_OFFSET, float(heard.voice.time));
    Follow(heard);
    alSourcePlay(_source);
}

SoundDevice::Channel::~Channel() {
    alDeleteSources(1, &_source);
    alDeleteFilters(1, &_filter);
}

void SoundDevice::Channel::Follow(const Heard& heard) {
    // What has no direction comes from ahead; OpenAL's z points back.
    const glm::vec3 place = heard.direction + glm::vec3(0, 0, 1 - glm::length(heard.direction));
    alSource3f(_source, AL_POSITION, place.x, place.y, -place.z);
    alSourcef(_source, AL_GAIN, std::max(heard.gain, 0.f));
    alSourcef(_source, AL_PITCH, std::max(heard.pitch, 0.f));
    alSourcei(_source, AL_LOOPING, heard.loops);
    if (heard.cutoff) alFilterf(_filter, AL_LOWPASS_GAINHF, TrebleBelow(*heard.cutoff));
    alSourcei(_source, AL_DIRECT_FILTER, heard.cutoff ? ALint(_filter) : AL_FILTER_NULL);
    _isNearItsEnd = !heard.loops && heard.voice.time + LAG >= _clip->Length();
}

bool SoundDevice::Channel::IsRingingOut() const {
    ALint state = AL_STOPPED;
    alGetSourcei(_source, AL_SOURCE_STATE, &state);
    return _isNearItsEnd && state == AL_PLAYING;
}

}  // namespace engine
