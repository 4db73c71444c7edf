/*
 * Keeps timed streaks and draws each with a tail that closes in on its end.
 */
#include "engine/particles/Tracer.h"

#include "engine/graphics/effects/Sketch.h"

COMPONENT(engine::Tracer, _seconds, _width, _colors);

namespace engine {

void Tracer::Show(const glm::vec3& from, const glm::vec3& to) {
    if (!IsWorking() || !IsFinite(from) || !IsFinite(to) || !(_seconds > 0)) return;
    const double now = Time().scaled;
    // Faded streaks leave the list only here, so Draw has to skip those that ran out since the
    // last shot.
    std::erase_if(_streaks, [&](const Streak& each) { return now >= each.time + _seconds; });
    _streaks.push_back({from, to, now});
    ShowUntil(now + _seconds);
}

Extent Tracer::WorldExtent() const {
    if (!IsShowing()) return {};
    Extent extent;
    for (const Streak& streak : _streaks) {
        extent.Include(streak.from);
        extent.Include(streak.to);
    }
    return {extent.min - _width / 2, extent.max + _width / 2};
}

void Tracer::Draw(Sketch& sketch) const {
    for (const Streak& streak : _streaks) {
        // With .08 seconds, a streak .02 old has share .25: its tail has covered a quarter of the
        // path.
        const float share = float(Time().scaled - streak.time) / _seconds;
        if (share >= 1) continue;
        const glm::vec4 color = _colors.At(share);
        sketch.AddStreak({Lerp(streak.from, streak.to, share), _width * .3f, color}, {streak.to, _width, color});
    }
}

}  // namespace engine
