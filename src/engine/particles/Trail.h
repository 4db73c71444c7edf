#pragma once
#include "engine/particles/FadingEffect.h"
#include "engine/particles/ParticleValues.h"

namespace engine {

/// A ribbon behind a moving object, which narrows and fades with age. Call `Clear` after putting the object elsewhere.
class Trail : public FadingEffect {
public:
    Extent WorldExtent() const override;
    void Draw(Sketch& sketch) const override;

protected:
    void Emit() override;
    void ForgetShapes() override { _marks.clear(); }

private:
    struct Mark {
        glm::vec3 place;
        double time;
    };

    float _seconds = .5f, _width = .08f;
    Gradient _colors{{ui::Color(), ui::Color(1, 1, 1, 0)}};

    std::vector<Mark> _marks;  // oldest first; the last is at the object
};

}  // namespace engine
