#pragma once
#include "engine/Engine.h"

namespace platform {

/// The system that a build is made for.
NAMED_ENUM(Target, int, Android, IOS, MacOS, Windows, WindowsStore, Web);

/// Which build this is. It decides what servers are told and which presets and store apply, whatever it runs on.
struct BuildFacts {
    bool IsApple() const { return target == Target::IOS || target == Target::MacOS; }

    Target target = Target::Android;
    bool isDebug = false;
    bool isEditor = false;  // a run at a developer's desk, not on a player's device
};

/// From the settings' "build"; a test may change it.
BuildFacts& Build();

}  // namespace platform
