/*
 * Turns the rows of a text into keyed tracks and a list of events sorted by time, then answers
 * where a phase lies in the clip and which events a step between two phases passes. ReadRow picks
 * the reader by a row's first word. Rows for length, looping and velocity must come before keys
 * and events, because times are checked against the length and a curve receives the loop's length
 * when it is made. A row that fails a check throws.
 */
#include "engine/animation/AnimationClip.h"

namespace engine {

using namespace animation_text;

namespace {
constexpr float SHORTEST = .001f;  // seconds: of a clip, and between two keys
}

ClipPointer AnimationClip::Load(std::string_view name) { return LoadShared<AnimationClip>(name, "clip"); }

AnimationClip::AnimationClip(std::string_view file, std::string_view text) : _name(Path(file).stem()) {
    ForEachRowAt(file, text, std::bind_front(&AnimationClip::ReadRow, this));
}

void AnimationClip::ReadRow(const Words& words, const Origin& origin) {
    const std::string_view kind = words[0];
    if (kind == "place") return ReadTrack(Keyed::Place, words, origin);
    if (kind == "turn") return ReadTrack(Keyed::Turn, words, origin);
    if (kind == "scale") return ReadTrack(Keyed::Scale, words, origin);
    if (kind == "field") return ReadTrack(Keyed::Field, words, origin);
    if (kind == "parameter") return ReadTrack(Keyed::Parameter, words, origin);
    if (kind == "event") return ReadEvent(words, origin);

    if (!_tracks.empty() || !_events.empty())
        throw std::runtime_error(fmt::format("\"{}\" cannot follow keys or events", kind));
    if (kind == "length") _length = ReadNumber(WordAt(words, 1));
    else if (kind == "loop") _loops = true;
    else if (kind == "velocity") _rootVelocity = ReadNumbers(WordAt(words, 1));
    else throw std::runtime_error(fmt::format("there is no row \"{}\"", kind));
    if (_length < SHORTEST) throw std::runtime_error("the length is too short");
}

void AnimationClip::ReadTrack(Keyed keyed, const Words& words, const Origin& origin) {
    const bool isField = keyed == Keyed::Field;
    std::vector<KeyCurve::Key> keys;
    // A row with too few words gives an empty view here, so the check for keys below also guards
    // the later reads of words[1] and words[2].
    for (std::string_view word : words | std::views::drop(isField ? 3 : 2)) {
        // The word changes the key before it, so in first place it is read as a key instead.
        if (word == "straight" && !keys.empty()) {
            keys.back().goesStraight = true;
            continue;
        }
        const auto [timeText, value] = SplitSetting(word);
        const float time = ReadTime(timeText);
        // Half the distance leaves room for rounding: keys at .5 and .501 may differ by slightly
        // less than .001 as floats.
        if (!keys.empty() && time < keys.back().time + SHORTEST / 2)
            throw std::runtime_error("the keys are not in order of time");
        keys.push_back({time, ReadNumbers(value)});
    }
    if (keys.empty()) throw std::runtime_error("the row has no key");

    Track track{keyed, std::string(words[1]), std::string(isField ? words[2] : ""),
                KeyCurve(std::move(keys), _loops ? std::optional(_length) : std::nullopt), origin};
    for (const Track& other : _tracks)
        if (other.keyed == keyed && other.target == track.target && other.field == track.field)
            throw std::runtime_error(fmt::format("line {} keys the same", other.origin.line));
    _tracks.push_back(std::move(track));
}

void AnimationClip::ReadEvent(const Words& words, const Origin& origin) {
    Call call{ReadTime(WordAt(words, 1)), std::string(WordAt(words, 2)), {}, origin};
    if (words.size() > 3) call.argument = ReadWord<std::int32_t>(words[3]);
    // The upper bound keeps the list sorted and puts an event behind those of the same time, so
    // equal times stay in the order of their rows.
    const auto place = std::ranges::upper_bound(_events, call.time, {}, &Call::time);
    _events.insert(place, std::move(call));
}

float AnimationClip::ReadTime(std::string_view word) const {
    const float time = ReadNumber(word);
    if (time < 0 || time > _length) throw std::runtime_error(fmt::format("the time {} lies outside the clip", word));
    return time;
}

// With a length of 2 seconds, phase 2.5 gives 1 second in a loop and 2 seconds, the end,
// otherwise. In a loop, phase -.25 counts back from the end and gives 1.5.
float AnimationClip::TimeAt(double phase) const {
    return float(_loops ? phase - std::floor(phase) : Clamp(phase, 0, 1)) * _length;
}

void AnimationClip::CollectEvents(double from, double to, std::vector<const Call*>& passed) const {
    const double direction = to < from ? -1 : 1;
    auto distanceTo = [&](const Call* call) {
        // The distance is a phase measured in the direction of play. In a loop it wraps into one
        // round: from .9 to 1.1, an event at .05 is .15 ahead, less than the way of .2.
        const double ahead = (double(call->time) / _length - from) * direction;
        return _loops ? ahead - std::floor(ahead) : ahead;
    };
    const double way = std::abs(to - from);
    // A step includes its start and excludes its target, which the next step then includes.
    // Without a loop no step follows the end, so the step that reaches it takes the events there
    // too.
    const bool endsHere = !_loops && (direction > 0 ? from < 1 && to >= 1 : from > 0 && to <= 0);
    const bool wasOver = !_loops && (direction > 0 ? from >= 1 : from <= 0);
    if (wasOver) return;
    // The list may already hold events of other layers, so only the part added here is sorted.
    const std::ptrdiff_t first = std::ssize(passed);
    for (const Call& call : _events)
        if (const double ahead = distanceTo(&call); ahead >= 0 && (ahead < way || endsHere)) passed.push_back(&call);
    // Addresses break ties: they follow the order in _events, so simultaneous events keep the
    // order of their rows, even backwards.
    std::ranges::sort(passed.begin() + first, passed.end(), {},
                      [&](const Call* call) { return std::pair(distanceTo(call), call); });
}

// The pointer is null for "none" and for an unknown name alike; only the result tells them apart.
bool ReadText(ClipPointer& clip, std::string_view name) {
    clip = name == "none" ? nullptr : AnimationClip::Load(name);
    return clip || name == "none";
}

}  // namespace engine
