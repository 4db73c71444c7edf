#pragma once
#include <string>

#include "game/features/battle/shells/ShellType.h"

/// The fixed description of what a gun fires.
struct GunShellInfo {
    /// A guided missile is described as a medium one, and every type without a shell of its own as the usual one.
    static GunShellInfo GetShellInfoForType(ShellType type);
    static GunShellInfo UsualShell() { return GetShellInfoForType(ShellType::Usual); }

    std::string ToString() const;

    ShellType type = ShellType::Usual;
    std::string itemName;
    std::string shellPrefabName;
    bool continuousFire = false;
    float shellRadius = 0;  // metres
    float speed = 0;        // metres a second
    bool isPrimary = false;
};
