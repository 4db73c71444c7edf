#include "engine/animation/Animation.h"

COMPONENT(engine::Animation, _clip, _clips, _playsAutomatically);

namespace engine {

void Animation::OnWake() { FrameLoop::Current().onAnimate.Add(On<&Animation::Animate>(this)); }

void Animation::OnEnabled() {
    Prepare();
    if (_playsAutomatically) Play();
}

/// Adds the clips of the scene text. Callers may come before the object wakes.
void Animation::Prepare() {
    if (_pose) return;
    _pose.emplace(Owner());
    if (_clip) AddClip(_clip);
    for (const ClipPointer& clip : _clips)
        if (clip) AddClip(clip);
}

void Animation::AddClip(const ClipPointer& clip) {
    Prepare();
    Entry entry{clip->Name(), _pose->Bind(clip)};
    const auto known = std::ranges::find(_entries, entry.name, &Entry::name);
    if (known == _entries.end()) _entries.push_back(std::move(entry));
    else *known = std::move(entry);
}

ClipPointer Animation::GetClip(std::string_view name) {
    Prepare();
    const auto found = std::ranges::find(_entries, name, &Entry::name);
    return found == _entries.end() ? nullptr : found->bound.clip;
}

Animation::Entry& Animation::EntryNamed(std::string_view name) {
    Prepare();
    const auto found = std::ranges::find(_entries, name, &Entry::name);
    if (found == _entries.end()) ThrowMissing(fmt::format("clip {}", name));
    return *found;
}

void Animation::Play() {
    if (_clip) Play(_clip->Name());
}

void Animation::CrossFade(std::string_view name, float seconds) {
    Entry& next = EntryNamed(name);
    if (!next.isPlaying && next.speed < 0 && next.phase <= 0) next.phase = 1;
    if (!next.isPlaying) next.weight = 0;
    next.isPlaying = true;
    _current = std::size_t(&next - _entries.data());
    _fadeSeconds = seconds;
    if (seconds > 0) return;
    for (Entry& entry : _entries)
        if (&entry != &next && std::exchange(entry.isPlaying, false)) entry.phase = 0;
}

void Animation::Stop() {
    for (Entry& entry : _entries) entry.isPlaying = false;
    Rewind();
}

void Animation::Rewind() {
    for (Entry& entry : _entries) entry.phase = 0;
}

bool Animation::IsPlaying() const { return std::ranges::any_of(_entries, &Entry::isPlaying); }

bool Animation::IsPlaying(std::string_view name) const {
    return std::ranges::any_of(_entries, [&](const Entry& entry) { return entry.isPlaying && entry.name == name; });
}

float Animation::TimeOf(std::string_view name) {
    const Entry& entry = EntryNamed(name);
    return float(entry.phase) * entry.bound.clip->Length();
}

void Animation::SetTime(std::string_view name, float seconds) {
    Entry& entry = EntryNamed(name);
    if (std::isfinite(seconds)) entry.phase = double(seconds) / entry.bound.clip->Length();
}

void Animation::SetSpeed(std::string_view name, float speed) {
    if (std::isfinite(speed)) EntryNamed(name).speed = speed;
}

void Animation::Animate() {
    if (!IsWorking() || !IsPlaying()) return;
    const auto seconds = float(Time().delta);
    float sum = 0;
    for (Entry& entry : _entries) {
        if (!entry.isPlaying) continue;
        const float goal = &entry == &_entries[_current] ? 1 : 0;
        entry.weight = MoveTowards(entry.weight, goal, _fadeSeconds > 0 ? seconds / _fadeSeconds : 1);
        sum += entry.weight;
    }

    const Entry& heaviest =
        *std::ranges::max_element(_entries, {}, [](const Entry& each) { return each.isPlaying ? each.weight : -1; });
    const ClipPointer keepsItsEvents = heaviest.bound.clip;  // a method that they call may replace the clip
    _events.clear();
    for (Entry& entry : _entries) {
        if (!entry.isPlaying) continue;
        Advance(entry, seconds, &entry == &heaviest);
        _pose->Mix(entry.bound, entry.phase, entry.weight / std::max(sum, 1.f));
        if (entry.weight <= 0 && &entry != &_entries[_current]) entry.isPlaying = false;
        if (!entry.isPlaying) entry.phase = 0;
    }
    _pose->CloseLayer();
    _pose->Apply(Pose::Unkeyed::Stays);
    for (const AnimationClip::Call* event : _events)
        if (IsWorking()) _pose->Fire(*event);
}

void Animation::Advance(Entry& entry, float seconds, bool firesEvents) {
    const AnimationClip& clip = *entry.bound.clip;
    const double before = std::exchange(entry.phase, entry.phase + double(seconds) * entry.speed / clip.Length());
    if (_playsOnce) entry.phase = Clamp(entry.phase, 0, 1);
    if (firesEvents) clip.CollectEvents(before, entry.phase, _events);
    const bool ends = _playsOnce || !clip.Loops();
    if (ends && (entry.speed < 0 ? entry.phase <= 0 : entry.phase >= 1)) entry.isPlaying = false;
}

}  // namespace engine
