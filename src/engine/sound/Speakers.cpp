#include "engine/sound/Speakers.h"

#include "engine/sound/SoundDevice.h"

namespace engine {

struct Speakers::Parts {
    explicit Parts(Kind kind) : device(kind == Kind::Loopback) {}

    SoundDevice device;
    /// Without a value while the samples are being made.
    std::map<std::weak_ptr<const AudioClip>, std::optional<SoundDevice::Buffer>, std::owner_less<>> buffers;
    std::map<std::uint64_t, SoundDevice::Channel> channels;  // by the number of their voice
};

Speakers::Speakers() = default;
Speakers::~Speakers() = default;

void Speakers::Open(Kind kind) {
    try {
        _parts = std::make_unique<Parts>(kind);
    } catch (const std::runtime_error& failure) {
        return LogWarning("Playing in silence: {}", failure.what());
    }
    _runtime->loop.onDraw.Add(On<&Speakers::OnFrameEnd>(this));
    _runtime->onPause.Add(On<&Speakers::OnPause>(this));
}

void Speakers::Dispose() { _parts.reset(); }

std::vector<glm::vec2> Speakers::Record(double seconds) {
    return _parts->device.Render(std::size_t(seconds * Samples::RATE));
}

void Speakers::OnPause(bool isPaused) { _parts->device.SetMuted(isPaused); }

void Speakers::OnFrameEnd() {
    std::set<std::uint64_t> playing;
    for (const Heard& heard : _audio->WhatIsHeard()) {
        playing.insert(heard.voice.number);
        Play(heard);
    }
    std::erase_if(_parts->channels,
                  [&](const auto& entry) { return !playing.contains(entry.first) && !entry.second.IsRingingOut(); });
    UpdateBuffers();
}

void Speakers::Play(const Heard& heard) {
    if (auto channel = _parts->channels.find(heard.voice.number); channel != _parts->channels.end())
        return channel->second.Follow(heard);
    Prepare(heard.voice.clip);
    if (const auto& buffer = _parts->buffers.at(heard.voice.clip))
        _parts->channels.try_emplace(heard.voice.number, *buffer, heard);
}

void Speakers::UpdateBuffers() {
    std::erase_if(_parts->buffers, [](const auto& entry) { return entry.first.expired(); });
    for (const AudioClipPointer& clip : AudioClip::AllLoaded())
        if (!_parts->buffers.contains(clip)) Prepare(clip);
}

Flow Speakers::Prepare(AudioClipPointer clip) {
    if (!_parts->buffers.try_emplace(clip).second) co_return;
    ++_preparing;
    const Samples samples = co_await OnWorker([clip] { return clip->MakeSamples(); });
    --_preparing;
    _parts->buffers.at(clip).emplace(samples);
}

}  // namespace engine
