#include "engine/sound/Speakers.h"

#include "engine/sound/SoundDevice.h"

namespace engine {

namespace {
constexpr double REOPENING_INTERVAL = 1;
}

struct Speakers::Parts {
    explicit Parts(std::unique_ptr<SoundDevice> opened) : device(std::move(opened)) {}

    std::unique_ptr<SoundDevice> device;
    /// Without a value while the samples are being made.
    std::map<std::weak_ptr<const AudioClip>, std::optional<SoundDevice::Buffer>, std::owner_less<>> buffers;
    std::map<std::uint64_t, SoundDevice::Channel> channels;  // by the number of their voice
};

Speakers::Speakers() = default;
Speakers::~Speakers() = default;

void Speakers::Open(Kind kind) {
    try {
        _parts = std::make_shared<Parts>(std::make_unique<SoundDevice>(kind == Kind::Loopback));
    } catch (const std::runtime_error& failure) {
        return LogWarning("Playing in silence: {}", failure.what());
    }
    _kind = kind;
    _runtime->loop.onDraw.Add(On<&Speakers::OnFrameEnd>(this));
    _runtime->onPause.Add(On<&Speakers::OnPause>(this));
}

/// On a worker, as a sound server may take its time to answer. The clips go on where they would have got to.
Flow Speakers::Reopen() {
    LogWarning("The sound device is gone; looking for another");
    _parts.reset();
    while (true) {
        try {
            auto device = co_await OnWorker(
                [isLoopback = _kind == Kind::Loopback] { return std::make_unique<SoundDevice>(isLoopback); });
            device->SetMuted(Time().isPaused);
            _parts = std::make_shared<Parts>(std::move(device));
            co_return LogInfo("The sound device is open again");
        } catch (const std::runtime_error&) {  // there is none yet
        }
        co_await RealSeconds(REOPENING_INTERVAL);
    }
}

void Speakers::Dispose() { _parts.reset(); }

std::vector<glm::vec2> Speakers::Record(double seconds) {
    return _parts->device->Render(std::size_t(seconds * Samples::RATE));
}

void Speakers::OnPause(bool isPaused) {
    if (_parts) _parts->device->SetMuted(isPaused);
}

void Speakers::OnFrameEnd() {
    if (!_parts) return;
    if (!_parts->device->IsConnected()) {
        Reopen();
        return;
    }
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
    const std::weak_ptr<Parts> parts = _parts;
    const Samples samples = co_await OnWorker([clip] { return clip->MakeSamples(); });
    --_preparing;
    if (const auto still = parts.lock()) still->buffers.at(clip).emplace(samples);
}

}  // namespace engine
