#include "engine/tweens/Ease.h"

#include "engine/core/Math.h"

namespace engine {

float Eased(Ease ease, float share) {
    share = Clamp01(share);
    const float rest = 1 - share;
    switch (ease) {
        case Ease::Linear: break;
        case Ease::InQuad: return share * share;
        case Ease::OutQuad: return 1 - rest * rest;
        case Ease::InOutQuad: return share < .5f ? 2 * share * share : 1 - 2 * rest * rest;
        case Ease::InQuart: return share * share * share * share;
    }
    return share;
}

}  // namespace engine
