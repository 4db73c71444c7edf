/*
 * Plays random tracks for the current scene, one after another, from a single shared box. The JSON
 * table is parsed on waking into track names by interface and map; each scene load picks a list
 * from it, and a routine sets the next clip whenever the current one's length has passed.
 * _isPlayed tells whether music is wanted, so clips can rotate before Play is called. Rotation and
 * fading share _musicRoutine, so starting one must stop the other.
 */
#include "game/state/project/sound/MusicBox.h"

#include "engine/data/JsonText.h"
#include "game/common/data/CollectionExtensions.h"
#include "game/common/logging/legacy/DT.h"
#include "game/state/project/GameManager.h"
#include "game/state/project/Project.h"
#include "game/state/project/SettingsValues.h"

COMPONENT(MusicBox, _allTracksJson);

namespace {
constexpr std::string_view MAIN_MENU = "Hangar";
constexpr float SILENT = .000001f;
constexpr float FADING_SECONDS = 5;  // the way from a battle to the hangar takes a little less

int NumberOf(const std::string& key) {
    int number = 0;
    if (!engine::ReadText(number, key)) throw std::runtime_error(fmt::format("\"{}\" is no number", key));
    return number;
}
}  // namespace

void MusicBox::OnWake() {
    if (Instance) {
        DT::LogWarning("A second music box is being deleted in the scene {0}", _scenes->ActiveName());
        // Returning here keeps the surplus box from taking over Instance or listening to scene
        // loads.
        return Owner().Destroy();
    }
    Instance = this;
    Owner().SetParent(_scenes->Survivors());
    auto* source = Owner().Get<engine::AudioSource>();
    _audioSource = source ? source : &Owner().Add<engine::AudioSource>();
    _audioSource->bypassEffects = _audioSource->bypassListenerEffects = _audioSource->bypassReverbZones = true;
    // Looping keeps a track sounding until the routine replaces it, even if the change comes a
    // little late.
    _audioSource->loop = true;
    DeserializeAllTracks();
    _scenes->onLoaded.Add(engine::On<&MusicBox::OnActiveSceneChanged>(this));
}

// The table nests interface number, map number and track names: {"1":{"2":["A","B"]}} ends up as
// _allTracks[1][2] = A, B.
void MusicBox::DeserializeAllTracks() try {
    const engine::Json table = engine::Json::Parse(_allTracksJson);
    for (const auto& [interface, maps] : table.AsObject()) {
        TracksByMap tracksByMap;
        for (const auto& [map, names] : maps.AsObject()) {
            Tracks& tracks = tracksByMap[NumberOf(map)];
            for (const engine::Json& name : names.AsArray()) tracks.push_back(TextOf(name));
        }
        // Stored only once all its maps are read, so a failure drops this interface whole, while
        // those read before it stay.
        _allTracks[NumberOf(interface)] = std::move(tracksByMap);
    }
} catch (const std::exception& failure) {
    DT::LogError("Cant Deserialize tracks string {0}! Error = {1}.", _allTracksJson, failure.what());
}

void MusicBox::Play() {
    if (!Instance) return;
    // Only the first call after a stop or fade draws a new track; further calls leave the running
    // one alone.
    if (!Instance->_isPlayed) Instance->StartMusicRoutine();
    Instance->_isPlayed = true;
    engine::AudioSource& source = *Instance->_audioSource;
    if (source.IsPlaying()) return;
    source.volume = SettingsValues::MusicVolume();
    source.Play();
}

void MusicBox::Stop() {
    if (!Instance) return;
    // Without the stop, the routine would go on setting clips after the music has ended.
    if (std::exchange(Instance->_isPlayed, false)) Instance->_musicRoutine.Stop();
    if (Instance->_audioSource->IsPlaying()) Instance->_audioSource->SetClip(nullptr);
}

void MusicBox::FadeOut() {
    // Clearing the flag in the check makes a second call do nothing, so a fade under way does not
    // start over.
    if (!Instance || !std::exchange(Instance->_isPlayed, false)) return;
    Instance->_musicRoutine.Stop();
    Instance->_musicRoutine = Instance->FadingRoutine();
}

