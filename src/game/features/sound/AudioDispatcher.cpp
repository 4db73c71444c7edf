/*
 * Plays sounds from a pool of sources, each tied to one channel. The static play methods fill in
 * what the caller left out and end in Start, which takes a free source or adds one, places it,
 * fits it to the scene and plays it. They work through Instance, and do nothing while there is
 * none. A repeating cleanup shrinks the pool, and submitted settings pass the new volume on to the
 * listed sources.
 */
#include "game/features/sound/AudioDispatcher.h"

#include "engine/graphics/Camera.h"
#include "game/common/exchange/MessageBrokers.h"
#include "game/common/exchange/messages/SettingsMessages.h"
#include "game/features/events/Dispatcher.h"
#include "game/features/sound/AudioObstacleCutoff.h"
#include "game/state/project/ProjectData.h"
#include "game/state/project/SettingsValues.h"

using namespace engine;
using namespace Novaru::Global::Messages;

COMPONENT(AudioDispatcher, _audioSourceAmount, _maxDistance, _sourcesCleaningInterval);

namespace {
constexpr float SPREAD = 179;  // degrees
constexpr int LOWEST_LEVEL_WITH_MUFFLING = 2;

/// Where the player listens. The pool's object is not moved there, as its sounds would then follow the camera.
glm::vec3 CameraPlace() { return Camera::Main() ? Camera::Main()->Owner().WorldPosition() : glm::vec3(0); }

glm::vec3 PlaceOf(const SceneObject* parent) { return parent ? parent->WorldPosition() : CameraPlace(); }

/// Runs before each sound, because a source outlives the scene and the graphics level that it was made for.
void FitToScene(const AudioSourceInsert& insert) {
    using enum AudioSourceInsert::Channel;
    // Crashes are heard from their place everywhere, Master sounds only outside the hangar, and
    // those of other channels never.
    const bool isSpatial =
        insert.channel == Crash || (insert.channel == Master && !Novaru::ProjectLayer::ProjectData::IsHangarScene());
    insert.source->spatialBlend = isSpatial ? 1 : 0;
    // Such an object belongs to someone else, so no muffling component is added to it or switched
    // on it.
    if (insert.IsAttachedToSpecificGameObject) return;

    const bool isMuffled = isSpatial && SettingsValues::GraphicsLevel() >= LOWEST_LEVEL_WITH_MUFFLING;
    SceneObject& object = insert.source->Owner();
    // The component is switched off and not removed, so a pooled object can use it again when
    // muffling returns.
    if (auto* cutoff = object.Get<AudioObstacleCutoff>()) cutoff->SetEnabled(isMuffled);
    else if (isMuffled) object.Add<AudioObstacleCutoff>();
}
}  // namespace

void AudioDispatcher::OnInjected() {
    // The first dispatcher stays the shared one; a later one does not take its place.
    if (!Instance) Instance = this;
}

void AudioDispatcher::OnWake() {
    Dispatcher::Subscribe(EventId::BattleSettingsSubmited, On<&AudioDispatcher::ApplyVolume>(this));
    _messageBrokerGlobal->Receive<SettingsSubmitedMessage>().Subscribe(On<&AudioDispatcher::ApplyVolume>(this));
    // Only Master sources are made in advance. Other channels get theirs when a sound first needs
    // one.
    for (int count = 0; count < _audioSourceAmount; ++count) AddSource(Channel::Master);
    KeepCleaning();
}

void AudioDispatcher::SetUpRange(AudioSource& source) {
    source.maxDistance = MaxDistance();
    source.spread = SPREAD;
    source.output = "sfx";
    source.rolloffMode = AudioRolloff::Linear;
}

void AudioDispatcher::PlayClip(const Clip& clip) { PlayClipAtPosition(clip, CameraPlace()); }

void AudioDispatcher::PlayClipAtPosition(const Clip& clip, Parent parent) { PlayClipAtPosition(clip, 1.f, parent); }

void AudioDispatcher::PlayClipAtPosition(const Clip& clip, const glm::vec3& position, Parent parent) {
    PlayClipAtPosition(clip, Channel::Master, position, parent);
}

void AudioDispatcher::PlayClipAtPosition(const Clip& clip, float factor, Parent parent) {
    PlayClipAtPosition(clip, factor, Channel::Master, parent);
}

void AudioDispatcher::PlayClipAtPosition(const Clip& clip, const glm::vec3& position, float factor, Parent parent) {
    PlayClipAtPosition(clip, SettingsValues::SoundVolume() * factor, Channel::Master, position, parent);
}

void AudioDispatcher::PlayClipAtPosition(const Clip& clip, float factor, Channel channel, Parent parent) {
    // A factor scales the player's setting: 0.5 with a factor of 0.6 plays at 0.3. Without a
    // parent the sound is placed at the camera.
    PlayClipAtPosition(clip, SettingsValues::SoundVolume() * factor, channel, PlaceOf(parent), parent);
}

void AudioDispatcher::PlayClipAtPosition(const Clip& clip, Channel channel, const glm::vec3& position, Parent parent) {
    PlayClipAtPosition(clip, SettingsValues::SoundVolume(), channel, position, parent);
}

// Here `volume` is final. The shorter overloads have already applied the sound setting, and a
// direct caller has to do so himself.
void AudioDispatcher::PlayClipAtPosition(const Clip& clip, float volume, Channel channel, const glm::vec3& position,
                                         Parent parent) {
    if (Instance) Instance->Start(clip, volume, channel, position, parent);
}

