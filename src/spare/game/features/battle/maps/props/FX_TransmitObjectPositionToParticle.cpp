#include "engine/graphics/MeshRenderer.h"

/// Keeps the material of the renderer beside it supplied with the matrix from the world to its object.
class FX_TransmitObjectPositionToParticle : public engine::Component {
protected:
    void OnStart() override {
        if (auto* renderer = Owner().Get<engine::MeshRenderer>()) _mat = renderer->MaterialInstance();
        if (!_mat) SetEnabled(false);
    }
    void OnFrame() override { _mat->SetMatrix("_LocalPos", glm::inverse(Owner().ToWorld())); }

private:
    engine::MaterialPointer _mat;
};

COMPONENT(FX_TransmitObjectPositionToParticle);