engine::Routine MusicBox::FadingRoutine() {
    const float volume = _audioSource->volume;
    // Unscaled time keeps the fade at the same pace when game time is slowed or paused. The volume
    // falls in a straight line from where it stood: 0.4 is down to 0.2 after 2.5 seconds.
    for (float left = 1; left > 0; left -= float(engine::Time().unscaledDelta) / FADING_SECONDS) {
        _audioSource->volume = volume * left;
        co_await engine::NextFrame();
    }
    _audioSource->SetClip(nullptr);
}

float MusicBox::Volume() { return Instance->_audioSource->volume; }

void MusicBox::SetVolume(float volume) {
    if (std::abs(volume) < SILENT) Stop();
    else Play();
    // Set last, because Play puts the volume from the settings on a source that it starts.
    if (Instance) Instance->_audioSource->volume = volume;
}

void MusicBox::OnActiveSceneChanged(const std::string& scene) {
    // These scenes keep the previous list, so its music carries on while they are shown.
    if (scene == "LoadingScene" || scene == "EmptyScene") return;
    _currentSceneMusic = LoadMusic(scene);
    // With an empty list the old routine runs on: the current track and the one already drawn
    // still play, then it finds no clip and ends.
    if (!_currentSceneMusic.empty()) StartMusicRoutine();
}

// An empty list comes back for a scene that is no MapId, and for an interface or map without an
// entry in the table.
MusicBox::Tracks MusicBox::LoadMusic(std::string_view scene) const {
    const auto map = engine::FromName<MapId>(scene);
    const auto maps = _allTracks.find(int(Novaru::ProjectLayer::Project::CurInterface()));
    if (!map || maps == _allTracks.end()) return {};
    const auto tracks = maps->second.find(int(*map));
    return tracks == maps->second.end() ? Tracks() : tracks->second;
}

void MusicBox::StartMusicRoutine() {
    _musicRoutine.Stop();
    _audioSource->SetClip(GetRandomClip());
    // Without a clip there is no length to wait for, so no rotation starts.
    if (_audioSource->Clip()) _musicRoutine = MusicRoutine(_audioSource->Clip()->Length());
}

engine::Routine MusicBox::MusicRoutine(float length) {
    while (true) {
        const engine::AudioClipPointer clip = GetRandomClip();  // in advance, so that it is ready in time
        co_await engine::Seconds(length);
        _audioSource->SetClip(clip);
        if (!clip) co_return;
        const float volume = _audioSource->volume;  // which a video may have turned down
        if (_isPlayed) Play();
        // Play may have reset the volume to the settings' value, so the one from before the change
        // is put back.
        _audioSource->volume = volume;
        length = clip->Length();
    }
}

std::string MusicBox::DrawTrackName() const {
    const std::string& scene = _scenes->ActiveName();
    // Drawing again until the name differs would never end if all tracks equal the previous one,
    // as in a list of one. Scenes named "Hangar", alone or before an underscore, may repeat a
    // track anyway.
    const bool mayRepeat =
        scene.substr(0, scene.find('_')) == MAIN_MENU ||
        std::ranges::all_of(_currentSceneMusic, std::bind_front(std::equal_to(), _prevAudioClipName));
    while (true) {
        std::string name = CollectionExtensions::GetRandomItem(_currentSceneMusic);
        if (mayRepeat || name.empty() || name != _prevAudioClipName) return name;
    }
}

engine::AudioClipPointer MusicBox::GetRandomClip() {
    if (_currentSceneMusic.empty()) return nullptr;
    const std::string name = DrawTrackName();
    if (name.empty()) {
        DT::LogError("Empty track for scene {0}", _scenes->ActiveName());
        return nullptr;
    }
    auto clip = engine::AudioClip::Load(fmt::format("{}/Music/{}", GameManager::CurrentResourcesFolder(), name));
    // Only a track that has loaded counts as the previous one, so a missing file does not affect
    // the next draw.
    if (clip) _prevAudioClipName = name;
    else DT::LogError("Cant find track {0} in resources!", name);
    return clip;
}
