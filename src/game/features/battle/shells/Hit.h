#pragma once

#include "game/features/battle/shells/ShellType.h"

/// A hit as its attacker deals it, before the victim's own rules apply.
struct Hit {
    int attackerId = 0;
    int damage = 0;
    glm::vec3 point{0};
    ShellType shellType = ShellType::Usual;
};
