#include "engine/Engine.h"

/// Two rings of a sight that keep turning against each other.
class AnimatedGunsightZP : public engine::Component {
protected:
    void OnFrame() override {
        Turn(*_innerSprite, _innerRotationSpeed);
        Turn(*_outerSprite, _outerRotationSpeed);
    }

private:
    static void Turn(engine::SceneObject& ring, float speed) {
        ring.SetAngles({0, 0, ring.Angles().z + speed * float(engine::Time().delta)});
    }

    engine::Ref<engine::SceneObject> _innerSprite, _outerSprite;
    float _innerRotationSpeed = 50, _outerRotationSpeed = -50;  // degrees a second
};

COMPONENT(AnimatedGunsightZP, _innerSprite, _outerSprite, _innerRotationSpeed, _outerRotationSpeed);
