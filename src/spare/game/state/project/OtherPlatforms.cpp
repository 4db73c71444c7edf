#include "engine/Engine.h"

/// The desktop store's client, which is no part of this build.
class SteamManager : public engine::Component {
public:
    static bool Initialized() { return false; }
};

/// Scenes that are shared with the build for browsers carry it; here the keyboard needs no help.
class WebGLKeyboardFix : public engine::Component {};

COMPONENT(SteamManager);
COMPONENT(WebGLKeyboardFix);
