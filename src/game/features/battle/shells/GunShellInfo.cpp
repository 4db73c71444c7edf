/*
 * Maps a shell type to a fixed record of names, flags, radius and speed, and formats such a record
 * as text.
 */
#include "game/features/battle/shells/GunShellInfo.h"

GunShellInfo GunShellInfo::GetShellInfoForType(ShellType type) {
    switch (type) {
        case ShellType::IRCM: return {ShellType::IRCM, "", "Shell_IRCM", false, .4f, 100, false};
        case ShellType::Missile_SACLOS:
            // The record's own type becomes Missile_Med as well; only the prefab differs from the
            // next case.
            return {ShellType::Missile_Med, "missile", "Shell_SACLOSMissile", false, .4f, 100, false};
        case ShellType::Missile_Med:
            return {ShellType::Missile_Med, "missile", "Shell_Missile", false, .4f, 100, false};
        default: return {ShellType::Usual, "", "Shell_1", true, .2f, 350, true};
    }
}

std::string GunShellInfo::ToString() const {
    // Capitalised words, where fmt would print a bool in lower case.
    const auto word = [](bool value) { return value ? "True" : "False"; };
    return fmt::format("GunShellInfo: T = {}, IN = {}, ShPN = {}, CF = {}, ShR = {},  S = {}, iP = {}",
                       engine::NameOf(type), itemName, shellPrefabName, word(continuousFire), shellRadius, speed,
                       word(isPrimary));
}
