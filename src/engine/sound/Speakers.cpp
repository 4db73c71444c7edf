#include "engine/sound/Speakers.h"

#include <thread>

#include "engine/sound/SoundDevice.h"

namespace engine {

namespace {
constexpr double SHORTEST_PAUSE = 1, LONGEST_PAUSE = 10;

/// Runs what a sound server may be slow to answer, or never answer. Neither a frame nor the end of the program waits
/// for the thread.
template <class Work> auto RunApart(Work work) {
    std::packaged_task<std::invoke_result_t<Work>()> task(std::move(work));
    auto result = task.get_future();
    // Held until the result is there, or game time would run away from it.
    std::thread([task = std::move(task), underWay = UnderWay()]() mutable { task(); }).detach();
    return result;
}
}  // namespace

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
    SetUpOpenAl();
    _kind = kind;
    _runtime->loop.onDraw.Add(On<&Speakers::OnFrameEnd>(this));
    _runtime->onPause.Add(On<&Speakers::OnPause>(this));
    LookForDevice();
}

/// Takes the device that has been opened, or tries again from time to time. The clips go on where they would be by now.
void Speakers::LookForDevice() {
    if (!_opening.valid() && Time().real >= _nextAttempt) OpenDevice(nullptr);
    if (!_opening.valid() || _opening.wait_for(std::chrono::seconds(0)) == std::future_status::timeout) return;
    try {
        _parts = std::make_shared<Parts>(_opening.get());
        _parts->device->SetMuted(Time().isPaused);
        _pause = 0;
        LogInfo("The sound device is open");
    } catch (const std::runtime_error& failure) {
        if (_pause == 0) LogWarning("Playing in silence: {}", failure.what());
        _pause = std::clamp(_pause * 2, SHORTEST_PAUSE, LONGEST_PAUSE);
        _nextAttempt = Time().real + _pause;
    }
}

void Speakers::OpenDevice(DevicePointer lost) {
    const bool isLoopback = _kind == Kind::Loopback;
    auto open = [isLoopback, lost = std::move(lost)]() mutable {
        lost.reset();
        return std::make_unique<SoundDevice>(isLoopback);
    };
    _opening = isLoopback ? std::async(std::launch::deferred, std::move(open)) : RunApart(std::move(open));
}

Speakers::DevicePointer Speakers::TakeDevice() {
    DevicePointer device = std::move(_parts->device);
    _parts.reset();
    return device;
}

void Speakers::Dispose() {
    constexpr std::chrono::seconds PATIENCE(1);
    if (_parts) RunApart([device = TakeDevice()]() mutable { device.reset(); }).wait_for(PATIENCE);
    if (_opening.valid()) _opening.wait_for(PATIENCE);
}

std::vector<glm::vec2> Speakers::Record(double seconds) {
    return _parts->device->Render(std::size_t(seconds * Samples::RATE));
}

void Speakers::OnPause(bool isPaused) {
    if (_parts) _parts->device->SetMuted(isPaused);
}

void Speakers::OnFrameEnd() {
    if (_parts && !_parts->device->IsConnected()) {
        LogWarning("The sound device is gone; looking for another");
        OpenDevice(TakeDevice());
    }
    if (!_parts) LookForDevice();
    if (!_parts) return;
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
