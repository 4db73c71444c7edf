#include "engine/interface/Interface.h"

/// Lowers some pictures on screens of 5:4.
class SpriteHelper : public engine::Component {
protected:
    void OnStart() override {
        glm::vec2 screen = _interface->Size();
        if (engine::CeilToInt(screen.x / screen.y * 100) != FIVE_TO_FOUR) return;
        for (const auto& lady : _ladies)
            if (lady) lady->SetPosition(lady->Position() + NUDGE);
    }

private:
    static constexpr int FIVE_TO_FOUR = 125;
    static constexpr glm::vec3 NUDGE{0, -50, 0};

    engine::Inject<ui::Interface> _interface;
    std::vector<engine::Ref<engine::SceneObject>> _ladies;
};

COMPONENT(SpriteHelper, _ladies);
