#pragma once
#include "engine/particles/FadingEffect.h"
#include "engine/particles/ParticleValues.h"

namespace engine {

/// Shows the paths of shots: streaks between two points of the world, whose tails run up to their ends as they fade.
class Tracer : public FadingEffect {
public:
    /// Adds a streak; earlier ones stay until they have faded.
    void Show(const glm::vec3& from, const glm::vec3& to);

    Extent WorldExtent() const override;
    void Draw(Sketch& sketch) const override;

protected:
    void ForgetShapes() override { _streaks.clear(); }

private:
    struct Streak {
        glm::vec3 from, to;
        double time;
    };

    float _seconds = .08f, _width = .03f;
    Gradient _colors{{ui::Color(), ui::Color(1, 1, 1, 0)}};

    std::vector<Streak> _streaks;
};

}  // namespace engine
