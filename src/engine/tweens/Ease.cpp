#include "engine/tweens/Ease.h"

#include <numbers>

#include "engine/core/Math.h"

namespace engine {

namespace {

using Curve = float (*)(float share);

float Quad(float share) { return share * share; }
float Cubic(float share) { return share * share * share; }
float Sine(float share) { return 1 - std::cos(share * std::numbers::pi_v<float> / 2); }

float Out(Curve in, float share) { return 1 - in(1 - share); }
float InOut(Curve in, float share) { return share < .5f ? in(2 * share) / 2 : 1 - in(2 - 2 * share) / 2; }

}  // namespace

float Eased(Ease ease, float share) {
    if (share <= 0 || share >= 1) return Clamp01(share);
    switch (ease) {
        case Ease::Linear: break;
        case Ease::InQuad: return Quad(share);
        case Ease::OutQuad: return Out(Quad, share);
        case Ease::InOutQuad: return InOut(Quad, share);
        case Ease::InCubic: return Cubic(share);
        case Ease::OutCubic: return Out(Cubic, share);
        case Ease::InOutCubic: return InOut(Cubic, share);
        case Ease::InSine: return Sine(share);
        case Ease::OutSine: return Out(Sine, share);
        case Ease::InOutSine: return InOut(Sine, share);
        case Ease::InQuart: return Quad(Quad(share));
    }
    return share;
}

}  // namespace engine
