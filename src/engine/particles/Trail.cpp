#include "engine/particles/Trail.h"

#include "engine/graphics/effects/Sketch.h"

COMPONENT(engine::Trail, _seconds, _width, _colors);

namespace engine {

static constexpr float SPACING = .15f;  // metres: the shortest piece, but for the newest

void Trail::Emit() {
    const Mark here{Owner().WorldPosition(), Time().scaled};
    if (!IsFinite(here.place) || !(_seconds > 0)) return;
    if (!_marks.empty() && AreEqual(_marks.back().place, here.place)) {
        if (_marks.size() == 1) _marks.back().time = here.time;  // the ribbon will begin when it sets off
        return;
    }
    // The newest mark moves with the object until it is a whole piece ahead of the one before.
    if (_marks.size() >= 2 && glm::distance(_marks.back().place, _marks.end()[-2].place) < SPACING) _marks.pop_back();
    _marks.push_back(here);
    while (_marks.size() > 2 && _marks[1].time + _seconds <= here.time) _marks.erase(_marks.begin());
    if (_marks.size() >= 2) ShowUntil(here.time + _seconds);
}

Extent Trail::WorldExtent() const {
    if (!IsShowing()) return {};
    Extent extent;
    for (const Mark& mark : _marks) extent.Include(mark.place);
    return {extent.min - _width / 2, extent.max + _width / 2};
}

void Trail::Draw(Sketch& sketch) const {
    if (!IsShowing()) return;
    std::vector<Sketch::Knot> knots;
    for (const Mark& mark : _marks) {
        const float share = Clamp01(float(Time().scaled - mark.time) / _seconds);
        knots.push_back({mark.place, _width * (1 - share), _colors.At(share)});
    }
    sketch.AddRibbon(knots);
}

}  // namespace engine
