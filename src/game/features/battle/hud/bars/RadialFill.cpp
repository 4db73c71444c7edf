/*
 * Turns a fraction into a count of lit segments, making copies when first needed and reusing them
 * later.
 */
#include "game/features/battle/hud/bars/RadialFill.h"

COMPONENT(RadialFill, _segment);

namespace {
constexpr float SEGMENTS = 24;
}  // namespace

void RadialFill::SetFillAmount(float amount) {
    const int lit = engine::RoundToInt(engine::Clamp01(amount) * SEGMENTS);
    while (std::ssize(_segments) < lit) {
        // The half centres each copy in its 15-degree slot: -7.5, then -22.5.
        const float degrees = -360 * (float(_segments.size()) + .5f) / SEGMENTS;
        _segments.emplace_back(&_segment->CopyTo(Owner()))->SetAngles({0, 0, degrees});
    }
    for (int index = 0; const auto& segment : _segments)
        if (const bool isLit = index++ < lit; segment->IsActive() != isLit) segment->SetActive(isLit);
}
