#include "engine/interface/Sprite.h"

/// Gives the sprite beside it a white picture that is clear in the middle and grows opaque towards the edges.
class SoftRim : public engine::Component {
protected:
    void OnWake() override {
        std::vector<std::uint32_t> pixels;
        for (int y = 0; y < SIDE; ++y)
            for (int x = 0; x < SIDE; ++x) {
                const glm::vec2 fromMiddle = glm::abs((glm::vec2(x, y) + .5f) / float(SIDE) * 2.f - 1.f);
                const float depth = glm::length(glm::max(fromMiddle - _clearShare, 0.f)) / (1 - _clearShare);
                pixels.push_back(std::uint32_t(255 * engine::Clamp01(depth * depth)) << 24 | 0xFFFFFF);
            }
        engine::Ref<ui::Sprite>(Owner().Get<ui::Sprite>())
            ->SetImage(ui::Image::FromPixels("rim", SIDE, std::move(pixels)));
    }

private:
    static constexpr int SIDE = 128;

    float _clearShare = .6f;  // of the width and of the height
};

COMPONENT(SoftRim, _clearShare);
