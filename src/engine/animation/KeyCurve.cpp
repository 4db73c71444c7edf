/*
 * Interpolates keys with a cubic whose slopes are worked out once, in the constructor. A looping
 * curve gets a copy of its last key in front and of its first key behind, so At needs no special
 * case for the seam. At then finds the two keys around the time and blends them, and holds the end
 * values outside the keys.
 */
#include "engine/animation/KeyCurve.h"

namespace engine {

namespace {
using Key = KeyCurve::Key;

Key Shifted(Key key, float seconds) {
    key.time += seconds;
    return key;
}

glm::vec4 SlopeBetween(const Key& from, const Key& to) { return (to.value - from.value) / (to.time - from.time); }

/// The harmonic mean of the two sides keeps the curve between its keys.
glm::vec4 SlopeAt(const Key& before, const Key& key, const Key& after) {
    const glm::vec4 in = SlopeBetween(before, key), out = SlopeBetween(key, after);
    // Beside a straight stretch the curve takes over that stretch's slope, so the speed does not
    // jump at the key.
    if (before.goesStraight) return in;
    if (key.goesStraight) return out;
    glm::vec4 slope(0);
    // Slopes of 1 and 3 give 1.5. Where the sides differ in sign or one is flat, the slope stays 0
    // and the curve turns at the key.
    for (int part = 0; part < 4; ++part)
        if (in[part] * out[part] > 0) slope[part] = 2 * in[part] * out[part] / (in[part] + out[part]);
    return slope;
}
}  // namespace

KeyCurve::KeyCurve(std::vector<Key> keys, std::optional<float> period) : _keys(std::move(keys)) {
    // Keys that already span the whole period need no copies. With a period of 2 and keys at 0, .5
    // and 1.5, the copies lie at -.5 and 2.
    const bool wraps = period && _keys.size() > 1 && _keys.back().time - _keys.front().time < *period - 1e-4f;
    if (wraps) {
        const Key before = Shifted(_keys.back(), -*period), after = Shifted(_keys.front(), *period);
        _keys.insert(_keys.begin(), before);
        _keys.push_back(after);
    }
    for (std::size_t i = 1; i + 1 < _keys.size(); ++i) _keys[i].slope = SlopeAt(_keys[i - 1], _keys[i], _keys[i + 1]);
    if (!wraps) return;
    // The loop above skips both ends. The copies take the slopes of their originals, which now lie
    // one place inside the opposite ends.
    _keys.front().slope = _keys[_keys.size() - 2].slope;
    _keys.back().slope = _keys[1].slope;
}

glm::vec4 KeyCurve::At(float time) const {
    if (time <= _keys.front().time) return _keys.front().value;
    // The time is past the first key here, so a key found has one before it, and the span between
    // them is above 0.
    const auto next = std::ranges::find_if(_keys, [=](const Key& key) { return key.time > time; });
    if (next == _keys.end()) return _keys.back().value;

    const Key &from = next[-1], &to = *next;
    const float span = to.time - from.time, done = (time - from.time) / span, left = 1 - done;
    if (from.goesStraight) return glm::mix(from.value, to.value, done);
    return from.value + (to.value - from.value) * (done * done * (3 - 2 * done)) +
           (from.slope * left - to.slope * done) * (span * done * left);
}

}  // namespace engine
