#include "game/ui/sizing/SpriteHelper.h"

COMPONENT(SpriteHelper, _ladies);

static constexpr int FIVE_TO_FOUR = 125;
static constexpr glm::vec3 NUDGE{0, -50, 0};

void SpriteHelper::OnStart() {
    glm::vec2 screen = _interface->Size();
    if (engine::CeilToInt(screen.x / screen.y * 100) != FIVE_TO_FOUR) return;
    for (const auto& lady : _ladies)
        if (lady) lady->SetPosition(lady->Position() + NUDGE);
}
