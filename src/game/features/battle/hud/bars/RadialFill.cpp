#include "game/features/battle/hud/bars/RadialFill.h"

COMPONENT(RadialFill, _segment, _segmentCount);

void RadialFill::SetFillAmount(float amount) {
    const int lit = engine::RoundToInt(engine::Clamp01(amount) * float(_segmentCount));
    while (std::ssize(_segments) < lit) {
        const float degrees = -360 * (float(_segments.size()) + .5f) / float(_segmentCount);
        _segments.emplace_back(&_segment->CopyTo(Owner()))->SetAngles({0, 0, degrees});
    }
    for (int index = 0; const auto& segment : _segments)
        if (const bool isLit = index++ < lit; segment->IsActive() != isLit) segment->SetActive(isLit);
}