void AudioDispatcher::PlayClip2DWithRandomPitch(const Clip& clip, float factor, float minPitch, float maxPitch) {
    if (!Instance) return;
    // A setting of 0.8 with a factor of 1.5 would give 1.2, and is cut to 1.
    const float volume = Clamp01(SettingsValues::SoundVolume() * factor);
    // The pitch is set after the sound has started, because only Start knows which source it took.
    // Nothing is returned for an empty clip.
    if (auto* insert = Instance->Start(clip, volume, Channel::SpatialBlendOff, CameraPlace(), nullptr))
        insert->source->pitch = Random::Current().Range(minPitch, maxPitch);
}

void AudioDispatcher::Stop(const Clip& clip) {
    if (!Instance) return;
    // Stops every listed source that holds the clip, including those on other objects, and not
    // just the latest.
    for (const AudioSourceInsert& insert : Instance->_audioSourceInserts)
        if (insert.source && insert.source->Clip() == clip) insert.source->Stop();
}

bool AudioDispatcher::IsPlaying(const Clip& clip) {
    return Instance && std::ranges::any_of(Instance->_audioSourceInserts, [&](const AudioSourceInsert& insert) {
               return insert.source && insert.source->Clip() == clip && insert.source->IsPlaying();
           });
}

// Needs Instance to be set. The new source is listed, so volume changes, Stop and IsPlaying reach
// it, but its mark as attached keeps it from being lent to other sounds or trimmed by Clean.
AudioSource& AudioDispatcher::CreateAudioSource(SceneObject& target, Channel channel) {
    const AudioSourceInsert& insert = Instance->AddSource(channel, &target);
    FitToScene(insert);
    return *insert.source;
}

/// Null if nothing is played.
AudioSourceInsert* AudioDispatcher::Start(const Clip& clip, float volume, Channel channel, const glm::vec3& position,
                                          Parent parent) {
    // Written as a negated "<=" so that a NaN position is refused too. The distance is measured
    // once, at the start, so a sound that is already playing is not cut off by it.
    if (!clip || !(glm::distance(position, CameraPlace()) <= _maxDistance)) return nullptr;
    AudioSourceInsert& insert = FindFreeSource(channel);
    // A reused source may still hang under the parent of its last sound, so without a new parent
    // it returns to its first one. The world position is set afterwards, as it has to hold under
    // the new parent.
    insert.source->Owner().SetParent(parent ? *parent : *insert.initialParent);
    insert.source->Owner().SetWorldPosition(position);
    insert.source->SetClip(clip);
    insert.source->volume = volume;
    FitToScene(insert);
    insert.Play();
    return &insert;
}

AudioSourceInsert& AudioDispatcher::FindFreeSource(Channel channel) {
    // Attached sources are passed over, since Start would move their objects. If none is free the
    // pool grows without a limit here, and Clean reduces it later.
    const auto found = std::ranges::find_if(_audioSourceInserts, [&](const AudioSourceInsert& insert) {
        return insert.channel == channel && insert.source && !insert.source->IsPlaying() &&
               !insert.IsAttachedToSpecificGameObject;
    });
    return found != _audioSourceInserts.end() ? *found : AddSource(channel);
}

AudioSourceInsert& AudioDispatcher::AddSource(Channel channel, SceneObject* target) {
    // Numbers are not reused after a cleanup, so the names of pooled objects stay distinct.
    const int id = _lastInsertId++;
    SceneObject& object = target ? *target : Owner().AddChild(fmt::format("AudioSource_{} ({})", id, NameOf(channel)));
    auto& source = object.Add<AudioSource>();
    SetUpRange(source);
    source.volume = SettingsValues::SoundVolume();
    // The reference is meant for immediate use, as Clean may later erase the insert.
    return _audioSourceInserts.emplace_back(AudioSourceInsert{.source = &source,
                                                              .initialParent = object.Parent(),
                                                              .channel = channel,
                                                              .IsAttachedToSpecificGameObject = target != nullptr});
}

void AudioDispatcher::ApplyVolume() {
    for (const AudioSourceInsert& insert : _audioSourceInserts)
        if (insert.source) insert.source->volume = SettingsValues::SoundVolume();
}

Flow AudioDispatcher::KeepCleaning() {
    while (true) {
        Clean();
        co_await Seconds(_sourcesCleaningInterval);
    }
}

/// Shrinks the pool towards its base size, newest first.
void AudioDispatcher::Clean() {
    // Entries whose source is gone are dropped first, so the loop below can use `source` without
    // checking it.
    std::erase_if(_audioSourceInserts, [](const AudioSourceInsert& insert) { return !insert.source; });
    // Going backwards, an erase shifts only entries that have already been visited.
    for (auto index = std::ssize(_audioSourceInserts) - 1; index >= 0; --index) {
        // Attached sources count towards the size but are never removed. With a base size of 10, 4
        // attached and 10 pooled sources make 14, so up to 4 idle pooled ones go.
        if (std::ssize(_audioSourceInserts) <= _audioSourceAmount) return;
        const auto insert = _audioSourceInserts.begin() + index;
        if (insert->IsAttachedToSpecificGameObject || insert->IsPlayedRecently() || insert->source->IsPlaying())
            continue;
        insert->source->Owner().Destroy();
        _audioSourceInserts.erase(insert);
    }
}
